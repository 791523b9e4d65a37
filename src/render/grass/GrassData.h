#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Vector.h"

class Material;
class Mesh;

namespace GpuInstancingGrassDef {
inline constexpr float edgeLen = 4;  // of a cell of grass
inline constexpr const char* targetLayerName = "Level3";

// For tools that bake it: where a scene has its grass, and where they write what they make of it

inline constexpr const char* instanceGrassRoot = "Block/Models/Level_3/Grass";
inline constexpr const char* instanceDataFileName = "InstanceData.asset";
inline constexpr const char* renderMgrPrefabName = "GrassManager.json";

std::string GetSavePath();
std::string GetSavePath(std::string_view name);
std::string GetAssetPath(std::string_view name, std::string_view extension);
/// Beside the scene that is shown.
std::string GetGrassPrefabPath();
}  // namespace GpuInstancingGrassDef

/// All tufts of one kind.
struct TransArray {
    static constexpr int floats = 5;

    /// Of each tuft its place (x, y, z), its turn about the upright axis in degrees, and its scale.
    std::vector<float> transforms;
    std::vector<Color> colors;

    int Count() const { return static_cast<int>(transforms.size()) / floats; }
};

/// A square of grass that is shown or hidden as a whole, and the tufts on it by kind and number.
struct GridNode {
    Vector3 center{0};
    std::vector<int> typeIndexes, transformIndexes;
};

/// Where the grass of a land block or of a scene stands. Each tuft may be written down:
///
///     { "meshes": ["models/grass/Tuft"], "materials": ["Village/Grass"],
///       "transArray": [{ "transforms": [1, 0, 1, 90, 1.2], "colors": ["#ffffff"] }],
///       "grids": [{ "center": [2, 0, 2], "typeIndexes": [0], "transformIndexes": [0] }] }
///
/// or the whole ground is sown, always with the same result. The first kind grows everywhere, the others in
/// patches of their own; none grows within so many units of the edge, or in the circles (x, z, radius):
///
///     "sown": { "at": [0, 0, 0], "size": [40, 40], "apart": 1.3, "edge": 2, "bare": [[0, 0, 6]] }
class GrassData {
public:
    /// Throws when the text can't be read. Tufts that aren't there, or stand in two cells, are logged and
    /// left out.
    static std::shared_ptr<const GrassData> Read(std::string_view text, const std::string& name);

    // One for each kind
    std::vector<std::shared_ptr<const Material>> materials;
    std::vector<std::shared_ptr<const Mesh>> meshes;
    std::vector<TransArray> transArray;

    std::vector<GridNode> grids;
};
