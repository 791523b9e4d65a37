#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "protocol/records/farm/AnimalRecords.h"

/// The player's animals and the houses that they live in. They are kept, and go on producing while the game
/// is closed.
namespace animals {

struct House {
    std::uint64_t building = 0;
    std::int32_t slots = 0;             // those that are open
    std::array<std::int32_t, 10> in{};  // ids of animals, 0 for an empty slot
};
/// Null unless it stands and can be used.
House* FindHouse(std::uint64_t building);
std::vector<AnimalData>& All();
/// Null when there is none.
AnimalData* Find(std::int32_t id);
/// Somebody lives there.
bool IsInhabited(std::uint64_t building);

/// Moves in, into the first free slot; 0 when there is none.
std::int32_t MoveIn(House& house, std::int32_t kind);
/// For the next product.
void BeginAnew(AnimalData& animal);
/// When its product is there.
inline std::uint64_t FinishOf(const AnimalData& animal) {
    return animal.ProduceEndTime - animal.ProduceSpeedUpDuration;
}
/// So many milliseconds earlier, or now.
void Hasten(AnimalData& animal, std::uint64_t by);
void MoveOut(std::int32_t id);

}  // namespace animals
