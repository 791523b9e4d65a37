/*
 * Keeps the player's caravans in one list and fits its length to the present limit whenever `All`
 * is called. Lookups by number or by ride go through `All` first, so they see the fitted list. A
 * caravan's place in the list is its number, and a partner id of 0 marks one that is at home.
 */
#include "ivra/player/Caravans.h"

#include <algorithm>

#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/OwnVillage.h"
#include "ivra/player/Profile.h"
#include "ivra/player/Progress.h"
#include "ivra/time/ServerTime.h"
#include "protocol/Constant.h"
#include "protocol/enums/PlayerEnums.h"

using namespace Protocol::Constant;

namespace {

std::vector<caravans::Caravan> all;

const state::Kept keptCaravans("caravans", all, [] {
    for (caravans::Caravan& caravan : all)
        servertime::MoveAlong(caravan.move.StartTime);
});

}  // namespace

std::size_t caravans::Most() {
    const std::int32_t more = buffs::Value(static_cast<std::int32_t>(eBuffType::Buff_TradeTeamNum));
    return static_cast<std::size_t>(
        std::clamp<std::int32_t>(cBigMapMinCaravan + more, cBigMapMinCaravan, cBigMapMaxCaravan));
}

std::vector<caravans::Caravan>& caravans::All() {
    // Only caravans at home are dropped, and only from the end, so the numbers of the others stay
    // valid. One that is out keeps its place above the limit until it returns.
    while (all.size() > Most() && all.back().IsHome())
        all.pop_back();
    while (all.size() < Most())
        all.push_back({.move = {.Idx = static_cast<std::uint8_t>(all.size())}});
    return all;
}

caravans::Caravan* caravans::Find(std::uint8_t index) {
    // The pointer leads into the vector, so a later `All` that changes its length can invalidate
    // it.
    return index < All().size() ? &all[index] : nullptr;
}

caravans::Caravan* caravans::OfRide(std::int32_t partner) {
    const auto found = std::ranges::find_if(
        All(), [=](const Caravan& caravan) { return caravan.move.PartnerId == partner; });
    // Partner 0 would match the first caravan at home, so it is ruled out.
    return partner == 0 || found == all.end() ? nullptr : &*found;
}

Protocol::Data::sCaravanFullData caravans::RecordOf(const Caravan& caravan) {
    const std::uint32_t player = TheProfile().data.PlayerId;
    Protocol::Data::sCaravanFullData record{player, caravan.move,
                                            caravan.stayGrid ? caravan.stayGrid : ownvillage::Cell()};
    record.MoveData.Owner = player;
    record.Mission = caravan.mission.OrderPKey;
    record.Reward = caravan.isLucky ? caravan.mission.Reward : 0;
    return record;
}

bool caravans::AreHome() {
    return std::ranges::all_of(All(), &Caravan::IsHome);
}
