#include "engine/ui/Graphic.h"

#include "engine/core/Binder.h"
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

void Graphic::Bind(Binder& bind) {
    bind.AddField("color", _color);
    bind.AddField("grey", _grey);
    BIND_FIELDS(bind, touchable);
}

void Graphic::Repaint() {
    Interface::Repaint();
}

void Graphic::ContentChanged() {
    Repaint();
    if (UIRect* rect = object->Rect()) rect->LayoutChanged();
}
