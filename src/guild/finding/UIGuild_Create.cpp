#include "guild/finding/UIGuild_Create.h"

#include <algorithm>
#include <utility>

#include "buying/BuyItemUtility.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/ResData.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Log.h"
#include "engine/core/time/Timers.h"
#include "engine/system/Settings.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "events/GuildEvents.h"
#include "guild/GuildSetting.h"
#include "guild/UIGuild.h"
#include "guild/UIGuild_Emblem.h"
#include "guild/finding/GuildCreateScrollItem.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "player/PlayerProfile.h"
#include "player/guild/GuildLists.h"
#include "player/guild/GuildRequests.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "ui/UIManagerC.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/UIPromptMessage.h"

COMPONENT(UIGuild_Create);

static GuildLists& Lists() {
    return PlayerData::Of<GuildLists>();
}

void UIGuild_Create::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, TitleText, NeedCashText, GuildTabs, PageObjs, GuildPageScrolls, NoGuildObjs,
                DefaultScrollItemObj, BtnJoinObj, BtnAgreeObj, BtnRefuseObj, BtnCancelObj, SearchGuildInput,
                CreateGuildSetting, CreateGuildBtn, RedPointInvited);
    BIND_HANDLERS(bind, OnToggleSearch, OnToggleCreate, OnToggleInvited, OnToggleSendJoin, BtnClick_Close,
                  BtnClick_SearchGuild, BtnClick_ApplyGuild, BtnClick_AgreeJoinGuild,
                  BtnClick_RefuseJoinGuild, BtnClick_CancelApplyGuild, BtnClick_CreateGuild,
                  BtnClick_OpenUIEmblem);
}

// Its life

void UIGuild_Create::Init() {
    constexpr std::int32_t leastLevel = 2000086, price = 2000087;
    for (List& list : GuildPageScrolls)
        list.SetUp(this, DefaultScrollItemObj, &UIGuild_Create::ShowGuild);
    SearchGuildInput->enter.Add({this, &UIGuild_Create::BtnClick_SearchGuild});
    CreateGuildSetting->InitGuildSettingData(SettingUIType::Create);
    _createNeedLevel = GameDataManager::GetVariableInteger(leastLevel, -1);
    _createNeedCash = GameDataManager::GetVariableInteger(price, -1);
    NeedCashText->SetText(std::to_string(_createNeedCash));
    RedPointGuildSub::Light(GuildSubType::PlayerAnswerInvite, RedPointInvited);
}

void UIGuild_Create::RegisterEvent() {
    Listen<OnSuccessCreateGuild>(&UIGuild_Create::HandleSuccessCreateGuild);
    Listen<OnUpdateGuildCreateScrolls>(&UIGuild_Create::HandleUpdateScroll);
    Listen<OnJoinGuild>(&UIGuild_Create::HandleJoinGuild);
    Listen<OnResetGuildName>(&UIGuild_Create::HandleResetGuildName);
    initShowData(CreatePage::Search);
}

// Pages

void UIGuild_Create::initShowData(CreatePage page) {
    updateChangePage(page);
    initShowCreateGuildPage();
    GetDataFromServer();
}

void UIGuild_Create::initShowCreateGuildPage() {
    const auto page = static_cast<std::size_t>(_nowPage);
    for (std::size_t i = 0; i < GuildTabs.size(); ++i) {
        GuildTabs[i]->SetValueQuietly(i == page);
        PageObjs[i]->SetActive(i == page);
    }
    CreateGuildSetting->InitCreateGuildSettingUI(Guild::DEFAULT_EMBLEMBACK_PKEY,
                                                 Guild::DEFAULT_EMBLEMFRONT_PKEY);
}

void UIGuild_Create::ShowPage(CreatePage page, bool isOn) {
    PageObjs[static_cast<std::size_t>(page)]->SetActive(isOn);
    if (!isOn || page == _nowPage) return;
    updateChangePage(page);
    GetDataFromServer();
}

void UIGuild_Create::updateChangePage(CreatePage page) {
    constexpr std::int32_t titles[] = {1811044, 1811047, 1811045, 1811046};
    _nowPage = page;
    TitleText->SetText(StringReader::GetString(titles[static_cast<std::size_t>(page)]));
    initWhenChangePage();
}

void UIGuild_Create::initWhenChangePage() {
    SetSelected(0);
    if (_nowPage == CreatePage::Search) SearchGuildInput->SetValueQuietly("");
}

void UIGuild_Create::GetDataFromServer() {
    constexpr std::uint64_t RESENDSERVER_SEARCH_TIME = 10'000;
    const std::uint64_t now = TimeComponent::GetServerTime();
    switch (_nowPage) {
        case CreatePage::SendJoin:
            return ZORProtocol::Request_Q_GetPlayerJoinList();
        case CreatePage::Invited:
            return ZORProtocol::Request_Q_GetPlayerInviteList();
        case CreatePage::Search:
            if (now < _keepSearchUpdatedTime + RESENDSERVER_SEARCH_TIME) return updateScrollData();
            _keepSearchUpdatedTime = now;
            return CallSearchData();
        default:
            return;
    }
}

// The lists

UIGuild_Create::List* UIGuild_Create::NowList() {
    constexpr CreatePage withList[] = {CreatePage::Search, CreatePage::Invited, CreatePage::SendJoin};
    const auto place = std::ranges::find(withList, _nowPage);
    return place == std::end(withList) ? nullptr
                                       : &GuildPageScrolls[static_cast<std::size_t>(place - withList)];
}

/// Other guilds, and what was searched for, begin anew. Else the same ones only know more by now, such as who
/// leads them.
void UIGuild_Create::updateScrollData() {
    List* list = NowList();
    if (!list) return;
    const auto& guilds = Lists().GetGuildList(_nowPage);
    NoGuildObjs[static_cast<std::size_t>(list - GuildPageScrolls.data())]->SetActive(guilds.empty());
    if (!std::exchange(_isSearching, false) && list->Has(guilds, &Guild::GuildID))
        return list->Change(guilds);
    initWhenChangePage();
    list->Show(guilds);
}

void UIGuild_Create::ShowGuild(GuildCreateScrollItem& item, const Guild& guild) {
    item.SetClickEvent({this, &UIGuild_Create::OnGuildClicked});
    item.UpdateItem(guild, _selectGuild);
}

void UIGuild_Create::OnGuildClicked(std::uint64_t guildID) {
    SetSelected(guildID);
    if (List* list = NowList()) list->Refresh();
}

void UIGuild_Create::SetSelected(std::uint64_t guildID) {
    _selectGuild = guildID;
    const auto offer = [&](const Ref<Object>& button, CreatePage page) {
        button->SetActive(guildID != 0 && _nowPage == page);
    };
    offer(BtnJoinObj, CreatePage::Search);
    offer(BtnAgreeObj, CreatePage::Invited);
    offer(BtnRefuseObj, CreatePage::Invited);
    offer(BtnCancelObj, CreatePage::SendJoin);
}

// Finding

void UIGuild_Create::BtnClick_SearchGuild() {
    OnGuildClicked(0);
    _isSearching = true;
    CallSearchData();
}

/// By its code after a #, by a part of its name, or all of the player's language.
void UIGuild_Create::CallSearchData() const {
    constexpr std::int32_t noSuchCode = 1900172, languages = 3'010'000;
    const std::string& wanted = SearchGuildInput->Value();
    if (wanted.starts_with('#')) {
        const std::uint64_t guild = UIManagerC::GetGuildIDByString(wanted.substr(1));
        return guild == 0 ? UIPromptMessage::CenterMsg(noSuchCode) : ZORProtocol::Request_Q_IdSearch(guild);
    }
    if (!wanted.empty()) return ZORProtocol::Request_Q_NameSearch(wanted);
    const std::int32_t key = languages + Settings::GetInt("lang");
    const auto row = GameDataManager::GetData<LanguageSetting>(key, Key::Full, false);
    if (!row) return Log::Error("does not exist PKey in LanguageSetting : {}", key);
    ZORProtocol::Request_Q_RecommendSearch(row->LanguageId + languages);
}

void UIGuild_Create::BtnClick_ApplyGuild() {
    constexpr std::int32_t levelTooLow = 1900114;
    const auto& guilds = Lists().GetGuildList(_nowPage);
    const auto guild = std::ranges::find(guilds, _selectGuild, &Guild::GuildID);
    const std::int32_t wanted = guild == guilds.end() ? 0 : guild->JoinLevel;
    if (OwnLevel() < std::max(_createNeedLevel, wanted)) return UIPromptMessage::CenterMsg(levelTooLow);
    if (_selectGuild != 0) ZORProtocol::Request_Q_JoinRequest(_selectGuild);
}

void UIGuild_Create::AnswerInvitation(bool isAccepted) const {
    if (_selectGuild != 0) ZORProtocol::Request_Q_PlayerAnswerInvite(_selectGuild, isAccepted);
}

void UIGuild_Create::BtnClick_CancelApplyGuild() {
    if (_selectGuild != 0) ZORProtocol::Request_Q_CancelJoinRequest(_selectGuild);
}

// Founding

void UIGuild_Create::BtnClick_CreateGuild() {
    constexpr std::int32_t nameNotChecked = 1900111, opensLater = 1900116;
    if (_createNeedLevel < 1 || _createNeedCash < 1) return;
    if (!CreateGuildSetting->NameCanUse) return UIPromptMessage::CenterMsg(nameNotChecked);
    if (OwnLevel() < _createNeedLevel)
        return UIPromptMessage::CenterMsg(StringReader::GetString(opensLater, _createNeedLevel));
    if (!PlayerData::Of<PlayerMoney>().HasEnoughCurrency(Protocol::eCurrencyType::Cash, _createNeedCash))
        return BuyItemUtility::CurrencyNotEnoughShowMsg(
            {ConfirmBoxUI::IconItemData::CreateItem(ResData::NewCash(_createNeedCash), "red")},
            ResType_ShopCurrency::Cash);
    LockCreateButton();
    CreateGuildSetting->CreateGuildToServer();
}

void UIGuild_Create::LockCreateButton() {
    constexpr float CREATE_COLD_TIME = 3;
    CreateGuildBtn->SetUsable(false);
    CallLater(this, CREATE_COLD_TIME, [this] { CreateGuildBtn->SetUsable(true); });
}

void UIGuild_Create::BtnClick_OpenUIEmblem() {
    UIManager::OpenUI<UIGuild_Emblem>(OpenUISource::UIGuild_Create, CreateGuildSetting->EmblemBackID,
                                      CreateGuildSetting->EmblemFrontID);
}

void UIGuild_Create::UpdateEmblemFromUI(int backID, int frontID) {
    CreateGuildSetting->UpdateEmblemUI(backID, frontID);
}

// What happens meanwhile

void UIGuild_Create::HandleSuccessCreateGuild() {
    UIManager::OpenUI<UIGuild>();
    Close();
}

/// The answer opens the guild's window.
void UIGuild_Create::HandleJoinGuild() {
    ZORProtocol::Request_Q_GetMainData();
    Close();
}

void UIGuild_Create::HandleResetGuildName() {
    CreateGuildSetting->ResetNameInputText();
}
