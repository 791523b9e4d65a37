#pragma once

#include "world/control/UITouchMove.h"

class Slider;
class UIRect;

/// The touch area of the local map: one finger moves the map, two zoom it, and a tap sends the player there.
/// The wheel and a slider with two buttons zoom it, too.
class UIMapTouch : public UITouchMove, public TakesWheel {
public:
    static constexpr float MAP_MIN_SCALE = 1, MAP_MAX_SCALE = 3;

    /// How far the map is zoomed in.
    float NowScale() const { return _nowScale; }
    /// The same from 0 to 1, as the slider has it.
    float SliderValue() const;

    /// Back to all of the map.
    void ResetMapTransform(float mapProportion);

    void PointerUp(PointerEvent& event) override;
    void BeginDrag(PointerEvent& event) override;
    void Drag(PointerEvent& event) override;
    void EndDrag(PointerEvent& event) override;
    void Wheel(PointerEvent& event) override;

    void Bind(Binder& bind) override;

protected:
    void Update() override;
    void Disabled() override;

private:
    static constexpr float MAP_SCALE_DELTA01 = 0.05f;
    static constexpr float _sliderRange = MAP_MAX_SCALE - MAP_MIN_SCALE;

    void click_Magnify();
    void click_Reduce();
    void valueChange_Scale(float value);

    void UpdateMapScale(float sliderValue);
    void UpdateMapTranslate();
    /// Moves the map there, as far as its zoom lets it.
    void MoveTo(Vector2 place);

    float speedTranslate = 1, speedScale = 1;
    Ref<UIRect> MapContent;      // the map with its marks: what is moved
    Ref<UIRect> ChangeScaleMap;  // the part that grows with the zoom; marks keep their size
    Ref<Slider> ScaleSlider;

    bool ScaleChangeStatus = false;  // two fingers were there since the last tap
    bool CanClickMove = true;        // no drag is under way
    float _nowScale = MAP_MIN_SCALE;
    Vector2 dragMaxOffset{0, 0};  // of the map's middle, when it is largest
    float _lastSliderValue = 0;
};
