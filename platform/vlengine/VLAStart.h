#pragma once

#include <cstdint>
#include <vector>

namespace VLEngine {

class VLAStart;

class VLAStartDelegate {
public:
    // Whether the path may enter the cell. Asked for every cell that the search considers.
    virtual bool isValidOfCell(VLAStart* finder, int column, int row) = 0;

protected:
    ~VLAStartDelegate() = default;
};

struct VLPathNode {
    int column = 0;
    int row = 0;
    const VLPathNode* next = nullptr;
};

// Finds a short path over the cells of a map, also diagonally, but not between two blocked corners. Keeps its
// memory between searches.
class VLAStart {
public:
    VLAStart() = default;
    VLAStart(const VLAStart&) {}  // a copied role searches anew
    VLAStart& operator=(const VLAStart&) { return *this; }

    void setDelegate(VLAStartDelegate* delegate) { delegate_ = delegate; }
    void setRowCount(int rows) { rows_ = rows; }

    // A chain that starts at the second cell and leads to the first one; one node when they are equal; null
    // without a path, and then the chain of the search before stays alive. The chain lives until the next
    // path or clearNodes().
    const VLPathNode* findPath(int fromColumn, int fromRow, int toColumn, int toRow);
    void clearNodes() { path_.clear(); }

private:
    static constexpr int kLargestSide = 256;

    struct Cell {
        std::uint32_t search = 0;  // the search that last touched the cell
        std::uint32_t cost = 0;
        std::int32_t parent = -1;
        bool isDone = false;
    };
    struct Open {
        std::uint32_t estimate = 0;
        std::int32_t cell = 0;
    };

    VLAStartDelegate* delegate_ = nullptr;
    int rows_ = 0;
    std::uint32_t search_ = 0;
    std::vector<Cell> cells_;
    std::vector<Open> open_;
    std::vector<VLPathNode> path_;
};

}  // namespace VLEngine
