/*
 * Shows the fund's purchase button and a list of its level rewards. The page passes indexes to the
 * list, and ShowTier looks each one up in the store data. Whether a reward can be taken depends on
 * both its stored status and the player's level, so the whole page is redrawn when the level
 * changes. After a reward is received, ShowFlyObject finds its item by key and marks it as taken.
 */
#include "shop/store/pages/UIIngameshop_GrowthFund.h"

#include <ranges>
#include <utility>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "shop/store/DepositactiveData.h"
#include "shop/store/StorePurchase.h"
#include "shop/store/StoreRequests.h"
#include "shop/store/StoreRewards.h"
#include "ui/look/IconManager.h"

COMPONENT(IngameshopGrowthFundItem);
COMPONENT(UIIngameshop_GrowthFund);

using Status = eIngameShopRewardStatus;

constexpr std::int32_t taken = 1811263;

static DepositactiveData& Store() {
    return PlayerData::Of<DepositactiveData>();
}
static bool HasLevel(const IngameshopList& row) {
    return OwnLevel() >= row.LowerLevel;
}

// One level

void IngameshopGrowthFundItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, ArrowObj, RewardIcon, ConditionText, RewardText, BtnText, GetRewardBtn);
    BIND_HANDLERS(bind, BtnClick_GetReward);
}

void IngameshopGrowthFundItem::UpdateGrowthFundItem(const IngameShopRewardItem& tier) {
    constexpr std::int32_t atLevel = 1811262, diamonds = 1811228, take = 1810815;
    _keepPKey = tier.IngameShopPKey;
    // Every tier but the last has an arrow.
    ArrowObj->SetActive(_keepPKey != Store().LastGrowthFundPKey);
    const auto row = GameDataManager::GetData<IngameshopList>(_keepPKey, Key::Full);
    if (!row) return;
    IconManager::GetRawImageIcon(RewardIcon, row->IconId._String());
    ConditionText->SetText(StringReader::GetString(atLevel, row->LowerLevel));
    RewardText->SetText(StringReader::GetString(diamonds, row->GetCash));
    const bool hasLevel = HasLevel(*row);
    if (hasLevel && tier.RewardStatus == Status::CanBuy) return;
    // Status alone is not enough. With a LowerLevel of 20, a player of level 18 sees the text for
    // taking, but the button stays off even under CanGet; at 20 it turns on.
    GetRewardBtn->SetUsable(
        hasLevel && (tier.RewardStatus == Status::AlreadyBought || tier.RewardStatus == Status::CanGet));
    BtnText->SetText(
        StringReader::GetString(hasLevel && tier.RewardStatus == Status::AlreadyGot ? taken : take));
}

// The level is checked again on the press, against the table row and not against what the button
// showed.
void IngameshopGrowthFundItem::BtnClick_GetReward() {
    const auto row = GameDataManager::GetData<IngameshopList>(_keepPKey, Key::Full);
    if (row && HasLevel(*row)) ZORProtocol::Request_Q_GetIngameshopReward(_keepPKey);
}

void IngameshopGrowthFundItem::ShowFlyObjectInChild() const {
    const auto row = GameDataManager::GetData<IngameshopList>(_keepPKey, Key::Full);
    if (!row) return;
    // Sets the look of a taken reward directly, so the item does not depend on a redraw of the
    // list. Only the widgets change; the store data is not written here.
    GetRewardBtn->SetUsable(false);
    BtnText->SetText(StringReader::GetString(taken));
    FlyRewardsFrom(*GetRewardBtn->object, row->RewardNumber);
}

// The page

void UIIngameshop_GrowthFund::Bind(Binder& bind) {
    BIND_FIELDS(bind, PropagandaTitle, Content, PaymentText, NeedVIPText, PaymentBtn, FundScroll,
                DefaultFundItemObj);
    BIND_HANDLERS(bind, BtnClick_BuyGrowthFund);
}

void UIIngameshop_GrowthFund::Shown() {
    // A new level can unlock tiers while the page is open, and HasLevel is only evaluated when an
    // item is filled or pressed.
    ZOREvent::Register<OnLevelChanged>(WhileShown(), [this] { UpdateGrowthFund(); });
}

void UIIngameshop_GrowthFund::UpdateGrowthFund() {
    constexpr std::int32_t needsVip = 1811440, bought = 1811302;
    // Without page data the texts and the purchase button keep their state, but the tiers below
    // are still shown.
    if (const auto* page = Store().GetInGameShopInfo(eInGameShopType::GrowthFund, 0)) {
        PropagandaTitle->SetText(page->PropagandaTextMain);
        Content->SetText(page->PropagandaTextSub);
        if (const auto& payment = Store().GrowthFundPayment) {
            NeedVIPText->SetText(StringReader::GetString(needsVip, payment->NeedVIPLevel));
            PaymentText->SetText(payment->Price);
        }
        const bool isBought = Store().GetGrowthFundStatus() != Status::NoGet;
        // Has to follow the price, which it overwrites. Any status other than NoGet counts as
        // bought.
        if (isBought) PaymentText->SetText(StringReader::GetString(bought));
        PaymentBtn->SetUsable(!isBought);
    }
    if (!std::exchange(_isInited, true))
        FundScroll.SetUp(this, DefaultFundItemObj, &UIIngameshop_GrowthFund::ShowTier);
    // A count of 4 gives the indexes 0 to 3. They are made anew on each call, so the list follows
    // a changed count.
    const auto all = std::views::iota(0, Store().GetGrowthFundCount());
    FundScroll.Show({all.begin(), all.end()});
}

// An index without a tier leaves the item untouched.
void UIIngameshop_GrowthFund::ShowTier(IngameshopGrowthFundItem& item, const int& index) {
    if (const auto* tier = Store().GetGrowthFundData(index)) item.UpdateGrowthFundItem(*tier);
}

void UIIngameshop_GrowthFund::BtnClick_BuyGrowthFund() {
    // Without payment data a press does nothing. The VIP level goes along with the key, so the
    // requirement is handed to StorePurchase and not tested here.
    if (const auto& payment = Store().GrowthFundPayment)
        StorePurchase::Buy(payment->InagmeShopItemPKey, payment->NeedVIPLevel);
}

void UIIngameshop_GrowthFund::ShowFlyObject(std::int32_t ingameShopListPKey) {
    for (const auto* item : object->GetAllBelow<IngameshopGrowthFundItem>())
        if (item->GetIngameshopListPKey() == ingameShopListPKey) return item->ShowFlyObjectInChild();
}
