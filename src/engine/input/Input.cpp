#include "engine/input/Input.h"

#include <map>
#include <set>
#include <variant>

#include <glm/geometric.hpp>

#include "engine/core/Component.h"
#include "engine/core/life/Guarded.h"
#include "engine/core/time/Clock.h"
#include "engine/input/Dispatch.h"
#include "engine/input/Typing.h"
#include "engine/input/WindowEvents.h"

namespace Input {
namespace {

struct PointerMoved {
    int id;
    Vector2 position;
    bool pressed;
};
struct WheelTurned {
    Vector2 notches;
};
struct KeyChanged {
    std::string name;
    bool down;
};
struct TextTyped {
    std::string text;
};
using Happening = std::variant<PointerMoved, WheelTurned, KeyChanged, TextTyped>;

constexpr int mouse = -1;

bool IsBack(std::string_view key) {
    return key == "escape" || key == "ac back";
}

/// Quick taps on one spot. All of them are meant for whom the first one clicks.
struct Taps {
    static constexpr float width = 30;  // of the spot, in picture pixels
    static constexpr double pause = 0.5;

    Vector2 spot{0, 0};
    Ref<Object> meant;
    double until = 0;  // the next one goes on with them before that
    bool haveEnded = false;
};

/// What has come up by itself.
struct Newcomer {
    static constexpr double answer = 0.5;  // so soon after a touch it is what the player asked for
    static constexpr double notice = 0.3;  // until then nobody has seen it

    Ref<Object> object;
    double until = 0;
};

struct State {
    std::vector<Happening> waiting;
    std::map<int, Dispatch> pointers;
    std::vector<Touch> touches;
    std::set<std::string, std::less<>> heldKeys, newKeys;
    Vector2 position{0, 0};
    Taps taps;
    Newcomer newcomer;
    double lastTouch = -1;
    bool wentDown = false;
    bool closed = false;
};
State& Now() {
    static State& state = *new State;  // outlives whoever asks last
    return state;
}

Dispatch& PointerOf(int id) {
    return Now().pointers.try_emplace(id, id).first->second;
}

/// A press that goes on with quick taps, though something else lies there by now.
bool IsLate(Vector2 press) {
    Taps& taps = Now().taps;
    const bool goesOn = Clock::Now() < taps.until && glm::distance(taps.spot, press) < Taps::width;
    const Object* meant = taps.meant;
    const bool isGone = taps.meant.WasSet() && (!meant || meant != Dispatch::ClickTakerAt(taps.spot));
    if (goesOn && (isGone || taps.haveEnded)) return true;
    taps = {press, Dispatch::ClickTakerAt(press)};
    taps.haveEnded = taps.meant && IsTooNew(*taps.meant);  // nor is a quick second one for it
    return taps.haveEnded;
}

/// A press that was one of the quick taps is overtaken when they end; another finger's isn't.
bool IsOvertaken(Vector2 press) {
    const Taps& taps = Now().taps;
    return taps.haveEnded && glm::distance(taps.spot, press) < Taps::width;
}

/// Who has dragged looks where to tap next.
void EndPress(Vector2 place) {
    Taps& taps = Now().taps;
    taps.until = glm::distance(taps.spot, place) < Taps::width ? Clock::Now() + Taps::pause : 0;
}

void Handle(const PointerMoved& moved) {
    State& state = Now();
    Dispatch& pointer = PointerOf(moved.id);
    state.position = moved.position;
    const bool goesDown = moved.pressed && !pointer.IsPressed();
    const bool goesUp = !moved.pressed && pointer.IsPressed();
    state.wentDown |= goesDown;
    if (goesDown || goesUp) state.lastTouch = Clock::Now();
    const bool clicks = !(goesDown ? IsLate(moved.position) : IsOvertaken(pointer.PressPosition()));
    pointer.Move(moved.position, moved.pressed, clicks);
    if (goesUp) EndPress(moved.position);
}

void Handle(const WheelTurned& turned) {
    Now().taps.until = 0;  // who has scrolled looks where to click next, too
    PointerOf(mouse).Wheel(turned.notches);
}

void Handle(const KeyChanged& key) {
    State& state = Now();
    if (!key.down) {
        state.heldKeys.erase(key.name);
        return;
    }
    const bool isNew = state.heldKeys.insert(key.name).second;
    Component* taker = Typing::Taker();
    // Back ends typing first, before it closes a window.
    if (isNew && !(taker && IsBack(key.name))) state.newKeys.insert(key.name);
    if (taker) dynamic_cast<TakesTyping&>(*taker).TypeKey(key.name);
}

void Handle(const TextTyped& typed) {
    if (Component* taker = Typing::Taker()) dynamic_cast<TakesTyping&>(*taker).TypeText(typed.text);
}

void CountTouches() {
    State& state = Now();
    const auto before = std::exchange(state.touches, {});
    for (const auto& [id, pointer] : state.pointers) {
        if (id < 0 || !pointer.IsPressed()) continue;
        Vector2 from = pointer.PressPosition();
        for (const Touch& old : before)
            if (old.id == id) from = old.position;
        state.touches.push_back({id, pointer.Position(), pointer.Position() - from});
    }
}

}  // namespace

void Update() {
    State& state = Now();
    state.wentDown = false;
    state.newKeys.clear();
    if (TakeWindowEvents()) state.closed = true;
    for (const Happening& happening : std::exchange(state.waiting, {}))
        Guarded("input", nullptr, [&] { std::visit([](const auto& one) { Handle(one); }, happening); });
    CountTouches();
}

bool WantsToQuit() {
    return Now().closed;
}

bool KeyWentDown(std::string_view name) {
    return Now().newKeys.contains(name);
}
bool KeyIsDown(std::string_view name) {
    return Now().heldKeys.contains(name);
}
bool BackWentDown() {
    return KeyWentDown("escape") || KeyWentDown("ac back");
}

bool IsPressed() {
    for (const auto& [id, pointer] : Now().pointers)
        if (pointer.IsPressed()) return true;
    return false;
}
bool WentDown() {
    return Now().wentDown;
}
Vector2 PointerPosition() {
    return Now().position;
}
std::span<const Touch> Touches() {
    return Now().touches;
}

void EndTaps(const Object* in) {
    const Object* meant = Now().taps.meant;
    if (in && (!meant || !meant->IsBelow(in))) return;
    Now().taps.until = Clock::Now() + Taps::pause;
    Now().taps.haveEnded = true;
}

void CameUp(Object* one) {
    const double now = Clock::Now();
    const State& state = Now();
    if (state.lastTouch >= 0 && now - state.lastTouch < Newcomer::answer) return;
    Now().newcomer = {one, now + Newcomer::notice};
}

bool IsTooNew(const Object& touched) {
    const Newcomer& newcomer = Now().newcomer;
    if (Clock::Now() >= newcomer.until || !newcomer.object) return false;
    return &touched == newcomer.object || touched.IsBelow(newcomer.object);
}

void PlayPointer(int id, Vector2 position, bool pressed) {
    // Of several moves between two frames the last one counts.
    auto& waiting = Now().waiting;
    if (waiting.size() >= 2) {
        auto* last = std::get_if<PointerMoved>(&waiting.back());
        const auto* before = std::get_if<PointerMoved>(&waiting[waiting.size() - 2]);
        const auto same = [&](const PointerMoved* move) {
            return move && move->id == id && move->pressed == pressed;
        };
        if (same(last) && same(before)) {
            last->position = position;
            return;
        }
    }
    waiting.push_back(PointerMoved{id, position, pressed});
}
void PlayWheel(Vector2 notches) {
    Now().waiting.push_back(WheelTurned{notches});
}
void PlayKey(std::string_view name, bool down) {
    Now().waiting.push_back(KeyChanged{std::string(name), down});
}
void PlayText(std::string_view text) {
    Now().waiting.push_back(TextTyped{std::string(text)});
}

}  // namespace Input
