#pragma once

#include <memory>
#include <string>

#include "engine/core/Component.h"
#include "engine/core/life/Callback.h"

class Picture;
class Texture;
class Video;
struct VideoClip;

/// Plays a film on the picture of its node. Hiding the node ends it and frees the film. Lessons hear when a
/// film has been loaded and when it is over.
class VideoController : public Component {
public:
    /// Shows the node and loads the film, in place of the one before; `Play` may come before it is there.
    /// `onFinish` runs once, at its end, also when there is no such film; never for one that loops.
    void Setup(std::string clipPath, bool loop, Callback<void()> onFinish);
    void Play(bool play);

    /// The village isn't drawn while the film plays.
    bool DisableCamera = false;
    /// What is to be seen now; null for nothing.
    std::shared_ptr<const ::Texture> Texture() const;
    /// A film is there, or on its way.
    bool HasClip() const;

protected:
    void Update() override;
    void Disabled() override;

private:
    void HandleLoaded(std::shared_ptr<const VideoClip> clip);
    void HandleEnd();
    void Finish();
    void EnableCamera(bool enable) const;

    Ref<Video> _player;
    Ref<Picture> _rawImage;
    Callback<void()> _onFinish;
    bool _play = false, _isLoading = false;
    int _loads = 0;   // only the newest counts
    float _time = 0;  // seconds that it stands at its beginning though it should play
};
