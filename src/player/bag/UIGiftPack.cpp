/*
 * Shows the contents of a gift pack, and lets the player choose one thing when the pack offers a
 * choice. The ways to open it all turn their source into a list of things, one for each slot. For
 * a choice, confirming sends the slot to the server, and the window stays until the result comes;
 * the other kinds need no answer. In both cases the things fly to the bag before the window
 * closes.
 */
#include "player/bag/UIGiftPack.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "events/FlyToRequests.h"
#include "events/PlayerEvents.h"
#include "events/RegEvent.h"
#include "player/PlayerRequests.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/UITips.h"

COMPONENT(UIGiftPackItem);
COMPONENT(UIGiftPack);

// One thing

void UIGiftPackItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, ItemIcon, RewardCount, SelectedObj);
}

void UIGiftPackItem::UpdatePackItem(std::int32_t itemPKey, std::int32_t rewardCount) {
    // Stays empty when there is no such item, and `BtnClick_SelectIndex` refuses a slot by that.
    itemData = GameDataManager::GetData<Itemlist>(itemPKey, Key::Full);
    ItemIcon->Reload(itemData ? itemData->ItemIcon._String() : "");
    RewardCount->SetText(itemData ? std::to_string(rewardCount) : "");
    UpdateSelectStatus(false);
}

void UIGiftPackItem::UpdateSelectStatus(bool selected) {
    // Slots may come without this object.
    if (SelectedObj) SelectedObj->SetActive(selected);
}

// The window

namespace {

/// One thing for each drop; none for those that there aren't.
std::vector<ItemCount> ThingsOf(const UIGiftPack::Drops& drops) {
    // Missing drops keep an empty place, because the place is what the server is told: keys 11, 0
    // and 13 give three things, the second one empty. Leaving it out would move 13 to the wrong
    // number.
    std::vector<ItemCount> things;
    for (const std::int32_t key : drops.Drops) {
        const auto drop = key != 0 ? GameDataManager::GetData<DropList>(key, Key::Full) : std::nullopt;
        things.push_back(drop ? ItemCount{drop->DropItemId, drop->DropCount} : ItemCount{});
    }
    return things;
}

const RegEvent listener =
    +[](const RequestSelectPack& request) { UIGiftPack::OpenSelectPack(request.Choice, request.PKeyItem); };

}  // namespace

void UIGiftPack::OpenSelectPack(const Drops& choice, std::int32_t itemPKey) {
    UIManager::OpenUI<UIGiftPack>(GiftPackType::SelectPack, ThingsOf(choice), itemPKey);
}

void UIGiftPack::OpenRandomPack(const Drops& drops) {
    UIManager::OpenUI<UIGiftPack>(GiftPackType::RandPack, ThingsOf(drops), 0);
}

void UIGiftPack::OpenDailyReward(std::int32_t rewardListKey) {
    std::vector<ItemCount> things;
    for (const Reward& reward : RewardService::GetRewards(rewardListKey, false, false))
        things.push_back({reward.GetRewardId(), reward.Num});
    UIManager::OpenUI<UIGiftPack>(GiftPackType::DailyReward, things, 0);
}

void UIGiftPack::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, RandBox, SelectBox, RandGiftPacks, SelectGiftPacks, ConfirmBtn);
    BIND_HANDLERS(bind, BtnClick_SelectIndex, BtnClick_Confirm);
}

void UIGiftPack::RegisterEvent() {
    Listen<OnUseSelectPackResult>(&UIGiftPack::HandleUseSelectPackResult);
    Listen<OnSelectPackRefused>(&UIGiftPack::StopWaiting);
}

void UIGiftPack::UnregisterEvent() {
    // The tip opened by choosing a slot would otherwise outlast the window.
    UITips::CloseTip();
}

const std::vector<Ref<UIGiftPackItem>>& UIGiftPack::Slots() const {
    return _giftPackType == GiftPackType::SelectPack ? SelectGiftPacks : RandGiftPacks;
}

void UIGiftPack::Open(GiftPackType type, std::vector<ItemCount> things, std::int32_t itemPKey) {
    // Must be set first: `Slots()` goes by it, and the next lines use its size.
    _giftPackType = type;
    _things = std::move(things);
    // Gives each slot exactly one thing, so one index serves both lists. Things beyond the last
    // slot are cut off, and slots without a thing get an empty one, which hides them below.
    _things.resize(Slots().size());
    _giftPackItemPKey = itemPKey;
    _selectIndex = -1;
    _waitServerFlag = false;
    RandBox->SetActive(type != GiftPackType::SelectPack);
    SelectBox->SetActive(type == GiftPackType::SelectPack);
    ConfirmBtn->SetUsable(type != GiftPackType::SelectPack);  // until something is chosen
    for (std::size_t i = 0; i < _things.size(); ++i) {
        Slots()[i]->object->SetActive(_things[i].pkey > 0);
        Slots()[i]->UpdatePackItem(_things[i].pkey, _things[i].count);
    }
}

void UIGiftPack::BtnClick_SelectIndex(int slot) {
    const auto& chosen = SelectGiftPacks.at(slot);
    // The choice is fixed while the server decides; the result is shown for `_selectIndex`, which
    // must still be the slot that was sent.
    if (!chosen->itemData || _waitServerFlag) return;
    _selectIndex = slot;
    ConfirmBtn->SetUsable(true);
    for (const auto& one : SelectGiftPacks)
        one->UpdateSelectStatus(one == chosen);
    UITips::ShowTip(TipType::Text_ItemPKey, chosen->object, chosen->itemData->Pkey);
}

void UIGiftPack::BtnClick_Confirm() {
    if (_giftPackType != GiftPackType::SelectPack) {
        FlyToBag(0, _things.size());
        return Close();
    }
    if (_selectIndex < 0 || _waitServerFlag) return;
    // Set before sending, so that a second tap sends nothing.
    _waitServerFlag = true;
    // The server counts choices from 1: the first slot, 0, is sent as 1.
    ZORProtocol::Request_Q_Decide(_giftPackItemPKey, static_cast<std::uint8_t>(_selectIndex + 1));
}

void UIGiftPack::HandleUseSelectPackResult() {
    // A result that comes with nothing chosen here is ignored. Past this line `itemData` is there,
    // since only a slot that has one can be chosen.
    if (_selectIndex < 0) return;
    constexpr std::int32_t youGet = 1880033;
    const Itemlist& item = *SelectGiftPacks[_selectIndex]->itemData;
    UIPromptMessage::CenterMsg(StringReader::GetString(youGet, StringReader::GetString(item.ItemName)));
    // The end is exclusive, so this is the chosen slot alone.
    FlyToBag(_selectIndex, _selectIndex + 1);
    Close();
}

/// The things of some slots, all at once.
void UIGiftPack::FlyToBag(std::size_t first, std::size_t end) const {
    RequestFlyObjectByItems request;
    request.FlyObjPositionType = eFlyObjPositionType::UIObj;
    request.IsSameTime = true;
    for (std::size_t i = first; i < end; ++i) {
        // Skipped before either list grows: `Items` and `FromPositions` must stay in step, entry
        // for entry.
        if (_things[i].pkey <= 0) continue;
        // The request holds 16 bits for a number, so 70'000 is sent as 65'535 instead of wrapping
        // to 4'464.
        request.Items.push_back(
            {_things[i].pkey, static_cast<std::uint16_t>(std::min(_things[i].count, 65535))});
        request.FromPositions.push_back(Slots()[i]->object->transform.Position());
    }
    ZOREvent::Raise(request);
}
