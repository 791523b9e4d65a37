/*
 * Turns the graphics below its object into one mesh that stands in the world. With each late
 * update it lays out the children, and if the interface's paint count has moved on, it collects
 * their quads in `_painter` and builds mesh and materials anew.
 */
#include "engine/ui/WorldCanvas.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/Interface.h"

COMPONENT(WorldCanvas);

void WorldCanvas::LateUpdate() {
    for (Object* child : object->Children())
        Interface::LayoutNow(*child);
    // The interface is painted anew with every change, also of what lies here.
    if (std::exchange(_painted, Interface::PaintCount()) == Interface::PaintCount()) return;
    _painter.Clear();
    // The identity keeps the vertices in this object's own space; its transform isn't included
    // here.
    PaintBelow(*object, Matrix(1));
    MakeMesh();
}

void WorldCanvas::PaintBelow(const Object& object, const Matrix& place) {
    for (const Object* child : object.Children()) {
        // Leaves out everything below a hidden child too, whereas an inactive graphic is skipped
        // alone.
        if (!child->IsShown()) continue;
        const Transform& at = child->transform;
        const Matrix inner = place * MakeMatrix(at.LocalPosition(), at.LocalRotation(), at.LocalScale());
        for (const auto& component : child->Components())
            if (auto* graphic = dynamic_cast<Graphic*>(component.get()); graphic && graphic->IsActive())
                graphic->PaintAt(inner, _painter);
        // Parents paint before their children, so that children come later in the batches.
        PaintBelow(*child, inner);
    }
}

void WorldCanvas::MakeMesh() {
    auto mesh = std::make_shared<Mesh>();
    for (const Painter::Vertex& vertex : _painter.Vertices()) {
        // The lowest byte comes first: 0x80402010 becomes 0x10, 0x20, 0x40, 0x80.
        const auto part = [&](int shift) { return static_cast<std::uint8_t>(vertex.color >> shift); };
        mesh->positions.emplace_back(vertex.x, vertex.y, 0);
        mesh->uvs.emplace_back(vertex.u, vertex.v);
        mesh->colors.push_back({part(0), part(8), part(16), part(24)});
    }
    mesh->indices = _painter.Indices();
    std::vector<std::shared_ptr<const Material>> materials;
    for (const Painter::Batch& batch : _painter.Batches()) {
        // Each batch adds one section and one material, so both lists must keep the same order.
        mesh->sections.push_back({batch.first, batch.count});
        auto material = std::make_shared<Material>("Standing", true);
        material->twoSided = true;
        material->Set("picture", batch.texture);
        material->Set("effect", static_cast<float>(batch.effect));
        materials.push_back(std::move(material));
    }
    SetMaterials(std::move(materials));
    SetMesh(std::move(mesh));
}
