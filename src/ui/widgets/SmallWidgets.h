#pragma once

#include "engine/core/Binder.h"
#include "engine/ui/layout/PlacesChildren.h"

class Text;

/// Puts its children evenly along a line.
class UILineLayout : public Component, public PlacesChildren {
public:
    void UpdateLayout();
    void PlaceChildren() override { UpdateLayout(); }
    void Bind(Binder& bind) override;

private:
    Vector2 _start{0, 0}, _end{0, 0};  // within its own rectangle
};

/// Turns a picture so that it still fits into its box.
class UIParallelogram : public Component {
public:
    void UpdateTransform();
    void Bind(Binder& bind) override;

protected:
    void Created() override { UpdateTransform(); }

private:
    Ref<Object> _image;
    float _rotateAngle = 0;             // degrees
    float _width = 100, _height = 100;  // of the box's own, in hundredths
};

/// Keeps the words of its text on one line: no line ends at a space.
class UINoBreakingSpaceTextComponent : public Component {
public:
    static constexpr const char* no_breaking_space = "\u00A0";

protected:
    void Created() override;

private:
    void HandleText();

    Ref<Text> text;
};

/// Shows or hides its object from a button, a toggle or an animation: `"click": "Active true"`.
class UIGameObjectActive : public Component {
public:
    virtual void Active(bool b) { object->SetActive(b); }
    virtual void DeActive(bool b) { object->SetActive(!b); }
    void Bind(Binder& bind) override;
};
