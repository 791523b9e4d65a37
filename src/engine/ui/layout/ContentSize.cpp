/*
 * SetAxes tells the object's rectangle, if there is one, that its layout changed, even when both
 * values stay the same.
 */
#include "engine/ui/layout/ContentSize.h"

#include "engine/ui/UIRect.h"

COMPONENT(ContentSize);

void ContentSize::SetAxes(bool width, bool height) {
    _width = width;
    _height = height;
    Changed();
}

void ContentSize::Bind(Binder& bind) {
    bind.AddField("width", _width);
    bind.AddField("height", _height);
}

void ContentSize::Changed() {
    if (UIRect* rect = object->Rect()) rect->LayoutChanged();
}
