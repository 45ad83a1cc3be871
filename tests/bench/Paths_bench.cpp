/*
 * Times our path finder against Boost's A* on one map of 128 by 128 cells. TestMap answers the
 * finder's questions about free cells, and BoostMap turns the same map into a graph with matching
 * steps. race runs both over the same ways and stops the program if either gives an unexpected
 * answer, so a quick but wrong search can't win. One benchmark uses ways that exist, the other a
 * goal that can't be reached.
 */
#include "Compare.h"

#include "vlengine/VLAStart.h"

#include <boost/graph/astar_search.hpp>
#include <boost/graph/compressed_sparse_row_graph.hpp>

#include <cstdlib>
#include <random>
#include <utility>
#include <vector>

namespace {

using namespace VLEngine;

constexpr int kSide = 128;
constexpr int kWays = 20;

struct Cell {
    int column;
    int row;
};

// A quarter of its cells is blocked; one free cell in a corner is walled in.
class TestMap : public VLAStartDelegate {
public:
    static constexpr Cell kWalledIn{kSide - 1, kSide - 1};

    TestMap() : blocked_(kSide * kSide) {
        // The fixed seed gives the same map in every run, so times can be compared.
        std::mt19937 random(1);
        for (std::size_t i = 0; i < blocked_.size(); ++i) blocked_[i] = random() % 4 == 0;
        // Closes all three neighbours of the corner, the diagonal one included. The corner itself
        // is freed afterwards, as chance may have blocked it.
        for (const Cell wall : {Cell{kSide - 2, kSide - 1}, {kSide - 2, kSide - 2}, {kSide - 1, kSide - 2}})
            blocked_[indexOf(wall)] = 1;
        blocked_[indexOf(kWalledIn)] = 0;
        finder.setDelegate(this);
        finder.setRowCount(kSide);
    }

    static std::size_t indexOf(Cell cell) {
        // Cells are numbered column by column: column 2, row 5 is 2 * 128 + 5 = 261, and cellAt
        // turns 261 back into the same cell.
        return static_cast<std::size_t>(cell.column) * kSide + static_cast<std::size_t>(cell.row);
    }
    static Cell cellAt(std::size_t index) {
        return {static_cast<int>(index) / kSide, static_cast<int>(index) % kSide};
    }
    bool isFree(Cell cell) const {
        // The bounds are tested first, so a cell outside the map counts as blocked and never
        // reaches blocked_.
        return cell.column >= 0 && cell.row >= 0 && cell.column < kSide && cell.row < kSide &&
               !blocked_[indexOf(cell)];
    }
    bool isValidOfCell(VLAStart*, int column, int row) override { return isFree({column, row}); }

    VLAStart finder;

private:
    std::vector<char> blocked_;
};

// The same map for the library: every step that our finder may take is an edge, laid down before the race.
class BoostMap {
public:
    explicit BoostMap(const TestMap& map) {
        std::vector<std::pair<std::size_t, std::size_t>> edges;
        std::vector<int> costs;
        // Going through the cells by index yields the edges sorted by their source, which
        // edges_are_sorted demands below.
        for (std::size_t index = 0; index < kSide * kSide; ++index) {
            const Cell from = TestMap::cellAt(index);
            for (int columns = -1; columns <= 1; ++columns)
                for (int rows = -1; rows <= 1; ++rows) {
                    const Cell to{from.column + columns, from.row + rows};
                    // A diagonal step also needs both cells beside it: from (4, 4) to (5, 5), the
                    // cells (4, 5) and (5, 4) must be free. For a straight step these two are the
                    // start and the target themselves.
                    if ((columns == 0 && rows == 0) || !map.isFree(from) || !map.isFree(to) ||
                        !map.isFree({from.column, to.row}) || !map.isFree({to.column, from.row}))
                        continue;
                    edges.emplace_back(index, TestMap::indexOf(to));
                    // 7 to 5 is close to the square root of two, the true length of a diagonal.
                    costs.push_back(columns != 0 && rows != 0 ? 7 : 5);
                }
        }
        graph_ = Graph(boost::edges_are_sorted, edges.begin(), edges.end(), costs.begin(), kSide * kSide);
    }

    bool findPath(Cell from, Cell to) {
        const std::size_t goal = TestMap::indexOf(to);
        // The cheapest cost on an empty map: diagonals for the shorter distance, straight steps
        // for the rest. For 3 columns and 10 rows that is 3 * 7 + 7 * 5 = 56. Walls can only add
        // to it, so it never exceeds the true cost, and A* still finds the shortest path.
        const auto estimate = [&](std::size_t index) {
            const Cell cell = TestMap::cellAt(index);
            const auto [shorter, longer] =
                std::minmax({std::abs(cell.column - to.column), std::abs(cell.row - to.row)});
            return shorter * 7 + (longer - shorter) * 5;
        };
        // astar_search has no return value for an early stop, so the visitor throws when it meets
        // the goal. An ordinary end means that everything within reach was searched in vain.
        try {
            boost::astar_search(graph_, TestMap::indexOf(from), estimate,
                                boost::weight_map(get(boost::edge_weight, graph_))
                                    .predecessor_map(parents_.data())
                                    .distance_map(costs_.data())
                                    .rank_map(ranks_.data())
                                    .color_map(colors_.data())
                                    .visitor(Arrival(goal)));
        } catch (Found) {
            return true;
        }
        return false;
    }

private:
    using Graph = boost::compressed_sparse_row_graph<boost::directedS, boost::no_property,
                                                     boost::property<boost::edge_weight_t, int>>;
    struct Found {};
    struct Arrival : boost::default_astar_visitor {
        explicit Arrival(std::size_t sought) : goal(sought) {}
        void examine_vertex(std::size_t vertex, const Graph&) {
            // A vertex is examined when it leaves the queue, and by then its cheapest path is
            // known.
            if (vertex == goal) throw Found();
        }
        std::size_t goal;
    };

    Graph graph_;
    // These buffers are kept between searches to save allocations; astar_search resets them at
    // each start.
    std::vector<std::size_t> parents_ = std::vector<std::size_t>(kSide * kSide);
    std::vector<int> costs_ = std::vector<int>(kSide * kSide);
    std::vector<int> ranks_ = std::vector<int>(kSide * kSide);
    std::vector<boost::default_color_type> colors_ = std::vector<boost::default_color_type>(kSide * kSide);
};

using Ways = std::vector<std::pair<Cell, Cell>>;

void race(benchmark::State& state, TestMap& map, const Ways& ways, bool reachable) {
    BoostMap boostMap(map);
    const auto requireAll = [&](auto findPath) {
        for (const auto& [from, to] : ways)
            if (findPath(from, to) != reachable) std::abort();
    };
    bench::compare(
        state,
        [&] {
            requireAll([&](Cell from, Cell to) {
                return map.finder.findPath(from.column, from.row, to.column, to.row) != nullptr;
            });
        },
        [&] { requireAll([&](Cell from, Cell to) { return boostMap.findPath(from, to); }); }, 1);
}

void findPaths(benchmark::State& state) {
    TestMap map;
    std::mt19937 random(2);
    const auto anyCell = [&] {
        return Cell{static_cast<int>(random() % kSide), static_cast<int>(random() % kSide)};
    };
    Ways ways;
    // Only pairs that our finder can connect are kept, so race may demand a path for each.
    while (ways.size() < kWays) {
        const Cell from = anyCell();
        const Cell to = anyCell();
        if (map.isFree(from) && map.isFree(to) &&
            map.finder.findPath(from.column, from.row, to.column, to.row))
            ways.emplace_back(from, to);
    }
    race(state, map, ways, true);
}
BENCHMARK(findPaths)->UseManualTime();

// The whole map is searched before it is certain that there is none.
void findNoPath(benchmark::State& state) {
    TestMap map;
    // Moves right from the middle until a path to (32, 32) exists, so that the search doesn't
    // start in a small closed pocket and end too early.
    Cell open{kSide / 2, kSide / 2};
    while (!map.finder.findPath(open.column, open.row, kSide / 4, kSide / 4)) ++open.column;
    race(state, map, {{open, TestMap::kWalledIn}}, false);
}
BENCHMARK(findNoPath)->UseManualTime();

}  // namespace
