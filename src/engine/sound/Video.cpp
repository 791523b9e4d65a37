/*
 * Shows a film as a row of still pictures chosen by the time played. SetClip asks for all pictures
 * at once and each fills its own place when it arrives, so playing doesn't wait for them. Motion
 * moves the time on while playing, and Picture derives the place from it.
 */
#include "engine/sound/Video.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/AssetField.h"
#include "engine/assets/Assets.h"
#include "engine/core/AtStart.h"
#include "engine/core/time/Clock.h"
#include "engine/render/Texture.h"
#include "engine/system/Json.h"

COMPONENT(Video);

static const AtStart videoKind([] {
    Assets::RegisterAssetKind<VideoClip>(
        {".video"},
        [](const Assets::Bytes& bytes, const std::string& address) -> std::shared_ptr<const VideoClip> {
            const Json file = ParseJson(bytes);
            const Json& size = file.at("size");
            return std::make_shared<VideoClip>(VideoClip{
                address.substr(address.rfind('/') + 1), size.at(0).get<int>(), size.at(1).get<int>(),
                file.at("length").get<float>(), file.value("pictures", std::vector<std::string>())});
        });
});

void Video::Bind(Binder& bind) {
    BIND_FIELDS(bind, loop, ended);
    bind.AddField("clip", _clip);
}

void Video::SetClip(std::shared_ptr<const VideoClip> clip) {
    Stop();
    _clip = std::move(clip);
    _pictures.assign(_clip ? _clip->pictures.size() : 0, nullptr);
    for (std::size_t place = 0; place < _pictures.size(); ++place) {
        const auto take = [this, place, of = _clip](std::shared_ptr<const Texture> picture) {
            // A picture may arrive after another clip was set; the clip it was asked for is
            // compared, so that it can't land among the new one's pictures.
            if (of == _clip) _pictures[place] = std::move(picture);
        };
        Assets::Load<Texture>(_clip->pictures[place], {this, take});
    }
}

const std::shared_ptr<const Texture>& Video::Picture() const {
    static const std::shared_ptr<const Texture> none;
    if (_pictures.empty()) return none;
    const float share = Length() > 0 ? _time / Length() : 0;
    // With 2 pictures in 12 seconds, second 7 gives 0.58 * 2 = 1.17, so place 1. The min below
    // keeps a share of 1 within the list.
    const auto place = static_cast<std::size_t>(share * static_cast<float>(_pictures.size()));
    return _pictures[std::min(place, _pictures.size() - 1)];
}

void Video::Play() {
    _playing = _clip != nullptr;
}

void Video::Stop() {
    _playing = false;
    _time = 0;
}

void Video::Motion() {
    if (!_playing) return;
    _time += Clock::Delta();
    if (_time < Length()) return;
    // A loop keeps the surplus: 12.1 of 12 seconds goes on at 0.1. The handlers of `ended` run
    // last, so a Play from them isn't undone by Stop.
    if (loop && Length() > 0)
        _time = std::fmod(_time, Length());
    else
        Stop();
    ended();
}
