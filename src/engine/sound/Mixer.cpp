#include "engine/sound/Mixer.h"

#include <algorithm>
#include <array>
#include <future>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

#include <SDL.h>
#include <dlfcn.h>

#include "engine/core/Log.h"
#include "engine/core/time/Arrivals.h"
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
    bool isStopped = false;       // and heard until it has faded
    float heard = -1;             // its strength at the end of the last samples; none yet
    std::array<float, 2> last{};  // samples, left and right, without what is muffled
};

/// The audio device asks on a thread of its own: all of this is read and changed under the lock.
struct State {
    std::mutex lock;
    std::vector<Running> running;
    std::vector<std::shared_ptr<const Sound>> done;  // to be freed by the frame thread
    std::array<float, 4> strengths{1, 1, 1, 1};
    std::array<float, 4> volumes{};
    bool isMuffled = false;
    Voice last = 0;
};
State& state = *new State;

void Asked(void*, Uint8* bytes, int size) {
    Mix({reinterpret_cast<float*>(bytes), static_cast<std::size_t>(size) / sizeof(float)});
}

/// The device comes and goes with the computer's sound server. Where there is none, asking for it takes a
/// tenth of a second, which another thread spends.
struct Output {
    SDL_AudioDeviceID device = 0;
    std::string driver;  // to ask; none: all
    bool isOpening = false;
    std::future<void> opening;  // the program ends after it
};
Output output;

void SayNothing(const char*, int, const char*, int, const char*, ...) {}

/// Without a sound card ALSA would write ten lines to the terminal, which help nobody who plays.
void SilenceAlsa() {
    using SetHandler = int(decltype(&SayNothing));
    if (void* set = dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler"))
        reinterpret_cast<SetHandler*>(set)(&SayNothing);
}

SDL_AudioDeviceID OpenDevice(const std::string& driver) {
    SDL_AudioSpec wanted{};
    wanted.freq = Sound::rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.callback = Asked;
    SilenceAlsa();
    if (SDL_AudioInit(driver.empty() ? nullptr : driver.c_str()) != 0) return 0;
    const SDL_AudioDeviceID device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (device) SDL_PauseAudioDevice(device, 0);
    return device;
}

void Opened(SDL_AudioDeviceID device, const std::string& driver) {
    output.isOpening = false;
    output.device = device;
    if (!device && !output.driver.empty()) return;
    // From now on only a sound server is looked for: others could take the sound card from it.
    output.driver = device ? driver : "pulseaudio";
    Log::Info("sound goes to {}", device ? driver : "nobody yet");
}

void KeepDeviceOpen() {
    if (output.isOpening) return;
    if (output.device && SDL_GetAudioDeviceStatus(output.device) != SDL_AUDIO_STOPPED) return;
    if (std::exchange(output.device, 0)) {
        const std::lock_guard locked(state.lock);
        std::erase_if(state.running, [](const Running& one) { return !one.loop || one.isStopped; });
    }
    output.isOpening = true;
    output.opening = std::async(std::launch::async, [asked = output.driver] {
        const SDL_AudioDeviceID device = OpenDevice(asked);
        const std::string driver = device ? SDL_GetCurrentAudioDriver() : "";
        if (!device) SDL_AudioQuit();
        SDL_TLSCleanup();  // what SDL keeps for each thread: nobody else throws it away
        Arrivals::Post([=] { Opened(device, driver); });
    });
}

/// With the first sound.
void LookForDevice() {
    static const Tracked* owner = nullptr;
    if (owner) return;
    owner = new Tracked;
    KeepDeviceOpen();
    CallEvery({owner, KeepDeviceOpen}, 2);
}

template <class Change>
void With(Voice voice, Change change) {
    const std::lock_guard locked(state.lock);
    for (Running& one : state.running)
        if (one.voice == voice) change(one);
}

/// How fast a muffled sound follows its samples: from 2000 Hz on it is heard less and less.
constexpr float muffledShare = 0.25f;

/// False when it has come to its end. Changes of strength are spread over the samples, for a leap would
/// click; rain, birds and water come and go within a second.
bool Add(Running& one, std::span<float> samples) {
    const auto& source = one.sound->samples;
    const float volume = state.strengths[static_cast<std::size_t>(one.group)] / 32768;
    const bool slowly = one.loop && one.group == Group::Surroundings;
    const float size = static_cast<float>(std::max<std::size_t>(samples.size(), 1));
    const float most = slowly ? size / (2 * Sound::rate) / 32768 : 1;
    const float wanted = one.isStopped ? 0 : one.strength * volume;
    float strength = one.heard >= 0 ? one.heard : slowly ? 0 : wanted;
    one.heard = strength + std::clamp(wanted - strength, -most, most);
    const float change = (one.heard - strength) / size;
    const bool isInWorld = one.group == Group::Surroundings || one.group == Group::Characters;
    const float share = state.isMuffled && isInWorld ? muffledShare : 1;
    for (std::size_t i = 0; i < samples.size();) {
        if (one.place == source.size()) {
            if (!one.loop || source.empty()) return false;
            one.place = 0;
        }
        const std::size_t count = std::min(samples.size() - i, source.size() - one.place);
        for (const std::size_t end = i + count; i < end; ++i) {
            float& last = one.last[i % 2];
            last += (source[one.place++] - last) * share;
            samples[i] += last * (strength += change);
        }
    }
    return !one.isStopped || one.heard > 0;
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

void SetVolume(Group group, float volume) {
    const float share = std::clamp(1 + volume / 60, 0.0f, 1.0f);
    const std::lock_guard locked(state.lock);
    state.volumes[static_cast<std::size_t>(group)] = volume;
    state.strengths[static_cast<std::size_t>(group)] = share * share;
}
float Volume(Group group) {
    return state.volumes[static_cast<std::size_t>(group)];
}

void Muffle(bool isMuffled) {
    const std::lock_guard locked(state.lock);
    state.isMuffled = isMuffled;
}

Voice Start(std::shared_ptr<const Sound> sound, Group group, float strength, bool loop) {
    if (!sound) return 0;
    LookForDevice();
    if (!output.device && !loop) return 0;
    std::vector<std::shared_ptr<const Sound>> done;
    const std::lock_guard locked(state.lock);
    done.swap(state.done);
    // Begun together the same sound would only be louder: it is heard once, as strong as the strongest.
    for (Running& one : state.running) {
        if (loop || one.loop || one.isStopped || one.heard >= 0 || one.sound != sound || one.group != group)
            continue;
        one.strength = std::max(one.strength, strength);
        return one.voice;
    }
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
    std::erase_if(state.running, [&](Running& one) {
        if (one.voice != voice) return false;
        one.isStopped = true;
        return one.heard < 0 || !output.device;  // nobody has heard it, or nobody will
    });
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
