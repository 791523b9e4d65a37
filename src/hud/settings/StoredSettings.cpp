// Which settings there are, what they are at first, and what each changes.

#include <algorithm>
#include <optional>

#include "engine/sound/Mixer.h"
#include "engine/system/Settings.h"
#include "hud/settings/UISetting.h"
#include "render/GraphicsPreference.h"
#include "world/control/UIPlaceControl.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

// The mixer gets the distance from 80: a stored 80 becomes 0, and 50 becomes -30.
template <Mixer::Group group>
void SetVolume(int value) {
    constexpr int plain = 80;
    Mixer::SetVolume(group, static_cast<float>(value - plain));
}

// The method is a template argument, so each use is a plain function that fits Setting::apply. The
// value isn't passed on, and without a current UIPlaceControl nothing happens.
template <void (UIPlaceControl::*reset)()>
void ResetControl(int) {
    if (UIPlaceControl* place = UIPlaceControl::Current()) (place->*reset)();
}

struct Setting {
    std::string_view key;
    std::optional<int> usual;  // none: as the device can
    void (*apply)(int value);
};

// A null apply, as for ctrl_rotate, means that the value is only stored.
constexpr Setting settings[] = {
    {"quality", {}, &GraphicsPreference::SetQuality},
    {"vol_bg", 80, &SetVolume<Mixer::Group::Background>},
    {"vol_env", 80, &SetVolume<Mixer::Group::Surroundings>},
    {"vol_npc", 80, &SetVolume<Mixer::Group::Characters>},
    {"vol_ui", 80, &SetVolume<Mixer::Group::Interface>},
    {"ctrl_rotate", 1, nullptr},
    {"ctrl_move", 1, &ResetControl<&UIPlaceControl::ResetTouchMove>},
    {"camera_rotate", 1, &ResetControl<&UIPlaceControl::ResetSpeedRotate>},
    {"camera_scale", 1, &ResetControl<&UIPlaceControl::ResetSpeedScale>},
    {"show_hud", 1, [](int value) { PlayerEntity::SetShowHUD(value != 0); }},
};

int UsualValue(const Setting& setting) {
    if (setting.usual) return *setting.usual;
    GraphicsPreference::VerifySettings();
    return GraphicsPreference::GetQuality();
}

}  // namespace

void UISetting::ResetSetting(std::string_view key) {
    const auto* setting = std::ranges::find(settings, key, &Setting::key);
    // Unknown keys and settings without an apply are passed over silently.
    if (setting != std::end(settings) && setting->apply) setting->apply(Settings::GetInt(key));
}

void UISetting::ResetAllSetting(bool clear) {
    for (const Setting& setting : settings) {
        // Without clear, only missing values are filled in and the player's choices stay. The
        // value must be stored first, because ResetSetting reads it back before applying it.
        if (clear || !Settings::Has(setting.key)) Settings::SetInt(setting.key, UsualValue(setting));
        ResetSetting(setting.key);
    }
}
