#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/motion/Clip.h"

/// Which states an animator has, and which follows which. The first one is where it begins.
///
///     { "states": {
///         "Idle": { "clip": "clips/Idle", "next": [{ "to": "Work", "when": "Doing", "fade": 0.2 }] },
///         "Work": { "clip": "clips/Work", "speed": 1.5, "next": [{ "to": "Idle", "when": "!Doing" }] },
///         "Wave": { "clip": "clips/Wave", "entered": "ShowHand true", "next": [{ "to": "Idle" }] } } }
///
/// A clip may also stand there itself, in place of its address. A state that follows without a `when` does so
/// at the clip's end. `entered` and `left` name handlers. Whoever begins with a state that says
/// `"anywhere": true` begins somewhere in its clip, so that neighbours don't move in step.
class AnimatorController {
public:
    struct Next {
        std::string to, value;
        bool wanted = true;
        float fade = 0;
    };
    struct State {
        std::string name;
        std::shared_ptr<const Clip> clip;
        float speed = 1;
        bool anywhere = false;
        std::string entered, left;
        std::vector<Next> next;
    };

    /// Throws when a state follows that isn't there.
    static std::shared_ptr<const AnimatorController> Read(const Json& file);

    const State* Find(std::string_view state) const;

    std::vector<State> states;
};
