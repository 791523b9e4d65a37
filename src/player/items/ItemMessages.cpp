// The player's things, as the server says, and what came of using and selling them.

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "events/PlayerEvents.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/items/ItemUse.h"
#include "player/items/PlayerStorage.h"
#include "player/reward/RareRewards.h"
#include "protocol/PacketIds.h"
#include "protocol/records/ItemRecords.h"
#include "session/StateManager.h"
#include "session/SysPluginNet.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/UIPromptMessage.h"

namespace {

using namespace Protocol::Outer;
using Protocol::eErrorId;
using Protocol::eItemType;

// Lists at game entry

void Response_A_ItemList(const Information::A_ItemList& packet, const std::vector<ItemData>& items) {
    static std::map<eItemType, MessageList<ItemData>> lists;
    if (!lists[packet.Type].Add(packet.Data, items)) return;
    auto& storages = PlayerData::Of<PlayerItems>();
    storages.ClearStorageItems(packet.Type);
    storages.SetStorageItems(packet.Type, lists[packet.Type].Take());
}

void Response_A_Item_Information(const ItemInformation& storage) {
    if (SysPluginNet::CheckSuccess(storage.ErrorId))
        PlayerData::Of<PlayerItems>().SetStorageSize(storage.StorageType, storage.StorageMaxCount);
}

/// What is used as soon as it comes may have come while nobody heard.
void UseWhatWaits(const OnReadyGame&) {
    const auto& storages = PlayerData::Of<PlayerItems>();
    for (const eItemType storage : {eItemType::Backpack, eItemType::Warehouse}) {
        for (const ItemData& item : std::vector(storages.GetServerAllItem(storage))) {
            const auto row = GameDataManager::GetData<Itemlist>(item.PKeyItem, Key::Full);
            if (row && row->AutoUse == 1 && ItemUse::CheckItemValid(row->Pkey))
                ItemUse::AutoTransFormItem(*row, item.Num);
        }
    }
}
const RegEvent listeners[] = {&UseWhatWaits};

// Answers to what the player did. What changed has its own notices.

void Response_A_Item_Drop(const DropItemResult& answer) {
    SysPluginNet::CheckSuccess(answer.ErrorId);
}

void Response_A_Item_Sell(const SellItemResult& answer) {
    if (SysPluginNet::CheckSuccess(answer.ErrorId)) ZOREvent::Raise(OnSellItemSucceeded{});
}

void Response_A_Item_Use(eErrorId result, std::int32_t itemKey) {
    Log::Info("Response_A_Item_Use {}", Protocol::NameOf(result));
    if (!SysPluginNet::CheckSuccess(result)) return;
    const auto item = GameDataManager::GetData<Itemlist>(itemKey, Key::Full);
    if (item) ItemUse::HandleUsed(*item);
    ZOREvent::Raise(OnUseItemSucceeded{itemKey});
    constexpr std::int32_t used = 1880033;
    if (item)
        UIPromptMessage::CenterMsg(StringReader::GetString(used, StringReader::GetString(item->ItemName)));
}

void Response_A_Decide(eErrorId result) {
    if (SysPluginNet::CheckSuccess(result))
        ZOREvent::Raise(OnUseSelectPackResult{});
    else
        ZOREvent::Raise(OnSelectPackRefused{});
}

// Notices

void Response_N_Random(const Treasure::N_Random_Result& drops) {
    ZOREvent::Raise(OnGetRandomPackReward{drops});
}

void Response_N_RefreshItem(std::int32_t itemKey, std::uint16_t count) {
    const auto item = GameDataManager::GetData<Itemlist>(itemKey, Key::Full);
    if (!item) return;
    const std::uint16_t before = PlayerData::Of<PlayerItems>().GetSingleStorageItem(itemKey).Num;
    const bool isKept = item->AutoUse == 0;
    if (isKept && item->ItemRarity >= 1 && count > before && !StateManager::IsState<StateBigMap>())
        PlayerData::Of<RareRewards>().AddRareRewardToShow({eRewardType::Item, itemKey, count - before});
    if (isKept && static_cast<eItemType>(item->ItemDepositType) == eItemType::Backpack &&
        (count > before || count == 0))
        RedPointItem::SetStatusForCall(itemKey, count > before);
    ItemUse::ModifyStorageItem(itemKey, count);
}

void Response_N_RefreshItemMaxGrid(eItemType type, std::uint16_t size) {
    PlayerData::Of<PlayerItems>().SetStorageSize(type, size);
}

const RegProtocol handlers[] = {
    {Information::ePacketId::A_ItemList, &Response_A_ItemList},
    {Information::ePacketId::A_Item, &Response_A_Item_Information},
    {Item::ePacketId::A_Drop, &Response_A_Item_Drop},
    {Item::ePacketId::A_Sell, &Response_A_Item_Sell},
    {Item::ePacketId::A_Use, &Response_A_Item_Use},
    {Treasure::ePacketId::N_Random, &Response_N_Random},
    {Treasure::ePacketId::A_Decide, &Response_A_Decide},
    {Refresh::ePacketId::N_RefreshItem, &Response_N_RefreshItem},
    {Refresh::ePacketId::N_RefreshItemMaxGrid, &Response_N_RefreshItemMaxGrid},
};

}  // namespace
