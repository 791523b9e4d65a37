// The store's pages, and how it opens. Its goods are in store/.

#include "shop/store/DepositactiveData.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "events/RegEvent.h"
#include "events/ShopEvents.h"
#include "player/PlayerPart.h"
#include "shop/store/StoreRequests.h"
#include "shop/store/UIIngameshop.h"
#include "ui/UIManager.h"
#include "ui/confirm/UIConfirmBox.h"

PLAYER_PART(DepositactiveData);

// Opening

void DepositactiveData::GetDepositactiveDataToServer(eInGameShopType openType, std::int32_t openInfoPKey) {
    auto& store = PlayerData::Of<DepositactiveData>();
    // The wanted page waits here until `OpenUIIngameshop` reads it. A second call before that
    // replaces the first.
    store._cacheOpenType = openType;
    store._cacheInfoPKey = openInfoPKey;
    ZORProtocol::Request_Q_InGameShopInformation(-1);
}

void DepositactiveData::SetLoginDepositactiveFlag(bool isInit) {
    PlayerData::Of<DepositactiveData>().LoginDepositactiveFlag = isInit;
}

void DepositactiveData::SetDepositactiveCanUse(bool isCanUse) {
    PlayerData::Of<DepositactiveData>().DepositactiveCanUseStatus = isCanUse;
}

static const RegEvent listeners[] = {
    +[](const RequestBuyCash&) {
        DepositactiveData::GetDepositactiveDataToServer(eInGameShopType::BuyCash, 0);
    },
    +[](const RequestOpenInGameShop& request) {
        DepositactiveData::GetDepositactiveDataToServer(request.ShopType, request.ShopInfoPKey);
    },
};

void DepositactiveData::OpenUIIngameshop(bool isTriggerPack) {
    if (isTriggerPack) return OnTriggerGiftPack();
    // With `None` the goods are still asked for, but no window opens.
    if (_cacheOpenType != eInGameShopType::None)
        UIManager::OpenUI<UIIngameshop>(_cacheOpenType, _cacheInfoPKey);
}

/// Of the packs that are new, the one that ends last; on equal times the first.
void DepositactiveData::OnTriggerGiftPack() {
    std::int32_t page = 0, count = 0;
    std::uint64_t end = 0;
    for (const auto& [key, pack] : _triggerGiftPack) {
        if (_oldTriggerGiftPack.contains(key)) continue;
        // The first new pack is taken even if its end is 0; later ones must end strictly later.
        // New packs 7, 8 and 9 that end at 100, 300 and 300 give page 8.
        if (++count == 1 || pack.EndTimeSeconds > end) page = key;
        end = std::max(end, pack.EndTimeSeconds);
    }
    // Nothing new leaves `page` at 0. Several new packs without any end time are passed over,
    // while a single one is still shown.
    if (page < 1 || (count > 1 && end == 0)) return;

    enum Trigger { newLevel = 1, comeBack = 4, duringScene = 5 };
    const auto trigger = GameDataManager::FirstRow<TriggerboxList>(
        [=](const TriggerboxList& row) { return row.IngameshopInfoId == page; });
    // A page without a row counts as 0 and goes to `default`, which opens the window at once. The
    // other kinds only announce the page or keep it for later.
    switch (trigger ? trigger->TriggerType : 0) {
        case newLevel:
        case duringScene:
            return ZOREvent::Raise(OnUpdateTriggerPack{page});
        case comeBack:
            ReturnGameTriggerPKey = page;
            return;
        default:
            UIManager::OpenUI<UIIngameshop>(eInGameShopType::TriggerPack, page);
    }
}

static void cb_CloseUIIngameshop() {
    UIManager::CloseUI<UIIngameshop>();
}

void DepositactiveData::InGameshopIsCloseProcess(bool isMsgOnly) {
    constexpr std::int32_t isClosed = 1811435;
    // Set before the event is raised, so that its listeners already find the store closed.
    DepositactiveCanUseStatus = false;
    // The window isn't closed here but by the box's callback; when there is none to close, the
    // callback is null.
    const bool closesWindow = !isMsgOnly && UIManager::IsShow<UIIngameshop>();
    const Callback<void()> close = closesWindow ? &cb_CloseUIIngameshop : nullptr;
    UIConfirmBox::Show_Yes({}, isClosed, close, close);
    ZOREvent::Raise(OnIngameshopClose{});
}

// Pages

/// Line breaks are written as two signs.
static std::string TextWithLines(std::int32_t id) {
    std::string text = StringReader::GetString(id);
    // A backslash and an `n` become one real line break, and `++at` steps past it. In `a\nb` the
    // pair is found at 1 and the search goes on at 2.
    for (std::size_t at = 0; (at = text.find("\\n", at)) != std::string::npos; ++at)
        text.replace(at, 2, "\n");
    return text;
}

void InGameShopInfo::UpdateGameShopInfo(const IngameshopInfo& row) {
    ShopPKey = row.Pkey;
    ShopTitle = StringReader::GetString(row.IngameshopName);
    ShopType = eInGameShopType{row.ShopIndex};
    Sort = row.IngameshopQueue;
    PropagandaTextMain = TextWithLines(row.PropagandaId1);
    PropagandaTextSub = TextWithLines(row.PropagandaId2);
}

/// What belongs to another page, or to the window of VIP, has none.
static bool HasPage(eInGameShopType type) {
    using enum eInGameShopType;
    // A kind that isn't listed here never becomes a page, so a new kind of page must be added.
    constexpr std::array withPage = {None,     BuyCash,   BuyCoin,    MainGiftPack, CycleGiftPack, FirstBuy,
                                     GiftPack, DaySupply, GrowthFund, AccuPayment,  TriggerPack};
    return std::ranges::count(withPage, type) > 0;
}

void DepositactiveData::InitInGameShopInfos() {
    // Everything is built from the table again, so pages taken away by `RemoveInGameShopPage` come
    // back.
    _inGameShopInfos.clear();
    GameDataManager::LoopTable<IngameshopInfo>([this](const IngameshopInfo& row) {
        if (HasPage(eInGameShopType{row.ShopIndex})) _inGameShopInfos.emplace_back().UpdateGameShopInfo(row);
    });
    // Stable, so pages with the same `Sort` keep the order of the table.
    std::ranges::stable_sort(_inGameShopInfos, {}, &InGameShopInfo::Sort);
}

int DepositactiveData::GetShopInfoIndex(eInGameShopType targetType, std::int32_t ingameShopInfoPKey) const {
    // The list is sorted, so key 0 finds the page of that kind with the lowest `Sort`.
    const auto found = std::ranges::find_if(_inGameShopInfos, [=](const InGameShopInfo& page) {
        return page.ShopType == targetType &&
               (ingameShopInfoPKey == 0 || page.ShopPKey == ingameShopInfoPKey);
    });
    return found == _inGameShopInfos.end() ? -1 : static_cast<int>(found - _inGameShopInfos.begin());
}

const InGameShopInfo* DepositactiveData::GetInGameShopInfo(eInGameShopType targetType,
                                                           std::int32_t ingameShopInfoPKey) const {
    const int index = GetShopInfoIndex(targetType, ingameShopInfoPKey);
    // Points into the vector: building the pages anew or removing one can invalidate it, so it
    // shouldn't be kept.
    return index < 0 ? nullptr : &_inGameShopInfos[index];
}

void DepositactiveData::RemoveInGameShopPage(eInGameShopType removeType, std::int32_t ingameShopInfoPKey) {
    const int index = GetShopInfoIndex(removeType, ingameShopInfoPKey);
    // Later pages move up by one, so an index fetched before this no longer fits: after page 2
    // goes, page 3 is at 2.
    if (index >= 0) _inGameShopInfos.erase(_inGameShopInfos.begin() + index);
}

eInGameShopType DepositactiveData::GetFirstShowIngameType() const {
    using enum eInGameShopType;
    // The present leads as long as its page exists; once that is removed, the store opens on
    // `BuyCash`.
    return GetShopInfoIndex(FirstBuy, 0) >= 0 ? FirstBuy : BuyCash;
}

std::int32_t DepositactiveData::GetIngameShopInfoPkeyByItemPKey(std::int32_t ingameShopListPKey) {
    const auto row = GameDataManager::GetData<IngameshopList>(ingameShopListPKey, Key::Any, false);
    // Unknown goods give 0, which the page lookups above take as any page of the kind, so check
    // for it before passing it on.
    return row ? row->InGameShopInfopkey : 0;
}

// The present for the first purchase

void DepositactiveData::SetFirstBuyStatus(std::int32_t firstServerStatus, const std::vector<Goods>& goods) {
    // Status 1 means it was taken, whatever the goods say. Otherwise the present is on offer only
    // if the goods contain `FirstBuyPKey`, which must therefore be set before this call.
    if (firstServerStatus == 1) return updateGetFirstBuyRewardStatus();
    const bool isOffered = std::ranges::count(goods, FirstBuyPKey, &Goods::Id) > 0;
    FirstPaymentStatus = isOffered ? eFirstPaymentStatus::Stored_NoGet : eFirstPaymentStatus::NoStored;
}

void DepositactiveData::updateGetFirstBuyRewardStatus() {
    FirstPaymentStatus = eFirstPaymentStatus::Got;
    // Does nothing if the page is already gone, so repeated answers do no harm.
    RemoveInGameShopPage(eInGameShopType::FirstBuy, 0);
}
