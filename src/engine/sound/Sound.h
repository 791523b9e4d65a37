#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// A sound in memory, ready to be mixed.
class Sound {
public:
    static constexpr int rate = 44100;

    /// From the bytes of a WAV, OGG or written file (`WrittenSound.cpp`); null when they are none of these.
    static std::shared_ptr<const Sound> Decode(std::string_view bytes, std::string name);

    /// In seconds.
    float Length() const { return static_cast<float>(samples.size() / 2) / rate; }

    std::string name;
    std::vector<std::int16_t> samples;  // left and right in turn
};
