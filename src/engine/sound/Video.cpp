#include "engine/sound/Video.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/AssetField.h"
#include "engine/core/time/Clock.h"
#include "engine/system/Json.h"

COMPONENT(Video);

[[maybe_unused]] static const bool registered =
    (Assets::RegisterAssetKind<VideoClip>(
         {".video"},
         [](const Assets::Bytes& bytes, const std::string& address) -> std::shared_ptr<const VideoClip> {
             const Json file = ParseJson(bytes);
             const Json& size = file.at("size");
             return std::make_shared<VideoClip>(VideoClip{address.substr(address.rfind('/') + 1),
                                                          size.at(0).get<int>(), size.at(1).get<int>(),
                                                          file.at("length").get<float>()});
         }),
     true);

void Video::Bind(Binder& bind) {
    BIND_FIELDS(bind, loop, ended);
    bind.AddField("clip", _clip);
}

void Video::SetClip(std::shared_ptr<const VideoClip> clip) {
    Stop();
    _clip = std::move(clip);
}

void Video::Play() {
    _playing = _clip != nullptr;
}

void Video::Stop() {
    _playing = false;
    _time = 0;
}

void Video::SetTime(float seconds) {
    _time = std::clamp(seconds, 0.0f, Length());
}

void Video::Motion() {
    if (!_playing) return;
    _time += Clock::Delta();
    if (_time < Length()) return;
    if (loop && Length() > 0)
        _time = std::fmod(_time, Length());
    else
        Stop();
    ended();
}
