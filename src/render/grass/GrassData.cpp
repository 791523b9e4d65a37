/*
 * Turns the text of a grass file into lists of tufts by kind, and cells that refer to them by kind
 * and number. `Read` takes the written tufts first, `Check` drops references that can't be used,
 * and `Sow` then appends generated tufts and cells to the same lists. Sowing draws its chances
 * from grid numbers rather than a running generator, so the order of calls doesn't matter. The
 * reader is registered for its file ending at start.
 */
#include "render/grass/GrassData.h"

#include <cmath>
#include <cstdint>
#include <map>

#include <fmt/core.h>

#include "engine/assets/AssetKinds.h"
#include "engine/core/AtStart.h"
#include "engine/core/Binder.h"
#include "engine/core/Log.h"
#include "engine/core/Scene.h"
#include "engine/render/Material.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "engine/system/Json.h"

std::string GpuInstancingGrassDef::GetSavePath() {
    return GetAssetPath(instanceDataFileName, "");
}
// The name comes without its ending: `Hill` gives `Hill.asset` in the grass folder.
std::string GpuInstancingGrassDef::GetSavePath(std::string_view name) {
    return GetAssetPath(name, ".asset");
}
std::string GpuInstancingGrassDef::GetAssetPath(std::string_view name, std::string_view extension) {
    return fmt::format("Assets/ArtResource/GrassData/{}{}", name, extension);
}
std::string GpuInstancingGrassDef::GetGrassPrefabPath() {
    return fmt::format("{}/{}", Scene::Active().Name(), renderMgrPrefabName);
}

namespace {

template <class T>
void ReadList(const Json& object, std::string_view name, std::vector<T>& to) {
    const Json* list = MemberOf(object, name);
    for (std::size_t i = 0; list && i < ElementCount(*list); ++i)
        ReadValue(ElementAt(*list, i), to.emplace_back());
}

template <class T>
void ReadMember(const Json& object, std::string_view name, T& to) {
    // Without the member the value keeps its default, so a `sown` entry may name only what differs
    // from `Sowing`.
    if (const Json* value = MemberOf(object, name)) ReadValue(*value, to);
}

/// Each tuft of the cells exists, and stands in one cell only.
void Check(GrassData& data, const std::string& name) {
    // One mark for each tuft, set when a cell claims it, so that a second claim counts as bad.
    std::vector<std::vector<bool>> taken(data.transArray.size());
    for (std::size_t type = 0; type < taken.size(); ++type)
        taken[type].resize(data.transArray[type].Count());
    int bad = 0;
    for (GridNode& node : data.grids) {
        // With 3 kinds and 2 numbers, 2 pairs are looked at and 1 counts as bad. Afterwards both
        // lists are equally long, which `GpuInstancingGrass::Init` relies on.
        const std::size_t count = std::min(node.typeIndexes.size(), node.transformIndexes.size());
        bad += static_cast<int>(std::max(node.typeIndexes.size(), node.transformIndexes.size()) - count);
        GridNode good{node.center, {}, {}};
        for (std::size_t k = 0; k < count; ++k) {
            const int type = node.typeIndexes[k], tuft = node.transformIndexes[k];
            if (type < 0 || type >= std::ssize(taken) || tuft < 0 || tuft >= std::ssize(taken[type]) ||
                taken[type][tuft]) {
                ++bad;
                continue;
            }
            taken[type][tuft] = true;
            good.typeIndexes.push_back(type);
            good.transformIndexes.push_back(tuft);
        }
        // A cell that lost all its tufts stays, but empty; both kinds of grass skip it when they
        // add spheres.
        node = std::move(good);
    }
    if (bad > 0) Log::Error("{}: {} tufts of its cells don't exist or are in another cell", name, bad);
}

// Sowing

/// The same chance for the same whole numbers, 0 to below 1.
float Chance(int x, int z, int purpose) {
    // Unsigned, so that the products wrap round; signed overflow would be undefined.
    auto mixed = static_cast<std::uint32_t>(x) * 374761393u + static_cast<std::uint32_t>(z) * 668265263u +
                 static_cast<std::uint32_t>(purpose) * 2246822519u;
    mixed = (mixed ^ mixed >> 13) * 1274126177u;
    mixed = (mixed ^ mixed >> 16) * 2654435761u;
    // Keeps 24 bits, which a float holds exactly; more could round up to 1.
    return static_cast<float>(mixed >> 8) / static_cast<float>(1 << 24);
}

/// Changes gently over some units, -1 to 1, for each purpose in its own way.
float Patches(Vector2 place, int purpose) {
    // Each purpose turns the axes and shifts two of the waves, which gives it a pattern of its
    // own.
    const float turn = static_cast<float>(purpose) * 2.4f;
    const Vector2 along(std::cos(turn), std::sin(turn)), across(-along.y, along.x);
    const float x = glm::dot(place, along), z = glm::dot(place, across);
    return (std::sin(x * 0.31f + turn) + std::sin(z * 0.43f + 2 * turn) + std::sin((x + z) * 0.19f)) / 3;
}

struct Sowing {
    Vector3 at{0};
    Vector2 size{40, 40};
    float apart = 1.3f, edge = 0;
    std::vector<Vector3> bare;

    /// How far a place lies within the grown ground; 0 or less: nothing grows.
    float Inside(Vector2 place) const {
        // `place` counts from the middle. With size 40, edge 2 and a bare circle of radius 6 in
        // the middle, (15, 0) gives the lesser of 5 - 2 and 15 - 6, which is 3; (4, 0) gives 4 - 6
        // = -2, so nothing grows.
        const Vector2 rest = size / 2.0f - glm::abs(place);
        float inside = std::min(rest.x, rest.y) - edge;
        for (const Vector3& circle : bare)
            inside = std::min(inside, glm::distance(place, Vector2(circle.x, circle.y)) - circle.z);
        return inside;
    }
};

void Sow(GrassData& data, const Sowing& sowing) {
    constexpr float cell = GpuInstancingGrassDef::edgeLen;
    const int kinds = static_cast<int>(data.meshes.size());
    if (kinds == 0 || sowing.apart <= 0) return;
    const Vector2 corner = sowing.size / -2.0f;
    const int columns = static_cast<int>(sowing.size.x / sowing.apart),
              rows = static_cast<int>(sowing.size.y / sowing.apart);
    std::map<std::pair<int, int>, GridNode> cells;
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            // Depends only on the square and the purpose, so a new bare circle takes tufts away
            // without moving the rest.
            const auto chance = [&](int purpose) { return Chance(column, row, purpose); };
            const Vector2 place = corner + Vector2(static_cast<float>(column) + 0.1f + 0.8f * chance(1),
                                                   static_cast<float>(row) + 0.1f + 0.8f * chance(2)) *
                                               sowing.apart;
            const float inside = sowing.Inside(place);
            if (inside <= 0) continue;
            int type = 0;
            // The last kind that passes wins. Where its pattern is above 0.5 a kind is certain to
            // pass, at 0.2 or below it can't; between them chance frays the border.
            for (int other = 1; other < kinds; ++other)
                if (Patches(place, other) + 0.3f * chance(3) > 0.5f) type = other;
            // A tuft 1 unit inside gets 0.8; the full 1 begins at about 2.33 units.
            const float low = std::min(0.65f + inside * 0.15f, 1.0f);  // towards the edge
            const float scale = low * (0.8f + 0.4f * chance(4)) * (1 + 0.15f * Patches(place, 0));

            TransArray& all = data.transArray[type];
            // Taken before the insert, so it is the number the new tuft gets.
            const int index = all.Count();
            const Vector3 at = sowing.at + Vector3(place.x, 0, place.y);
            all.transforms.insert(all.transforms.end(), {at.x, at.y, at.z, 360 * chance(5), scale});
            all.colors.push_back({1, 1, 1, 1});
            // The distance from the corner isn't negative, so the cast rounds down: 13.65 falls in
            // cell 3, whose middle lies at 14.
            const int x = static_cast<int>((place.x - corner.x) / cell),
                      z = static_cast<int>((place.y - corner.y) / cell);
            // The map makes the cell on first use, and its sorted keys give `grids` a fixed order.
            GridNode& node = cells[{x, z}];
            node.center = sowing.at + Vector3(corner.x + (static_cast<float>(x) + 0.5f) * cell, 0,
                                              corner.y + (static_cast<float>(z) + 0.5f) * cell);
            node.typeIndexes.push_back(type);
            node.transformIndexes.push_back(index);
        }
    for (auto& [place, node] : cells)
        data.grids.push_back(std::move(node));
}

}  // namespace

std::shared_ptr<const GrassData> GrassData::Read(std::string_view text, const std::string& name) {
    const Json file = ParseJson(text);
    auto data = std::make_shared<GrassData>();
    ReadList(file, "materials", data->materials);
    ReadList(file, "meshes", data->meshes);
    // All lists get the same length, so a kind's number fits each of them: 2 meshes and 1 material
    // make 2 kinds, the second with a null material.
    const std::size_t kinds = std::max(data->materials.size(), data->meshes.size());
    data->materials.resize(kinds);
    data->meshes.resize(kinds);
    if (const Json* kindsOfTufts = MemberOf(file, "transArray"))
        for (std::size_t i = 0; i < std::min(ElementCount(*kindsOfTufts), kinds); ++i) {
            TransArray& tufts = data->transArray.emplace_back();
            ReadList(ElementAt(*kindsOfTufts, i), "transforms", tufts.transforms);
            ReadList(ElementAt(*kindsOfTufts, i), "colors", tufts.colors);
        }
    data->transArray.resize(kinds);
    if (const Json* cells = MemberOf(file, "grids"))
        for (std::size_t i = 0; i < ElementCount(*cells); ++i) {
            const Json& cell = ElementAt(*cells, i);
            GridNode& node = data->grids.emplace_back();
            ReadMember(cell, "center", node.center);
            ReadList(cell, "typeIndexes", node.typeIndexes);
            ReadList(cell, "transformIndexes", node.transformIndexes);
        }
    // Runs before sowing: `Sow` puts each tuft it makes in just one cell, so only the written ones
    // need this.
    Check(*data, name);
    if (const Json* sown = MemberOf(file, "sown")) {
        Sowing sowing;
        ReadMember(*sown, "at", sowing.at);
        ReadMember(*sown, "size", sowing.size);
        ReadMember(*sown, "apart", sowing.apart);
        ReadMember(*sown, "edge", sowing.edge);
        ReadList(*sown, "bare", sowing.bare);
        Sow(*data, sowing);
    }
    return data;
}

static const AtStart grassKind([] {
    Assets::RegisterAssetKind<GrassData>(
        {".grass"},
        [](const Assets::Bytes& text, const std::string& address) { return GrassData::Read(text, address); });
});
