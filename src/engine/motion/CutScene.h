#pragma once

#include <memory>

#include "engine/core/Binder.h"

struct CutSceneScript;

/// A scripted scene: at set times it plays states, shows and moves things, and calls handlers.
///
///     { "length": 6, "actions": [
///         { "at": 0, "on": "camera", "play": "Fly" },                  a state or clip of "camera"
///         { "at": 1, "on": "npc", "move": [0, 0, 3], "seconds": 2 },   within its parent
///         { "at": 2, "on": "house", "show": true },
///         { "at": 3, "signal": "ShowText 1800123" } ] }                at most one number or text
///
/// `on` is a path below the cut-scene's object, or a shown object anywhere.
class CutScene : public Component {
public:
    /// By the name of its object, which may be hidden; null when there is none.
    static CutScene* Find(std::string_view name);

    /// From its beginning, or on from where it was paused.
    void Play();
    void Pause();
    void Stop();
    bool IsPlaying() const { return _playing; }

    std::shared_ptr<const CutSceneScript> script;

    /// `stopped` is told at its end, too, and when it is hidden.
    Event<> played, paused, stopped;

    CutScene();
    ~CutScene() override;
    void Bind(Binder& bind) override;

protected:
    void Disabled() override { Stop(); }
    void Motion() override;

private:
    struct Move {
        Ref<Object> object;
        Vector3 from, to;
        float begin, seconds;
    };
    void Act(std::size_t action);
    Object* FindPart(const std::string& path) const;

    std::shared_ptr<const CutSceneScript> _running;
    std::vector<Move> _moves;
    std::size_t _next = 0;
    float _time = 0;
    bool _playing = false;
};

struct CutSceneScript {
    struct Action {
        enum class Kind { Play, Move, Show, Hide, Signal } kind;
        float at = 0, seconds = 0;
        std::string on, text;  // the state, or the handler with its constant
        Vector3 place{0};
    };
    static std::shared_ptr<const CutSceneScript> Read(const Json& file);

    float length = 0;
    std::vector<Action> actions;  // by their time
};
