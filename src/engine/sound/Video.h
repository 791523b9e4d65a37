#pragma once

#include <memory>

#include "engine/core/Binder.h"

/// What is known of a film: `{ "size": [1280, 720], "length": 12 }` in a `.video` file.
struct VideoClip {
    std::string name;
    int width = 1280, height = 720;
    float length = 0;  // in seconds
};

/// Plays a film as far as everyone around it can tell: it counts the time and shows no pictures.
class Video : public Component {
public:
    void SetClip(std::shared_ptr<const VideoClip> clip);
    const std::shared_ptr<const VideoClip>& Clip() const { return _clip; }

    void Play();
    void Pause() { _playing = false; }
    /// Back to its beginning.
    void Stop();
    bool IsPlaying() const { return _playing; }
    bool IsPaused() const { return !_playing && _time > 0; }

    int Width() const { return _clip ? _clip->width : 0; }
    int Height() const { return _clip ? _clip->height : 0; }
    float Length() const { return _clip ? _clip->length : 0; }
    float Time() const { return _time; }
    void SetTime(float seconds);

    bool loop = false;
    /// Told at each end, also of a film that begins anew.
    Event<> ended;

    void Bind(Binder& bind) override;

protected:
    void Disabled() override { Stop(); }
    void Motion() override;

private:
    std::shared_ptr<const VideoClip> _clip;
    float _time = 0;
    bool _playing = false;
};
