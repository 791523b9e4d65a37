#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>
#include <string>

/// From when to when something lasts, in server milliseconds.
struct WaitTime {
    std::uint64_t begin = 0, end = 0;

    bool IsOver(std::uint64_t now) const { return now >= end; }
    std::uint64_t Left(std::uint64_t now) const { return IsOver(now) ? 0 : end - now; }
    /// How much of it is done.
    float Share(std::uint64_t now) const {
        if (IsOver(now)) return 1;
        if (now <= begin) return 0;
        return static_cast<float>(now - begin) / static_cast<float>(end - begin);
    }
};

/// Something that takes its time at a building, and that the player can have sooner.
struct TimedWork {
    enum class TYPE : std::int32_t { PRODUCT = 1, BUILD, ANIMAL_PRODUCE };

    TYPE type = TYPE::BUILD;
    std::uint64_t buildingID = 0;  // the workshop, the building itself, or the animal's house
    std::int32_t index = 0;        // slot of the workshop, or the animal's id

    /// None when there is no such work.
    std::optional<WaitTime> Time() const;
    /// Whether what the player saw goes on: it isn't over, and nothing else has come in its place.
    bool IsStill(const WaitTime& seen) const;
    std::string IconAddress() const;

    // The library decides whether the player can have it.

    void FinishForCash() const;
    /// By the card's item key.
    void UseCards(std::int32_t card, std::int32_t count) const;

private:
    /// What it is, for those who hear of it: the product's key, or the building's.
    std::int32_t Subject() const;
};
