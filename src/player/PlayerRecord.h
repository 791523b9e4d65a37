#pragma once

#include <optional>

#include "native/Packed.h"

namespace Protocol::Data {

/// The player's core record.
struct PlayerData {
    std::uint32_t PlayerId = 0;
    std::uint32_t Level = 0;
    std::uint32_t Exp = 0;
    std::uint32_t PlayPoint = 0;
    std::uint32_t DecorativePoint = 0;
    std::uint32_t LikePushNum = 0;
    std::int32_t PKeyProfile = 0;
    std::array<std::int32_t, 2> FlagData{};
};
static_assert(PackedSize<PlayerData> == 36);

}  // namespace Protocol::Data

/// As the last answer gave it; none before the first.
std::optional<Protocol::Data::PlayerData>& PlayerRecord();
