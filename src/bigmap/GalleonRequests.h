#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/core/life/Callback.h"
#include "protocol/PktVariableHeader.h"

// The galleon: goods that the player loads cell by cell, for a reward when it leaves.

namespace Protocol::Outer::GalleonOrder {

enum class eGalleonOrderState : std::uint8_t {
    None,     // the player has no galleon
    Doing,    // it is being loaded
    Cooldown  // until the next one
};

/// The cells follow.
struct A_QuerySelf {
    eGalleonOrderState State{};
    std::uint64_t NextStateTime = 0;  // server time in seconds
    PktVariableHeader Mission;
};
static_assert(PackedSize<A_QuerySelf> == 13);

struct GalleonOrderMission {
    std::uint8_t IsDone = 0;
    std::int32_t PKeyItem = 0;
    std::uint16_t ItemNum = 0;
};
static_assert(PackedSize<GalleonOrderMission> == 7);

}  // namespace Protocol::Outer::GalleonOrder

// Each tells once how it went; a failure gives false, zeros, or none.
namespace ZORProtocol {

using GalleonListener = Callback<void(std::optional<Protocol::Outer::GalleonOrder::A_QuerySelf>,
                                      std::vector<Protocol::Outer::GalleonOrder::GalleonOrderMission>)>;

void GalleonOrderRequest_Q_QuerySelf(GalleonListener onCallEndFunc);
/// Loads a cell, counted from 0.
void GalleonOrderRequest_Q_PayOneMission(std::uint8_t row, std::uint8_t col,
                                         Callback<void(bool)> onCallEndFunc);
/// Takes the reward. The number tells which one.
void GalleonOrderRequest_Q_SettleStage(Callback<void(bool, std::uint8_t)> onCallEndFunc);
void GalleonOrderRequest_Q_CancelCooldown(Callback<void(bool, std::uint32_t)> onCallEndFunc);

}  // namespace ZORProtocol
