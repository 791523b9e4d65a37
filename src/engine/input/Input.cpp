/*
 * Queues pointer, wheel, key and text happenings and works them off once per frame. The Play
 * functions only append to `waiting`. `Update` clears the last frame's marks, lets the window's
 * events join the queue, and hands each happening in order to the `Handle` for its type. Pointers
 * go to the Dispatch of their id, with QuickTaps deciding whether they may click; keys and text go
 * to whoever is typing. The questions, such as `KeyWentDown`, read the same shared State.
 */
#include "engine/input/Input.h"

#include <map>
#include <set>
#include <variant>

#include "engine/core/Component.h"
#include "engine/core/life/Guarded.h"
#include "engine/input/Dispatch.h"
#include "engine/input/QuickTaps.h"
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

struct State {
    std::vector<Happening> waiting;
    std::map<int, Dispatch> pointers;
    std::vector<Touch> touches;
    std::set<std::string, std::less<>> heldKeys, newKeys;
    Vector2 position{0, 0};
    bool wentDown = false;
    bool closed = false;
};
State& Now() {
    static State& state = *new State;  // outlives whoever asks last
    return state;
}

Dispatch& PointerOf(int id) {
    // The entry is made at an id's first use and kept. A map doesn't move its entries, so the
    // reference stays good when others are added.
    return Now().pointers.try_emplace(id, id).first->second;
}

void Handle(const PointerMoved& moved) {
    State& state = Now();
    Dispatch& pointer = PointerOf(moved.id);
    state.position = moved.position;
    const bool goesDown = moved.pressed && !pointer.IsPressed();
    const bool goesUp = !moved.pressed && pointer.IsPressed();
    // Added up over the update, so a tap that goes down and up between two frames still counts.
    state.wentDown |= goesDown;
    if (goesDown || goesUp) QuickTaps::Touch();
    // `IsLate` also begins a new series of taps when the press doesn't go on with the old one, so
    // ask it once for each press, before `Move`. Anything else is judged by where its press began.
    const bool clicks =
        !(goesDown ? QuickTaps::IsLate(moved.position) : QuickTaps::IsOvertaken(pointer.PressPosition()));
    pointer.Move(moved.position, moved.pressed, clicks);
    if (goesUp) QuickTaps::Lifted(moved.position);
}

void Handle(const WheelTurned& turned) {
    QuickTaps::Pause();
    PointerOf(mouse).Wheel(turned.notches);
}

void Handle(const KeyChanged& key) {
    State& state = Now();
    if (!key.down) {
        state.heldKeys.erase(key.name);
        return;
    }
    // A held key may report down again. Only the first report is new, but `TypeKey` below gets the
    // repeats too.
    const bool isNew = state.heldKeys.insert(key.name).second;
    Component* taker = Typing::Taker();
    // Back ends typing first, before it closes a window.
    if (isNew && !(taker && IsBack(key.name))) state.newKeys.insert(key.name);
    if (taker) dynamic_cast<TakesTyping&>(*taker).TypeKey(key.name);
}

void Handle(const TextTyped& typed) {
    if (Component* taker = Typing::Taker()) dynamic_cast<TakesTyping&>(*taker).TypeText(typed.text);
}

// Runs after all happenings, so a delta spans the whole update: a finger at 10 that moves to 14
// and then 19 has moved 9. One that wasn't down before counts from its press.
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
    // The queue is emptied before the handlers run: what they play themselves waits for the next
    // update and can't disturb this loop.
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

void PlayPointer(int id, Vector2 position, bool pressed) {
    // Of several moves between two frames the last one counts.
    auto& waiting = Now().waiting;
    // Two alike are needed, because the first may be the press itself. After a press at 5 and a
    // move to 6, a move to 8 replaces the 6 and the press stays at 5. A key or another finger in
    // between stops this, which keeps the order.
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
