#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>

class Sound;

/// Brings all running sounds together and plays them. Without an audio device everything is silent, and
/// nobody notices: how long a sound lasts is told by the frame's clock.
namespace Mixer {

/// "bg", "env", "npc" and "ui"; any other name counts as "env".
enum class Group { Background, Surroundings, Characters, Interface };
Group FindGroup(std::string_view name);
std::string_view NameOf(Group group);

/// 0 is plain, -60 and less silent. In between it is heard evenly: half way is half as loud.
void SetVolume(Group group, float volume);
float Volume(Group group);
/// Takes what is bright from all that sounds in the world, as snow does.
void Muffle(bool isMuffled);

/// Names a running sound.
using Voice = std::uint64_t;
/// `strength`: 1 as it is, 0 silent.
Voice Start(std::shared_ptr<const Sound> sound, Group group, float strength = 1, bool loop = false);
void SetStrength(Voice voice, float strength);
void SetGroup(Voice voice, Group group);
void Stop(Voice voice);

/// The next samples, left and right in turn. Called by the audio device.
void Mix(std::span<float> samples);

}  // namespace Mixer
