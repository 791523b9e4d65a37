#pragma once

#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"

class Image;
class Text;

/// Something for the fields that is tapped, not pulled: it knows how long it is pressed.
class PressedToolIcon : public Component, public TakesPointerDown, public TakesPointerUp {
public:
    /// By its key and its place in the row.
    void SetShowData(std::int32_t pKey, int idx);
    virtual void ShowData() {}
    virtual void selectControl() {}

    void PointerDown(PointerEvent&) override;
    void PointerUp(PointerEvent&) override;
    void Bind(Binder& bind) override;

protected:
    void Update() override;

    Ref<Image> Icon;
    Ref<Object> Selected;
    Ref<Text> Count;
    std::int32_t _Pkey = 0;
    int _idx = -1;
    bool isPress = false, isLongPress = false;
    float PressTime = 0;
};

/// Seeds. A tap tells how they are sown.
class sowSeedIcon : public PressedToolIcon {
public:
    void PointerDown(PointerEvent& event) override;
};

/// A fertilizer, by its `FertilizerList` key, and how many the player has.
class FertilizerIcon : public PressedToolIcon {
public:
    void ShowData() override;
    void PointerUp(PointerEvent& event) override;
};

/// A tool in its frame, which shines when it is chosen.
class ToolItemIcon : public Component {
public:
    Ref<Image> Grid, Icon;
    Ref<Object> Selected;
    void Bind(Binder& bind) override;

protected:
    void Created() override { Selected->SetActive(false); }
};

/// Three lines about something on a field.
class FarmItemTip : public Component {
public:
    void ShowItemTip(const std::string& name, const std::string& time, const std::string& count);
    void Bind(Binder& bind) override;

private:
    Ref<Text> ItemName, ItemTime, ItemCount;
};
