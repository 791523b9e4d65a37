#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/math/Rotation.h"
#include "engine/render/Mesh.h"

class Material;
class ModelRenderer;
class ShaderValues;

/// A mesh that is shown in one frame only.
struct OneFrameMesh {
    Matrix matrix;
    std::shared_ptr<const Mesh> mesh;
    std::shared_ptr<const Material> material;
    int layer;
    bool castsShadow = true;
    int firstCopy = 0, copies = 0;  // it is drawn once for each, if there are any
};

/// All of a frame. Thousands of copies may come anew with each, so the lists keep their memory.
struct OneFrameMeshes {
    std::vector<OneFrameMesh> meshes;
    /// Of all copies. Their last rows, which say nothing of a place, hold a colour.
    std::vector<Matrix> copies;

    void Clear() {
        meshes.clear();
        copies.clear();
    }
};

/// Everything of the world that may be seen in this frame, whoever looks: where it is and how its bones lie.
/// One serves for all frames and keeps its memory.
class Shown {
public:
    struct Item {
        const Mesh* mesh;
        Matrix matrix;
        Bounds bounds;
        const ModelRenderer* renderer;  // null for a mesh of this frame only
        const Material* material;       // of such a mesh
        int layer;
        int firstMatrix;  // its matrices among those of the frame; -1: it has only the one above
        int copies;       // 0: the matrices are bones
        bool castsShadow;
    };

    /// The matrices of the copies are taken away.
    void Collect(OneFrameMeshes& frame);
    const std::vector<Item>& Items() const { return _items; }

private:
    void SendMatrices();

    std::vector<Item> _items;
    std::vector<Matrix> _matrices;  // of all copies, then of all bones
};

/// What one camera, or the sun for its shadows, sees of it, in the order of drawing.
class DrawList {
public:
    struct View {
        Matrix toPicture{1};
        Vector3 eye{0, 0, 0};
        int layers = -1;
        float dissolve = 0;            // as the camera's
        float fogFrom = 0;             // what lies nearer has no fog
        unsigned variant = 0;          // of all its shaders
        std::string_view shader = {};  // in place of all others
    };

    DrawList(const Shown& shown, const View& view);

    void DrawSolid() const { Draw(0, _firstSeeThrough); }
    void DrawSeeThrough() const { Draw(_firstSeeThrough, _calls.size()); }

private:
    struct Call {
        const Shown::Item* item;
        Mesh::Section section;
        const Material* material;
        int order;
        float distance;
        bool dissolves;  // some of it may be too near
        bool isFoggy;
    };

    void Add(const Shown::Item& item, const View& view);
    void AddPart(const Shown::Item& item, const Material& material, const Mesh::Section& part,
                 const Bounds& bounds, const View& view);
    void Draw(std::size_t from, std::size_t to) const;
    unsigned VariantOf(const Call& call, const ShaderValues* own) const;

    std::vector<Call> _calls;
    std::size_t _firstSeeThrough = 0;
    unsigned _variant;
    std::string_view _shader;
};
