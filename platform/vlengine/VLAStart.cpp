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

// The cells to look at next, by the length of the way that could lead through them. That length never falls
// while a search goes on, and one step adds at most two diagonals to it (one walked, one in the estimate). So
// a ring of that many lists is always in order. Of equal cells the latest comes first, since it has come
// further.
class OpenCells {
public:
    void clear() {
        for (auto& cells : ring_) cells.clear();
        count_ = 0;
        shortest_ = kUnreached;
    }
    bool isEmpty() const { return count_ == 0; }
    void add(std::uint32_t estimate, int cell) {
        shortest_ = std::min(shortest_, estimate);
        ++count_;
        ring_[estimate % ring_.size()].push_back(cell);
    }
    int takeNext() {
        while (ring_[shortest_ % ring_.size()].empty()) ++shortest_;
        auto& cells = ring_[shortest_ % ring_.size()];
        const int cell = cells.back();
        cells.pop_back();
        --count_;
        return cell;
    }

private:
    std::array<std::vector<int>, 2 * kDiagonalCost + 1> ring_;
    std::uint32_t shortest_ = kUnreached;
    int count_ = 0;
};

// What a search writes in. One for all finders, since searches never overlap: hundreds of walkers then need
// no memory of their own, and cells are cleared by counting the searches.
struct Workspace {
    std::vector<Cell> cells;
    OpenCells open;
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
        while (!work_.open.isEmpty()) {
            const int index = work_.open.takeNext();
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
        work_.open.add(cost + distanceToGoal(column, row), indexOf(column, row));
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
