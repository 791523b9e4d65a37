#pragma once

#include "engine/core/Binder.h"

/// The rectangle of an object in the interface, placed within its parent's. Units are picture pixels, y is
/// up. It sets the local position of the object's transform, and follows when somebody else does.
///
/// `anchorMin` and `anchorMax` are shares of the parent's rectangle. Where they are equal on an axis, the
/// size on it is `sizeDelta`; where they differ the rectangle stretches with its parent and `sizeDelta` is
/// added.
class UIRect : public Component {
public:
    ~UIRect() override;

    Vector2 AnchorMin() const { return _place.anchorMin; }
    Vector2 AnchorMax() const { return _place.anchorMax; }
    /// The point of the rectangle, as shares of it, that is placed, turned and scaled about.
    Vector2 Pivot() const { return _place.pivot; }
    /// From the anchors' point to the pivot.
    Vector2 AnchoredPosition() const { return _place.anchoredPosition; }
    Vector2 SizeDelta() const { return _place.sizeDelta; }
    void SetAnchors(Vector2 min, Vector2 max);
    void SetPivot(Vector2 pivot);
    void SetAnchoredPosition(Vector2 position);
    void SetSizeDelta(Vector2 size);
    /// From the lower left anchor to the lower left corner, and the same for the upper right.
    Vector2 OffsetMin() const;
    Vector2 OffsetMax() const;
    void SetOffsets(Vector2 min, Vector2 max);
    /// Stretches with its parent and covers all of it.
    void FillParent();
    /// Changes `sizeDelta` so that the rectangle gets this size.
    void SetSize(Vector2 size);

    /// Right at once, also before the first layout.
    Vector2 Size() const;
    /// Around the pivot: x and y of the lower left corner are negative or 0.
    Rect LocalRect() const;
    /// In picture pixels from the bottom left; what encloses it, for a rectangle that is turned.
    Rect ScreenRect() const;
    /// Never for a rectangle that is seen edge-on.
    bool ContainsScreenPoint(Vector2 point) const;
    /// 0, 0 for a rectangle that is seen edge-on: there no point of the screen has a place in it.
    Vector2 ScreenToLocal(Vector2 point) const;
    /// Turned or scaled until nothing of it can be seen.
    bool IsEdgeOn() const;

    /// Told when it is laid out and its size has changed since the last time.
    Event<> sizeChanged;

    // In a row, a column or a grid

    /// Its share of the room that is left in a row or column; 0 keeps its size.
    float Grow() const { return _place.grow; }
    void SetGrow(float share);
    /// Stays where its anchors put it and takes no room among the others.
    bool IsFree() const { return _place.free; }
    void SetFree(bool free);
    /// Somebody has stated its size. Without that it takes the size of its content there.
    bool HasOwnSize() const { return _place.ownSize; }

    // For whoever lays out

    /// Puts it into an area of its parent, counted from the parent's lower left corner.
    void PlaceIn(const Rect& area);
    /// The size that its content asks for; not a stated one.
    void TakeSize(Vector2 size);
    /// Its content or its children are to be laid out anew in the next layout step.
    void LayoutChanged();
    /// Told by its object: another parent, or another place among the siblings.
    void TreeChanged();
    /// Told by its transform.
    void TransformChanged();

    void Bind(Binder& bind) override;

protected:
    void Attached() override;
    void Enabled() override { TreeChanged(); }
    void Disabled() override { TreeChanged(); }

private:
    friend class LayoutWalk;
    friend struct FieldTraits<UIRect*>;

    struct Place {
        Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f};
        Vector2 anchoredPosition{0, 0}, sizeDelta{100, 100};
        float grow = 0;
        bool free = false, ownSize = false;
    };

    UIRect* ParentRect() const { return object->Parent() ? object->Parent()->Rect() : nullptr; }
    Vector2 ParentSize() const;
    Vector2 ParentPivot() const;
    Vector2 AnchorPoint() const;
    void Refresh(bool pivotMoved = false);
    void RoomChanged();

    Place _place;
    UIRect* _self = this;        // what files and copies set: the place as a whole
    Vector2 _size{0, 0};         // what the children are placed in
    Vector2 _toldSize{0, 0};     // what listeners know
    Vector2 _fittedSize{0, 0};   // after it took the size of its content
    bool _changed = false;       // to be laid out
    bool _changedBelow = false;  // something below is; all rectangles above say so too
};
