#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/core/life/Callback.h"
#include "protocol/records/bigmap/GalleonRecords.h"

template <class... Result>
class ApiCaller;

// The galleon's order (`PlayerGalleon.h`). Each tells once how it went; a failure gives false, zeros, or
// none.
namespace ZORProtocol {

using GalleonListener = Callback<void(std::optional<Protocol::Outer::GalleonOrder::A_QuerySelf>,
                                      std::vector<Protocol::Outer::GalleonOrder::GalleonOrderMission>)>;

void GalleonOrderRequest_Q_QuerySelf(GalleonListener onCallEndFunc);
/// Loads a cell, counted from 0. It is marked as done before the listener hears.
void GalleonOrderRequest_Q_PayOneMission(std::uint8_t row, std::uint8_t col,
                                         Callback<void(bool)> onCallEndFunc);
/// Takes the reward. The number tells which one.
void GalleonOrderRequest_Q_SettleStage(Callback<void(bool, std::uint8_t)> onCallEndFunc);
void GalleonOrderRequest_Q_CancelCooldown(Callback<void(bool, std::uint32_t)> onCallEndFunc);

// Their `onRespEvent` hears of every answer.

ApiCaller<std::optional<Protocol::Outer::GalleonOrder::A_QuerySelf>,
          std::vector<Protocol::Outer::GalleonOrder::GalleonOrderMission>>&
ApiCaller_GalleonOrder_Q_QuerySelf();
ApiCaller<bool>& ApiCaller_GalleonOrder_Q_PayOneMission();
ApiCaller<bool, std::uint8_t>& ApiCaller_GalleonOrder_Q_SettleStage();
ApiCaller<bool, std::uint32_t>& ApiCaller_GalleonOrder_Q_CancelCooldown();

}  // namespace ZORProtocol
