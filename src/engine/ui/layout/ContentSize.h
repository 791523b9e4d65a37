#pragma once

#include "engine/core/Component.h"

/// The object takes the size of its content: of the children that a row, column or grid places, else of what
/// it shows itself. With the height alone a text is wrapped in the object's width.
class ContentSize : public Component {
public:
    bool Width() const { return _width; }
    bool Height() const { return _height; }
    void SetAxes(bool width, bool height);

    void Bind(Binder& bind) override;

protected:
    void Attached() override { Changed(); }
    void Enabled() override { Changed(); }

private:
    void Changed();

    bool _width = true, _height = true;
};
