/*
 * Decides whether the player has what an action costs, and leads them through dialogs when they
 * don't. The overloads and the helpers for drops, buildings, quests, orders and products turn
 * their input into a list of `ResData` and end in one `Check`, which merges it and compares it
 * with what is owned. From there it goes straight on, asks before the last of a harvest is used,
 * or lets `Checking` offer what is missing. `onContinue` runs only through `GoOn`, which then
 * reports `ContinueCost`.
 */
#include "ui/confirm/CheckItemCostUtility.h"

#include <algorithm>

#include "buying/BuyItemUtility.h"
#include "data/GameDataManager.h"
#include "data/resources/FarmProductListService.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/ProductionRows.h"
#include "data/rows/QuestsRows.h"
#include "engine/core/Log.h"
#include "protocol/enums/quests/QuestCondition.h"
#include "protocol/records/OrderRecords.h"
#include "ui/UIManager.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/confirm/UIConfirmBoxPage.h"

using namespace ConfirmBoxUI;

namespace CheckItemCostUtility {

namespace {

using enum CheckCostItemResult;

// Unlike the cap for prices, this one lets negative counts through.
std::int32_t Capped(std::int64_t count) {
    return static_cast<std::int32_t>(std::clamp<std::int64_t>(count, INT32_MIN, INT32_MAX));
}

/// What is paid with the same thing is added up, in the place of the first.
std::vector<ResData> Merged(const std::vector<ResData>& datas) {
    std::vector<ResData> costs;
    // Without the merging, a player with 5 of an item would pass two costs of 3 each, although 6
    // are needed. Null data are never added to another entry, so they stay in the list for the
    // caller to see.
    for (const ResData& data : datas) {
        const auto same = std::ranges::find_if(costs, [&](const ResData& known) {
            return data && known.resType() == data.resType() && known.itemListPKey() == data.itemListPKey();
        });
        if (same == costs.end())
            costs.push_back(data);
        else
            same->count = Capped(std::int64_t{same->count} + data.count);
    }
    return costs;
}

/// As many purchases as it takes: one may bring several.
CheckBuyResData Purchase(const ResData& missing) {
    // Built with the missing count just to find the line that sells it; the number of purchases
    // can be worked out only once its `ItemStack` is known.
    const CheckBuyResData found(missing, BuyItemUtility::DefaultShop(), ResType_ShopCurrency::Cash);
    if (!found.itemShopData()) return found;
    // At least 1, because it is divided by below.
    const std::int64_t stack = std::max(found.itemShopData()->ShopTableData.ItemStack, 1);
    // Rounds up: with 7 missing and a stack of 5, (7 + 5 - 1) / 5 gives 2 purchases, which bring
    // 10.
    return {missing.clone(Capped((missing.count + stack - 1) / stack)), *found.itemShopData(),
            found.currencyType()};
}

/// What the dialogs of a check have to know.
struct Checking {
    // Empty means that nothing is offered and the shortfall is just reported. Otherwise it is
    // passed on to `BuyShopItems` to say who sells.
    std::optional<bool> autoBuyGeneralElseGuildGoods;
    Continue onContinue;
    Result onResult;
    // Shared, because the callbacks of the dialogs hold it after `Check` has returned, and the
    // purchase leaves its outcome in it.
    BuyItemUtility::Pack needBuyItemsCheckPack;
    std::vector<ResData> missing;  // one for each entry of the pack

    void GoOn() const {
        onContinue();
        onResult(ContinueCost);
    }
    void HandleShortfall() const;
    void AskForMoney(const ResData& money, ResType_ShopCurrency type) const;
    void OfferForDiamonds(const std::vector<IconItemData>& icons) const;
    void AskForTheLast(const std::vector<IconItemData>& lastOnes) const;
};

void Checking::HandleShortfall() const {
    if (!autoBuyGeneralElseGuildGoods) return onResult(NotEnought);
    std::int64_t coins = 0, diamonds = 0;
    std::vector<IconItemData> icons;
    // One index serves both lists, so `missing` has to keep the order and length of
    // `allBuyItems()`.
    for (std::size_t i = 0; i < missing.size(); ++i) {
        const ResData& one = missing[i];
        constexpr std::int32_t inRed = 1800122;
        if (one.resType() == ResType::Coin) coins += one.count;
        if (one.resType() == ResType::Cash) diamonds += one.count;
        // What can be bought shows the plain count that is missing; the rest is put into the text
        // `inRed`.
        const bool canBuy = needBuyItemsCheckPack->allBuyItems()[i].canBuy();
        icons.push_back(IconItemData::Create_Item(
            one.itemListPKey(), canBuy ? std::to_string(one.count) : Mes(inRed, one.count).str));
    }
    // Money alone leads to the money dialog. As soon as one other item is missing too, the pack
    // decides what is shown.
    const bool isOnlyMoney = std::ranges::all_of(missing, [](const ResData& one) {
        return one.resType() == ResType::Coin || one.resType() == ResType::Cash;
    });
    // When both are short, coins come first and the diamonds aren't mentioned.
    if (isOnlyMoney)
        return coins > 0 ? AskForMoney(ResData::NewCoin(Capped(coins)), ResType_ShopCurrency::Coin)
                         : AskForMoney(ResData::NewCash(Capped(diamonds)), ResType_ShopCurrency::Cash);

    // `CurrencyNotEnought` is the mildest reason, so when it is the gravest one found, only money
    // is in the way and the offer is still made. Any graver reason can't be solved by paying, so
    // the box below just explains it.
    const CheckBuyResData* worst = needBuyItemsCheckPack->cantBuyItem_maxPriorityResult();
    if (!worst || worst->checkResult() == CheckCanBuyResult::CurrencyNotEnought)
        return OfferForDiamonds(icons);
    constexpr std::int32_t notEnough = 1620005, close = 1800007;
    UIConfirmBox::Show_Text_TextItems_1Btn(notEnough, needBuyItemsCheckPack->cantBuyMes(), icons,
                                           BtnData_Text::CreateWithCloseFunc(true, close));
}

void Checking::AskForMoney(const ResData& money, ResType_ShopCurrency type) const {
    // Ends in `NotEnought` whatever the player does there: even after a way to more money was
    // taken, the action has to be started anew.
    BuyItemUtility::CurrencyNotEnoughShowMsg(
        {IconItemData::CreateItem(money, "red")}, type, {},
        {UIManager::instance(), [onResult = onResult](PlayerCtrlResult) { onResult(NotEnought); }});
}

void Checking::OfferForDiamonds(const std::vector<IconItemData>& icons) const {
    constexpr std::int32_t notEnough = 1620005, payWithDiamonds = 1900127;
    // Takes a copy of the whole `Checking`, since the original is a local of `Check` and is gone
    // when the player presses the button.
    const auto buy = [self = *this](UIConfirmBoxPage& box) {
        // The purchase may end after the box has gone, so the page is held as `UIConfirmBox::Page`
        // and tested before it is closed.
        const auto end = [self, page = UIConfirmBox::Page(&box)](const CheckBuyResDataPack& pack) {
            const bool isBought = pack.buyResult() == BuyItemsResult::Success;
            // A refused purchase can't be tried again from here either.
            const bool isOver =
                pack.buyResult() != BuyItemsResult::None || pack.ctrlResult() == PlayerCtrlResult::ShowShopUI;
            // The box stays open when the pack has no outcome yet and the player didn't choose the
            // shop, so the offer can be taken up again.
            if (isOver && page) page->closePage();
            isBought ? self.GoOn() : self.onResult(NotEnought);
        };
        // The `false` stands for no further question about diamonds: the player has just agreed to
        // the price in this box.
        BuyItemUtility::BuyShopItems(*self.autoBuyGeneralElseGuildGoods, self.needBuyItemsCheckPack, false,
                                     {UIManager::instance(), end});
    };
    // The price is that of whole purchases while the icons show what is missing: for 7 missing
    // from stacks of 5, two stacks are charged.
    UIConfirmBox::Show_CheckBuyItemsByDiamond(
        notEnough, payWithDiamonds, icons,
        static_cast<std::uint32_t>(needBuyItemsCheckPack->totalCashPrice()), true,
        {UIManager::instance(), buy},
        {UIManager::instance(), [onResult = onResult](UIConfirmBoxPage&) { onResult(NotEnought); }});
}

void Checking::AskForTheLast(const std::vector<IconItemData>& lastOnes) const {
    constexpr std::int32_t useTheLast = 1800047;
    UIConfirmBox::Show_CostItems(lastOnes, useTheLast,
                                 {UIManager::instance(),
                                  [onResult = onResult](UIConfirmBoxPage& page) {
                                      page.closePage();
                                      // `CancelCost` and not `NotEnought`: the player has enough
                                      // but chose to keep it.
                                      onResult(CancelCost);
                                  }},
                                 {UIManager::instance(), [self = *this](UIConfirmBoxPage& page) {
                                      page.closePage();
                                      self.GoOn();
                                  }});
}

}  // namespace

bool JustCheck(const std::vector<ResData>& resDatas) {
    // An empty list costs nothing and gives true; a null entry gives false.
    return std::ranges::all_of(Merged(resDatas), [](const ResData& resData) {
        return resData && std::int64_t{resData.playerOwneCount()} >= resData.count;
    });
}

void Check(const std::vector<ResData>& datas, std::optional<bool> autoBuyGeneralElseGuildGoods,
           bool showCountWillBeZeroMes, Continue onContinue, Result onResult) {
    Checking checking{autoBuyGeneralElseGuildGoods,
                      std::move(onContinue),
                      std::move(onResult),
                      std::make_shared<CheckBuyResDataPack>(),
                      {}};
    std::vector<IconItemData> lastOnes;
    for (const ResData& resData : Merged(datas)) {
        // Ends the check before any dialog is shown or the action started, even if the costs
        // before this one could be paid.
        if (!resData.itemListData()) {
            Log::Error("要求消耗的物件沒有物品資料：{}", resData.ToString());
            return checking.onResult(DataError);
        }
        const std::int64_t owned = resData.playerOwneCount();
        if (owned < resData.count) {
            // Only the difference has to be bought: with 10 needed and 4 owned, 6 are missing.
            const ResData missing = resData.clone(Capped(resData.count - owned));
            // Noted only when the pack has taken the entry; otherwise `missing[i]` and
            // `allBuyItems()[i]` would no longer be the same item.
            if (checking.needBuyItemsCheckPack->addCheckItemCanBuy(Purchase(missing)))
                checking.missing.push_back(missing);
        } else if (showCountWillBeZeroMes && owned > 0 && owned == resData.count &&
                   FarmProductListService::containHarvestItem(resData.itemListPKey())) {
            // Reached when the cost takes exactly what is owned, say 3 of 3, and the item is a
            // harvest. With 4 owned nothing is asked.
            lastOnes.push_back(IconItemData::CreateItem(resData, ""));
        }
    }
    // A shortfall goes first and `lastOnes` is dropped: after a successful purchase `GoOn` runs
    // without that question.
    if (!checking.missing.empty()) return checking.HandleShortfall();
    // An empty list of costs gets here too and goes on at once.
    lastOnes.empty() ? checking.GoOn() : checking.AskForTheLast(lastOnes);
}

void Check(const ResData& resData, std::optional<bool> autoBuyGeneralElseGuildGoods,
           bool showCountWillBeZeroMes, Continue onContinue, Result onResult) {
    Check(std::vector{resData}, autoBuyGeneralElseGuildGoods, showCountWillBeZeroMes, onContinue, onResult);
}

void Check(std::span<const ItemCount> datas_itemPKey_costNum,
           std::optional<bool> autoBuyGeneralElseGuildGoods, bool showCountWillBeZeroMes, Continue onContinue,
           Result onResult) {
    std::vector<ResData> costs;
    // Key 0 stands for no item and is passed over, so a row may leave places empty.
    for (const auto& [item, count] : datas_itemPKey_costNum)
        if (item != 0) costs.push_back(ResData::NewItem(item, count, true));
    Check(costs, autoBuyGeneralElseGuildGoods, showCountWillBeZeroMes, onContinue, onResult);
}

void Check(std::int32_t itemListPKey, std::int32_t costNum, std::optional<bool> autoBuyGeneralElseGuildGoods,
           bool showCountWillBeZeroMes, Continue onContinue, Result onResult) {
    Check(ResData::NewItem(itemListPKey, costNum, true), autoBuyGeneralElseGuildGoods, showCountWillBeZeroMes,
          onContinue, onResult);
}

// What rows ask for: the village sells what is missing, and the player is asked for the last of a harvest

void CheckDropDatas(std::span<const DropList> dropDatas, Continue onContinue, Result onResult) {
    std::vector<ItemCount> costs;
    for (const DropList& drop : dropDatas)
        costs.push_back({drop.DropItemId, drop.DropCount});
    Check(costs, true, true, onContinue, onResult);
}

void CheckBuildLvUp(std::int32_t BuildingListLevelPKey, Continue onContinue, Result onResult) {
    const auto level = GameDataManager::GetData<BuildingListLevel>(BuildingListLevelPKey, Key::Full);
    // Without the row the cost is unknown, so the action isn't started; the other helpers that
    // look up a row do the same.
    if (!level) return onResult(DataError);
    Check(ItemsOf(*level), true, true, onContinue, onResult);
}

void CheckItemGiveQuest(std::int32_t questListPKey, Continue onContinue, Result onResult) {
    const auto quest = GameDataManager::GetData<QuestList>(questListPKey, Key::Full);
    if (!quest) return onResult(DataError);
    std::vector<ItemCount> costs;
    // A quest with another condition leaves the list empty, so `Check` lets it go on without a
    // cost.
    if (quest->ConditionType == static_cast<std::int32_t>(Protocol::eQuestCondition::ItemGive))
        costs.push_back({quest->ConditionParam01, quest->ConditionParam02});
    Check(costs, false, true, onContinue, onResult);
}

void CheckConditions(std::span<const Protocol::Data::OrderCondition> conditions, Continue onContinue,
                     Result onResult) {
    std::vector<DropList> drops;
    for (const auto& condition : conditions) {
        if (condition.PKeyDrop == 0) continue;
        const auto drop = GameDataManager::GetData<DropList>(condition.PKeyDrop, Key::Full);
        // One condition whose row isn't found ends the whole check, so an order is never checked
        // in part.
        if (!drop) return onResult(DataError);
        drops.push_back(*drop);
    }
    // Conditions that ask for the same item are added up later, in `Merged`.
    CheckDropDatas(drops, onContinue, onResult);
}

void CheckWithProductMaterial(std::int32_t productListPKey, Continue onContinue, Result onResult) {
    const auto product = GameDataManager::GetData<ProductList>(productListPKey, Key::Full);
    if (!product) return onResult(DataError);
    Check(ItemsOf(*product), true, true, onContinue, onResult);
}

}  // namespace CheckItemCostUtility
