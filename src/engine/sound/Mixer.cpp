#include "engine/sound/Mixer.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <mutex>
#include <utility>
#include <vector>

#include <SDL.h>

#include "engine/core/Log.h"
#include "engine/core/time/Timers.h"
#include "engine/sound/Sound.h"

namespace Mixer {
namespace {

constexpr std::array<std::string_view, 4> groupNames{"bg", "env", "npc", "ui"};

struct Running {
    Voice voice;
    std::shared_ptr<const Sound> sound;
    std::size_t place = 0;
    Group group;
    float strength;
    bool loop;
};

/// The audio device asks on a thread of its own: all of this is read and changed under the lock.
struct State {
    std::mutex lock;
    std::vector<Running> running;
    std::vector<std::shared_ptr<const Sound>> done;  // to be freed by the frame thread
    std::array<float, 4> strengths{1, 1, 1, 1};
    std::array<float, 4> decibels{};
    Voice last = 0;
};
State& state = *new State;

void Asked(void*, Uint8* bytes, int size) {
    Mix({reinterpret_cast<float*>(bytes), static_cast<std::size_t>(size) / sizeof(float)});
}

SDL_AudioDeviceID device = 0;

bool OpenDevice() {
    SDL_AudioSpec wanted{};
    wanted.freq = Sound::rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.callback = Asked;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
    device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (device)
        SDL_PauseAudioDevice(device, 0);
    else
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return device != 0;
}

/// A sound server that was started anew knows nothing of those who played before.
void KeepDeviceOpen() {
    if (device && SDL_GetAudioDeviceStatus(device) != SDL_AUDIO_STOPPED) return;
    if (device) {
        // While the server is away nobody else may be asked: that would take the sound card from it.
        SDL_SetHint(SDL_HINT_AUDIODRIVER, SDL_GetCurrentAudioDriver());
        SDL_CloseAudioDevice(std::exchange(device, 0));
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        const std::lock_guard locked(state.lock);
        std::erase_if(state.running, [](const Running& one) { return !one.loop; });
    }
    OpenDevice();
}

/// Whether there is a device, if only at times. It is opened with the first sound.
bool HasDevice() {
    static const bool found = [] {
        static const auto* owner = new Tracked;
        if (OpenDevice())
            CallEvery({owner, KeepDeviceOpen}, 2);
        else
            Log::Info("no audio device: {}", SDL_GetError());
        return device != 0;
    }();
    return found;
}

template <class Change>
void With(Voice voice, Change change) {
    const std::lock_guard locked(state.lock);
    for (Running& one : state.running)
        if (one.voice == voice) change(one);
}

/// False when it has come to its end.
bool Add(Running& one, std::span<float> samples) {
    const auto& source = one.sound->samples;
    const float strength = one.strength * state.strengths[static_cast<std::size_t>(one.group)] / 32768;
    for (std::size_t i = 0; i < samples.size();) {
        if (one.place == source.size()) {
            if (!one.loop || source.empty()) return false;
            one.place = 0;
        }
        const std::size_t count = std::min(samples.size() - i, source.size() - one.place);
        for (std::size_t end = i + count; i < end;)
            samples[i++] += source[one.place++] * strength;
    }
    return true;
}

}  // namespace

Group FindGroup(std::string_view name) {
    const auto found = std::find(groupNames.begin(), groupNames.end(), name);
    if (found == groupNames.end()) return Group::Surroundings;
    return static_cast<Group>(found - groupNames.begin());
}
std::string_view NameOf(Group group) {
    return groupNames[static_cast<std::size_t>(group)];
}

void SetVolume(Group group, float decibels) {
    const std::lock_guard locked(state.lock);
    state.decibels[static_cast<std::size_t>(group)] = decibels;
    state.strengths[static_cast<std::size_t>(group)] = decibels <= -80 ? 0 : std::pow(10.0f, decibels / 20);
}
float Volume(Group group) {
    return state.decibels[static_cast<std::size_t>(group)];
}

Voice Start(std::shared_ptr<const Sound> sound, Group group, float strength, bool loop) {
    if (!sound || !HasDevice() || (!device && !loop)) return 0;
    std::vector<std::shared_ptr<const Sound>> done;
    const std::lock_guard locked(state.lock);
    done.swap(state.done);
    state.running.push_back({++state.last, std::move(sound), 0, group, strength, loop});
    return state.last;
}
void SetStrength(Voice voice, float strength) {
    With(voice, [&](Running& one) { one.strength = strength; });
}
void SetGroup(Voice voice, Group group) {
    With(voice, [&](Running& one) { one.group = group; });
}
void Stop(Voice voice) {
    const std::lock_guard locked(state.lock);
    std::erase_if(state.running, [&](const Running& one) { return one.voice == voice; });
}

void Mix(std::span<float> samples) {
    std::fill(samples.begin(), samples.end(), 0.0f);
    const std::lock_guard locked(state.lock);
    std::erase_if(state.running, [&](Running& one) {
        if (Add(one, samples)) return false;
        state.done.push_back(std::move(one.sound));
        return true;
    });
    for (float& sample : samples)
        sample = std::clamp(sample, -1.0f, 1.0f);
}

}  // namespace Mixer
