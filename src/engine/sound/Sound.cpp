/*
 * Turns the bytes of a sound file into 16-bit stereo samples. The first bytes choose the decoder,
 * not the file's extension. Recorded formats go through one conversion to the common rate, while
 * written sounds are computed and only rounded to 16 bits. Bytes that can't be read give null,
 * which is passed on to the caller.
 */
#include "engine/sound/Sound.h"

#include <algorithm>
#include <cstring>

#include <SDL.h>

#include "engine/assets/AssetKinds.h"
#include "engine/core/AtStart.h"
#include "engine/sound/WrittenSound.h"

#define STB_VORBIS_HEADER_ONLY
#include <stb/stb_vorbis.h>

namespace {

/// Any format into ours.
std::shared_ptr<Sound> Convert(SDL_AudioFormat format, int channels, int rate, const void* bytes, int size) {
    SDL_AudioCVT convert;
    // The channels are checked before the cast to 8 bits, which would turn 257 into 1.
    if (channels < 1 || channels > 8 || rate <= 0 ||
        SDL_BuildAudioCVT(&convert, format, static_cast<Uint8>(channels), rate, AUDIO_S16SYS, 2,
                          Sound::rate) < 0)
        return nullptr;
    // SDL converts in place, so the buffer needs room for the largest stage: 1000 bytes with a
    // len_mult of 4 take 4000.
    std::vector<Uint8> buffer(static_cast<std::size_t>(size) * static_cast<std::size_t>(convert.len_mult));
    std::copy_n(static_cast<const Uint8*>(bytes), size, buffer.begin());
    convert.buf = buffer.data();
    convert.len = size;
    int made = size;
    // When the format is ours already, nothing is converted and the size stays as it was.
    if (convert.needed) {
        if (SDL_ConvertAudio(&convert) < 0) return nullptr;
        made = convert.len_cvt;
    }
    auto sound = std::make_shared<Sound>();
    // Only whole frames of 4 bytes count: of 4003 bytes, 1000 frames are kept and 3 bytes dropped.
    const std::size_t frames = static_cast<std::size_t>(made) / (2 * sizeof(std::int16_t));
    sound->samples.resize(frames * 2);
    std::memcpy(sound->samples.data(), buffer.data(), frames * 2 * sizeof(std::int16_t));
    return sound;
}

std::shared_ptr<Sound> DecodeWav(std::string_view bytes) {
    SDL_AudioSpec format;
    Uint8* data = nullptr;
    Uint32 size = 0;
    SDL_RWops* file = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    // The 1 lets SDL close the file, also when loading fails.
    if (!SDL_LoadWAV_RW(file, 1, &format, &data, &size)) return nullptr;
    auto sound = Convert(format.format, format.channels, format.freq, data, static_cast<int>(size));
    SDL_FreeWAV(data);
    return sound;
}

std::shared_ptr<Sound> DecodeOgg(std::string_view bytes) {
    int channels = 0, rate = 0;
    short* samples = nullptr;
    const int frames = stb_vorbis_decode_memory(reinterpret_cast<const unsigned char*>(bytes.data()),
                                                static_cast<int>(bytes.size()), &channels, &rate, &samples);
    if (frames < 0) return nullptr;
    // The decoder counts frames, Convert wants bytes: 1000 stereo frames are 4000 bytes.
    auto sound = Convert(AUDIO_S16SYS, channels, rate, samples, frames * channels * 2);
    // The decoder allocated them with malloc; Convert has its own copy by now.
    std::free(samples);
    return sound;
}

std::shared_ptr<Sound> Make(std::string_view text) {
    auto sound = std::make_shared<Sound>();
    const std::vector<float> samples = ReadWrittenSound(text);
    sound->samples.reserve(samples.size());
    // Limited before the cast, because 1.5 would become 49150, which 16 bits can't hold.
    for (const float sample : samples)
        sound->samples.push_back(static_cast<std::int16_t>(std::clamp(sample, -1.0f, 1.0f) * 32767));
    return sound;
}

const AtStart soundKind([] {
    Assets::RegisterAssetKind<Sound>({".ogg", ".wav", ".sound"},
                                     [](const Assets::Bytes& bytes, const std::string& address) {
                                         // Without a slash rfind gives npos, and adding 1 makes
                                         // that 0: the whole address is the name.
                                         return Sound::Decode(bytes, address.substr(address.rfind('/') + 1));
                                     });
    Assets::LoadBeside<Sound>();
});

}  // namespace

std::shared_ptr<const Sound> Sound::Decode(std::string_view bytes, std::string name) {
    // Written sounds must start with a brace or a comment at once; even a blank before it gives
    // null.
    auto sound = bytes.starts_with("OggS")                           ? DecodeOgg(bytes)
                 : bytes.starts_with("RIFF")                         ? DecodeWav(bytes)
                 : bytes.starts_with("{") || bytes.starts_with("//") ? Make(bytes)
                                                                     : nullptr;
    if (sound) sound->name = std::move(name);
    return sound;
}
