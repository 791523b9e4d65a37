/*
 * Carries a purchase from the tap to the new list of offers. Buy checks the VIP level and the
 * platform's store, locks the screen and asks the server; HandleCanBuy releases the lock and
 * starts the payment; HandleEnd reports how it ended and, once paid, asks for the offers again.
 * LoadProducts has to succeed first, since it gets the products and resets the store's data. The
 * lock and the knowledge whether a game is running are shared through one object.
 */
#include "shop/store/StorePurchase.h"

#include <optional>

#include "android/Payment.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/AtStart.h"
#include "engine/core/Log.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "events/ShopEvents.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "session/SysPluginNet.h"
#include "shop/store/DepositactiveData.h"
#include "shop/store/StoreRequests.h"
#include "shop/vip/PlayerVip.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/dialog/ScreenLock.h"
#include "ui/dialog/UIPromptMessage.h"

namespace {

/// Owns what waits for an answer, which may come at any time.
struct Store : Tracked {
    // Empty when no check is under way; giving it a value locks the screen, and resetting it
    // releases the lock.
    std::optional<ScreenLock> lock;
    bool isInGame = false;
};
Store& TheStore() {
    // Made on the heap and never deleted, so the callbacks tied to it have their owner for as long
    // as the program runs.
    static Store& store = *new Store;
    return store;
}

const RegEvent purchaseListeners[] = {
    +[](const OnReadyGame&) { TheStore().isInGame = true; },
    +[](const OnConnectionLost&) { TheStore().isInGame = false; },
    +[](const OnLaunch&) { TheStore().isInGame = false; },
    // What can be bought so often a day, a week or a month can be bought anew.
    +[](const OnNewDay&) {
        // Outside a game nothing is asked.
        if (TheStore().isInGame) DepositactiveData::GetDepositactiveDataToServer(eInGameShopType::None, 0);
    },
};

// Answers through the callback and not by a return value, since the player may take any time. An
// order whose row or product can't be found is declined at once, without a box.
void AskPlayer(const Payment::Order& order, Callback<void(bool pays)> answer) {
    constexpr std::int32_t onlyPretended = 1781006;
    const auto row = GameDataManager::GetData<IngameshopList>(order.offer, Key::Full);
    const auto* product = Payment::Find(order.product);
    if (!row || !product) return answer(false);
    // Copies the callback, because the box answers long after this function has returned. Of the
    // three ways to close the box only the first pays.
    const auto say = [=](bool pays) { return Callback<void()>(&TheStore(), [=] { answer(pays); }); };
    UIConfirmBox::Show_YesNo(row->NameId, StringReader::GetString(onlyPretended, product->price), say(true),
                             say(false), say(false));
}
// Registered at the start, so the question is in place before a purchase can begin.
const AtStart asksPlayer([] { Payment::SetQuestion(&AskPlayer); });

void HandleEnd(std::int32_t offer, Payment::End end) {
    constexpr std::int32_t failed = 1781007, stillOpen = 1781008;
    switch (end) {
        case Payment::End::Paid:
            // Listeners hear of the payment first; the new offers, with the purchases that are
            // left, arrive later with the server's answer.
            ZOREvent::Raise(OnPaymentSuccess{offer});
            return DepositactiveData::GetDepositactiveDataToServer(eInGameShopType::None, 0);
        case Payment::End::Failed:
            return UIPromptMessage::StackMsg(failed);
        case Payment::End::Open:
            return UIPromptMessage::StackMsg(stillOpen);
        case Payment::End::Cancelled:
            return;
    }
}

}  // namespace

void StorePurchase::LoadProducts() {
    std::vector<Payment::Product> wanted;
    // Asks for every row of the table, with its own price in dollars beside the id.
    GameDataManager::LoopTable<CashDataList>([&](const CashDataList& row) {
        wanted.push_back({std::to_string(row.CashId), row.Usd._String()});
    });
    const auto begin = [](bool isLoaded) {
        // On failure the store's data stays as it was.
        if (!isLoaded) return Log::Error("The platform's store has no products");
        PlayerData::Of<DepositactiveData>().ResetForProducts();
        if (!TheStore().isInGame) return;
        // Set before the request, because the answer's handler reads it: a closed store is then
        // only noted and not treated as closing in front of the player.
        DepositactiveData::SetLoginDepositactiveFlag(true);
        DepositactiveData::GetDepositactiveDataToServer(eInGameShopType::None, 0);
    };
    Payment::LoadProducts(std::move(wanted), {&TheStore(), begin});
}

void StorePurchase::Buy(std::int32_t offer, std::int32_t needVIPLevel) {
    constexpr std::int32_t notReady = 1781005;
    // Compared as signed 64-bit numbers, so a negative needVIPLevel can't turn into a huge
    // unsigned one. A need of 3 lets level 3 pass and stops level 2.
    if (std::int64_t{PlayerData::Of<PlayerVip>().VIP()} < needVIPLevel)
        return Log::Error("VIP level not enough. please up vip level!!");
    if (!Payment::IsReady()) return UIPromptMessage::StackMsg(notReady);
    // Locked after the checks, so that the early returns leave the screen free.
    TheStore().lock.emplace();
    ZORProtocol::Request_Q_InGameShopCheckCanBuy(offer);
}

void StorePurchase::HandleCanBuy(Protocol::eErrorId result, std::int32_t offer) {
    // Comes before all the returns below, so no outcome leaves the screen locked.
    TheStore().lock.reset();
    if (!SysPluginNet::CheckSuccess(result)) {
        if (result == Protocol::eErrorId::PlayerShop_Closed)
            PlayerData::Of<DepositactiveData>().InGameshopIsCloseProcess(false);
        return;
    }
    const auto row = GameDataManager::GetData<IngameshopList>(offer, Key::Full);
    const auto* product = row ? FindProduct(row->PaymentId) : nullptr;
    const std::uint32_t player = OwnId();
    // The offer is captured by value, since the end may come long after this call. It also travels
    // in the order, where AskPlayer reads it to name the goods.
    Payment::Buy({product ? product->id : "", player, offer},
                 {&TheStore(), [=](Payment::End end) { HandleEnd(offer, end); }});
}
