#include "vlengine/VLAStart.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <cstdlib>

namespace VLEngine {

namespace {

// Steps cost whole numbers in about the right ratio of 1 to the root of 2.
constexpr std::uint32_t kStraightCost = 5;
constexpr std::uint32_t kDiagonalCost = 7;
constexpr std::uint32_t kUnreached = ~0U;

struct Cell {
    std::uint32_t search = 0;  // the search that last looked at the cell
    std::uint32_t cost = kUnreached;
    std::int32_t parent = -1;
    bool isFree = false;
    bool isDone = false;
};

struct OpenCell {
    std::uint32_t estimate = 0;
    std::uint32_t cost = 0;
    std::int32_t cell = 0;

    // For a heap with the best one on top: of equal estimates the one that has come further.
    friend bool operator<(const OpenCell& a, const OpenCell& b) {
        return a.estimate != b.estimate ? a.estimate > b.estimate : a.cost < b.cost;
    }
};

// What a search writes in. One for all finders, since searches never overlap: hundreds of walkers then need
// no memory of their own, and cells are cleared by counting the searches.
struct Workspace {
    std::vector<Cell> cells;
    std::vector<OpenCell> open;
    std::uint32_t search = 0;

    void begin(int rows) {
        const auto needed = static_cast<std::size_t>(VLAStart::kLargestSide) * static_cast<std::size_t>(rows);
        if (cells.size() < needed) cells.resize(needed);
        if (++search == 0) {
            std::fill(cells.begin(), cells.end(), Cell());
            search = 1;
        }
        open.clear();
    }
};

Workspace& workspace() {
    static Workspace shared;
    return shared;
}

struct Step {
    int columns;
    int rows;
};

// Each diagonal follows the two straight steps around it in this order.
constexpr std::array<Step, 4> kStraight{{{1, 0}, {0, 1}, {-1, 0}, {0, -1}}};
constexpr std::array<Step, 4> kDiagonal{{{1, 1}, {-1, 1}, {-1, -1}, {1, -1}}};

class Search {
public:
    Search(VLAStart* finder, VLAStartDelegate& delegate, int rows, int goalColumn, int goalRow)
        : finder_(finder), delegate_(delegate), rows_(rows), goalColumn_(goalColumn), goalRow_(goalRow) {
        work_.begin(rows);
    }

    int indexOf(int column, int row) const { return column * rows_ + row; }
    int parentOf(int index) const { return cellAt(index).parent; }

    bool isInside(int column, int row) const {
        return column >= 0 && column < VLAStart::kLargestSide && row >= 0 && row < rows_;
    }

    bool isFree(int column, int row) {
        if (!isInside(column, row)) return false;
        Cell& cell = cellAt(indexOf(column, row));
        if (cell.search != work_.search) {
            cell = {.search = work_.search};
            const bool isGoal = column == goalColumn_ && row == goalRow_;
            cell.isFree = isGoal || delegate_.isValidOfCell(finder_, column, row);
        }
        return cell.isFree;
    }

    // True when the goal was reached; the cells' parents then lead from it to the start.
    bool run(int column, int row) {
        if (!isFree(column, row)) return false;
        reach(column, row, -1, 0);
        while (!work_.open.empty()) {
            std::pop_heap(work_.open.begin(), work_.open.end());
            const int index = work_.open.back().cell;
            work_.open.pop_back();
            if (cellAt(index).isDone) continue;
            cellAt(index).isDone = true;
            if (index == indexOf(goalColumn_, goalRow_)) return true;
            expand(index);
        }
        return false;
    }

private:
    Cell& cellAt(int index) const { return work_.cells[static_cast<std::size_t>(index)]; }

    void expand(int index) {
        const int column = index / rows_;
        const int row = index % rows_;
        const std::uint32_t cost = cellAt(index).cost;
        std::array<bool, kStraight.size()> free;
        for (std::size_t i = 0; i < kStraight.size(); ++i) {
            const auto [columns, rows] = kStraight[i];
            free[i] = isFree(column + columns, row + rows);
            if (free[i]) reach(column + columns, row + rows, index, cost + kStraightCost);
        }
        for (std::size_t i = 0; i < kDiagonal.size(); ++i) {
            const auto [columns, rows] = kDiagonal[i];
            if (free[i] && free[(i + 1) % free.size()] && isFree(column + columns, row + rows))
                reach(column + columns, row + rows, index, cost + kDiagonalCost);
        }
    }

    void reach(int column, int row, int parent, std::uint32_t cost) {
        Cell& cell = cellAt(indexOf(column, row));
        if (cell.cost <= cost) return;
        cell.cost = cost;
        cell.parent = parent;
        work_.open.push_back({cost + distanceToGoal(column, row), cost, indexOf(column, row)});
        std::push_heap(work_.open.begin(), work_.open.end());
    }

    std::uint32_t distanceToGoal(int column, int row) const {
        const auto [shorter, longer] =
            std::minmax({static_cast<std::uint32_t>(std::abs(column - goalColumn_)),
                         static_cast<std::uint32_t>(std::abs(row - goalRow_))});
        return shorter * kDiagonalCost + (longer - shorter) * kStraightCost;
    }

    Workspace& work_ = workspace();
    VLAStart* finder_;
    VLAStartDelegate& delegate_;
    int rows_;
    int goalColumn_;
    int goalRow_;
};

}  // namespace

const VLPathNode* VLAStart::findPath(int fromColumn, int fromRow, int toColumn, int toRow) {
    if (!delegate_ || rows_ <= 0 || rows_ > kLargestSide) return nullptr;
    // The parents lead from where a search arrives to where it began, and so does the path.
    Search search(this, *delegate_, rows_, toColumn, toRow);
    if (!search.isInside(toColumn, toRow) || !search.run(fromColumn, fromRow)) return nullptr;

    path_.clear();
    for (int index = search.indexOf(toColumn, toRow); index >= 0; index = search.parentOf(index))
        path_.push_back({index / rows_, index % rows_, nullptr});
    for (std::size_t i = 0; i + 1 < path_.size(); ++i) path_[i].next = &path_[i + 1];
    return path_.data();
}

}  // namespace VLEngine
