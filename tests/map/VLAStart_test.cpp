/*
 * Checks the path finder on small maps drawn as text. A Maze answers the finder's questions about
 * single cells, and the paths come back as linked nodes that are turned into text or measured. The
 * first tests fix the direction of a path and what happens when there is none. The last one
 * compares the finder with a plain exhaustive search on random maps.
 */
#include "vlengine/VLAStart.h"

#include <gtest/gtest.h>

#include <cmath>
#include <cstdlib>
#include <map>
#include <optional>
#include <random>
#include <set>
#include <string>
#include <vector>

namespace {

using VLEngine::VLAStart;
using VLEngine::VLPathNode;

// Drawn as text: '#' is blocked.
class Maze : public VLEngine::VLAStartDelegate {
public:
    explicit Maze(std::vector<std::string> lines) : lines_(std::move(lines)) {
        // The finder asks this very object about cells, so a Maze must stay where it is and not be
        // copied.
        finder.setDelegate(this);
        finder.setRowCount(rows());
    }

    // The first line sets the width, so all lines must be equally long.
    int columns() const { return static_cast<int>(lines_.front().size()); }
    int rows() const { return static_cast<int>(lines_.size()); }
    bool isFree(int column, int row) const {
        // The limits are tested first, since a negative index would turn into a huge one in the
        // casts.
        return column >= 0 && row >= 0 && column < columns() && row < rows() &&
               lines_[static_cast<std::size_t>(row)][static_cast<std::size_t>(column)] != '#';
    }
    bool isValidOfCell(VLAStart*, int column, int row) override { return isFree(column, row); }

    VLAStart finder;

private:
    std::vector<std::string> lines_;
};

std::string cellsOf(const VLPathNode* node) {
    std::string cells;
    for (; node; node = node->next)
        cells += std::to_string(node->column) + ',' + std::to_string(node->row) + ' ';
    return cells;
}

TEST(VLAStart, LeadsFromTheSecondCellToTheFirst) {
    Maze map({"....",  //
              ".##.",  //
              "...."});
    // The first pair is the goal and the second the start, and the list begins at the start.
    EXPECT_EQ(cellsOf(map.finder.findPath(3, 2, 0, 2)), "0,2 1,2 2,2 3,2 ");
    EXPECT_EQ(cellsOf(map.finder.findPath(1, 0, 1, 0)), "1,0 ");
}

TEST(VLAStart, KeepsTheOldPathWhenThereIsNoNewOne) {
    Maze map({"..#.",  //
              "..#."});
    const VLPathNode* old = map.finder.findPath(1, 1, 0, 0);
    EXPECT_EQ(map.finder.findPath(3, 0, 0, 0), nullptr) << "behind the wall";
    EXPECT_EQ(map.finder.findPath(2, 0, 0, 0), nullptr) << "in the wall";
    EXPECT_EQ(map.finder.findPath(-1, 900, 0, 0), nullptr) << "off the map";
    EXPECT_EQ(map.finder.findPath(0, 0, 900, -1), nullptr) << "from off the map";
    // The nodes belong to the finder, and the failed searches above must leave them intact.
    EXPECT_EQ(cellsOf(old), "0,0 1,1 ");
}

TEST(VLAStart, LeadsOutOfABlockedCell) {
    Maze map({"#.."});
    EXPECT_EQ(cellsOf(map.finder.findPath(2, 0, 0, 0)), "0,0 1,0 2,0 ");
}

// A diagonal step needs both cells beside it free, so no corner is cut. For a straight step those
// two cells are a and b themselves, so a must be free as well.
bool isStepAllowed(const Maze& map, const VLPathNode& a, const VLPathNode& b) {
    return std::abs(a.column - b.column) <= 1 && std::abs(a.row - b.row) <= 1 &&
           map.isFree(b.column, b.row) && map.isFree(a.column, b.row) && map.isFree(b.column, a.row);
}

// The length of the shortest way, by trying everything.
std::optional<double> shortestWay(const Maze& map, VLPathNode from, VLPathNode to) {
    std::multimap<double, VLPathNode> open{{0, from}};
    std::set<std::pair<int, int>> done;
    while (!open.empty()) {
        // The shortest open way comes first in the map, so the first arrival at the goal is the
        // best. The entry is copied because the next line erases it.
        const auto [length, cell] = *open.begin();
        open.erase(open.begin());
        if (cell.column == to.column && cell.row == to.row) return length;
        // A cell may wait in the queue several times, and only its first, shortest visit counts.
        if (!done.insert({cell.column, cell.row}).second) continue;
        for (int column = cell.column - 1; column <= cell.column + 1; ++column)
            for (int row = cell.row - 1; row <= cell.row + 1; ++row)
                if (isStepAllowed(map, cell, {column, row}))
                    open.emplace(length + std::hypot(column - cell.column, row - cell.row),
                                 VLPathNode{column, row});
    }
    return std::nullopt;
}

TEST(VLAStart, FindsShortWaysOnAnyMap) {
    // The fixed seed gives the same 300 maps in every run, so a failure can be repeated.
    std::mt19937 random(1);
    for (int round = 0; round < 300; ++round) {
        std::vector<std::string> lines(7, std::string(9, '.'));
        for (std::string& line : lines)
            for (char& cell : line)
                if (random() % 3 == 0) cell = '#';
        // Start and goal are cleared, since about a third of the cells are blocked.
        lines.front().front() = lines.back().back() = '.';
        Maze map(lines);

        const VLPathNode* path = map.finder.findPath(8, 6, 0, 0);
        const auto shortest = shortestWay(map, {0, 0}, {8, 6});
        ASSERT_EQ(path != nullptr, shortest.has_value());
        if (!path) continue;
        double length = 0;
        for (const VLPathNode* node = path; node->next; node = node->next) {
            ASSERT_TRUE(isStepAllowed(map, *node, *node->next)) << cellsOf(path);
            // Measured with the true diagonal of 1.4142, where the finder counts 7/5, or 1.4. That
            // is about 1 percent apart, within the 2 allowed below.
            length += std::hypot(node->next->column - node->column, node->next->row - node->row);
        }
        // 5 and 7 stand for 1 and its diagonal, so a way may be a little longer than the best.
        EXPECT_LE(length, *shortest * 1.02) << cellsOf(path);
    }
}

}  // namespace
