/*
 * Shows or logs measurements while a test scene runs. FPS, UITEST and UIShowMoveEcho write theirs
 * into bound texts from Update. Counter instead takes the time from its own Update to its
 * LateUpdate, adds it up and leaves the logging to a timer. The components share no state, so each
 * can be used alone.
 */
#include "debug/harness/Measures.h"

#include <fmt/format.h>

#include "engine/core/Log.h"
#include "engine/core/time/Timers.h"
#include "engine/render/Screen.h"
#include "engine/system/Device.h"
#include "engine/ui/graphics/Text.h"
#include "world/entities/BlockEntity.h"

COMPONENT(FPS);
COMPONENT(Counter);
COMPONENT(UITEST);
COMPONENT(UIShowMoveEcho);

void FPS::Bind(Binder& bind) {
    BIND_FIELDS(bind, timeDelta, label);
}

void FPS::Created() {
    Screen::SetFrameRate(60);
    _rate = FrameRate(timeDelta);
}

void FPS::Update() {
    if (_rate.Count()) label->SetText(fmt::format("FPS:{:.2f}", _rate.rate));
}

void Counter::Bind(Binder& bind) {
    BIND_FIELDS(bind, StartTime);
}

void Counter::Start() {
    _begin = Clock::Now() + StartTime;
    // The timer runs during the delay of StartTime too; Tell stays silent until a frame has been
    // measured.
    CallEvery({this, [this] { Tell(); }}, 1);
}

void Counter::Update() {
    _isRunning = Clock::Now() >= _begin;
    if (_isRunning) _stopwatch = Time::now();
}

void Counter::LateUpdate() {
    // Before _begin the stopwatch was never set, and the difference would count from the clock's
    // epoch and spoil the total.
    if (!_isRunning) return;
    last = Time::now() - _stopwatch;
    total += last;
    ++num;
}

void Counter::Tell() const {
    if (num == 0) return;
    const auto milliseconds = [](Time::duration time) {
        return std::chrono::duration<double, std::milli>(time).count();
    };
    // The average covers every frame measured so far, not those since the last message: after 2, 4
    // and 6 ms the last is 6 and the average 4.
    Log::Info("Last time: {}ms. Average time: {}ms.", milliseconds(last), milliseconds(total) / num);
}

void UITEST::Bind(Binder& bind) {
    BIND_FIELDS(bind, safeArea, allArea, cutOut, cutOutList);
}

/// What lies beyond the safe area on a side of the screen is cut out of it.
static std::vector<Rect> CutOuts() {
    const Rect safe = Device::SafeArea();
    const Vector2 all = Screen::Size();
    const float right = safe.x + safe.width, top = safe.y + safe.height;
    // Left, right, bottom and top strip. The side strips have the full height and the others the
    // full width, so they overlap in the corners. On a screen of 1000 x 2000 with a safe area from
    // y = 100 to 1950, the sides have no width and are dropped, which leaves strips 100 and 50
    // high.
    std::vector<Rect> parts{{0, 0, safe.x, all.y},
                            {right, 0, all.x - right, all.y},
                            {0, 0, all.x, safe.y},
                            {0, top, all.x, all.y - top}};
    std::erase_if(parts, [](const Rect& part) { return part.width <= 0 || part.height <= 0; });
    return parts;
}

void UITEST::Update() {
    const auto show = [](const Rect& area) {
        std::string text;
        ShowValue(area, text);
        return text;
    };
    safeArea->SetText(show(Device::SafeArea()));
    const Vector2 size = Screen::Size();
    allArea->SetText(fmt::format("{} x {} @ {}Hz", size.x, size.y, Screen::FrameRate()));
    const auto parts = CutOuts();
    cutOut->SetText(std::to_string(parts.size()));
    std::string list;
    for (const Rect& part : parts)
        list += show(part);
    cutOutList->SetText(list);
}

void UIShowMoveEcho::Bind(Binder& bind) {
    BIND_FIELDS(bind, text);
}

void UIShowMoveEcho::Update() {
    // The cast cuts off instead of rounding: 0.0259 shows as 25.
    text->SetText(fmt::format("echo : {} ({})", static_cast<int>(BlockEntity::realMoveSendTime * 1000),
                              static_cast<int>(BlockEntity::currentMoveSendTime * 1000)));
}
