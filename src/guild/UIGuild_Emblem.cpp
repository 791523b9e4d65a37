/*
 * Lets the player put together an emblem from a list of backs and a list of fronts. Init fills
 * both lists from the table, then Open says who asks and which pair is there now. Clicks and the
 * random button go through Choose, which alone changes the selection, redraws the preview and the
 * marks, and decides which button is seen. Confirming hands the pair to the window for a new
 * guild, or asks the server to change the existing guild's emblem for a price.
 */
#include "guild/UIGuild_Emblem.h"

#include "buying/BuyItemUtility.h"
#include "data/GameDataManager.h"
#include "data/resources/ResData.h"
#include "data/rows/MapRows.h"
#include "engine/math/Random.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/GuildEvents.h"
#include "guild/GuildEmblems.h"
#include "guild/finding/UIGuild_Create.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "player/guild/GuildRequests.h"
#include "protocol/records/social/GuildRecords.h"
#include "ui/UIManager.h"
#include "ui/sound/UISoundEffectPlayer.h"

COMPONENT(EmblemScrollItem);
COMPONENT(UIGuild_Emblem);

// A back or a front

void EmblemScrollItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, EmblemIcon, SelectObj, SEPlayer);
}

void EmblemScrollItem::UpdateEmblem(std::int32_t emblemPKey, bool isSelect) {
    // The picture is loaded again only for another key, so moving the mark through a refresh costs
    // no loading. An entry begins with key 0.
    if (_emblemPKey != emblemPKey) ShowEmblem(EmblemIcon, emblemPKey);
    _emblemPKey = emblemPKey;
    SelectObj->SetActive(isSelect);
}

void EmblemScrollItem::Click(PointerEvent&) {
    SEPlayer->PlaySE();
    clickAction(_emblemPKey);
}

// The window

void UIGuild_Emblem::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, EmblemBack, EmblemFront, ScrollRects, EmblemScrolls, EmblemItemObj, ConfirmBtnObj,
                CostBtnObj, CostText);
    BIND_HANDLERS(bind, BtnClick_Close, BtnClick_RandomEmblem, BtnClick_Confirm);
}

void UIGuild_Emblem::Init() {
    constexpr std::int32_t INTERVAL_PKEY = 97'020'000, price = 2000107;
    constexpr std::size_t CAN_SCROLL_MIN_COUNT = 6;
    std::vector<std::int32_t> keys[2];
    // Backs and fronts share one table and are told apart by key alone: 97,019,999 is still a
    // back, 97,020,000 is the first possible front.
    GameDataManager::LoopTable<GuildEmblem>(
        [&](const GuildEmblem& row) { keys[row.Pkey >= INTERVAL_PKEY ? Front : Back].push_back(row.Pkey); });
    EmblemScrolls[Front].SetUp(this, EmblemItemObj, &UIGuild_Emblem::OnFrontUpdated);
    EmblemScrolls[Back].SetUp(this, EmblemItemObj, &UIGuild_Emblem::OnBackUpdated);
    for (const EmblemType type : {Front, Back}) {
        EmblemScrolls[type].Show(keys[type]);
        // With five entries the list stays fixed; from six on it scrolls.
        ScrollRects[type]->SetOn(keys[type].size() >= CAN_SCROLL_MIN_COUNT);
    }
    // The price is -1 when the variable can't be found, and ChangeGuildsEmblem then sends nothing.
    _costMoney = GameDataManager::GetVariableInteger(price, -1);
    CostText->SetText(std::to_string(_costMoney));
}

void UIGuild_Emblem::RegisterEvent() {
    Listen<OnSuccessChangeEmblem>(&UIGuild_Emblem::HandleSuccessChangeEmblem);
    Listen<OnGuildGone, OnJoinGuild>(&UIGuild_Emblem::BtnClick_Close);
}

void UIGuild_Emblem::Open(OpenUISource source, std::int32_t back, std::int32_t front) {
    _openSource = source;
    // The old pair must be set before Choose, which compares with it. As both are equal here, the
    // window opens with neither button.
    _old = {back, front};
    Choose(_old);
}

void UIGuild_Emblem::OnFrontUpdated(EmblemScrollItem& entry, const std::int32_t& key) {
    entry.SetClickEvent({this, &UIGuild_Emblem::OnFrontClicked});
    entry.UpdateEmblem(key, key == _select.front);
}
void UIGuild_Emblem::OnBackUpdated(EmblemScrollItem& entry, const std::int32_t& key) {
    entry.SetClickEvent({this, &UIGuild_Emblem::OnBackClicked});
    entry.UpdateEmblem(key, key == _select.back);
}

void UIGuild_Emblem::Choose(Emblem emblem) {
    // The selection is stored before the lists refresh, because their entries compare their keys
    // with it to show the mark.
    _select = emblem;
    ShowEmblem(EmblemBack, emblem.back);
    ShowEmblem(EmblemFront, emblem.front);
    for (auto& list : EmblemScrolls)
        list.Refresh();
    const bool isChanged = emblem != _old;
    ConfirmBtnObj->SetActive(isChanged && _openSource == OpenUISource::UIGuild_Create);
    CostBtnObj->SetActive(isChanged && _openSource == OpenUISource::UIGuild_Setting);
}

void UIGuild_Emblem::BtnClick_RandomEmblem() {
    const auto& backs = EmblemScrolls[Back].Entries();
    const auto& fronts = EmblemScrolls[Front].Entries();
    // Back and front are drawn apart from each other. The draw may give the old pair again, and
    // then the buttons disappear.
    if (!backs.empty() && !fronts.empty()) Choose({Random::Entry(backs), Random::Entry(fronts)});
}

void UIGuild_Emblem::BtnClick_Confirm() {
    if (_openSource == OpenUISource::UIGuild_Create) {
        // The window for a new guild may be gone by now; the choice is then dropped and this
        // window closes all the same.
        if (auto* window = UIManager::GetUI<UIGuild_Create>())
            window->UpdateEmblemFromUI(_select.back, _select.front);
        return Close();
    }
    if (_openSource != OpenUISource::UIGuild_Setting) return;
    _select == _old ? Close() : ChangeGuildsEmblem();
}

/// The answer closes the window.
void UIGuild_Emblem::ChangeGuildsEmblem() {
    if (_costMoney < 0) return;
    // The money is compared here before anything is sent; too little brings a message with the
    // price in red, and the window stays open.
    if (PlayerData::Of<PlayerMoney>().HasEnoughCurrency(Protocol::eCurrencyType::Coin, _costMoney))
        return ZORProtocol::Request_Q_ChangeEmblem({_select.back, _select.front});
    BuyItemUtility::CurrencyNotEnoughShowMsg(
        {ConfirmBoxUI::IconItemData::CreateItem(ResData::NewCoin(_costMoney), "red")},
        ResType_ShopCurrency::Coin);
}
