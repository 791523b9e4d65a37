/*
 * Plays the states of a controller, each with its clip, and blends from one into the next. Begin
 * puts a state into `_next`, and EndFade moves it to `_now`, at once or when the fade is done.
 * Each frame Motion measures the speed over the ground, then Advance runs the clips, ends a fade,
 * looks for a state that follows, shows the pose and calls the handlers. Notices wait in a list
 * until then, so that handlers run when the state is settled.
 */
#include "engine/motion/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/AssetField.h"
#include "engine/core/Log.h"
#include "engine/core/life/Guarded.h"
#include "engine/core/time/Clock.h"
#include "engine/sound/Footsteps.h"
#include "engine/sound/SoundSource.h"

COMPONENT(Animator);

void Animator::Bind(Binder& bind) {
    BIND_FIELDS(bind, controller, speed, keepsState, entered, left);
    BIND_HANDLERS(bind, PlaySound, Step);
}

// A changed controller is noticed here, so whatever reads `_now` or `_next` from outside calls
// this first. `_begun` shares ownership of the old controller, which keeps the State pointers into
// it valid until they are dropped.
bool Animator::Ready() {
    if (_begun == controller) return controller != nullptr;
    _begun = controller;
    _now = _next = {};
    _notices.clear();
    _pose.Forget();
    if (controller) BeginAnew();
    return controller != nullptr;
}

void Animator::BeginAnew() {
    static float share = 0;  // those who begin one after another are always far apart
    const State& first = controller->states.front();
    // From 0 the shares run 0.618, 0.236, 0.854 and so on.
    if (first.anywhere) share = std::fmod(share + 0.618f, 1.0f);
    Begin(first, 0, first.anywhere ? share : 0);
}

void Animator::Play(std::string_view state, float from) {
    CrossFade(state, 0, from);
}

void Animator::CrossFade(std::string_view state, float seconds, float from) {
    if (!Ready()) return;
    if (const State* found = controller->Find(state)) return Begin(*found, seconds, from);
    Log::Warning("animator '{}' has no state '{}'", object->Path(), state);
}

void Animator::Begin(const State& state, float seconds, float from) {
    // A fade still under way is finished first, so its old state gets its `left` before the new
    // one is entered.
    if (_next.state) EndFade();
    _next.state = &state;
    _next.run = {state.clip};
    // The clip has to be set before the share, which is taken of its length.
    _next.run.SetShare(from);
    _next.reach = ReachOf(state);
    _fadeSeconds = seconds;
    _faded = 0;
    _notices.push_back({&Animator::entered, state.name, state.entered});
    if (seconds <= 0 || !_now.state) return EndFade();
    if (state.clip) _pose.Hold(*object, *state.clip);
}

/// The next state is the one now.
void Animator::EndFade() {
    if (_now.state) {
        const Notice left{&Animator::left, _now.state->name, _now.state->left};
        // Without a fade the old state is left before the new one is entered.
        const bool atOnce = _fadeSeconds <= 0 && !_notices.empty();
        // From Idle to Work at once, the list already ends with Work's `entered`, and Idle's
        // `left` goes in front of it. With a fade, `left` comes last, when the fade ends.
        _notices.insert(_notices.end() - (atOnce ? 1 : 0), left);
    }
    _now = std::exchange(_next, {});
}

void Animator::Follow() {
    if (_next.state || !_now.state) return;
    for (const auto& next : _now.state->next) {
        const auto value = _values.find(next.value);
        // A value that was never set counts as false, so "!Doing" holds from the start.
        const bool holds = value != _values.end() && value->second;
        // The first entry that fits wins. Without a value it waits for the clip's end: a state
        // without a clip is over at once, a looping one never.
        if (next.value.empty() ? !_now.run.IsOver() : holds != next.wanted) continue;
        return Begin(*controller->Find(next.to), next.fade, 0);
    }
}

void Animator::Advance(float seconds) {
    if (!Ready()) return;
    // The fade runs on the scaled time too, so speed 0 halts it along with the clips.
    seconds *= speed;
    std::vector<std::string> calls;
    for (Playing* playing : {&_now, &_next})
        if (playing->state) playing->run.Advance(seconds * playing->state->speed * PaceOf(*playing), calls);
    for (std::string& call : calls)
        _notices.push_back({nullptr, {}, std::move(call)});
    _faded += seconds;
    if (_next.state && _faded >= _fadeSeconds) EndFade();
    if (seconds > 0) Follow();  // by 0 seconds a state stays what it was just set to
    ShowPose();
    Tell();
}

void Animator::ShowPose() {
    const Playing& shown = _next.state ? _next : _now;
    if (!shown.run.clip) return;
    // No division by zero: Begin leaves a state in `_next` only when its fade is longer than 0.
    _pose.Show(*object, *shown.run.clip, shown.run.time, _next.state ? _faded / _fadeSeconds : 1);
}

void Animator::Tell() {
    const Ref<Animator> self = this;  // a handler may end it
    // The list is taken out first, so a handler that plays another state adds to a fresh one and
    // doesn't disturb this loop.
    for (const Notice& notice : std::exchange(_notices, {})) {
        if (!self) return;
        if (notice.told) Guarded("animator notice", object, [&] { (this->*notice.told)(notice.state); });
        if (self && !notice.call.empty()) CallHandler(*this, notice.call);
    }
}

Animator::StateInfo Animator::InfoOf(const Playing& playing) {
    if (!playing.state) return {};
    return {playing.state->name, playing.run.Share(), playing.run.Length(), playing.run.Loops()};
}

Animator::StateInfo Animator::Now() {
    Ready();
    return InfoOf(_now);
}

std::optional<Animator::StateInfo> Animator::Next() {
    Ready();
    if (!_next.state) return std::nullopt;
    return InfoOf(_next);
}

bool Animator::HasState(std::string_view state) {
    return Ready() && controller->Find(state);
}

std::vector<std::shared_ptr<const Clip>> Animator::Clips() {
    std::vector<std::shared_ptr<const Clip>> clips;
    if (!Ready()) return clips;
    for (const State& state : controller->states)
        if (state.clip && std::find(clips.begin(), clips.end(), state.clip) == clips.end())
            clips.push_back(state.clip);
    return clips;
}

void Animator::SetBool(std::string_view name, bool value) {
    _values.insert_or_assign(std::string(name), value);
}

void Animator::Disabled() {
    // Switched off it goes on where it was; hidden it begins anew, with the pose that this needs.
    if (keepsState || !Ready() || object->IsShown() || !object->IsAlive()) return;
    // With both emptied, Begin finds nothing to leave, and the first state is entered without a
    // `left`.
    _now = _next = {};
    _notices.clear();
    _place.reset();
    BeginAnew();
}

void Animator::Motion() {
    // Before Advance, which takes its pace from this speed.
    MeasureWay(Clock::Delta());
    Advance(Clock::Delta());
}

// Feet

float Animator::ReachOf(const State& state) const {
    if (!state.clip || state.clip->legSwing <= 0) return 0;
    const Object* leg = object->Find(state.clip->leg);
    if (!leg) return 0;
    const float length = leg->transform.Position().y - object->transform.Position().y;
    // The radius times the angle per second: a leg that begins 0.9 above the object and swings 140
    // degrees a second carries it about 2.2.
    return std::max(length, 0.0f) * state.clip->legSwing * state.speed;
}

float Animator::PaceOf(const Playing& playing) const {
    constexpr float standing = 0.1f;  // it is shown in a window, or walks against something
    if (playing.reach <= 0 || _goes < standing) return 1;
    // Going 3.3 a second with a reach of 2.2 plays the clip 1.5 times as fast.
    return std::clamp(_goes / playing.reach, 0.5f, 2.0f);
}

void Animator::MeasureWay(float seconds) {
    if (seconds <= 0 || (_now.reach <= 0 && _next.reach <= 0)) return _place.reset();
    const Vector3 place = object->transform.Position();
    if (_place) {
        // Height is left out, so falling or being lifted doesn't hurry the feet.
        const float goes = glm::length(Vector2(place.x - _place->x, place.z - _place->z)) / seconds;
        // A frame of 0.02 seconds takes over a fifth of the difference, one of 0.1 or more all of
        // it.
        _goes += (goes - _goes) * std::min(1.0f, seconds * 10);  // steps of the server's are uneven
    } else {
        _goes = 0;
    }
    _place = place;
}

void Animator::PlaySound(std::string address) {
    if (object->IsShown()) Sounds::PlayAt(address, object->transform.Position(), Mixer::Group::Characters);
}

void Animator::Step(std::string onGrass) {
    if (object->IsShown()) Footsteps::PlayAt(object->transform.Position(), onGrass);
}
