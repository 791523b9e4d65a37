#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Vector.h"

class Binder;
class Mesh;
class Texture;

/// What an area looks like, by the letters of its cells: `.` is free, `=` a road, `#` what nobody can walk
/// on.
struct LandLook {
    /// The ground has this colour from so near to the middle of road or `#` on: their edge is at 0.5.
    struct Band {
        float from = 0.5f;
        Color color;
        void Bind(Binder& bind);
    };
    /// Grows or lies on the cells of a letter.
    struct Thing {
        std::shared_ptr<const Mesh> mesh;
        std::string on = "#";
        bool atEdge = false;        // only beside cells with another letter
        float share = 1;            // of the cells, that have one
        float least = 1, most = 1;  // sizes
        float rises = 0;            // so much larger with each cell from the edge
        float far = 0;              // share of them that is seen from far away, too
        void Bind(Binder& bind);
    };

    std::vector<Band> road, filled;  // from outside in
    std::vector<Thing> things;
};

/// The meshes of an area, 50 × 50 from its corner. `shaders/Land.glsl` tells what the ground's colours mean.
struct LandMeshes {
    std::shared_ptr<const Mesh> ground, near, far;
    /// The ground from far away: its many small triangles would take longer than all the rest of the map.
    /// `shaders/FarLand.glsl` tells what the picture's colours mean.
    std::shared_ptr<const Mesh> farGround;
    std::shared_ptr<const Texture> groundPicture;

    /// `cells` is the text of its file, the lowest z first.
    LandMeshes(const LandLook& look, std::string_view cells);
};
