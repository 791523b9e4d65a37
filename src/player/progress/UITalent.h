#pragma once

#include <vector>

#include "ui/UIBase.h"

class AutoRawImage;
class Image;
class Slider;
class Text;

/// One of the player's professions: how good they are at it, and how far on the way to the next level.
class UITalentToggle : public Component {
public:
    void UpdateUI();
    void Bind(Binder& bind) override;

protected:
    void Enabled() override { UpdateUI(); }

private:
    Ref<Text> _name, _LV;
    Ref<AutoRawImage> _icon;
    Ref<Slider> _EXP;
    std::int32_t _pkey = 0;  // its `eProfessionType` and `TalentList` row
};

/// Shows all of them, and asks for them anew each time.
class UITalent : public UIBase {
public:
    void Bind(Binder& bind) override;

protected:
    void RegisterEvent() override;

private:
    void UpdateUI();

    std::vector<Ref<UITalentToggle>> _toggles;
};
