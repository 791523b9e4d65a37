/*
 * Registers six gallery entries for the shops. MakePlayer gives every one of them the same level
 * and purse, and an entry that needs something else sets it afterwards. Most then simply open
 * their window; the guild's shelf is put together by hand inside the general shop window, and the
 * top-up store gets its goods from a walk through the table.
 */
#include "data/GameDataManager.h"
#include "data/TableTool.h"
#include "engine/core/AtStart.h"
#include "gallery/Gallery.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "player/PlayerProfile.h"
#include "player/guild/GuildData.h"
#include "player/partners/PlayerPartners.h"
#include "session/TimeComponent.h"
#include "shop/UIShopNew.h"
#include "shop/exchange/UIExchange.h"
#include "shop/store/DepositactiveData.h"
#include "shop/store/UIIngameshop.h"
#include "shop/vip/PlayerVip.h"
#include "shop/vip/UIVIP.h"
#include "shop/window/UIShopPanel_Guild.h"
#include "shop/window/UIShopPanel_Title.h"
#include "ui/UIManager.h"

namespace {

constexpr const char* group = "Shops";

/// Somebody who may buy a few things, and not all.
void MakePlayer() {
    PlayerData::Of<PlayerProfile>().data.Level = 6;
    PlayerData::Of<PlayerProfile>().looks.Gender = 1;
    auto& money = PlayerData::Of<PlayerMoney>().currency;
    money.Coin = 12'345;
    money.Cash = 67;
    money.GuildCoin = 890;
}

void ShowRides() {
    MakePlayer();
    // Has to come after MakePlayer, which would set the level back to 6.
    PlayerData::Of<PlayerProfile>().data.Level = 8;
    // Division by 100 drops the last two digits of the full key and leaves the id under which the
    // animal is kept. The list is replaced, so this is the only one owned.
    PlayerData::Of<PlayerPartners>().partners = {{TableTool<RideList>::MakeFullID(201) / 100}};
    // The window is opened inside the callback, so it waits until ShowWithModels runs it.
    Gallery::ShowWithModels({UIManager::instance(), [] { UIManager::OpenUI<UIShopNew>(std::vector{106}); }});
}

/// Nobody is in a guild: its page takes the place of another.
void ShowGuild() {
    MakePlayer();
    auto& guild = PlayerData::Of<GuildData>();
    guild.PlayerGuild.GuildMoney = 1200;
    guild.LoginSelfToMemberData(OwnId(), eGuildRank::President);
    UIManager::OpenUI("UIShopNew", [](UIBase& window) {
        // The window is opened on an ordinary shop first; its general panel is then hidden to make
        // room for the guild's.
        static_cast<UIShopNew&>(window).Open(std::vector{103});
        window.object->GetBelow<UIShopPanel_General>(true)->hidePanel();
        // Shelf 109 must be known to PlayerShop by now, because the result is dereferenced at
        // once.
        const NewShopInfo& shelf = *PlayerData::Of<PlayerShop>().GetShopInfo(109);
        auto& page = *window.object->GetBelow<UIShopPanel_Guild>(true);
        // The page is filled before the title, which takes the goods from it.
        page.showPanel(shelf);
        window.object->GetBelow<UIShopPanel_Title>(true)->showPanel({shelf.ShopInfoData, page.goods()});
    });
}

/// All that the tables sell, each with one purchase left. What comes step by step can be taken.
void ShowTopUpStore() {
    MakePlayer();
    // In seconds, to go with GetServerTimestamp; GetServerTime, used by other entries, counts in
    // milliseconds.
    constexpr std::uint64_t day = 86400;
    std::vector<DepositactiveData::Goods> goods;
    GameDataManager::LoopTable<IngameshopList>([&](const IngameshopList& row) {
        const eInGameShopType type{row.InGameShopType};
        // These two types are taken and not bought, so their rows get CanGet, and all others get
        // CanBuy.
        const bool isStep = type == eInGameShopType::GrowthFund || type == eInGameShopType::AccuPayment;
        goods.push_back({row.Pkey, TimeComponent::GetServerTimestamp() + day,
                         static_cast<std::uint32_t>(isStep ? eIngameShopRewardStatus::CanGet
                                                           : eIngameShopRewardStatus::CanBuy)});
    });
    // The goods are handed over in one call after the walk, and before the window opens to show
    // them.
    PlayerData::Of<DepositactiveData>().SetIngameShopAllItem(goods);
    UIManager::OpenUI<UIIngameshop>(eInGameShopType::None, 0);
}

void ShowVip() {
    MakePlayer();
    PlayerData::Of<PlayerVip>().SetVipInfo({.vip = 3, .vipPoint = 120, .contLoginDay = 4, .hasBuyStatus = 7});
    UIManager::OpenUI<UIVIP>();
}

const AtStart shopWindows([] {
    Gallery::Add(group, "Village store", [] {
        MakePlayer();
        UIManager::OpenUI<UIShopNew>();
    });
    Gallery::Add(group, "Rides", &ShowRides);
    Gallery::Add(group, "The guild's shelf", &ShowGuild);
    Gallery::Add(group, "Exchange", [] {
        MakePlayer();
        UIManager::OpenUI<UIExchange>(std::vector{1, 2, 3});
    });
    Gallery::Add(group, "Top-up store", &ShowTopUpStore);
    Gallery::Add(group, "VIP", &ShowVip);
});

}  // namespace
