// Clothes that are items until the player uses them.

#include "avatar/PlayerClothes.h"
#include "data/GameDataManager.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/bag/RentItem.h"
#include "player/items/ItemUse.h"
#include "player/partners/PlayerPartners.h"
#include "session/TimeComponent.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/confirm/IconItemData.h"

using Protocol::eTransformType;

namespace {

std::int32_t WhyNotTake(const Itemlist& item) {
    constexpr std::int32_t hasIt = 1880026;
    return PlayerData::Of<PlayerClothes>().HaveCloth(item.Variable01) ? hasIt : 0;
}

void Take(const Itemlist& item) {
    PlayerData::Of<PlayerClothes>().AddCloth(item.Variable01);
    RedPointClothUnit::SetStatusForCall(item.Variable01, true);
    ZOREvent::Raise(OnWardrobeChanged{});
}

const ItemUse::Kind kinds[] = {
    {eTransformType::Wardrobe, &WhyNotTake, ItemUse::When::AtOnce, &Take},
    {eTransformType::RentWardrobe, [](const Itemlist&) { return 0; }},
};

/// One rented piece at a time.
void RentCloth(const Itemlist& item) {
    const std::uint64_t now = TimeComponent::GetServerTime();
    for (const auto& rent : PlayerData::Of<PlayerPartners>().rents)
        if (rent.Type == Protocol::eRentType::Wardrobe && rent.ExpiredTime > now &&
            rent.PKey != GameDataManager::HalfKey(item.Variable01))
            return RentItem::AskToReplace(ConfirmBoxUI::IconItemData::Create_Avatar(rent.PKey), item);
    ItemUse::UseStorage(item.Pkey);
}

const RentItem clothes(eTransformType::RentWardrobe, &RentCloth);

}  // namespace
