#pragma once

#include "engine/core/Binder.h"

/// The rectangle of an object in the interface, placed within its parent's. Units are picture pixels, y is
/// up.
///
/// `anchorMin` and `anchorMax` are shares of the parent's rectangle. Where they are equal on an axis, the
/// size on it is `sizeDelta`; where they differ the rectangle stretches with its parent and `sizeDelta` is
/// added.
class UIRect : public Component {
public:
    Vector2 AnchorMin() const { return _anchorMin; }
    Vector2 AnchorMax() const { return _anchorMax; }
    /// The point of the rectangle, as shares of it, that is placed, turned and scaled about.
    Vector2 Pivot() const { return _pivot; }
    /// From the anchors' point to the pivot.
    Vector2 AnchoredPosition() const { return _anchoredPosition; }
    Vector2 SizeDelta() const { return _sizeDelta; }
    void SetAnchors(Vector2 min, Vector2 max);
    void SetPivot(Vector2 pivot);
    void SetAnchoredPosition(Vector2 position);
    void SetSizeDelta(Vector2 size);
    /// From the lower left anchor to the lower left corner, and the same for the upper right.
    Vector2 OffsetMin() const;
    Vector2 OffsetMax() const;
    void SetOffsets(Vector2 min, Vector2 max);
    /// Changes `sizeDelta` so that the rectangle gets this size.
    void SetSize(Vector2 size);

    /// Right at once, also before the first layout.
    Vector2 Size() const;
    /// Around the pivot: x and y of the lower left corner are negative or 0.
    Rect LocalRect() const;
    /// In picture pixels from the bottom left, for a rectangle that isn't turned.
    Rect ScreenRect() const;
    bool ContainsScreenPoint(Vector2 point) const;
    Vector2 ScreenToLocal(Vector2 point) const;

    /// Told in the layout step when the size has changed.
    Event<> sizeChanged;

    void Bind(Binder& bind) override;

protected:
    void Attached() override;

private:
    Vector2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f}, _pivot{0.5f, 0.5f};
    Vector2 _anchoredPosition{0, 0}, _sizeDelta{100, 100};
};
