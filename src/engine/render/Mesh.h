#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/math/Bounds.h"

/// What a mesh is made of. A list that is left empty gives white, upwards or zero.
struct MeshData {
    struct Tint {
        std::uint8_t r = 255, g = 255, b = 255, a = 255;
    };
    /// Indices that one material draws.
    struct Section {
        std::uint32_t first = 0, count = 0;
    };

    std::vector<Vector3> positions;
    std::vector<Vector3> normals;
    std::vector<Vector2> uvs;  // the texture's top row is at 0
    std::vector<Tint> colors;
    /// Three a triangle, clockwise as seen from its front.
    std::vector<std::uint32_t> indices;
    std::vector<Section> sections;  // none: all is one

    /// What steps on it sound like: addresses, and for each vertex a place in them. Where both lists are
    /// empty it makes no difference.
    std::vector<std::string> steps;
    std::vector<std::uint8_t> underfoot;

    // Up to four bones a vertex; weights that aren't used are 0. Without weights it follows its first bone.
    std::vector<std::array<std::uint8_t, 4>> bones;
    std::vector<Vector4> weights;
    std::vector<std::string> boneNames;
    std::vector<int> boneParents;      // a parent comes before its children; -1: none
    std::vector<glm::mat4> bindPoses;  // from the mesh to each bone, at rest
};

/// Triangles with their colours, and with bones if it bends. All lists may be changed; `Changed` tells that
/// they were.
class Mesh : public MeshData {
public:
    Mesh() = default;
    /// With lists of its own: a shared mesh isn't changed, but a copy may be.
    explicit Mesh(const Mesh& from) : MeshData(from) {}
    ~Mesh();
    Mesh& operator=(const Mesh&) = delete;

    void Changed();
    const Bounds& GetBounds() const;
    /// Around the vertices that follow each bone, at rest.
    const std::vector<Bounds>& BoneBounds() const;
    /// The given sections, or all indices as one.
    std::size_t SectionCount() const { return sections.empty() ? 1 : sections.size(); }
    Section SectionAt(std::size_t index) const;

    /// A part of a section, with the box around it.
    struct Patch {
        Section part;
        Bounds bounds;
    };
    /// The ground is drawn in patches, as only some are in view. No other mesh has any.
    const std::vector<Patch>& PatchesOf(std::size_t section) const;

    /// Draws one section with the shader that is in use, so many times.
    void Draw(const Section& section, int copies = 1) const;

private:
    void Upload() const;

    mutable Bounds _bounds;
    mutable std::vector<Bounds> _boneBounds;
    mutable unsigned _arrays = 0, _vertexBuffer = 0, _indexBuffer = 0;
    mutable bool _stale = true;
    mutable std::vector<std::vector<Patch>> _patches;  // of each section
};
