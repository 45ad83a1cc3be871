#pragma once

#include <vector>

namespace VLEngine {

class VLAStart;

class VLAStartDelegate {
public:
    // Whether the path may enter the cell; false outside the map. Asked once a search for every cell that the
    // search considers.
    virtual bool isValidOfCell(VLAStart* finder, int column, int row) = 0;

protected:
    ~VLAStartDelegate() = default;
};

struct VLPathNode {
    int column = 0;
    int row = 0;
    const VLPathNode* next = nullptr;
};

// Finds a shortest path over the cells of a map, also diagonally, but never past the corner of a blocked
// cell.
class VLAStart {
public:
    static constexpr int kLargestSide = 256;

    VLAStart() = default;
    // The chain's nodes point at each other.
    VLAStart(const VLAStart&) = delete;
    VLAStart& operator=(const VLAStart&) = delete;

    void setDelegate(VLAStartDelegate* delegate) { delegate_ = delegate; }
    void setRowCount(int rows) { rows_ = rows; }

    // A chain that starts at the second cell and leads to the first one; one node when they are equal; null
    // without a path, and then the chain of the search before stays alive. The chain lives until the next
    // path or clearNodes(). The second cell is where the walker stands, so it may be blocked.
    const VLPathNode* findPath(int fromColumn, int fromRow, int toColumn, int toRow);
    void clearNodes() { path_.clear(); }

private:
    VLAStartDelegate* delegate_ = nullptr;
    int rows_ = 0;
    std::vector<VLPathNode> path_;
};

}  // namespace VLEngine
