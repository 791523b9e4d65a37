/*
 * Reads clips from JSON, works out their values at a given time, and runs them along with their
 * events. Reading sorts keys and events by time and refuses tracks without keys, and ClipTrack::At
 * relies on both. Smoothing comes after that, as it takes each key's slope from its neighbours. A
 * ClipRun holds the place in a clip and gathers the calls it passes; its caller shows the pose and
 * makes the calls.
 */
#include "engine/motion/Clip.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/assets/AssetKinds.h"
#include "engine/core/AtStart.h"
#include "engine/core/Binder.h"
#include "engine/system/Json.h"

Vector4 ClipTrack::At(float time) const {
    // The first key later than `time`. Of several keys at one time the last counts, which makes a
    // jump, and the two keys blended below are never at the same time.
    const auto after =
        std::upper_bound(keys.begin(), keys.end(), time, [](float at, auto& key) { return at < key.time; });
    Vector4 value;
    // Before the first key and after the last the value stands still.
    if (after == keys.begin()) {
        value = keys.front().value;
    } else if (after == keys.end()) {
        value = keys.back().value;
    } else {
        const Key &a = after[-1], &b = *after;
        const float seconds = b.time - a.time, done = (time - a.time) / seconds, left = 1 - done;
        // Smooth is a cubic Hermite curve. From 0 to 10 with level ends, a quarter of the way
        // gives 1.56 instead of 2.5; the next line adds what the slopes at both keys contribute.
        value = a.value + (b.value - a.value) * (smooth ? done * done * (3 - 2 * done) : done);
        if (smooth) value += (a.slope * left - b.slope * done) * (done * left * seconds);
    }
    if (kind != Kind::Turn) return value;
    // Blended as angles, so that a clip can turn a wheel all the way round.
    const Quaternion turn = Rotation::FromEuler(Vector3(value));
    return {turn.x, turn.y, turn.z, turn.w};
}

namespace {

/// A number, a colour, or a list of up to four numbers.
Vector4 ReadKeyValue(const Json& from, ClipTrack::Kind kind) {
    if (from.is_number()) {
        const float number = from.get<float>();
        // One number scales all axes alike, but is x alone for a position or a turn.
        return kind == ClipTrack::Kind::Scale ? Vector4(number) : Vector4(number, 0, 0, 0);
    }
    if (from.is_string()) {
        Color color;
        ReadValue(from, color);
        return {color.r, color.g, color.b, color.a};
    }
    if (!from.is_array() || from.empty() || from.size() > 4)
        throw std::runtime_error("a key's value is a number, a colour or up to four numbers");
    Vector4 value(0);
    for (std::size_t i = 0; i < from.size(); ++i)
        value[static_cast<int>(i)] = from[i].get<float>();
    return value;
}

ClipTrack ReadTrack(const std::string& part, const std::string& name, const Json& keys) {
    ClipTrack track{part};
    if (name == "position") {
        track.kind = ClipTrack::Kind::Position;
    } else if (name == "turn") {
        track.kind = ClipTrack::Kind::Turn;
    } else if (name == "scale") {
        track.kind = ClipTrack::Kind::Scale;
    } else {
        // "Image.color" is the field `color` of the component `Image`.
        const auto dot = name.find('.');
        if (dot == std::string::npos)
            throw std::runtime_error("'" + name + "' is neither position, turn, scale nor Component.field");
        track.component = name.substr(0, dot);
        track.field = name.substr(dot + 1);
    }
    if (!keys.is_array() || keys.empty()) throw std::runtime_error("'" + name + "' has no keys");
    for (const Json& key : keys)
        track.keys.push_back({key.at(0).get<float>(), ReadKeyValue(key.at(1), track.kind)});
    // Stable, so that keys at the same time keep the file's order and a jump goes the way it was
    // written.
    std::stable_sort(track.keys.begin(), track.keys.end(), [](auto& a, auto& b) { return a.time < b.time; });
    return track;
}

/// Level where the value turns or rests, else between the slopes of both sides. A loop goes on past its end.
void Smooth(ClipTrack& track, bool loops) {
    auto& keys = track.keys;
    const std::size_t last = keys.size() - 1;
    const auto rise = [&](std::size_t from) {
        // With a single key `last - 1` wraps round, so no key may be touched then; its slope is 0.
        // So is that between two keys at the same time.
        const float seconds = last > 0 ? keys[from + 1].time - keys[from].time : 0;
        return seconds > 0 ? (keys[from + 1].value - keys[from].value) / seconds : Vector4(0);
    };
    track.smooth = true;
    for (std::size_t i = 0; i <= last; ++i) {
        // In a loop the first key looks back to the last stretch, and the last key ahead to the
        // first, so both get the same slope and the seam doesn't show.
        const Vector4 before = i > 0 ? rise(i - 1) : loops ? rise(last - 1) : Vector4(0);
        const Vector4 after = i < last ? rise(i) : loops ? rise(0) : Vector4(0);
        // The harmonic mean: slopes 1 and 3 give 1.5. It is at most twice the smaller one, which
        // keeps the curve from swinging beyond its keys. Where the signs differ or one side is
        // level, the slope stays 0.
        for (int part = 0; part < 4; ++part)
            if (before[part] * after[part] > 0)
                keys[i].slope[part] = 2 * before[part] * after[part] / (before[part] + after[part]);
    }
}

}  // namespace

std::shared_ptr<const Clip> Clip::Read(const Json& file, std::string name) {
    auto clip = std::make_shared<Clip>();
    clip->name = std::move(name);
    clip->loops = file.value("loop", false);
    if (const auto leg = file.find("leg"); leg != file.end()) {
        clip->leg = leg->at(0).get<std::string>();
        clip->legSwing = glm::radians(leg->at(1).get<float>());
    }
    // Each entry of a part except "part" itself makes a track of its own.
    for (const Json& part : file.value("tracks", Json::array()))
        for (const auto& [key, value] : part.items())
            if (key != "part") clip->tracks.push_back(ReadTrack(part.value("part", ""), key, value));
    for (const Json& event : file.value("events", Json::array()))
        clip->events.push_back({event.at(0).get<float>(), event.at(1).get<std::string>()});
    std::stable_sort(clip->events.begin(), clip->events.end(),
                     [](auto& a, auto& b) { return a.time < b.time; });

    if (file.value("smooth", false))
        for (ClipTrack& track : clip->tracks)
            Smooth(track, clip->loops);

    // Keys are sorted, so the last one of a track is its latest. Events don't lengthen a clip.
    float last = 0;
    for (const ClipTrack& track : clip->tracks)
        last = std::max(last, track.keys.back().time);
    clip->length = std::max(0.0f, file.value("length", last));
    return clip;
}

void ClipRun::SetShare(float share) {
    // Events that are skipped this way aren't told.
    time = std::clamp(share, 0.0f, 1.0f) * Length();
}

void ClipRun::Advance(float seconds, std::vector<std::string>& calls) {
    // A run at its end stops here, or the events at the end would be told every frame.
    if (!clip || seconds <= 0 || IsOver()) return;
    const float length = clip->length;
    if (length <= 0) return;
    // Events at the very end belong to this round, those at 0 to the next.
    const auto pass = [&](float from, float to) {
        // The start counts and the end doesn't, as the next frame starts there: an event at 0.5 is
        // told going from 0.5 to 0.6, not from 0.4 to 0.5. Events later than the clip's length are
        // never told.
        for (const ClipEvent& event : clip->events)
            if (event.time >= from && (event.time < to || to >= length) && event.time <= length)
                calls.push_back(event.call);
    };
    float end = time + seconds;
    if (!clip->loops) {
        end = std::min(end, length);
        pass(time, end);
        time = end;
        return;
    }
    // After a long frame no more than one whole round is told.
    if (end - time > 2 * length) end = time + length + std::fmod(end - time, length);
    // With length 1, going on by 0.5 from 0.8 tells the events from 0.8 to the end, then those
    // from 0 up to 0.3, and stands at 0.3.
    for (; end >= length; end -= length) {
        pass(time, length);
        time = 0;
    }
    pass(time, end);
    time = end;
}

// The clip is named by what follows the last slash: "clips/Idle" is "Idle". Without a slash the
// whole address is the name.
static const AtStart clipKind([] {
    Assets::RegisterAssetKind<Clip>({".json"}, [](const Assets::Bytes& bytes, const std::string& address) {
        return Clip::Read(ParseJson(bytes), address.substr(address.rfind('/') + 1));
    });
});
