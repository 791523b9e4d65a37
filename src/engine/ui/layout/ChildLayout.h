#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/ui/layout/PlacesChildren.h"

/// What rows, columns and grids share. Hidden children take no room. Switched off, it leaves all in place.
class ChildLayout : public Component, public PlacesChildren {
public:
    /// Left, bottom, right, top.
    Vector4 Padding() const { return _padding; }
    void SetPadding(Vector4 padding) { Set(_padding, padding); }
    /// Where the content lies when there is room left: 0,0 is the lower left, 1,1 the upper right.
    Vector2 Alignment() const { return _alignment; }
    void SetAlignment(Vector2 alignment) { Set(_alignment, alignment); }

    /// The axis on which children may grow: 0 for x, 1 for y, -1 for none.
    virtual int GrowingAxis() const { return -1; }
    /// Gives them their size too, whatever they hold.
    virtual bool SizesChildren() const { return false; }
    /// The widest that a child can be; 0 while the width follows the children.
    float WidthForChildren() const;
    /// Takes all the width that there is, since a child grows into it.
    bool FillsWidth() const;

    void Bind(Binder& bind) override;

protected:
    void Attached() override { Changed(); }
    void Enabled() override { Changed(); }

    /// The children that it places, in order.
    std::vector<UIRect*> Placed() const;
    Vector2 PaddingSize() const { return {_padding.x + _padding.z, _padding.y + _padding.w}; }
    /// Inside of the padding, from the lower left corner.
    Rect Inside() const;

    template <class T>
    void Set(T& field, const T& value) {
        if (field == value) return;
        field = value;
        Changed();
    }

private:
    void Changed();

    Vector4 _padding{0, 0, 0, 0};
    Vector2 _alignment{0.5f, 0.5f};
};
