#include "engine/motion/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/AssetField.h"
#include "engine/core/Log.h"
#include "engine/core/life/Guarded.h"
#include "engine/core/time/Clock.h"
#include "engine/sound/SoundSource.h"

COMPONENT(Animator);

void Animator::Bind(Binder& bind) {
    BIND_FIELDS(bind, controller, speed, keepsState, entered, left);
    BIND_HANDLERS(bind, PlaySound);
}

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
    if (_next.state) EndFade();
    _next.state = &state;
    _next.run = {state.clip};
    _next.run.SetShare(from);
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
        _notices.insert(_notices.end() - (atOnce ? 1 : 0), left);
    }
    _now = std::exchange(_next, {});
}

void Animator::Follow() {
    if (_next.state || !_now.state) return;
    for (const auto& next : _now.state->next) {
        const auto value = _values.find(next.value);
        const bool holds = value != _values.end() && value->second;
        if (next.value.empty() ? !_now.run.IsOver() : holds != next.wanted) continue;
        return Begin(*controller->Find(next.to), next.fade, 0);
    }
}

void Animator::Advance(float seconds) {
    if (!Ready()) return;
    seconds *= speed;
    std::vector<std::string> calls;
    for (Playing* playing : {&_now, &_next})
        if (playing->state) playing->run.Advance(seconds * playing->state->speed, calls);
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
    _pose.Show(*object, *shown.run.clip, shown.run.time, _next.state ? _faded / _fadeSeconds : 1);
}

void Animator::Tell() {
    const Ref<Animator> self = this;  // a handler may end it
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
    _now = _next = {};
    _notices.clear();
    BeginAnew();
}

void Animator::Motion() {
    Advance(Clock::Delta());
}

void Animator::PlaySound(std::string address) {
    if (object->IsShown()) Sounds::PlayAt(address, object->transform.Position(), Mixer::Group::Characters);
}
