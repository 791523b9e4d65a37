// The test scenes' grid: which cell a place lies in, and ways for the runners on it.

#include <cmath>
#include <queue>

#include <glm/geometric.hpp>

#include "ivra/core/Library.h"
#include "ivra/core/Twins.h"

namespace {

struct GridObject : Twin {
    std::int32_t Get(const char* name) const { return library::client.getInt(index, name, 0); }
};
TWIN(GridObject) {}

// A grid of rows * columns cells around the terrain's middle. `taken` is built anew in each
// update, so the cells of an object that moved or went become free again.
struct GridTerrain : Twin {
    int rows = 0, columns = 0;  // along x and z
    float size = 1;
    std::vector<bool> taken;  // column by column

    void Update(float) override {
        const auto& client = library::client;
        rows = client.getInt(index, "_Raw", 0);
        columns = client.getInt(index, "_Col", 0);
        size = client.getFloat(index, "_GridSize", 1);
        // A negative product would turn into a huge size, hence the lower bound of 0.
        taken.assign(static_cast<std::size_t>(std::max(rows * columns, 0)), false);
        for (const auto& twin : twins::Live()) {
            const auto* object = dynamic_cast<const GridObject*>(twin.get());
            if (!object) continue;
            const int row = object->Get("_PosRaw"), column = object->Get("_PosCol");
            // An object covers a rectangle that starts at its own cell and grows towards higher
            // rows and columns; what sticks out of the grid is skipped.
            for (int x = row; x < row + object->Get("_Raw"); ++x)
                for (int z = column; z < column + object->Get("_Col"); ++z)
                    if (Has(x, z)) taken[Cell(x, z)] = true;
        }
    }

    bool Has(int row, int column) const { return row >= 0 && row < rows && column >= 0 && column < columns; }
    // With 4 rows, row 1 of column 2 is cell 2 * 4 + 1 = 9. Check with `Has` first: a row outside
    // would give the number of a cell in another column.
    std::size_t Cell(int row, int column) const { return static_cast<std::size_t>(column * rows + row); }

    /// Places count from the terrain's middle.
    Vector3 Middle(std::size_t cell) const {
        // Undoes `Cell`: the remainder is the row and the quotient the column, so `rows` mustn't
        // be 0. With 4 rows of size 1, row 0 lies at 0 - 3 / 2 = -1.5 and row 3 at 1.5.
        const int place = static_cast<int>(cell);
        return Vector3(place % rows, 0, place / rows) * size -
               Vector3(rows - 1, 0, columns - 1) * size / 2.0f;
    }
    // The reverse of `Middle`: with 4 rows of size 1, x = -1.5 gives floor(0.5) = 0. Rounding down
    // rather than towards zero makes a place just outside give -1, not 0. The result may lie
    // outside the grid, so callers ask `Has`.
    std::pair<int, int> CellAt(Vector3 place) const {
        return {static_cast<int>(std::floor(place.x / size + static_cast<float>(rows) / 2)),
                static_cast<int>(std::floor(place.z / size + static_cast<float>(columns) / 2))};
    }
    void PosToGrid(Vector3& place, std::int32_t& row, std::int32_t& column) {
        const NativeVector3 middle = library::client.getLocalPosition(index);
        std::tie(row, column) = CellAt(place - Vector3(middle.x, middle.y, middle.z));
    }

    /// The middles of all cells on the shortest way, the last one first; none when there is no way.
    std::vector<Vector3> FindWay(std::size_t from, std::size_t to) const {
        // Marks a cell that the search hasn't reached.
        constexpr auto none = static_cast<std::size_t>(-1);
        std::vector<std::size_t> before(taken.size(), none);
        // The start is its own predecessor, which marks it as reached. It isn't checked for being
        // taken, so a runner can leave a taken cell.
        before[from] = from;
        std::queue<std::size_t> next({from});
        // Breadth first: cells are reached in order of their distance, so the first way to reach
        // `to` is a shortest one.
        for (; !next.empty() && before[to] == none; next.pop()) {
            const int row = static_cast<int>(next.front()) % rows,
                      column = static_cast<int>(next.front()) / rows;
            for (const auto& [x, z] :
                 {std::pair(1, 0), std::pair(-1, 0), std::pair(0, 1), std::pair(0, -1)}) {
                if (!Has(row + x, column + z)) continue;
                const std::size_t cell = Cell(row + x, column + z);
                if (taken[cell] || before[cell] != none) continue;
                before[cell] = next.front();
                next.push(cell);
            }
        }
        std::vector<Vector3> way;
        // Follows the predecessors back from the goal. The start itself is left out, so the way is
        // empty when both cells are the same.
        for (std::size_t cell = to; before[to] != none && cell != from; cell = before[cell])
            way.push_back(Middle(cell));
        return way;
    }
};
TWIN(GridTerrain) {
    twins.Function("PosToGrid", &GridTerrain::PosToGrid);
}

/// Runs from one free cell to another.
struct GridNavigation : Twin {
    std::vector<Vector3> way;

    void Update(float seconds) override {
        constexpr float speed = 2;
        const auto* terrain = static_cast<const GridTerrain*>(FindTwin("GridTerrain"));
        if (!terrain || terrain->taken.empty()) return;
        const NativeVector3 now = library::client.getLocalPosition(index);
        const Vector3 place(now.x, now.y, now.z);
        if (way.empty()) {
            const auto [row, column] = terrain->CellAt(place);
            // A taken goal or one that can't be reached leaves the way empty, and the next update
            // draws another.
            const std::size_t to = static_cast<std::size_t>(std::rand()) % terrain->taken.size();
            if (terrain->Has(row, column) && !terrain->taken[to])
                way = terrain->FindWay(terrain->Cell(row, column), to);
            return;
        }
        const Vector3 ahead = way.back() - place;
        const float distance = glm::length(ahead), step = speed * seconds;
        // Snaps to the middle once it is within this step, so the runner doesn't overshoot. This
        // also keeps a distance of 0 out of the division.
        const Vector3 to = distance <= step ? way.back() : place + ahead / distance * step;
        if (distance <= step) way.pop_back();
        library::client.setLocalPosition(index, {to.x, to.y, to.z});
    }
};
TWIN(GridNavigation) {}

}  // namespace
