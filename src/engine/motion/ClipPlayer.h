#pragma once

#include "engine/core/Binder.h"
#include "engine/motion/ClipPose.h"

/// Plays single clips on the parts below its object, without states. A clip goes by the last part of its
/// address; what finds none does nothing and says so.
class ClipPlayer : public Component {
public:
    /// From a time in seconds; a negative one goes on where the clip was.
    bool Play(std::string_view clip, float time = 0);
    bool CrossFade(std::string_view clip, float seconds);
    void Stop() { _playing = nullptr; }
    /// Shows the pose at a time of the clip without playing it.
    bool Sample(std::string_view clip, float time);

    /// This clip, or any at all for an empty name.
    bool IsPlaying(std::string_view clip = {}) const;
    /// Null when it has none of this name.
    const Clip* Find(std::string_view clip);

    /// Calls a named handler at a time of the clip, at its end for a negative one. A handler that the clip
    /// calls already isn't added again.
    bool SetEvent(std::string_view clip, std::string handler, float time = -1);
    bool ClearEvents(std::string_view clip);

    std::vector<std::shared_ptr<const Clip>> clips;
    /// Begins with its first clip.
    bool playsWhenShown = false;

    void Bind(Binder& bind) override;

protected:
    void Enabled() override;
    void Motion() override;

private:
    /// The clip is a copy: events are added to this player's own.
    struct OwnClip {
        std::shared_ptr<Clip> clip;
        ClipRun run;
    };
    OwnClip* FindOwn(std::string_view clip);

    std::vector<std::unique_ptr<OwnClip>> _clips;
    OwnClip* _playing = nullptr;
    float _fadeSeconds = 0, _faded = 0;
    ClipPose _pose;
};
