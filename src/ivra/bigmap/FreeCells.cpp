#include "ivra/bigmap/FreeCells.h"

#include <string_view>

#include <glm/geometric.hpp>

#include "ivra/world/ground/TileGrid.h"
#include "ivra/world/ground/Wayfinder.h"
#include "protocol/BigMapGrid.h"

namespace {

enum Cell : std::uint8_t { Free, Road, Barrier, Unknown };  // ways lead over the first two

constexpr int width = BigMapGrid::width;
std::vector<std::uint8_t> cells(std::size_t{width} * width, Unknown);
TileGrid grid;  // the same for whoever looks for a way

void Set(std::size_t index, Cell cell) {
    cells[index] = cell;
    grid.blocked[index] = cell > Road;
}

std::size_t IndexOf(float x, float y) {
    const bool isInside = x >= 0 && y >= 0 && x < width && y < width;
    return isInside ? static_cast<std::size_t>(x) + static_cast<std::size_t>(y) * width : cells.size();
}

/// The client's image of the map, which is put together from a file for each area: a line of letters for
/// each row of cells, the lowest z first.
struct BlockImageComponent : Twin {
    void Awake() override { UnloadC(); }

    /// `size` is that of the whole image, `origin` where the file's first cell lies in it.
    void LoadC(NArray& file, Vector2Int& size, Vector2Int& origin, std::int32_t& taken) {
        std::string_view lines(static_cast<const char*>(file._ptr), file._size);
        taken = 0;
        if (size.x != width || size.y != width || origin.x < 0 || origin.y < 0) return;
        std::vector<std::pair<std::size_t, Cell>> read;
        for (int y = origin.y; !lines.empty(); ++y) {
            const std::string_view line = lines.substr(0, lines.find('\n'));
            lines.remove_prefix(std::min(line.size() + 1, lines.size()));
            if (y >= width || origin.x + line.size() > std::size_t{width}) return;
            for (std::size_t x = 0; x < line.size(); ++x) {
                const std::size_t letter = std::string_view(".=#").find(line[x]);
                if (letter == std::string_view::npos) return;
                read.emplace_back(origin.x + x + static_cast<std::size_t>(y) * width, Cell(letter));
            }
        }
        for (const auto& [index, cell] : read)
            Set(index, cell);
        taken = !read.empty();
    }
    void UnloadC() {
        cells.assign(cells.size(), Unknown);
        grid.Resize(width, width);
        grid.Way(0, 0);  // takes the memory for searches while the map loads, not when caravans come
        grid.blocked.assign(cells.size(), 1);
    }
    void CheckOkC(float& x, float& y, std::int32_t& isFree) {
        const std::size_t index = IndexOf(x, y);
        isFree = index < cells.size() && cells[index] == Free;
    }
    void WriteC(float& x, float& y, std::int32_t& isFree) {
        const std::size_t index = IndexOf(x, y);
        if (index < cells.size()) Set(index, isFree ? Free : Barrier);
    }
};
TWIN(BlockImageComponent) {
    twins.Function("LoadC", &BlockImageComponent::LoadC);
    twins.Function("UnloadC", &BlockImageComponent::UnloadC);
    twins.Function("CheckOkC", &BlockImageComponent::CheckOkC);
    twins.Function("WriteC", &BlockImageComponent::WriteC);
}

bool IsOpen(Vector2 place) {
    const std::size_t index = IndexOf(place.x, place.y);
    return index < cells.size() && cells[index] <= Road;
}
bool IsStraight(Vector2 from, Vector2 to) {
    constexpr float step = 0.25f;
    const auto steps = static_cast<int>(glm::distance(from, to) / step) + 1;
    for (int i = 0; i <= steps; ++i)
        if (!IsOpen(from + (to - from) * (static_cast<float>(i) / static_cast<float>(steps)))) return false;
    return true;
}

struct BigMapPathFindComponent : Wayfinder<&freecells::FindWay> {};
TWIN(BigMapPathFindComponent) {
    twins.Function("TraceC", &BigMapPathFindComponent::TraceC);
    twins.Function("NextPositionC", &BigMapPathFindComponent::NextPositionC);
}

}  // namespace

bool freecells::IsFree(std::uint32_t cell) {
    return cell > 0 && cell <= cells.size() && cells[cell - 1] == Free;
}

std::vector<Vector3> freecells::FindWay(Vector3 from, Vector3 to) {
    // From the middle of a cell to the middle of the next; given out are corners, as the client counts.
    const auto middleOf = [](std::size_t index) { return Vector2(index % width, index / width) + 0.5f; };
    const std::size_t first = IndexOf(from.x, from.z), last = IndexOf(to.x, to.z);
    if (first >= cells.size() || last >= cells.size() || cells[last] > Road) return {};
    std::vector<Vector2> way{middleOf(first), middleOf(last)};
    if (!IsStraight(way[0], way[1])) {
        way.clear();
        for (const int tile : grid.Way(static_cast<int>(first), static_cast<int>(last)))
            way.push_back(middleOf(static_cast<std::size_t>(tile)));
    }
    std::vector<Vector3> places;
    for (const Vector2& place : Straightened(way, &IsStraight))
        places.emplace_back(place.x - 0.5f, 0, place.y - 0.5f);
    return places;
}
