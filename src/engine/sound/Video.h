#pragma once

#include <memory>
#include <vector>

#include "engine/core/Binder.h"

class Texture;

/// What is known of a film: `{ "size": [1280, 720], "length": 12, "pictures": ["Video/Pond1", "Video/Pond2"]
/// }` in a `.video` file. Each picture is seen for the same time.
struct VideoClip {
    std::string name;
    int width = 1280, height = 720;
    float length = 0;  // in seconds
    std::vector<std::string> pictures;
};

/// Plays a film. Others show its pictures.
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
    /// What is to be seen now; null for a film without pictures, and until they have come.
    const std::shared_ptr<const Texture>& Picture() const;

    bool loop = false;
    /// Told at each end, also of a film that begins anew.
    Event<> ended;

    void Bind(Binder& bind) override;

protected:
    void Disabled() override { Stop(); }
    void Motion() override;

private:
    std::shared_ptr<const VideoClip> _clip;
    std::vector<std::shared_ptr<const Texture>> _pictures;
    float _time = 0;
    bool _playing = false;
};
