/*
 * Decides whether an item may be used and carries out its use. Each Kind enters itself, as it is
 * constructed, in a map keyed by transform type, and the functions below find an item's kind
 * there. CheckItemValid comes first, UseStorage then sends the request or raises the choice for a
 * pack, and HandleUsed runs what the kind does afterwards. New counts pass through
 * ModifyStorageItem, which updates the storage before an item that is used at once takes the same
 * path of check and use.
 */
#include "player/items/ItemUse.h"

#include "data/GameDataManager.h"
#include "data/resources/RowGroups.h"
#include "data/rows/BuildingsRows.h"
#include "engine/core/Log.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "player/PlayerProfile.h"
#include "player/PlayerRequests.h"
#include "player/items/ItemRoom.h"
#include "player/items/PlayerStorage.h"
#include "player/progress/ActionPoints.h"
#include "player/progress/ProfessionManager.h"
#include "ui/dialog/UIPromptMessage.h"

using Protocol::eItemType;
using Protocol::eTransformType;

// Kinds of items

static std::map<eTransformType, ItemUse::Kind>& Kinds() {
    // Made at the first call, so static kinds in other source files can enter themselves whatever
    // the order of static initialisation. It is not deleted, so it outlives other statics at exit.
    static auto& kinds = *new std::map<eTransformType, ItemUse::Kind>;
    return kinds;
}

ItemUse::Kind::Kind(eTransformType type, Asks whyNot, When when, Takes take)
    : _whyNot(whyNot), _when(when), _take(take) {
    // The map keeps its own copy, and emplace leaves an existing entry alone: a second kind for
    // the same type has no effect.
    Kinds().emplace(type, *this);
}

// The pointer leads into a map node, which stays in place when further kinds are entered.
const ItemUse::Kind* ItemUse::Kind::Of(const Itemlist& item) {
    const auto found = Kinds().find(static_cast<eTransformType>(item.TransformType));
    return found == Kinds().end() ? nullptr : &found->second;
}

namespace {

/// How a treasure box is opened: the first row of its group.
std::optional<TreasureboxList> FindBox(const Itemlist& item) {
    return GameDataManager::FirstRow<TreasureboxList>(
        [&](const TreasureboxList& row) { return row.TreasureboxGroup == item.Variable01; });
}

// A random pack asks for 4 free places and a pack to choose from asks for 1. An item without a box
// row, or with another box type, is refused with -1, so without a text.
std::int32_t WhyNotOpen(const Itemlist& item) {
    const auto box = FindBox(item);
    if (!box) return -1;
    constexpr std::int32_t RAND_PACK_NEED_SIZE = 4, SELECT_PACK_NEED_SIZE = 1;
    switch (static_cast<GiftPackType>(box->TreasueboxType)) {
        case GiftPackType::RandPack:
            return ItemRoom::WhyNoRoom(RAND_PACK_NEED_SIZE);
        case GiftPackType::SelectPack:
            return ItemRoom::WhyNoRoom(SELECT_PACK_NEED_SIZE);
        default:
            return -1;
    }
}

// What Variable01 means depends on the transform type: a currency here, the box group in FindBox,
// the profession in WhyNotLearn.
bool HasRoomForMoney(const Itemlist& item) {
    return PlayerData::Of<PlayerMoney>().checkItemCanChangeCurrency(
        static_cast<Protocol::eCurrencyType>(item.Variable01), item.Variable02);
}

bool CanExpandWarehouse(const Itemlist&) {
    // At 9999 places the item may still be used, at 10000 no longer.
    return PlayerData::Of<PlayerItems>().GetStorageSize(eItemType::Warehouse) < 10000;
}

// Shared by the checks of player and profession experience, so both refuse with the same text.
constexpr std::int32_t isHighestLevel = 1811331;

std::int32_t WhyNotGrow(const Itemlist&) {
    const auto& profile = PlayerData::Of<PlayerProfile>();
    return profile.data.Level < profile.PlayerMaxLevel ? 0 : isHighestLevel;
}

std::int32_t WhyNotLearn(const Itemlist& item) {
    return ItemUse::checkItemCanChangeProfessionExp(item.Variable01) ? 0 : isHighestLevel;
}

std::int32_t WhyNotRest(const Itemlist&) {
    constexpr std::int32_t isFull = 1900036;
    return PlayerData::Of<ActionPoints>().ActionPt() < ActionPoints::ActionPtMax() ? 0 : isFull;
}

/// For what has no text.
template <bool (*mayUse)(const Itemlist&)>
std::int32_t Unless(const Itemlist& item) {
    // The check is a template argument, so each instance is a plain function that fits the Asks
    // pointer.
    return mayUse(item) ? 0 : -1;
}

// Constructing the array enters these kinds. They leave out the last two arguments, so they wait
// for the player to ask and HandleUsed does nothing more for them.
const ItemUse::Kind ownKinds[] = {
    {eTransformType::Item,
     [](const Itemlist& item) { return ItemRoom::CheckHasRemainSize(item.Pkey, 1) ? 0 : -1; }},
    {eTransformType::TreasureBox, &WhyNotOpen},
    {eTransformType::WarehouseExpand, &Unless<CanExpandWarehouse>},
    {eTransformType::Currency, &Unless<HasRoomForMoney>},
    {eTransformType::PlayerExp, &WhyNotGrow},
    {eTransformType::ProfessionExp, &WhyNotLearn},
    {eTransformType::ActionPt, &WhyNotRest},
};

/// The first thing of a drop group.
std::int32_t FindDrop(std::int32_t group) {
    // Group 0 gives 0 without a search, the same as a group without rows.
    if (group == 0) return 0;
    const auto drop =
        GameDataManager::FirstRow<DropList>([&](const DropList& row) { return row.DropGroupId == group; });
    return drop ? drop->Pkey : 0;
}

void OpenBox(const Itemlist& item) {
    const auto box = FindBox(item);
    if (!box) return;
    const auto type = static_cast<GiftPackType>(box->TreasueboxType);
    // A random pack is used like any other item; a pack to choose from sends nothing here and only
    // raises the event with the offer.
    if (type == GiftPackType::RandPack) return ZORProtocol::Request_Q_Item_Use(item.Pkey);
    if (type != GiftPackType::SelectPack) return;
    Protocol::Outer::Treasure::N_Random_Result choice;
    // Written place by place: the drop of the third group lands in the third place, and a group
    // without a drop leaves a 0 there instead of moving the others up.
    std::ranges::transform(DropGroupsOf(*box), choice.Drops.begin(), FindDrop);
    ZOREvent::Raise(RequestSelectPack{choice, item.Pkey});
}

}  // namespace

std::optional<Itemlist> ItemUse::CheckItemValid(std::int32_t itemKey) {
    const auto item = GameDataManager::GetData<Itemlist>(itemKey, Key::Full);
    // HasItem looks in both storages and wants a count above 0.
    if (!item || item->ItemCanUse == 0 || !PlayerData::Of<PlayerItems>().HasItem(itemKey)) return {};
    const Kind* kind = Kind::Of(*item);
    if (!kind)
        Log::Warning("Please Check Storage In CheckItemValid Has Settig TransformType {}",
                     item->TransformType);
    return kind && kind->WhyNot(*item) == 0 ? item : std::nullopt;
}

// Doesn't check whether the item may be used: call CheckItemValid first, as AutoTransFormItem
// does.
void ItemUse::UseStorage(std::int32_t itemKey) {
    const auto item = GameDataManager::GetData<Itemlist>(itemKey, Key::Full);
    if (!item) return Log::Error("no item in Itemlist table itemPkey : {}", itemKey);
    if (static_cast<eTransformType>(item->TransformType) == eTransformType::TreasureBox)
        OpenBox(*item);
    else
        ZORProtocol::Request_Q_Item_Use(itemKey);
}

void ItemUse::HandleUsed(const Itemlist& item) {
    if (const Kind* kind = Kind::Of(item)) kind->Take(item);
}

void ItemUse::ShowCanNotUseMsg(const Itemlist& item) {
    // The reason is asked for again, since CheckItemValid drops it and only gives an empty result.
    if (const Kind* kind = Kind::Of(item)) UIPromptMessage::Refuse(kind->WhyNot(item));
}

void ItemUse::ModifyStorageItem(std::int32_t itemKey, std::uint16_t count) {
    const auto item = GameDataManager::GetData<Itemlist>(itemKey, Key::Full);
    if (!item) return;
    // The count replaces the old one. It must be stored before the automatic use below, because
    // CheckItemValid refuses an item that the player doesn't have yet.
    PlayerData::Of<PlayerItems>()
        .Of(static_cast<eItemType>(item->ItemDepositType))
        .SetSingleItem(itemKey, count);
    if (item->AutoUse == 1) AutoTransFormItem(*item, count);
    if (static_cast<eTransformType>(item->TransformType) == eTransformType::DomainBlock)
        ZOREvent::Raise(OnDomainBlockItemChanged{});
}

// Here the count is a difference, and neither the automatic use nor the domain block event
// follows.
void ItemUse::ModifyStorageItem(std::int32_t itemKey, std::uint16_t count, bool take) {
    const auto item = GameDataManager::GetData<Itemlist>(itemKey, Key::Full);
    if (!item) return;
    auto& storage = PlayerData::Of<PlayerItems>().Of(static_cast<eItemType>(item->ItemDepositType));
    take ? storage.MinusItem(itemKey, count) : storage.AddItem(itemKey, count);
}

void ItemUse::AutoTransFormItem(const Itemlist& item, std::int32_t count) {
    const Kind* kind = Kind::Of(item);
    // A count of 0 means that the item has gone, so there is nothing to use.
    if (count < 1 || item.Pkey == 0 || !kind || !kind->IsUsedAtOnce()) return;
    if (CheckItemValid(item.Pkey))
        UseStorage(item.Pkey);
    else
        ShowCanNotUseMsg(item);
}

bool ItemUse::checkItemCanChangeProfessionExp(std::int32_t professionType) {
    constexpr std::int32_t firstLevel = 82000001, levelsOfOne = 1000;
    if (professionType < 1 || professionType > 4) return false;
    const auto profession = ProfessionManager::GetData(professionType);
    if (!profession) return false;
    // Level n of a profession has the key 82000000 + type * 1000 + n, and the 1 in firstLevel
    // moves on to the next level. Profession 2 at level 5 gives 82000001 + 2000 + 5 = 82002006,
    // the row of level 6; without that row the profession is at its highest.
    const std::int32_t next =
        firstLevel + professionType * levelsOfOne + static_cast<std::int32_t>(profession->Level);
    return GameDataManager::GetData<TalentLevel>(next, Key::Full).has_value();
}
