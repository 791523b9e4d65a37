/*
 * Reads scripted scenes from JSON and plays them by the clock. `Read` sorts the actions by time;
 * `Motion` walks along them with `_next`, hands those that are due to `Act`, carries on the moves
 * under way and stops at the script's length. `_next` is an index into `_running`, so the two must
 * change together. Handlers may call back into the scene, so state is settled before they are
 * called.
 */
#include "engine/motion/CutScene.h"

#include <algorithm>
#include <stdexcept>

#include "engine/assets/AssetField.h"
#include "engine/core/AtStart.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/system/Json.h"

COMPONENT(CutScene);

namespace {

/// Also those that were never shown.
std::vector<CutScene*>& All() {
    // Made at first use and never deleted, so it is there for scenes that are built early or
    // destroyed while the program ends.
    static auto& all = *new std::vector<CutScene*>;
    return all;
}

using ActionKind = CutSceneScript::Action::Kind;

CutSceneScript::Action ReadAction(const Json& file) {
    CutSceneScript::Action action{};
    action.at = file.value("at", 0.0f);
    action.on = file.value("on", "");
    action.seconds = file.value("seconds", 0.0f);
    // The first key found decides, in the order play, move, show, signal: an action with both
    // "play" and "move" only plays.
    if (const Json* state = MemberOf(file, "play")) {
        action.kind = ActionKind::Play;
        action.text = TextOf(*state);
    } else if (const Json* place = MemberOf(file, "move")) {
        action.kind = ActionKind::Move;
        ReadValue(*place, action.place);
    } else if (const Json* show = MemberOf(file, "show")) {
        action.kind = show->get<bool>() ? ActionKind::Show : ActionKind::Hide;
    } else if (const Json* signal = MemberOf(file, "signal")) {
        action.kind = ActionKind::Signal;
        action.text = TextOf(*signal);
    } else {
        // Nothing in `Read` catches this, so one such action fails the whole script.
        throw std::runtime_error("an action plays, moves, shows or signals");
    }
    return action;
}

}  // namespace

std::shared_ptr<const CutSceneScript> CutSceneScript::Read(const Json& file) {
    auto script = std::make_shared<CutSceneScript>();
    for (const Json& action : file.at("actions")) {
        script->actions.push_back(ReadAction(action));
        // An action at 1 that takes 2 seconds makes the script at least 3 long. The file's own
        // "length" can only add to that: 6 gives 6, but 2 still gives 3.
        script->length = std::max(script->length, script->actions.back().at + script->actions.back().seconds);
    }
    // `Motion` stops at the first action that isn't due yet, so they must lie in order of time.
    // Those of the same time keep their order in the file.
    std::stable_sort(script->actions.begin(), script->actions.end(),
                     [](auto& a, auto& b) { return a.at < b.at; });
    script->length = std::max(script->length, file.value("length", 0.0f));
    return script;
}

static const AtStart cutSceneKind([] {
    Assets::RegisterAssetKind<CutSceneScript>({".json"}, [](const Assets::Bytes& bytes, const std::string&) {
        return CutSceneScript::Read(ParseJson(bytes));
    });
});

CutScene::CutScene() {
    All().push_back(this);
}
CutScene::~CutScene() {
    std::erase(All(), this);
}

void CutScene::Bind(Binder& bind) {
    BIND_FIELDS(bind, script, played, paused, stopped);
}

CutScene* CutScene::Find(std::string_view name) {
    const auto& all = All();
    // Searched from the back, so of several with the same name the one made last is found.
    const auto found = std::find_if(all.rbegin(), all.rend(), [&](const CutScene* scene) {
        return scene->IsAlive() && scene->object->Name() == name;
    });
    return found == all.rend() ? nullptr : *found;
}

void CutScene::Play() {
    if (_playing || !script) return;
    // After a pause the old script goes on even if `script` was changed meanwhile, because `_next`
    // counts in its actions.
    if (_time == 0) _running = script;
    _playing = true;
    played();
}

void CutScene::Pause() {
    if (!std::exchange(_playing, false)) return;
    paused();
}

void CutScene::Stop() {
    // All is reset before `stopped` is told, so a handler can play the scene again from its
    // beginning. A paused scene is rewound without telling anyone.
    const bool wasPlaying = std::exchange(_playing, false);
    _time = 0;
    _next = 0;
    _moves.clear();
    if (wasPlaying) stopped();
}

Object* CutScene::FindPart(const std::string& path) const {
    if (path.empty()) return object;
    Object* part = object->Find(path);
    if (!part) part = Object::FindShown(path);
    if (!part) Log::Warning("cut-scene '{}': there is no '{}'", object->Name(), path);
    return part;
}

void CutScene::Act(std::size_t index) {
    const auto running = _running;  // a handler may play another one
    const CutSceneScript::Action& action = running->actions[index];
    // A signal needs no part, so its `on` is never looked up.
    if (action.kind == ActionKind::Signal) return CallHandler(*this, action.text);
    Object* part = FindPart(action.on);
    if (!part) return;
    switch (action.kind) {
        case ActionKind::Play:
            if (auto* animator = part->Get<Animator>())
                animator->Play(action.text);
            else if (auto* player = part->Get<ClipPlayer>())
                player->Play(action.text);
            break;
        case ActionKind::Move:
            // The start is where the part is now, but time counts from the scripted moment, so a
            // late frame catches up.
            _moves.push_back({part, PlaceOf(*part), action.place, action.at, action.seconds});
            break;
        default:
            part->SetActive(action.kind == ActionKind::Show);
    }
}

void CutScene::Motion() {
    if (!_playing) return;
    _time += Clock::Delta();
    const Ref<CutScene> self = this;  // a handler may stop or end it
    while (_next < _running->actions.size() && _running->actions[_next].at <= _time) {
        // `_next` moves on before the action runs; if a handler stops and replays the scene, its
        // new 0 stays.
        Act(_next++);
        // `self` is asked first, as no member may be touched once the scene is gone.
        if (!self || !_playing) return;
    }
    for (const Move& move : _moves) {
        // A move without duration jumps to its end at once instead of dividing by zero. One that
        // begins at 1 and takes 2 seconds is halfway at 2.
        const float share = move.seconds > 0 ? std::min((_time - move.begin) / move.seconds, 1.0f) : 1;
        if (move.object) SetPlace(*move.object, move.from + (move.to - move.from) * share);
    }
    // Only after the loop, so that a finished move has been set to its end place.
    std::erase_if(_moves, [&](const Move& move) { return _time >= move.begin + move.seconds; });
    // Comes last because a `stopped` handler may end the scene.
    if (_time >= _running->length) Stop();
}
