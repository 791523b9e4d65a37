#pragma once

#include "engine/render/renderers/ModelRenderer.h"
#include "engine/ui/Painter.h"

/// Images and texts that stand in the world, seen from both sides. They lie below its object with rectangles,
/// as in the interface; its scale says how big one of their pixels is:
///
///     { "name": "sign", "scale": 0.01, "components": { "WorldCanvas": {} }, "nodes": [
///         { "image": "ui/panel", "box": [300, 80], "nodes": [{ "text": "Anna's farm" }] } ] }
///
/// They take no touches, have no materials of their own, and masks don't cut them.
class WorldCanvas : public ModelRenderer {
private:
    void LateUpdate() override;
    void PaintBelow(const Object& object, const Matrix& place);
    void MakeMesh();

    Painter _painter;
    int _painted = -1;
};
