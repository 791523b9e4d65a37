#pragma once

#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "engine/math/Rotation.h"
#include "engine/render/Mesh.h"

class Copies;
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
    std::shared_ptr<const Copies> copies = {};  // it is drawn once for each, if there are any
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
        int firstBone;         // its bones among those of the frame; -1: it has none
        const Copies* copies;  // null: it is drawn once
        bool castsShadow;
    };

    void Collect(std::span<const OneFrameMesh> frame);
    const std::vector<Item>& Items() const { return _items; }
    /// The graphics library's name for the texture with all bones of the frame.
    static unsigned BonesTexture();

private:
    void SendBones();

    std::vector<Item> _items;
    std::vector<Matrix> _bones;  // of all
};

/// What one camera, or the sun for its shadows, sees of it, in the order of drawing.
class DrawList {
public:
    struct View {
        Matrix toPicture{1};
        Vector3 eye{0, 0, 0};
        int layers = -1;
        float fogFrom = 0;             // what lies nearer has no fog
        unsigned variant = 0;          // of all its shaders
        std::string_view shader = {};  // in place of all others
        Matrix toShadow{1};            // to the sun's picture: no shadow falls on what lies beside it
        Matrix toCamera{1};       // for the sun's picture: shadows that fall beside the camera's aren't drawn
        Vector3 sunWay{0, 0, 0};  // as far as they reach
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
        bool isFoggy;
        bool isShaded;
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
