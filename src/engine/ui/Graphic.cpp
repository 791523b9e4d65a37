/*
 * Holds how a graphic looks and marks the interface for repainting whenever that changes. Setters
 * return early on an equal value, so nothing is painted anew for no reason; PaintAt hands place,
 * effect and material to the painter before the shapes, since the painter applies them to what
 * follows.
 */
#include "engine/ui/Graphic.h"

#include "engine/core/Binder.h"
#include "engine/core/life/Guarded.h"
#include "engine/render/Material.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"

void Graphic::SetColor(Color color) {
    if (color == _color) return;
    _color = color;
    Repaint();
}

void Graphic::SetGrey(bool grey) {
    if (grey == _grey) return;
    _grey = grey;
    Repaint();
}

void Graphic::SetMaterial(std::shared_ptr<const Material> material) {
    if (material == _material) return;
    _material = std::move(material);
    Repaint();
}

Material& Graphic::OwnMaterial() {
    // Copies again when SetMaterial has put in another one since: a reference from an earlier call
    // then no longer leads to what is painted.
    if (!_own || _own != _material) {
        _own = _material ? std::make_shared<Material>(*_material) : std::make_shared<Material>("Interface");
        SetMaterial(_own);
    }
    return *_own;
}

void Graphic::PaintAt(const Matrix& place, Painter& painter) {
    painter.SetMatrix(place);
    painter.SetEffect(_grey ? Painter::Effect::Grey : Painter::Effect::Plain);
    painter.SetMaterial(_material);
    Guarded("painting", object, [&] { Paint(painter); });
}

void Graphic::Bind(Binder& bind) {
    bind.AddField("color", _color);
    bind.AddField("grey", _grey);
    bind.AddField("material", _material);
    BIND_FIELDS(bind, touchable);
}

void Graphic::Repaint() {
    Interface::Repaint();
}

void Graphic::ContentChanged() {
    Repaint();
    if (UIRect* rect = object->Rect()) rect->LayoutChanged();
}
