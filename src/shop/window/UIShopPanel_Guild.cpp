/*
 * Shows the guild's shop, where some goods stay locked until the president pays for them. A
 * member's page first asks which goods are unlocked, with the loading group up, and calls
 * ShowGoods when the answer comes; without a guild it goes there at once. checkIsLock combines the
 * unlocked keys with the unlock table, and both the cells and the details of the chosen goods
 * follow it. A failed request or OnGuildGone leads through GoBack towards the tab before.
 */
#include "shop/window/UIShopPanel_Guild.h"

#include "buying/BuyRequests.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Text.h"
#include "events/GuildEvents.h"
#include "events/ZOREvent.h"
#include "guild/GuildShopUnlockService.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/guild/GuildData.h"
#include "shop/UIShopNew.h"
#include "shop/window/BuyInfoGroupCtrl.h"
#include "shop/window/UIShopPanel_Tab.h"
#include "ui/dialog/UIPromptMessage.h"

COMPONENT(UIShopPanel_Guild);

void UIShopPanel_Guild::Bind(Binder& bind) {
    UIShopPanel_General::Bind(bind);
    BIND_FIELDS(bind, _loadingGroup, _loadedGroup, _lockedInfoGroup, _levelReqMes, _hasGuildCoinNumText,
                _costNumText, _notMasterMes, _unlockBtn);
    BIND_HANDLERS(bind, onBtnClick_UnlockItem);
}

void UIShopPanel_Guild::onShowPanel(const NewShopInfo& shown) {
    goodsList = shown.GetCanShowGoods();
    _unlockedShopListPKeys.clear();
    _lockedInfoGroup->SetActive(false);
    // Registered before the request, so it also works while the page is still loading.
    ZOREvent::Register<OnGuildGone>(WhileShowing(), [this] { GoBack(); });
    if (PlayerData::Of<GuildData>().PlayerGuild.GuildID != 0) return AskForUnlocked();
    ShowLoaded(true);
    ShowGoods();
}

void UIShopPanel_Guild::ShowLoaded(bool isLoaded) {
    _loadedGroup->SetActive(isLoaded);
    _loadingGroup->SetActive(!isLoaded);
}

/// An answer that comes after the page was hidden finds nobody.
void UIShopPanel_Guild::AskForUnlocked() {
    ShowLoaded(false);
    const auto remember = [this](const std::vector<std::uint32_t>& goods) {
        _unlockedShopListPKeys.insert(goods.begin(), goods.end());
    };
    // The keys come in notices of their own and the answer to the request tells just success, so
    // this listener has to stand before the request goes out.
    ZORProtocol::OnResponce_N_GetUnlockShopItem().Add({&_notices.emplace(), remember});
    const auto show = [this](bool isSuccess, std::int32_t, std::uint32_t) {
        _notices.reset();
        if (!isSuccess) return GoBack();
        ShowLoaded(true);
        ShowGoods();
    };
    ZORProtocol::Request_Q_GetUnlockShopItem({WhileShowing(), show});
}

/// To the tab before, unless that is another guild's shop, which would lead back here.
void UIShopPanel_Guild::GoBack() {
    constexpr std::int32_t cantBeShown = 1900143;
    // Whoever has been sent out has just read so.
    const bool isMember = PlayerData::Of<GuildData>().PlayerGuild.GuildID != 0;
    UIPromptMessage::Refuse(isMember ? cantBeShown : 0);
    const UIShopPanel_Tab& tabs = shopUI->tabPanel();
    const int last = tabs.lastSelectTabIndex;
    if (last < 0) return;
    const auto type = static_cast<ShopType>(tabs.shops()[last].ShopInfoData.ShopType);
    if (type != ShopType::GuildNormalShop) shopUI->switchTab(last);
}

std::optional<GuildShopUnlock> UIShopPanel_Guild::checkIsLock(std::int32_t shopListPKey) const {
    // The unlocked keys are tried first and overrule the unlock table; goods that neither knows
    // count as not locked.
    if (_unlockedShopListPKeys.contains(shopListPKey)) return std::nullopt;
    return GuildShopUnlockService::Instance().TryGetUnlockData(shopListPKey);
}

void UIShopPanel_Guild::ShowSelected(const NewShopGoods& goods) {
    constexpr std::int32_t neededLevel = 1811140, cost = 1810810;
    const auto lock = checkIsLock(goods.ShopListPKey);
    _lockedInfoGroup->SetActive(lock.has_value());
    if (!lock) return UIShopPanel_General::ShowSelected(goods);
    buyInfoGroupCtrl->showBaseInfo(goods);
    _levelReqMes->SetText(StringReader::GetString(neededLevel, lock->UnlockGuildLevel));
    const auto& guild = PlayerData::Of<GuildData>();
    _hasGuildCoinNumText->SetText(std::to_string(guild.PlayerGuild.GuildMoney));
    _costNumText->SetText(StringReader::GetString(cost, lock->Coincount));
    const eGuildRank rank = guild.GetGuildRank(OwnId());
    // Either the hint or the button shows, never both, as unlocking is the president's business.
    _notMasterMes->SetActive(rank != eGuildRank::President);
    _unlockBtn->SetActive(rank == eGuildRank::President);
}

void UIShopPanel_Guild::onBtnClick_UnlockItem() {
    constexpr std::int32_t levelTooLow = 1900140, tooLittleMoney = 1900141;
    const NewShopGoods* goods = selectGoodsData();
    const auto lock = goods ? checkIsLock(goods->ShopListPKey) : std::nullopt;
    if (!lock) return Log::Error("沒 Lock 時不應該到這！");
    const auto& guild = PlayerData::Of<GuildData>().PlayerGuild;
    // The level is checked before the money, so a guild that lacks both reads about the level.
    // Having exactly the level or the sum is enough.
    if (guild.GuildLevel < lock->UnlockGuildLevel) return UIPromptMessage::CenterMsg(levelTooLow);
    if (std::int64_t{guild.GuildMoney} < lock->Coincount) return UIPromptMessage::CenterMsg(tooLittleMoney);
    // The key is copied, since by the time of the answer another line may be chosen and the list
    // that goods points into may have been replaced.
    const auto unlocked = [this, key = goods->ShopListPKey](bool isSuccess, std::uint32_t money) {
        if (!isSuccess) return;
        PlayerData::Of<GuildData>().PlayerGuild.SetGuildMoney(money);
        // The key has to be in the set before the redraw, which asks checkIsLock again. Passing
        // the present index keeps the count to buy.
        _unlockedShopListPKeys.insert(key);
        setSelectItemByGoodsIndex(selectGoodsIndex);
    };
    ZORProtocol::Request_Q_UnlockShopItem(lock->Pkey, {WhileShowing(), unlocked});
}
