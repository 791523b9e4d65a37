/*
 * Runs the shop window: one tab for each shop, and below it the goods page that suits the shop's
 * type. Both forms of Open collect the shops that PlayerShop knows and go on to ShowShops, or
 * close the window when there are none. ShowShops sets the keeper, fills the tabs and selects the
 * first, and switchTab then brings up page and title. Closing takes all of this back through
 * UnregisterEvent, which gives camera, player and labels their former state.
 */
#include "shop/UIShopNew.h"

#include "buying/BuyItemUtility.h"
#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "events/QuestEvents.h"
#include "player/PlayerData.h"
#include "player/guild/GuildData.h"
#include "shop/window/UIShopPanel_Guild.h"
#include "shop/window/UIShopPanel_Ride.h"
#include "shop/window/UIShopPanel_Tab.h"
#include "shop/window/UIShopPanel_Title.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/creatures/NpcEntity.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/labels/UICharShowInfo.h"

COMPONENT(UIShopNew);

void UIShopNew::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _generalPanel, _ridePanel, _guildPanel, _tabPanel, _titlePanel);
    BIND_HANDLERS(bind, BtnClick_Close);
}

// Each panel gets this window before any of them is shown.
void UIShopNew::Init() {
    _generalPanel->initPanel(*this);
    _ridePanel->initPanel(*this);
    _guildPanel->initPanel(*this);
    _tabPanel->initPanel(*this);
    _titlePanel->initPanel(*this);
}

// Opening and closing

bool UIShopNew::Show(bool show, const Opening& open) {
    // Used when the caller names no way of opening: all shops that need no keeper.
    static const Opening all = [](UIBase& window) { static_cast<UIShopNew&>(window).Open(); };
    UIBase::Show(show, open ? open : all);
    return isShow();  // without a shop it has closed again
}

void UIShopNew::Open(const std::vector<std::int32_t>& shopInfoPKeys, const Ref<NpcEntity>& keeper) {
    std::vector<NewShopInfo> shops;
    // Keys without shop data are skipped, so one bad key doesn't keep the others from showing.
    for (const std::int32_t key : shopInfoPKeys)
        if (const NewShopInfo* shop = PlayerData::Of<PlayerShop>().GetShopInfo(key)) shops.push_back(*shop);
    if (!shops.empty()) return ShowShops(shops, keeper);
    Log::Error("開啟商店參數解析失敗！指定顯示的商店，卻沒有給商店資料");
    Close();
}

void UIShopNew::Open() {
    std::vector<NewShopInfo> shops;
    GameDataManager::LoopTable<ShopInfo>([&](const ShopInfo& row) {
        const auto type = static_cast<ShopType>(row.ShopType);
        // The types bound to an NPC are left out, as they are entered through their keeper.
        const bool isOpenToAll =
            type == ShopType::Normal || type == ShopType::RideShop || type == ShopType::GuildNormalShop;
        const NewShopInfo* shop = isOpenToAll ? PlayerData::Of<PlayerShop>().GetShopInfo(row.Pkey) : nullptr;
        if (shop) shops.push_back(*shop);
    });
    if (!shops.empty()) return ShowShops(shops, nullptr);
    Log::Error("沒有可顯示的商店，須檢查 ShopInfo 表");
    Close();
}

void UIShopNew::ShowShops(const std::vector<NewShopInfo>& shops, NpcEntity* keeper) {
    SetEntity(keeper);
    _tabPanel->showPanel(shops);
    // The tabs must be filled before, since switchTab looks the shop up in them.
    switchTab(0);
    if (auto* labels = UICharShowInfo::Instance()) labels->object->SetActive(false);
}

/// A keeper is seen from near, without the player. Without one all is as it was: a talk or a workshop below
/// has a view of its own.
void UIShopNew::SetEntity(NpcEntity* keeper) {
    if (!keeper && !_entity.WasSet()) return;
    constexpr std::int32_t closeUp = 3;
    constexpr float wayBack = 0.1f;
    if (keeper)
        ZOREvent::Raise(OnInteractiveStarted{});
    else
        ZOREvent::Raise(OnInteractiveEnded{});
    // The old keeper is released before the new one is held. In the other order, the same keeper
    // set twice would end up with its AI on.
    if (_entity) _entity->SetAiEnable(true);
    _entity = keeper;
    if (keeper) {
        keeper->SetAiEnable(false);
        keeper->LockCamera(closeUp);
    } else if (auto* camera = UIBasicControlCamera::instance()) {
        camera->Unlock(wayBack);
    }
    if (PlayerEntity* player = PlayerEntity::mainPlayer()) player->SetShow(!keeper);
}

// The labels come back only if no talk is open below, which hides them itself. SetEntity(nullptr)
// then frees the keeper and shows the player again.
void UIShopNew::UnregisterEvent() {
    HideGoods();
    _tabPanel->hidePanel();
    _titlePanel->hidePanel();
    const bool isTalking = UIManager::IsShow(UIManager::HashOf("UIInteract"));
    if (auto* labels = UICharShowInfo::Instance()) labels->object->SetActive(!isTalking);
    SetEntity(nullptr);
}

/// The keeper's talk goes on.
void UIShopNew::BtnClick_Close() {
    // A copy, because closing clears `_entity` by way of UnregisterEvent.
    const Ref<NpcEntity> keeper = _entity;
    Close();  // first: it shows the labels, which a talk hides
    if (!keeper) return;
    const auto row = keeper->BiologyListData();
    keeper->PlayTalk(row ? row->BiologyGreetTalk : 0, row ? &*row : nullptr);
}

// Pages

UIShopPanel_Goods* UIShopNew::PageOf(ShopType type) const {
    // The keeper's variants share the page of the open ones. Null means that the type has no page,
    // and switchTab then answers false.
    switch (type) {
        case ShopType::Normal:
        case ShopType::NpcShop:
            return _generalPanel;
        case ShopType::RideShop:
        case ShopType::NpcRideShop:
            return _ridePanel;
        case ShopType::GuildNormalShop:
            return _guildPanel;
        case ShopType::TimeShop:
            Log::Error("神秘商店已關閉，不給開");
            return nullptr;
        case ShopType::SystemShop:
            Log::Error("系統商店不能開界面");
            return nullptr;
        default:
            Log::Error("例外的商店類型：{} All", static_cast<std::int32_t>(type));
            return nullptr;
    }
}

void UIShopNew::HideGoods() {
    _generalPanel->hidePanel();
    _ridePanel->hidePanel();
    _guildPanel->hidePanel();
}

// Refusals up to the guild test leave the present page untouched. After HideGoods the old page is
// gone and the new tab is marked, even if the answer is still false.
bool UIShopNew::switchTab(int tabIndex) {
    constexpr std::int32_t inNoGuild = 1900142;
    const auto& shops = _tabPanel->shops();
    if (tabIndex < 0 || tabIndex >= static_cast<int>(shops.size())) {
        Log::Error("錯誤的頁籤資料索引：{}", tabIndex);
        return false;
    }
    // A copy, so that it doesn't depend on the tab panel's list while the panels change.
    const NewShopInfo shop = shops[tabIndex];
    const auto type = static_cast<ShopType>(shop.ShopInfoData.ShopType);
    if (type < ShopType::Normal || type > ShopType::All) return false;
    // A guild key of 0 stands for no guild; the player is told why the tab doesn't open.
    if (type == ShopType::GuildNormalShop && PlayerData::Of<GuildData>().PlayerGuild.GuildID == 0) {
        UIPromptMessage::CenterMsg(inNoGuild);
        return false;
    }
    HideGoods();
    _tabPanel->setSelectTabByTabIndex(tabIndex);
    UIShopPanel_Goods* page = PageOf(type);
    if (!page || !page->showPanel(shop)) return false;
    // Only now does the page hold this shop's goods, from which the title takes the kinds of
    // money.
    ShowTitle(shop, page->goods());
    return true;
}

void UIShopNew::ShowTitle(const NewShopInfo& shop, const std::vector<NewShopGoods>& goods) {
    _titlePanel->showPanel({shop.ShopInfoData, goods});
}

// Needs no open window. The table's money type is mapped to the currency that the check works
// with, and `buyCount` goes into the item that is to be received. Nothing is sent from here:
// CheckAndBuyShopItem takes over, with the flag that tells general goods from the guild's.
void UIShopNew::BuyGoods(bool isGeneralElseGuildGoods, const NewShopGoods& goodsData, std::int32_t buyCount) {
    const auto currency = ResData::Switch_ShopCurrency_eCurrencyType.getA(
        static_cast<Protocol::eCurrencyType>(goodsData.ShopTableData.MoneyType));
    const CheckBuyResData entry(ResData::NewItem(goodsData.ItemTableData, buyCount, false), goodsData,
                                currency);
    BuyItemUtility::CheckAndBuyShopItem(isGeneralElseGuildGoods, entry, true, {});
}
