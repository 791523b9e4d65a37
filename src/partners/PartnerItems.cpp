// Partners and rides that are items until the player uses them.

#include "data/GameDataManager.h"
#include "data/rows/CreaturesRows.h"
#include "engine/core/Log.h"
#include "player/PlayerData.h"
#include "player/bag/RentItem.h"
#include "player/items/ItemUse.h"
#include "player/partners/PlayerPartners.h"
#include "ui/confirm/IconItemData.h"

using Protocol::eTransformType;

namespace {

std::int32_t WhyNotTakeRide(const Itemlist& item) {
    // 0 means that nothing stands in the way. The division drops the last two digits: 12345 asks
    // for partner 123.
    constexpr std::int32_t hasIt = 1880026;
    return PlayerData::Of<PlayerPartners>().CheckHasPartnerByPartnerId(item.Variable01 / 100) ? hasIt : 0;
}

std::int32_t WhyNotRentRide(const Itemlist&) {
    constexpr std::int32_t isTrading = 1810965;
    const auto rented = PlayerData::Of<PlayerPartners>().TryGetUsingRideRentData();
    // Without a rented ride there is no trade to wait for, so the answer is 0.
    return rented && rented->isTrading ? isTrading : 0;
}

// A pet gets -1 whatever the item, so its answer is never 0.
const ItemUse::Kind kinds[] = {
    {eTransformType::Ride, &WhyNotTakeRide, ItemUse::When::AtOnce},
    {eTransformType::RentRide, &WhyNotRentRide},
    {eTransformType::Pet, [](const Itemlist&) { return -1; }},
};

/// One rented ride at a time.
void RentRide(const Itemlist& item) {
    const auto rented = PlayerData::Of<PlayerPartners>().TryGetUsingRideRentData();
    const bool isTrading = rented && rented->isTrading;
    if (isTrading) Log::Error("租用座騎在貿易中無法使用，應該不會到這！");
    // Only a different ride needs the question. With none rented, or the same one again, the item
    // is used at once; so it is during a trade, which `WhyNotRentRide` should have stopped
    // earlier.
    if (!rented || isTrading || rented->rent.PKey == GameDataManager::HalfKey(item.Variable01))
        return ItemUse::UseStorage(item.Pkey);
    // Looks up the ride rented now, not the new one, so the box shows what would be replaced.
    // Without its row the item stays unused.
    const auto ride = GameDataManager::GetData<RideList>(rented->rent.PKey, Key::Row);
    if (!ride) return Log::Error("租用座騎 pkey 沒有對應的 RideList 資料：{}", rented->rent.PKey);
    RentItem::AskToReplace(ConfirmBoxUI::IconItemData::Create_Biology(ride->BiologyId), item);
}

const RentItem rides(eTransformType::RentRide, &RentRide);

}  // namespace
