#pragma once

#include <string>
#include <string_view>

#include "engine/core/Component.h"

class Clip;
class ClipPlayer;

/// The single clips of an object, for code that may ask for one that isn't there: the log says so, and
/// nothing happens.
class AnimationPlayer : public Component {
public:
    /// From a time in seconds; below 0 it goes on where it was.
    void Play(std::string_view clipName, float time = -1);
    void Stop();
    void CrossFade(std::string_view clipName, float fadeLength);
    /// Shows the pose at a time without playing.
    void Sample(std::string_view clipName, float time);

    /// Calls a handler at a time of the clip; below 0 at its end. Each only once.
    void SetEvent(std::string_view clipName, std::string cbName, float cbTime);
    void ClearEvent(std::string_view clipName);

    float GetClipLength(std::string_view clipName);
    /// This clip, or any at all for an empty name.
    bool IsPlaying(std::string_view clipName = {}) const;

protected:
    void Created() override;

private:
    const Clip* Find(std::string_view operation, std::string_view clipName);

    Ref<ClipPlayer> animComp;
};
