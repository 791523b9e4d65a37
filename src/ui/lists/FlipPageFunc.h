#pragma once

#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"

class ScrollView;
class UIRect;

/// Turns the pages of a scroll view that lies on its side: a drag further than a quarter of a page turns one,
/// or the wheel, and the view glides there.
class FlipPageFunc : public Component, public TakesBeginDrag, public TakesEndDrag, public TakesWheel {
public:
    Callback<void(int page)> OnPageFlipCallback;
    /// The owner shows or hides the page.
    Callback<void(int page, bool active)> OnPageSetActiveCallback;

    void Init();
    /// Jumps there.
    void SetPage(int index);
    void SetPageActive(int index, bool active);
    int CurIndex() const { return curIndex; }
    /// Shown pages.
    int CalcActiveChildCount();
    /// The page that the view is nearest to.
    void CalcCurIndex();

    void BeginDrag(PointerEvent& event) override;
    void EndDrag(PointerEvent& event) override;
    void Wheel(PointerEvent& event) override;
    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    float PlaceOf(int page) const;
    void GlideTo(int page);

    Ref<UIRect> item;  // a page, for its width
    Ref<ScrollView> scroll;
    float moveSpeed = 1;  // of the whole way, each second
    int curIndex = 0, count = 0;
    bool autoMove = false;
    int way = 1;  // of the last drag that turned a page: 1 on, -1 back
    float targetValue = 0;
    Vector2 startDragPos{0, 0};
    double _wheelRests = 0;  // when its turn is over
};

/// The dot that stands for a page.
class FlipPageItem : public Component {
public:
    void SetActive(bool active) { GoPoint->SetActive(active); }
    void SetHighlight(bool highlight) { GoOn->SetActive(highlight); }
    void SetRedPoint(bool lit) {
        if (GoNew) GoNew->SetActive(lit);
    }
    void Bind(Binder& bind) override;

private:
    Ref<Object> GoPoint, GoOn, GoNew;
};
