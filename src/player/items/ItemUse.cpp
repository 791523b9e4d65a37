#include "player/items/ItemUse.h"

#include "avatar/PlayerClothes.h"
#include "data/GameDataManager.h"
#include "data/resources/RowGroups.h"
#include "data/rows/BuildingsRows.h"
#include "engine/core/Log.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "partners/PlayerPartners.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "player/PlayerProfile.h"
#include "player/PlayerRequests.h"
#include "player/items/ItemRoom.h"
#include "player/items/PlayerStorage.h"
#include "player/items/UIGiftPack.h"
#include "player/progress/ActionPoints.h"
#include "player/progress/ProfessionManager.h"
#include "shop/PlayerVip.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/World.h"

using Protocol::eItemType;
using Protocol::eTransformType;

namespace {

/// How a treasure box is opened: the first row of its group.
std::optional<TreasureboxList> FindBox(const Itemlist& item) {
    return GameDataManager::FirstRow<TreasureboxList>(
        [&](const TreasureboxList& row) { return row.TreasureboxGroup == item.Variable01; });
}

bool HasRoomForBox(const Itemlist& item) {
    const auto box = FindBox(item);
    if (!box) return false;
    constexpr std::int32_t RAND_PACK_NEED_SIZE = 4, SELECT_PACK_NEED_SIZE = 1;
    switch (static_cast<GiftPackType>(box->TreasueboxType)) {
        case GiftPackType::RandPack:
            return ItemRoom::CheckBackpackAndWarehouseHasRemainSize(RAND_PACK_NEED_SIZE, true);
        case GiftPackType::SelectPack:
            return ItemRoom::CheckBackpackAndWarehouseHasRemainSize(SELECT_PACK_NEED_SIZE, true);
        default:
            return false;
    }
}

bool MayHaveOneMoreBuilding(std::int32_t buildingKey) {
    World::GetBuildingLockInfoData asked;
    asked.pkey = buildingKey;
    const auto limit = World::GetBuildingLockInfo::Ask(World::Instance(), asked);
    return limit.maxCount == 0 || limit.curCount < limit.maxCount;
}

bool IsRentedRideAtHome() {
    if (!PlayerData::Of<PlayerPartners>().IsRentedRideTrading()) return true;
    UIPromptMessage::CenterMsg(1810965);
    return false;
}

bool MayUse(const Itemlist& item) {
    switch (static_cast<eTransformType>(item.TransformType)) {
        case eTransformType::Item:
            return ItemRoom::CheckHasRemainSize(item.Pkey, 1);
        case eTransformType::Building:
            return MayHaveOneMoreBuilding(item.Variable01);
        case eTransformType::Ride:
            return !PlayerData::Of<PlayerPartners>().CheckHasPartnerByPartnerId(item.Variable01 / 100);
        case eTransformType::Pet:
        case eTransformType::DomainBlock:
        case eTransformType::VillageSkin:
            return false;
        case eTransformType::Wardrobe:
            return !PlayerData::Of<PlayerClothes>().HaveCloth(item.Variable01);
        case eTransformType::TreasureBox:
            return HasRoomForBox(item);
        case eTransformType::WarehouseExpand:
            return PlayerData::Of<PlayerItems>().GetStorageSize(eItemType::Warehouse) < 10000;
        case eTransformType::BuildingAvatar:
            return !World::CheckBuildingAvatar(item.Variable01);
        case eTransformType::Currency:
            return PlayerData::Of<PlayerMoney>().checkItemCanChangeCurrency(
                static_cast<Protocol::eCurrencyType>(item.Variable01), item.Variable02);
        case eTransformType::PlayerExp: {
            const auto& profile = PlayerData::Of<PlayerProfile>();
            return profile.data.Level < profile.PlayerMaxLevel;
        }
        case eTransformType::ProfessionExp:
            return ItemUse::checkItemCanChangeProfessionExp(item.Variable01);
        case eTransformType::ActionPt:
            return PlayerData::Of<ActionPoints>().ActionPt() < ActionPoints::ActionPtMax();
        case eTransformType::PlayerVipPoint:
            return PlayerData::Of<PlayerVip>().CheckVipCanAddPoint();
        case eTransformType::RentDomainblock:
        case eTransformType::RentWardrobe:
            return true;
        case eTransformType::RentRide:
            return IsRentedRideAtHome();
        default:
            Log::Warning("Please Check Storage In CheckItemValid Has Settig TransformType {}",
                         item.TransformType);
            return false;
    }
}

/// The first thing of a drop group.
std::int32_t FindDrop(std::int32_t group) {
    if (group == 0) return 0;
    const auto drop =
        GameDataManager::FirstRow<DropList>([&](const DropList& row) { return row.DropGroupId == group; });
    return drop ? drop->Pkey : 0;
}

void OpenBox(const Itemlist& item) {
    const auto box = FindBox(item);
    if (!box) return;
    const auto type = static_cast<GiftPackType>(box->TreasueboxType);
    if (type == GiftPackType::RandPack) return ZORProtocol::Request_Q_Item_Use(item.Pkey);
    if (type != GiftPackType::SelectPack) return;
    Protocol::Outer::Treasure::N_Random_Result choice;
    std::ranges::transform(DropGroupsOf(*box), choice.Drops.begin(), FindDrop);
    UIGiftPack::OpenSelectPack(choice, item.Pkey);
}

/// What does nothing but become the player's when it is used.
bool IsUsedAtOnce(eTransformType type) {
    switch (type) {
        case eTransformType::Building:
        case eTransformType::Ride:
        case eTransformType::Wardrobe:
        case eTransformType::BuildingAvatar:
        case eTransformType::VillageSkin:
        case eTransformType::PlayerVipPoint:
            return true;
        default:
            return false;
    }
}

}  // namespace

std::optional<Itemlist> ItemUse::CheckItemValid(std::int32_t itemKey) {
    const auto item = GameDataManager::GetData<Itemlist>(itemKey, Key::Full);
    const bool mayUse =
        item && item->ItemCanUse != 0 && PlayerData::Of<PlayerItems>().HasItem(itemKey) && MayUse(*item);
    return mayUse ? item : std::nullopt;
}

void ItemUse::UseStorage(std::int32_t itemKey) {
    const auto item = GameDataManager::GetData<Itemlist>(itemKey, Key::Full);
    if (!item) return Log::Error("no item in Itemlist table itemPkey : {}", itemKey);
    if (static_cast<eTransformType>(item->TransformType) == eTransformType::TreasureBox)
        OpenBox(*item);
    else
        ZORProtocol::Request_Q_Item_Use(itemKey);
}

void ItemUse::ShowCanNotUseMsg(eTransformType type) {
    switch (type) {
        case eTransformType::Ride:
        case eTransformType::Wardrobe:
        case eTransformType::BuildingAvatar:
        case eTransformType::VillageSkin:
            return UIPromptMessage::CenterMsg(1880026);
        case eTransformType::ActionPt:
            return UIPromptMessage::CenterMsg(1900036);
        default:
            return;
    }
}

void ItemUse::ModifyStorageItem(std::int32_t itemKey, std::uint16_t count) {
    const auto item = GameDataManager::GetData<Itemlist>(itemKey, Key::Full);
    if (!item) return;
    PlayerData::Of<PlayerItems>()
        .Of(static_cast<eItemType>(item->ItemDepositType))
        .SetSingleItem(itemKey, count);
    if (item->AutoUse == 1) AutoTransFormItem(*item, count);
    if (static_cast<eTransformType>(item->TransformType) == eTransformType::DomainBlock)
        ZOREvent::Raise(OnDomainBlockItemChanged{});
}

void ItemUse::ModifyStorageItem(std::int32_t itemKey, std::uint16_t count, bool take) {
    const auto item = GameDataManager::GetData<Itemlist>(itemKey, Key::Full);
    if (!item) return;
    auto& storage = PlayerData::Of<PlayerItems>().Of(static_cast<eItemType>(item->ItemDepositType));
    take ? storage.MinusItem(itemKey, count) : storage.AddItem(itemKey, count);
}

void ItemUse::AutoTransFormItem(const Itemlist& item, std::int32_t count) {
    const auto type = static_cast<eTransformType>(item.TransformType);
    if (count < 1 || item.Pkey == 0 || !IsUsedAtOnce(type)) return;
    if (CheckItemValid(item.Pkey))
        UseStorage(item.Pkey);
    else
        ShowCanNotUseMsg(type);
}

bool ItemUse::checkItemCanChangeProfessionExp(std::int32_t professionType) {
    constexpr std::int32_t firstLevel = 82000001, levelsOfOne = 1000;
    if (professionType < 1 || professionType > 4) return false;
    const auto profession = ProfessionManager::GetData(professionType);
    if (!profession) return false;
    const std::int32_t next =
        firstLevel + professionType * levelsOfOne + static_cast<std::int32_t>(profession->Level);
    return GameDataManager::GetData<TalentLevel>(next, Key::Full).has_value();
}
