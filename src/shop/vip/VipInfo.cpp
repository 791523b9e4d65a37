/*
 * Draws the page of one VIP level and decides what can be taken on it. Setup looks up the level's
 * row, lists its bonuses and sets the daily gift and the pack by comparing the player's own level
 * with the row's. The page keeps just the row's key in _id, and later taps and effects look the
 * row up again. Taps are handed to UIVIP, which sends the requests. UpdateFX relies on what Setup
 * has shown, so it has to come after it.
 */
#include "shop/vip/VipInfo.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/time/Timers.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/graphics/Text.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/progress/PlayerBuffs.h"
#include "shop/store/DepositactiveData.h"
#include "shop/store/StoreRewards.h"
#include "shop/vip/PlayerVip.h"
#include "shop/vip/UIVIP.h"
#include "ui/UIManager.h"
#include "ui/tips/TipOperate.h"
#include "ui/widgets/UIGray.h"

COMPONENT(VipBuff);
COMPONENT(VipInfo);

static const PlayerVip& OwnVip() {
    return PlayerData::Of<PlayerVip>();
}

/// The row that the page shows.
static std::optional<VipList> RowOf(std::int32_t id) {
    // Empty when there is no such row, as may be the case for the 0 that _id holds before the
    // first Setup; the callers check for it.
    return GameDataManager::GetData<VipList>(id, Key::Full, false);
}

void VipBuff::Bind(Binder& bind) {
    BIND_FIELDS(bind, buffText, showNewObj);
}

void VipInfo::Bind(Binder& bind) {
    BIND_FIELDS(bind, LeftTitle, RightTitle, buffItemBase, NoBuffObj, VipRankFreeGiftBox, VipRankBuyGiftBox,
                VipRankFreeGiftFX, VipRankBuyGiftFX, VipRankFreeGiftTip, VipRankBuyGiftTip,
                VipRankFreeGiftGroup, VipRankBuyGiftGroup, VipRankFreeGiftCanNot, VipRankBuyGiftCanNot,
                VipRankFreeGiftCanNotText, VipRankBuyGiftCanNotText, VipRankFreeGiftCD,
                VipRankBuyGiftPurchased, VipRankFreeGiftCDText, VipRankBuyGiftPrice);
    BIND_HANDLERS(bind, click_VipRankDailyFreeGift, click_VipRankDailyBuyGift);
}

void VipInfo::Setup(std::int32_t id) {
    constexpr std::int32_t leftTitle = 1811326, rightTitle = 1811327;
    const auto level = RowOf(id);
    // Leaves before _id changes, so that taps go on meaning the level that is still on show.
    if (!level) return;
    _id = id;
    LeftTitle->SetText(StringReader::GetString(leftTitle, level->VipLevel));
    RightTitle->SetText(StringReader::GetString(rightTitle, level->VipLevel));

    auto buffs = ListOf<std::int32_t>(level->BuffDataId);
    // Zeros are unused places in the row. A list of 5, 0, 7 gives two lines; one with nothing but
    // zeros gives none and shows NoBuffObj.
    std::erase(buffs, 0);
    const auto newOnes = ListOf<std::int32_t>(level->NewSign);
    buffItemBase.fill(buffs, [&](VipBuff& line, std::int32_t buff) {
        line.buffText->SetText(PlayerData::Of<PlayerBuffs>().GetBuffDescriptionByPkey(buff));
        line.showNewObj->SetActive(std::ranges::count(newOnes, buff) > 0);
    });
    NoBuffObj->SetActive(buffs.empty());
    ShowFreeGift(*level);
    ShowBuyGift(*level);
}

void VipInfo::ShowFreeGift(const VipList& level) {
    constexpr std::int32_t onlyThere = 1811328;
    // Both sides are compared as signed 64-bit numbers, so that neither changes its value. The
    // gift belongs to the player's exact level: at level 5 the pages of 4 and 6 both say that it
    // can't be taken there.
    const bool isOwn = std::int64_t{OwnVip().VIP()} == level.VipLevel;
    const bool canTake = isOwn && OwnVip().CanRewardDaily();
    isFreeBigtUpdating = isOwn && !canTake;
    VipRankFreeGiftTip->UpdateTipRewardData(TipType::Reward, level.DailyReward, "");
    UIGray::SetUIGray(VipRankFreeGiftBox, false, !canTake);
    VipRankFreeGiftGroup->SetActive(canTake);
    VipRankFreeGiftCD->SetActive(isFreeBigtUpdating);
    VipRankFreeGiftCanNot->SetActive(!isOwn);
    VipRankFreeGiftCanNotText->SetText(StringReader::GetString(onlyThere, level.VipLevel));
    // Sets the time at once. If the wait has ended just now, this redraws the whole window,
    // including this page, before it returns.
    CountDown();
}

/// A level without a pack shows nothing there.
void VipInfo::ShowBuyGift(const VipList& level) {
    constexpr std::int32_t needsLevel = 1811329, diamonds = 1811228;
    const auto pack = GameDataManager::GetData<IngameshopList>(level.CashBox, Key::Full, false);
    // Unlike the daily gift, a pack stays open to higher levels: at level 5 the pack of level 3
    // can still be bought.
    const bool hasLevel = std::int64_t{OwnVip().VIP()} >= level.VipLevel;
    const bool isBought = OwnVip().VipBuyGiftPurchased(static_cast<std::uint32_t>(level.VipLevel));
    // With a pack, exactly one of three is shown: the group to buy, the level that is needed, or
    // that it is bought. Without one, all three are hidden along with the box.
    const bool canBuy = pack && hasLevel && !isBought;
    VipRankBuyGiftBox->object->SetActive(pack.has_value());
    if (pack)
        VipRankBuyGiftTip->UpdateTipRewardData(
            TipType::Reward, pack->RewardNumber,
            pack->GetCash > 0 ? StringReader::GetString(diamonds, pack->GetCash) : "");
    UIGray::SetUIGray(VipRankBuyGiftBox, false, !canBuy);
    VipRankBuyGiftGroup->SetActive(canBuy);
    VipRankBuyGiftCanNot->SetActive(pack && !hasLevel);
    VipRankBuyGiftCanNotText->SetText(StringReader::GetString(needsLevel, level.VipLevel));
    VipRankBuyGiftPurchased->SetActive(pack && hasLevel && isBought);
    // The price comes from the store's entry, not from the table, and stays blank while there is
    // none.
    const auto* entry = PlayerData::Of<DepositactiveData>().GetVipPack(level.VipLevel);
    VipRankBuyGiftPrice->SetText(entry ? entry->Price : "");
}

void VipInfo::UpdateFX(bool isUperPanelOpen) {
    const auto level = RowOf(_id);
    // Effects are kept to the player's own level. The pack of a lower level can be bought, but
    // doesn't light up.
    const bool isLit = level && !isUperPanelOpen && std::int64_t{OwnVip().VIP()} == level->VipLevel;
    VipRankFreeGiftFX->SetActive(isLit && OwnVip().CanRewardDaily());
    // The group's state stands for canBuy in ShowBuyGift, which must have run for this row.
    VipRankBuyGiftFX->SetActive(isLit && VipRankBuyGiftGroup->IsShownItself());
}

void VipInfo::Shown() {
    CallEvery({WhileShown(), [this] { CountDown(); }}, 0.5f);
}

// Does nothing unless the player's own gift is being waited for. When it is due, the window is
// redrawn on the page that is open, and ShowFreeGift then finds the gift ready. Unlike the
// countdown in UIVIP, this asks the server for nothing.
void VipInfo::CountDown() {
    if (!isFreeBigtUpdating) return;
    VipRankFreeGiftCDText->SetText(TimeLeft(OwnVip().VipInfo().canRewardDailyTime * 1000));
    if (!OwnVip().CanRewardDaily()) return;
    isFreeBigtUpdating = false;
    if (auto* window = UIManager::GetUI<UIVIP>()) window->forceUpdateUI(false);
}

void VipInfo::click_VipRankDailyFreeGift() {
    const auto level = RowOf(_id);
    auto* window = UIManager::GetUI<UIVIP>();
    // The reward goes along so that the window knows what to let fly once the server agrees.
    if (level && window) window->DailyFreeGift(level->DailyReward);
}

void VipInfo::click_VipRankDailyBuyGift() {
    const auto level = RowOf(_id);
    auto* window = UIManager::GetUI<UIVIP>();
    // CashBox is a key of IngameshopList; BuyGiftPack stops if that row is missing.
    if (level && window) window->BuyGiftPack(level->CashBox);
}
