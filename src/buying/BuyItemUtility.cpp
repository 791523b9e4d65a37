/*
 * Checks purchases, asks or informs the player, and sends the requests one by one. The entry
 * points for single items and lists all build a pack and end in BuyShopItems. That one explains a
 * pack that can't be bought, ends at once for an empty or used one, and makes a Run of the rest,
 * after a question about diamonds if wanted. The outcome is written into the pack, which then goes
 * to onEndFunc. The two functions at the end show the messages about money and can be used without
 * a pack.
 */
#include "buying/BuyItemUtility.h"

#include "buying/BuyRequests.h"
#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "events/ShopEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "session/RefusalText.h"
#include "ui/UIManager.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/confirm/UIConfirmBoxPage.h"
#include "ui/dialog/UIPromptMessage.h"

using namespace ConfirmBoxUI;

namespace BuyItemUtility {

namespace {

/// One purchase after the other, in the order of the pack. It lives as long as something waits for it.
struct Run : std::enable_shared_from_this<Run> {
    // True sends the general request with currency and price; false sends the guild's, which takes
    // just goods and count.
    bool isGeneralElseGuildGoods;
    Pack pack;
    BuyEnd onEndFunc;
    // Must stay declared after pack: members are initialized in the order of their declaration,
    // and this one reads the pack that has just been moved in.
    std::vector<CheckBuyResData> items;
    // The item whose answer is awaited. It moves on after a success, so a single request is under
    // way at a time.
    std::size_t dealBuyItemIndex = 0;

    Run(bool isGeneral, Pack bought, BuyEnd onEnd)
        : isGeneralElseGuildGoods(isGeneral),
          pack(std::move(bought)),
          onEndFunc(std::move(onEnd)),
          items(pack->canBuyItems()) {}

    // Called once for each run. There must be at least one item, since BuyNext takes the first
    // without asking; BuyShopItems ends empty packs before it makes a run.
    void Begin() {
        pack->setCtrlResult(PlayerCtrlResult::Continue);
        BuyNext();
    }

    void BuyNext() {
        const CheckBuyResData& item = items[dealBuyItemIndex];
        const std::int32_t goods = item.itemShopData()->ShopListPKey;
        const auto count = static_cast<std::uint32_t>(item.resData().count);
        const auto price = static_cast<std::uint32_t>(item.costPrice());
        Log::Info("開始購買物品：{} x {}, {}, {}", item.resData().displayName(), count,
                  TextOf(item.currencyType()), price);
        // The listener holds the run until the answer has come. For shared_from_this the run must
        // already belong to a shared_ptr, as it does from make_shared.
        const ZORProtocol::BuyListener listener{
            UIManager::instance(),
            [run = shared_from_this()](const OnBuyGoodResult& result) { run->HandleResult(result); }};
        if (isGeneralElseGuildGoods)
            ZORProtocol::Request_Q_Buy(goods, count, item.currencyType(), price, listener);
        else
            ZORProtocol::GuildRequest_Q_BuyShopItem(goods, count, listener);
    }

    void HandleResult(const OnBuyGoodResult& result) {
        // Taken before the index moves on, so that the log of a success names the item that was
        // bought and not the next.
        const ResData& thing = items[dealBuyItemIndex].resData();
        if (!result.isSuccess) {
            constexpr std::int32_t failed = 1880013;
            const std::string why = Protocol::NameOf(result.errorId);
            Log::Error("購買物品失敗：{}, {} x {}", why, thing.displayName(), thing.count);
            // The general message is for errors that have no text of their own.
            if (RefusalText::Of(result.errorId) == 0) UIPromptMessage::CenterMsg(failed);
            // The first failure ends the run, and nothing here undoes what came before. If the
            // second of three items fails, the first stays bought, the third isn't requested, and
            // the pack says NetErr.
            pack->setBuyResult(BuyItemsResult::NetErr, why);
            return onEndFunc(*pack);
        }
        Log::Info("購買物品成功：{} x {}", thing.displayName(), thing.count);
        // Counts up first, then compares: with two items the first answer gives 1 and asks for the
        // next, the second gives 2 and ends the run.
        if (++dealBuyItemIndex < items.size()) return BuyNext();
        constexpr std::int32_t bought = 1880025;
        UIPromptMessage::CenterMsg(bought);
        // Set before the callback, which reads the result from the pack.
        pack->setBuyResult(BuyItemsResult::Success);
        onEndFunc(*pack);
    }
};

// Both buttons hold the run, which keeps it alive while the box is open.
void AskForDiamonds(const std::shared_ptr<Run>& run) {
    constexpr std::int32_t goOn = 1880031;
    std::vector<IconItemData> icons;
    std::string names;
    for (const CheckBuyResData& item : run->items) {
        icons.push_back(
            IconItemData::Create_Item(item.resData().itemListPKey(), std::to_string(item.itemCount())));
        // The comma comes before every name but the first: two items give "A, B".
        names += (names.empty() ? "" : ", ") + item.resData().displayName();
    }
    UIConfirmBox::Show_CheckBuyItemsByDiamond(names, goOn, icons,
                                              static_cast<std::uint32_t>(run->pack->totalCashPrice()), true,
                                              {UIManager::instance(),
                                               [run](UIConfirmBoxPage& page) {
                                                   page.closePage();
                                                   run->Begin();
                                               }},
                                              {UIManager::instance(), [run](UIConfirmBoxPage&) {
                                                   // No request has been sent yet, so the player's
                                                   // choice is all there is to note.
                                                   run->pack->setCtrlResult(PlayerCtrlResult::Cancle);
                                                   run->onEndFunc(*run->pack);
                                               }});
}

/// Money can be got; all else is only told.
void TellWhyNot(const Pack& pack, const BuyEnd& onEndFunc) {
    const CheckBuyResData* entry = pack->cantBuyItem_maxPriorityResult();
    // Of several reasons the pack picks the one with the highest priority, and there may be none.
    if (entry && entry->checkResult() == CheckCanBuyResult::CurrencyNotEnought) {
        const ResType_ShopCurrency type = entry->currencyType();
        // The pack's total in this currency, not the price of this one entry, so the player sees
        // what the whole purchase needs.
        const auto price = ResData::NewCurrency(type, pack->getTotalCurrencyPrice(type));
        // The answer comes after this function has returned, so the lambda copies the pack's
        // pointer and the callback.
        return CurrencyNotEnoughShowMsg({IconItemData::CreateItem(price, "red")}, type, {},
                                        {UIManager::instance(), [=](PlayerCtrlResult result) {
                                             // None comes from the button when the currency has no
                                             // store; the pack then keeps the result it had.
                                             if (result != PlayerCtrlResult::None)
                                                 pack->setCtrlResult(result);
                                             onEndFunc(*pack);
                                         }});
    }
    Log::Error("有任何一個物品無法購買！");
    UIPromptMessage::CenterMsg(pack->cantBuyMes());
    onEndFunc(*pack);
}

}  // namespace

std::int32_t DefaultShop() {
    return GameDataManager::GetVariableInteger(2000130, 84000101);
}

static CheckBuyResData FromDefaultShop(std::int32_t itemListPKey, std::int32_t buyCount) {
    // Asking by item alone means the default shop and a price in Cash.
    return {ResData::NewItem(itemListPKey, buyCount, false), DefaultShop(), ResType_ShopCurrency::Cash};
}

// Sends nothing. The caller can look at the pack and hand it to BuyShopItems later.
Pack GetCheckBuyItemResult(std::int32_t itemListPKey, std::int32_t buyCount) {
    auto pack = std::make_shared<CheckBuyResDataPack>();
    pack->addCheckItemCanBuy(FromDefaultShop(itemListPKey, buyCount));
    return pack;
}

void CheckAndDirectBuyItem(std::int32_t itemListPKey, std::int32_t buyCount, bool showCostDiamonConfirmBox,
                           BuyEnd onEndFunc) {
    CheckAndBuyShopItem(true, FromDefaultShop(itemListPKey, buyCount), showCostDiamonConfirmBox, onEndFunc);
}

void CheckAndDirectBuyItem(bool isGeneralElseGuildGoods, std::int32_t itemShopListPKey, std::int32_t buyCount,
                           bool showCostDiamonConfirmBox, BuyEnd onEndFunc) {
    const auto row = GameDataManager::GetData<ShopList>(itemShopListPKey, Key::Full);
    // An unknown key doesn't return early: an empty entry takes the row's place and goes through
    // the same checks, so that the caller is answered in the usual way.
    CheckAndBuyShopItem(isGeneralElseGuildGoods, row ? CheckBuyResData(*row, buyCount) : CheckBuyResData(),
                        showCostDiamonConfirmBox, onEndFunc);
}

void CheckAndBuyShopItem(bool isGeneralElseGuildGoods, const CheckBuyResData& buyItemData,
                         bool showCostDiamonConfirmBox, BuyEnd onEndFunc) {
    CheckAndBuyShopItems(isGeneralElseGuildGoods, {buyItemData}, showCostDiamonConfirmBox, onEndFunc);
}

void CheckAndBuyShopItems(bool isGeneralElseGuildGoods, const std::vector<CheckBuyResData>& buyItemDatas,
                          bool showCostDiamonConfirmBox, BuyEnd onEndFunc) {
    // A new pack each time, since one that already has a result isn't bought again.
    const auto pack = std::make_shared<CheckBuyResDataPack>();
    for (const CheckBuyResData& entry : buyItemDatas)
        pack->addCheckItemCanBuy(entry);
    BuyShopItems(isGeneralElseGuildGoods, pack, showCostDiamonConfirmBox, onEndFunc);
}

void BuyShopItems(bool isGeneralElseGuildGoods, Pack checkBuyItemsData, bool showCostDiamonConfirmBox,
                  BuyEnd onEndFunc) {
    const Pack& pack = checkBuyItemsData;
    // The order of these checks matters: a pack that can't be bought is explained before its
    // emptiness or earlier use is looked at.
    if (!pack->canBuy()) return TellWhyNot(pack, onEndFunc);
    if (pack->allBuyItems().empty()) {
        // Nothing to buy counts as a success, but a result from before isn't overwritten.
        if (pack->buyResult() == BuyItemsResult::None) pack->setBuyResult(BuyItemsResult::Success);
        return onEndFunc(*pack);
    }
    // A result means that this pack has been through a purchase. Going on would pay a second time,
    // so the caller gets the old result.
    if (pack->buyResult() != BuyItemsResult::None) {
        Log::Error("無法重複使用購買檢查資料去購買物品！");
        return onEndFunc(*pack);
    }
    // The callback is moved into the run; from here on it must be called through that.
    const auto run = std::make_shared<Run>(isGeneralElseGuildGoods, pack, std::move(onEndFunc));
    // The question comes only if the caller wants it and the pack costs Cash; a pack paid in coins
    // alone begins at once.
    showCostDiamonConfirmBox && pack->totalCashPrice() > 0 ? AskForDiamonds(run) : run->Begin();
}

void CurrencyNotEnoughShowMsg(const std::vector<IconItemData>& iconItemDatas,
                              ResType_ShopCurrency currencyType, Callback<void()> onCancelFunc,
                              Callback<void(PlayerCtrlResult)> onEndFunc) {
    constexpr std::int32_t needMore = 1800053, getMore = 1800052, close = 1800007;
    const bool isCoin = currencyType == ResType_ShopCurrency::Coin;
    // Only Coin and Cash have a store to open. For other currencies the same button just closes
    // the box and reports None.
    const bool hasStore = isCoin || currencyType == ResType_ShopCurrency::Cash;
    // Copies the callbacks and the currency, since the box is answered after this function has
    // returned.
    const auto openStore = [=](UIConfirmBoxPage& page) {
        page.closePage();
        if (hasStore)
            ZOREvent::Raise(
                RequestOpenInGameShop{isCoin ? eInGameShopType::BuyCoin : eInGameShopType::BuyCash});
        else
            Log::Error("例外的貨幣類型：{}", static_cast<std::int32_t>(currencyType));
        // Also called on the way to the store, as the purchase at hand doesn't go on in either
        // case. onEndFunc then tells the two apart by ShowShopUI or Cancle.
        onCancelFunc();
        onEndFunc(hasStore ? PlayerCtrlResult::ShowShopUI : PlayerCtrlResult::None);
    };
    UIConfirmBox::Show_Text_TextItems_1Btn(
        "", needMore, iconItemDatas,
        BtnData_Text::Create(!hasStore, hasStore ? getMore : close, {UIManager::instance(), openStore}),
        {UIManager::instance(), [=](UIConfirmBoxPage&) {
             onCancelFunc();
             onEndFunc(PlayerCtrlResult::Cancle);
         }});
}

void CheckCostDiamond(const Mes& title, const Mes& content, const std::vector<IconItemData>& iconItemDatas,
                      std::uint32_t costNum, Callback<void()> onContinueFunc, Callback<void()> onCancelFunc) {
    // Too little money leads to the store message and ends here, so onContinueFunc can rely on the
    // amount having been there when the question was shown.
    if (!PlayerData::Of<PlayerMoney>().HasEnoughCurrency(Protocol::eCurrencyType::Cash, costNum)) {
        // The amount is unsigned but ResData takes a signed one: 3000000000 would not fit and is
        // shown as 2147483647.
        const auto missing =
            ResData::NewCash(static_cast<std::int32_t>(std::min<std::uint32_t>(costNum, INT32_MAX)));
        return CurrencyNotEnoughShowMsg({IconItemData::CreateItem(missing, "red")},
                                        ResType_ShopCurrency::Cash, onCancelFunc);
    }
    // Nothing is spent here. A yes closes the box and calls onContinueFunc, which has to do the
    // buying.
    UIConfirmBox::Show_CheckBuyItemsByDiamond(
        title, content, iconItemDatas, costNum, true,
        {UIManager::instance(),
         [=](UIConfirmBoxPage& page) {
             page.closePage();
             onContinueFunc();
         }},
        {UIManager::instance(), [=](UIConfirmBoxPage&) { onCancelFunc(); }});
}

}  // namespace BuyItemUtility
