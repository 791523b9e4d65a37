// Sounds that need no file: "sounds/Click", "Coin", "Chime", "Water", "Birds" and "Music", each made when it
// is first asked for.

#include <cmath>
#include <numbers>
#include <random>

#include "engine/assets/AssetKinds.h"
#include "engine/sound/Sound.h"

namespace {

/// Adds tones to a sound. What rings on beyond its end goes on at its beginning, so that a loop has no seam.
class Composer {
public:
    Composer(const char* name, float seconds) {
        _sound->name = name;
        // Two samples for each frame, left and right. There has to be at least one frame, because
        // Put divides by their number.
        _sound->samples.resize(2 * static_cast<std::size_t>(seconds * Sound::rate));
    }

    struct Tone {
        float at = 0, seconds = 1, pitch = 440;
        float strength = 0.3f, side = 0;  // -1 left, 1 right
        float slide = 0;                  // how much higher it ends, as a share
        float attack = 0.005f;
    };

    /// A sine that dies away, with a little of its octave.
    void Add(const Tone& tone) {
        float phase = 0;
        const int count = static_cast<int>(tone.seconds * Sound::rate);
        for (int i = 0; i < count; ++i) {
            const float time = static_cast<float>(i) / Sound::rate, share = time / tone.seconds;
            // The phase is summed from sample to sample, because the pitch changes on the way; a
            // pitch of 900 with a slide of -0.4 ends near 540. Working it out from the time alone
            // would need another formula.
            phase += 2 * std::numbers::pi_v<float> * tone.pitch * (1 + tone.slide * share) / Sound::rate;
            // Rises evenly during the attack, then dies away. The last factor brings it down to
            // nothing at the end, where the exponential alone would still leave about 2 percent
            // and click.
            const float shape = std::min(time / tone.attack, 1.0f) * std::exp(-4 * share) * (1 - share);
            Put(tone.at + time, (std::sin(phase) + 0.25f * std::sin(2 * phase)) * shape * tone.strength,
                tone.side);
        }
    }

    void Put(float at, float value, float side) {
        auto& samples = _sound->samples;
        // Wraps around the end: in a sound of 9 seconds, what belongs at 9.2 goes to 0.2. The time
        // must not be negative, as the cast is to an unsigned number.
        const std::size_t frame = static_cast<std::size_t>(at * Sound::rate) % (samples.size() / 2);
        samples[2 * frame] += value * (1 - side) / 2;
        samples[2 * frame + 1] += value * (1 + side) / 2;
    }

    // Hands out the composer's own sound and no copy: whatever is added later would change it for
    // its holders too.
    std::shared_ptr<const Sound> Done() { return _sound; }

private:
    std::shared_ptr<Sound> _sound = std::make_shared<Sound>();
};

/// Half tones above the middle C.
float Pitch(int step) {
    // Twelve steps double the pitch: 12 gives about 523 Hz, -12 about 131 Hz.
    return 261.63f * std::exp2(static_cast<float>(step) / 12);
}

std::shared_ptr<const Sound> Click() {
    Composer click("Click", 0.08f);
    click.Add({.seconds = 0.07f, .pitch = 900, .slide = -0.4f, .attack = 0.001f});
    return click.Done();
}

std::shared_ptr<const Sound> Coin() {
    Composer coin("Coin", 0.6f);
    coin.Add({.seconds = 0.12f, .pitch = Pitch(23)});
    // Begins while the first tone still rings, and ends at 0.58, just before the sound does.
    coin.Add({.at = 0.08f, .seconds = 0.5f, .pitch = Pitch(28)});
    return coin.Done();
}

std::shared_ptr<const Sound> Chime() {
    Composer chime("Chime", 1.6f);
    float at = 0;
    // The last tone starts at 0.36 and ends at 1.46, so nothing wraps around to the beginning.
    for (const int step : {12, 16, 19, 24}) {
        chime.Add({.at = at, .seconds = 1.1f, .pitch = Pitch(step), .strength = 0.25f});
        at += 0.12f;
    }
    return chime.Done();
}

/// Soft noise that swells and falls; as long as one swell, so that it loops.
std::shared_ptr<const Sound> Water() {
    constexpr float seconds = 6;
    Composer water("Water", seconds);
    // The fixed seed gives the same noise in each run of the program. The generator runs on from
    // one side to the other, so the two get different noise.
    std::minstd_rand random(3);
    std::uniform_real_distribution<float> noise(-1, 1);
    for (const float side : {-0.7f, 0.7f}) {
        float deep = 0, bright = 0;
        const int count = static_cast<int>(seconds * Sound::rate);
        for (int i = 0; i < count; ++i) {
            const float value = noise(random);
            // Two followers of the same noise: the slow one keeps only the low part, the quicker
            // one more of the high. Their difference is what lies between, and is mixed in
            // faintly.
            deep += (value - deep) * 0.03f;
            bright += (value - bright) * 0.25f;
            const float time = static_cast<float>(i) / Sound::rate;
            // Goes between 0.6 and 1.4, with two whole waves in the six seconds, so that its end
            // meets its beginning. The side shifts the wave, so left and right don't swell
            // together.
            const float swell =
                1 + 0.4f * std::sin(2 * std::numbers::pi_v<float> * (time / seconds * 2 + side));
            water.Put(time, (deep * 0.7f + (bright - deep) * 0.08f) * swell, side);
        }
    }
    return water.Done();
}

std::shared_ptr<const Sound> Birds() {
    Composer birds("Birds", 9);
    std::minstd_rand random(11);
    const auto pick = [&](float from, float to) {
        return std::uniform_real_distribution<float>(from, to)(random);
    };
    for (int call = 0; call < 7; ++call) {
        // The order of these picks matters: swapping them, or adding one, changes all calls that
        // follow.
        const float at = pick(0, 9), pitch = pick(2200, 3800), side = pick(-0.8f, 0.8f);
        // The seven calls have 2, 3, 4, 5, 2, 3 and 4 notes, which slide up and down in turn. A
        // call that starts near the end wraps around to the beginning.
        for (int note = 0; note < 2 + call % 4; ++note)
            birds.Add({.at = at + 0.13f * static_cast<float>(note),
                       .seconds = 0.11f,
                       .pitch = pitch,
                       .strength = 0.35f,
                       .side = side,
                       .slide = note % 2 ? -0.25f : 0.3f,
                       .attack = 0.02f});
    }
    return birds.Done();
}

/// A calm tune over four chords.
std::shared_ptr<const Sound> Music() {
    constexpr float beat = 0.5f;
    // Half tones for Pitch. Each chord lasts 8 beats, so the four of them fill the 32.
    constexpr int chords[4][3] = {{0, 4, 7}, {-3, 0, 4}, {-7, -3, 0}, {-5, -1, 2}};
    // One entry for each beat; -99 is a rest.
    constexpr int tune[32] = {12, -99, 16, 19, -99, 16, 14, -99, 12, -99, 16, 21, -99, 19,  16, -99,
                              9,  -99, 12, 16, -99, 14, 12, -99, 14, -99, 11, 14, 19,  -99, 14, -99};
    Composer music("Music", 32 * beat);
    for (int i = 0; i < 32; ++i) {
        const float at = static_cast<float>(i) * beat;
        const auto& chord = chords[i / 8];
        // The bass, an octave under the chord. It rings for 2.5 seconds and returns every 2, so
        // the last one, begun at 14, runs half a second into the beginning of the loop.
        if (i % 4 == 0)
            music.Add({.at = at, .seconds = 2.5f, .pitch = Pitch(chord[0] - 12), .strength = 0.16f});
        // Between the beats, one note of the chord after the other. As 8 isn't a multiple of 3,
        // the chords begin with different notes: the first, the third, the second and the first.
        music.Add({.at = at + beat / 2,
                   .seconds = 1.2f,
                   .pitch = Pitch(chord[i % 3]),
                   .strength = 0.06f,
                   .side = -0.4f});
        if (tune[i] > -99)
            music.Add({.at = at, .seconds = 1.6f, .pitch = Pitch(tune[i]), .strength = 0.12f, .side = 0.2f});
    }
    return music.Done();
}

// The variable is there for its initialiser, which enters the makers without calling them.
[[maybe_unused]] const bool provided = [] {
    Assets::ProvideAsset<Sound>("sounds/Click", Click);
    Assets::ProvideAsset<Sound>("sounds/Coin", Coin);
    Assets::ProvideAsset<Sound>("sounds/Chime", Chime);
    Assets::ProvideAsset<Sound>("sounds/Water", Water);
    Assets::ProvideAsset<Sound>("sounds/Birds", Birds);
    Assets::ProvideAsset<Sound>("sounds/Music", Music);
    return true;
}();

}  // namespace
