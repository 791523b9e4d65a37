#pragma once

#include <functional>

#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"

class UIRect;

/// Shows a part of a larger content, which is pulled, thrown or wheeled along one or both axes.
class ScrollView : public Component,
                   public TakesBeginDrag,
                   public TakesDrag,
                   public TakesEndDrag,
                   public TakesWheel {
public:
    /// The first child unless another one is set. One without a size of its own gets that of its entries.
    UIRect* Content() const;
    void SetContent(UIRect& content);

    bool horizontal = false;
    bool vertical = true;
    /// The content can be pulled beyond its ends and springs back.
    bool elastic = true;

    /// Where the view is on its way over the content: 0 left or bottom, 1 right or top, beyond while pulled.
    /// 0 while all of the content fits in.
    Vector2 Place() const;
    /// How far the content is pulled beyond its ends, to the right and up; it springs back.
    Vector2 Pull() const;
    /// Some of the content is out of view: it can be scrolled.
    bool HasMore() const;
    void SetPlace(Vector2 place);
    void SetPlaceQuietly(Vector2 place);
    /// The place is another one. Told in the motion step.
    Event<> change;
    /// A pull has ended, or the wheel rests. The content may glide on.
    Event<> letGo;

    /// Of so many pages side by side, the one that a pull from this one is meant for: a short one is enough.
    int PageAfterPull(int page, int pages) const;

    /// In picture pixels; a running drag or glide goes on from there.
    void MoveContent(Vector2 by);
    /// Runs a change that adds or takes away entries at either end; what is seen stays where it is.
    void KeepSeen(const std::function<void()>& changeEntries);
    /// For routines: brings the view there sideways, in a fifth of a second.
    static Routine GlideTo(Ref<ScrollView> view, float place);
    /// Ends a glide.
    void Stop() { _speed = {0, 0}; }

    void BeginDrag(PointerEvent& event) override;
    void Drag(PointerEvent& event) override;
    void EndDrag(PointerEvent& event) override;
    void Wheel(PointerEvent& event) override;
    void Bind(Binder& bind) override;

protected:
    void Disabled() override;
    void Motion() override;

private:
    struct Span {
        float begin, end;
    };
    bool Moves(int axis) const { return axis == 0 ? horizontal : vertical; }
    Span View(int axis) const;
    Span All(int axis) const;
    float Excess(int axis, float moved = 0) const;
    void Glide(int axis);

    mutable Ref<UIRect> _content;
    Vector2 _speed{0, 0};  // picture pixels a second
    bool _dragged = false;
    Vector2 _pointerStart{0, 0}, _contentStart{0, 0}, _contentBefore{0, 0};
    Vector2 _toldPlace{0, 0};
    double _wheelRests = 0;  // when the wheel will have been still for a moment; 0: nobody turns it
};
