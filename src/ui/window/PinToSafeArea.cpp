/*
 * Works out the usable rectangle on every update and moves the node only when it differs from the
 * last one applied. The device's report comes first, then the table's shift is taken off, and the
 * notch only if the report claims the whole screen. The table is searched once per run and its
 * result kept.
 */
#include "ui/window/PinToSafeArea.h"

#include <optional>

#include "android/Java.h"
#include "data/GameDataManager.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Log.h"
#include "engine/render/Screen.h"
#include "engine/system/Device.h"
#include "engine/ui/UIRect.h"

COMPONENT(PinToSafeArea);

namespace {

/// Asks the phone maker's own class, for phones that report no safe area.
class NotchInfo {
public:
    NotchInfo() {
        try {
            Java::Call(manager, "CheckNotch", Java::CurrentActivity());
            _isThere = true;
        } catch (const Java::Exception&) {
            // most phones have no such class
        }
    }

    /// Pixels at each side; 0 without a notch, or when nobody knows.
    float Size() const {
        if (!_isThere) return 0;
        try {
            if (!Java::Call(manager, "IsOK").Flag()) return 0;
            return static_cast<float>(Java::Call(manager, "GetNotchSize").Int());
        } catch (const Java::Exception&) {
            return 0;
        }
    }

private:
    static constexpr std::string_view manager = "com.notch.info.NotchManager";
    bool _isThere = false;
};

/// Looked up once, as soon as there are tables.
struct ThisDevice {
    Rect shift = PinToSafeArea::GetShift(Device::Model());
    NotchInfo notch;
};

}  // namespace

Rect PinToSafeArea::GetShift(std::string_view deviceModel) {
    Rect shift{0, 0, 0, 0};
    Log::Warning("{}", deviceModel);
    GameDataManager::LoopTable<SafeAreaList>([&](const SafeAreaList& row) {
        const std::string part = row.Devicemodel._String();
        Log::Warning("{}", part);
        if (deviceModel.find(part) == deviceModel.npos) return;
        Log::Warning("modelPkey:{}", row.Pkey);
        // Width and height hold the sums of both sides: a Leftshift of 10 and a Rightshift of 20
        // give a width of 30.
        shift = {row.Leftshift, row.Topshift, row.Leftshift + row.Rightshift, row.Topshift + row.Buttomshift};
    });
    return shift;
}

Rect PinToSafeArea::newSafeArea() {
    Rect area = Device::SafeArea();
    // This must come before the static below, which would otherwise keep an empty shift for the
    // rest of the run.
    if (!GameDataManager::IsLoaded()) return area;
    static const ThisDevice device;
    const Vector2 screen = Screen::Size();
    const bool isWhole = area.x == 0 && area.y == 0 && area.width == screen.x && area.height == screen.y;
    const float notch = isWhole ? device.notch.Size() : 0;
    // The notch comes off both sides, whichever one it is on. With no shift, a width of 2400 and a
    // notch of 80 give x 80 and width 2240.
    return {area.x + device.shift.x + notch, area.y + device.shift.y,
            area.width - device.shift.width - 2 * notch, area.height - device.shift.height};
}

void PinToSafeArea::ApplySafeArea() {
    UIRect* rect = object->Rect();
    const Rect area = newSafeArea();
    if (!rect || area == _lastSafeArea) return;
    const Vector2 screen = Screen::Size();
    // The second corner is measured from the screen's far corner, so x 80 and width 2240 on 2400
    // give -80.
    rect->SetOffsets({area.x, area.y}, {area.x + area.width - screen.x, area.y + area.height - screen.y});
    _lastSafeArea = area;
}
