/*
 * Plays one clip at a time on its object, by name, and can blend into it from the pose before. A
 * clip is copied the first time it is asked for, so events can be added or cleared for this player
 * alone, and each copy remembers where it stood. Motion advances the current copy, shows its pose
 * and makes the calls it passed.
 */
#include "engine/motion/ClipPlayer.h"

#include <algorithm>

#include "engine/assets/AssetField.h"
#include "engine/core/time/Clock.h"

COMPONENT(ClipPlayer);

void ClipPlayer::Bind(Binder& bind) {
    BIND_FIELDS(bind, clips, playsWhenShown);
}

ClipPlayer::OwnClip* ClipPlayer::FindOwn(std::string_view clip) {
    for (const auto& own : _clips)
        if (own->clip->name == clip) return own.get();
    for (const auto& shared : clips) {
        if (!shared || shared->name != clip) continue;
        const auto own = std::make_shared<Clip>(*shared);
        // The run shares the copy, so it sees events that are changed later. Held by pointer, an
        // entry stays in place for `_playing` when more are added.
        return _clips.emplace_back(std::make_unique<OwnClip>(OwnClip{own, {own}})).get();
    }
    return nullptr;
}

const Clip* ClipPlayer::Find(std::string_view clip) {
    const OwnClip* own = FindOwn(clip);
    return own ? own->clip.get() : nullptr;
}

bool ClipPlayer::Play(std::string_view clip, float time) {
    OwnClip* own = FindOwn(clip);
    if (!own) return false;
    // A negative time leaves the clip where it last stood.
    if (time >= 0) own->run.time = std::min(time, own->clip->length);
    _playing = own;
    _fadeSeconds = 0;
    return true;
}

bool ClipPlayer::CrossFade(std::string_view clip, float seconds) {
    OwnClip* own = FindOwn(clip);
    if (!own) return false;
    // Asked for again, the clip simply goes on, and so does its fade.
    if (own == _playing) return true;
    Play(clip);
    _pose.Hold(*object, *own->clip);
    // After Play, which sets it to 0.
    _fadeSeconds = seconds;
    _faded = 0;
    return true;
}

bool ClipPlayer::Sample(std::string_view clip, float time) {
    const Clip* found = Find(clip);
    if (found) _pose.Show(*object, *found, time);
    return found;
}

bool ClipPlayer::IsPlaying(std::string_view clip) const {
    return _playing && (clip.empty() || _playing->clip->name == clip);
}

bool ClipPlayer::SetEvent(std::string_view clip, std::string handler, float time) {
    OwnClip* own = FindOwn(clip);
    if (!own) return false;
    std::vector<ClipEvent>& events = own->clip->events;
    const auto same = [&](const ClipEvent& event) { return event.call == handler; };
    // One handler call is there once: asking again with another time doesn't move it.
    if (std::any_of(events.begin(), events.end(), same)) return true;
    // A negative time means the clip's end.
    const float at = time < 0 ? own->clip->length : time;
    // ClipRun tells events in the order of the list, so it has to stay sorted by time.
    const auto place = std::upper_bound(events.begin(), events.end(), at,
                                        [](float when, const ClipEvent& event) { return when < event.time; });
    events.insert(place, {at, std::move(handler)});
    return true;
}

bool ClipPlayer::ClearEvents(std::string_view clip) {
    OwnClip* own = FindOwn(clip);
    if (own) own->clip->events.clear();
    // True for a known clip, even when it had no events.
    return own;
}

void ClipPlayer::Enabled() {
    if (playsWhenShown && !clips.empty() && clips.front()) Play(clips.front()->name);
}

void ClipPlayer::Motion() {
    if (!_playing) return;
    std::vector<std::string> calls;
    _playing->run.Advance(Clock::Delta(), calls);
    _faded += Clock::Delta();
    // Without a fade `_fadeSeconds` is 0 and the pose counts in full. It is shown before the time
    // goes back to 0, so a finished clip leaves its last pose.
    _pose.Show(*object, *_playing->clip, _playing->run.time,
               _faded < _fadeSeconds ? _faded / _fadeSeconds : 1);
    if (_playing->run.IsOver()) {
        _playing->run.time = 0;  // played again, it begins anew
        // Cleared before the calls below, so that a clip which a handler starts keeps playing.
        _playing = nullptr;
    }
    const Ref<ClipPlayer> self = this;  // a handler may end it
    for (const std::string& call : calls)
        if (self) CallHandler(*this, call);
}
