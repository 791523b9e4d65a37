#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/math/Rotation.h"
#include "engine/system/JsonFwd.h"

/// How one thing about one part changes over time.
struct ClipTrack {
    enum class Kind { Position, Turn, Scale, Field };
    struct Key {
        float time;
        Vector4 value;
        Vector4 slope{0};  // of a smooth track: how fast the value changes there
    };

    std::string part;  // its path below the animated object; empty for that object itself
    Kind kind = Kind::Field;
    std::string component, field;
    std::vector<Key> keys;
    bool smooth = false;

    /// Straight between the keys, or smoothly through them; a turn comes as a quaternion.
    Vector4 At(float time) const;
};

/// A call of a named handler, with at most one constant: "PlayStep 3".
struct ClipEvent {
    float time;
    std::string call;
};

/// A short motion of named parts, and of numbers and colours of their components.
///
///     { "length": 1, "loop": true,
///       "tracks": [ { "part": "body/arm", "turn": [[0, [0, 0, 0]], [1, [0, 360, 0]]] },
///                   { "part": "icon", "scale": [[0, 1], [1, 2]],
///                     "Image.color": [[0, "#ffffff"], [1, "#ffffff00"]] } ],
///       "events": [[0.5, "PlayStep 3"]] }
///
/// In the interface a position is the one from the anchors. Without a length the last key ends the clip. With
/// `"smooth": true` everything begins and ends gently, as what lives does, and never swings beyond its keys.
///
/// A way to walk or run says which part is a leg, and how many degrees a second it turns while its foot is on
/// the ground: `"leg": ["body/legLeft", 140]`. An `Animator` then plays it as fast as it goes, so that no
/// foot slides.
class Clip {
public:
    static std::shared_ptr<const Clip> Read(const Json& file, std::string name);

    std::string name;
    float length = 0;
    bool loops = false;
    std::vector<ClipTrack> tracks;
    std::vector<ClipEvent> events;  // by their time
    std::string leg;
    float legSwing = 0;  // radians a second; 0: one stays where one is
};

/// A running clip: where it is, and which of its events it passes.
struct ClipRun {
    std::shared_ptr<const Clip> clip;
    float time = 0;  // seconds since the clip's beginning, from 0 again with each loop

    float Length() const { return clip ? clip->length : 0; }
    bool Loops() const { return clip && clip->loops; }
    /// From 0 to 1.
    float Share() const { return Length() > 0 ? time / Length() : 1; }
    void SetShare(float share);
    /// Stands at its end; never while it loops.
    bool IsOver() const { return !Loops() && time >= Length(); }
    /// Adds the calls of all events that were passed, in their order.
    void Advance(float seconds, std::vector<std::string>& calls);
};
