// Sounds that are written down in place of recorded, in `.sound` files:
//
//     { "length": 0.3, "tones": [{ "pitch": 900, "seconds": 0.07, "slide": -0.4 }],
//       "noise": [{ "seconds": 0.2, "soft": 0.9 }] }
//
// and music, whose notes stand one beat apart; "." is a rest, "C4+E4" sounds together:
//
//     { "beat": 0.5, "voices": [{ "notes": "C5 . E5 G5", "seconds": 1.6, "strength": 0.12, "every": 1 }] }
//
// What rings on beyond the end goes on at the beginning, so that a loop has no seam.

#include "engine/sound/WrittenSound.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>
#include <sstream>
#include <stdexcept>
#include <utility>

#include "engine/sound/Sound.h"
#include "engine/system/Json.h"

namespace {

constexpr double circle = 2 * std::numbers::pi;

/// What tones, notes and noise have in common.
struct Part {
    float at, seconds, strength, side, attack;

    explicit Part(const Json& json, float usualSeconds, float usualStrength)
        : at(json.value("at", 0.0f)),
          seconds(json.value("seconds", usualSeconds)),
          strength(json.value("strength", usualStrength)),
          side(json.value("side", 0.0f)),
          attack(json.value("attack", 0.005f)) {}
    int Count() const { return static_cast<int>(std::clamp(seconds, 0.0f, 60.0f) * Sound::rate); }
};

/// Rises over the attack, then dies away; 1 at most.
class Shape {
public:
    explicit Shape(const Part& part)
        : _count(part.Count()),
          _attack(std::max(part.attack, 0.0005f) * Sound::rate),
          _fade(std::exp(-4.0 / std::max(_count, 1))) {}

    double Next() {
        const double share = static_cast<double>(_place) / _count;
        const double value = std::min(_place / _attack, 1.0) * _decay * (1 - share);
        ++_place;
        _decay *= _fade;
        return value;
    }

private:
    int _count, _place = 0;
    double _attack, _fade, _decay = 1;
};

class Composer {
public:
    explicit Composer(float seconds) {
        const auto frames = static_cast<std::size_t>(std::clamp(seconds, 0.01f, 300.0f) * Sound::rate);
        _samples.resize(2 * frames);
    }

    /// A sine with a little of its octave. The pitch moves by `slide`, a share of itself.
    void AddTone(const Part& part, double pitch, double slide) {
        const int count = part.Count();
        const double first = circle * pitch / Sound::rate, bend = first * slide / std::max(count, 1);
        // Turning a point by small steps costs a tenth of reckoning each sine.
        double x = 1, y = 0, stepX = std::cos(first), stepY = std::sin(first);
        const double bendX = std::cos(bend), bendY = std::sin(bend);
        Shape shape(part);
        for (int i = 0; i < count; ++i) {
            Turn(x, y, stepX, stepY);
            if (slide != 0) Turn(stepX, stepY, bendX, bendY);
            Put(part, i, (y + 0.5 * x * y) * shape.Next());
        }
    }

    /// `soft`: 0 hisses, 0.99 rumbles. `swells`: so many rises and falls in place of one that dies away.
    void AddNoise(const Part& part, float soft, int swells) {
        std::minstd_rand random(_seed += 7);
        std::uniform_real_distribution<double> any(-1, 1);
        const double share = 1 - std::clamp(soft, 0.0f, 0.999f);
        const double loudness = 1 / std::sqrt(share);  // what is soft loses most of its strength
        const int count = part.Count();
        Shape shape(part);
        double value = 0;
        if (swells > 0) {  // it may loop, and so begins where it ends
            auto ahead = random;
            for (int i = 0; i < count; ++i)
                value += (any(ahead) - value) * share;
        }
        for (int i = 0; i < count; ++i) {
            value += (any(random) - value) * share;
            const double swell = 0.7 - 0.3 * std::cos(circle * swells * i / count);
            Put(part, i, value * loudness * (swells > 0 ? swell : shape.Next()));
        }
    }

    std::vector<float> Done() { return std::move(_samples); }

private:
    static void Turn(double& x, double& y, double stepX, double stepY) {
        const double turned = x * stepX - y * stepY;
        y = x * stepY + y * stepX;
        x = turned;
    }
    void Put(const Part& part, int place, double value) {
        const auto first = static_cast<std::size_t>(std::max(part.at, 0.0f) * Sound::rate);
        const std::size_t frame = (first + static_cast<std::size_t>(place)) % (_samples.size() / 2);
        const float strong = static_cast<float>(value) * part.strength;
        _samples[2 * frame] += strong * (1 - part.side) / 2;
        _samples[2 * frame + 1] += strong * (1 + part.side) / 2;
    }

    std::vector<float> _samples;
    std::minstd_rand::result_type _seed = 4;
};

/// "C4" is the middle C, "F#3" and "Bb5" its kin.
double PitchOf(const std::string& note) {
    constexpr int steps[] = {9, 11, 0, 2, 4, 5, 7};  // from A to G
    std::size_t place = 1;
    if (note.empty() || note[0] < 'A' || note[0] > 'G') throw std::runtime_error("no note: " + note);
    int step = steps[note[0] - 'A'];
    for (; place < note.size() && (note[place] == '#' || note[place] == 'b'); ++place)
        step += note[place] == '#' ? 1 : -1;
    if (place + 1 != note.size() || note[place] < '0' || note[place] > '9')
        throw std::runtime_error("no note: " + note);
    return 440 * std::exp2((step + 12 * (note[place] - '4') - 9) / 12.0);
}

int BeatsOf(const Json& voice) {
    std::istringstream notes(voice.value("notes", std::string()));
    int count = 0;
    for (std::string note; notes >> note;)
        ++count;
    return count * voice.value("every", 1);
}

void AddVoice(Composer& sound, const Json& voice, float beat) {
    Part part(voice, 2 * beat, 0.12f);
    const float step = beat * static_cast<float>(voice.value("every", 1));
    std::istringstream notes(voice.value("notes", std::string()));
    for (std::string together; notes >> together; part.at += step) {
        std::istringstream chord(together);
        for (std::string note; std::getline(chord, note, '+');)
            if (note != ".") sound.AddTone(part, PitchOf(note), 0);
    }
}

}  // namespace

std::vector<float> ReadWrittenSound(std::string_view text) {
    const Json file = ParseJson(text);
    const auto parts = [&](const char* name) { return file.value(name, Json::array()); };
    const float beat = file.value("beat", 0.5f);
    int beats = 0;
    for (const Json& voice : parts("voices"))
        beats = std::max(beats, BeatsOf(voice));

    Composer sound(file.value("length", beat * static_cast<float>(beats)));
    for (const Json& voice : parts("voices"))
        AddVoice(sound, voice, beat);
    for (const Json& tone : parts("tones"))
        sound.AddTone(Part(tone, 1, 0.3f), tone.value("pitch", 440.0), tone.value("slide", 0.0));
    for (const Json& noise : parts("noise"))
        sound.AddNoise(Part(noise, 0.2f, 0.2f), noise.value("soft", 0.5f), noise.value("swells", 0));
    return sound.Done();
}
