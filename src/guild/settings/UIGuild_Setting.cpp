/*
 * Drives a guild window of three pages: the guild's settings, the rights of its ranks and its
 * posts. RegisterEvent puts up the first page and asks the server for the members; after that the
 * tabs lead into ShowPage, which fills whichever page comes up. Choices on the last two pages
 * reach this class as events and go into the working copies _tempAuthorityDict and _tempOfficers,
 * those of officers into the shared GuildData as well. ShowRights works out _hasAuthority, which
 * is handed to the rows as they are filled, so a list must be drawn again when the flag changes.
 */
#include "guild/settings/UIGuild_Setting.h"

#include <algorithm>
#include <utility>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/MapRows.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "events/GuildEvents.h"
#include "guild/GuildSetting.h"
#include "guild/UIGuild_Emblem.h"
#include "guild/settings/AuthorityItem.h"
#include "guild/settings/OfficerItems.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/guild/GuildRequests.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"

COMPONENT(UIGuild_Setting);

static GuildData& Data() {
    return PlayerData::Of<GuildData>();
}

void UIGuild_Setting::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, Title, SettingTabs, PageObjs, NormalGuildSetting, EmblemObj, SaveSettingObj, DisbandObj,
                LeaveGuildObj, AuthorityScroll, DefaultAuthorityObj, SaveAuthorityObj, Officers,
                OfficerScroll, DefaultOfficerObj, SaveOfficerObj);
    BIND_HANDLERS(bind, OnToggleSetting, OnToggleAuthority, OnToggleOfficer, BtnClick_Close,
                  BtnClick_OpenUIEmblem, BtnClick_SaveGuildSetting, BtnClick_DisbandGuild,
                  BtnClick_LeaveGuild, BtnClick_SaveAuthoritySetting, BtnClick_SaveOfficerSetting);
}

// Its life

void UIGuild_Setting::Init() {
    NormalGuildSetting->InitGuildSettingData(SettingUIType::Setting);
    // Each list gets its row template and the method that fills a row, which has to be in place
    // before the first Show.
    AuthorityScroll.SetUp(this, DefaultAuthorityObj, &UIGuild_Setting::OnAuthorityUpdated);
    OfficerScroll.SetUp(this, DefaultOfficerObj, &UIGuild_Setting::OnGuildMemberUpdate);
}

void UIGuild_Setting::RegisterEvent() {
    Listen<OnFinishBaseGuildMember>(&UIGuild_Setting::HandleFinishMemberBaseData);
    Listen<OnUpdateUIGuildMember>(&UIGuild_Setting::HandleUpdateMembers);
    Listen(&UIGuild_Setting::HandleSetAuthority);
    Listen(&UIGuild_Setting::HandleSetOfficer);
    Listen<OnSavedOfficer>(&UIGuild_Setting::HandleSavedOfficer);
    Listen<OnGuildGone>(&UIGuild_Setting::HandleLeaveGuild);
    Listen(&UIGuild_Setting::HandleGuildSettingProcess);
    Listen(&UIGuild_Setting::HandleSuccessChangeEmblem);
    // One index walks both vectors, so PageObjs needs at least as many entries as SettingTabs. The
    // toggles are set quietly, and the first page is then filled by the explicit call to ShowPage.
    for (std::size_t i = 0; i < SettingTabs.size(); ++i) {
        SettingTabs[i]->SetValueQuietly(i == 0);
        PageObjs[i]->SetActive(i == 0);
    }
    ShowPage(SettingPage::Setting, true);
    ShowRights();
    // What has been drawn up to here rests on the members already held. HandleFinishMemberBaseData
    // works out the rights again once the new list is there.
    Data().GetMemberDataFromServer();
}

// Runs for the tab that goes off as well as for the one that comes on. Going off only hides the
// page and leaves _nowPage alone, so the two calls may come in either order: from Setting to
// Officer, _nowPage ends as Officer both ways.
void UIGuild_Setting::ShowPage(SettingPage page, bool isOn) {
    // Stands in the order of SettingPage, whose value is the index: Authority is 1 and takes
    // 1810830.
    constexpr std::int32_t titles[] = {1810799, 1810830, 1810832};
    const auto place = static_cast<std::size_t>(page);
    PageObjs[place]->SetActive(isOn);
    if (!isOn) return;
    _nowPage = page;
    Title->SetText(StringReader::GetString(titles[place]));
    if (page == SettingPage::Setting) NormalGuildSetting->UpdateGuildSettingUI(Data().PlayerGuild);
    if (page == SettingPage::Authority) ResetAuthorities();
    if (page == SettingPage::Officer) ResetOfficers();
}

/// The player may get another rank meanwhile: each list of the members tells it.
void UIGuild_Setting::ShowRights() {
    _hasAuthority = Data().GetAuthorityFlagByPID(AuthorityType::GuildSetting, OwnId());
    NormalGuildSetting->UpdateAuthoritySetting(_hasAuthority);
    for (const auto& button : {EmblemObj, SaveSettingObj, DisbandObj, SaveAuthorityObj, SaveOfficerObj})
        button->SetActive(_hasAuthority);
    // Leaving depends on the rank and not on the right to change settings: a President doesn't get
    // this button, whatever _hasAuthority says.
    LeaveGuildObj->SetActive(Data().GetGuildRank(OwnId()) != eGuildRank::President);
}

// Settings

void UIGuild_Setting::BtnClick_OpenUIEmblem() {
    const Guild& guild = Data().PlayerGuild;
    UIManager::OpenUI<UIGuild_Emblem>(OpenUISource::UIGuild_Setting, guild.EmblemBack, guild.EmblemFront);
}

void UIGuild_Setting::BtnClick_SaveGuildSetting() {
    NormalGuildSetting->GuildSettingToServer();
}

void UIGuild_Setting::BtnClick_DisbandGuild() {
    constexpr std::int32_t reallyClose = 1900054;
    // The click only asks; the request goes along as the callback of the question. The window
    // stays open here and closes in HandleLeaveGuild, when OnGuildGone is raised.
    UIHint::ShowHint(HintType::YesNo, reallyClose, {this, &ZORProtocol::Request_Q_DisbandGuild});
}
void UIGuild_Setting::BtnClick_LeaveGuild() {
    constexpr std::int32_t reallyLeave = 1900101;
    UIHint::ShowHint(HintType::YesNo, reallyLeave, {this, &ZORProtocol::Request_Q_MemberLeave});
}

/// The guild has what was sent, whatever has been chosen since.
void UIGuild_Setting::HandleGuildSettingProcess(const OnGuildSettingProcess& event) {
    constexpr std::int32_t saved = 1800035;
    if (event.IsSuccess) return UIPromptMessage::CenterMsg(saved);
    // After a refusal the page is filled from PlayerGuild again, so it shows what the guild really
    // has.
    NormalGuildSetting->UpdateGuildSettingUI(Data().PlayerGuild);
}

void UIGuild_Setting::HandleSuccessChangeEmblem(const OnSuccessChangeEmblem& event) {
    if (event.IsSuccess) UpdateChangeEmblem();
}
void UIGuild_Setting::UpdateChangeEmblem() {
    // Hands over just the two parts of the emblem, not the whole guild as after a refused save, so
    // the other settings on the page aren't filled in anew.
    NormalGuildSetting->UpdateEmblemUI(Data().PlayerGuild.EmblemBack, Data().PlayerGuild.EmblemFront);
}

// Rights

void UIGuild_Setting::ResetAuthorities() {
    // The copy comes before Show, because the rows take their values from it. The table gives the
    // keys, this map the values, and OnAuthorityUpdated joins the two.
    _tempAuthorityDict = GuildData::GetAllAuthority();
    std::vector<std::int32_t> keys;
    GameDataManager::LoopTable<GuildAuthority>([&](const GuildAuthority& row) { keys.push_back(row.Pkey); });
    AuthorityScroll.Show(std::move(keys));
}

void UIGuild_Setting::OnAuthorityUpdated(AuthorityItem& row, const std::int32_t& key) {
    // The brackets add an empty list of statuses for a key that GetAllAuthority didn't bring. Such
    // a row can still be drawn, and HandleSetAuthority finds its key afterwards.
    row.UpdateItem(key, _tempAuthorityDict[AuthorityType{key}], _hasAuthority);
}

void UIGuild_Setting::HandleSetAuthority(const OnUISetAuthority& event) {
    const auto right = _tempAuthorityDict.find(AuthorityType{event.authorityPKey});
    // The event's list replaces the old one whole. A key that isn't in the copy is passed over,
    // since find adds nothing.
    if (right != _tempAuthorityDict.end()) right->second = event.changeStatus;
    if (_nowPage == SettingPage::Authority) AuthorityScroll.Refresh();
}

/// There is no message for it.
void UIGuild_Setting::BtnClick_SaveAuthoritySetting() {
    constexpr std::int32_t notYet = 1900165;
    UIPromptMessage::CenterMsg(notYet);
}

// Posts

void UIGuild_Setting::ResetOfficers() {
    // The marks on the members are shared data, and the old map is what tells whom this page has
    // marked. They have to come off before the map is replaced; otherwise somebody chosen but not
    // kept would still carry the post.
    for (const auto& [type, holder] : _tempOfficers)
        Data().UpdateMemberOfficer(holder, OfficerType::None);
    _tempOfficers = Data().GetAllOfficer();
    for (const auto& [type, holder] : _tempOfficers)
        Data().UpdateMemberOfficer(holder, type);
    HandleUpdateMembers();
}

void UIGuild_Setting::ShowOfficer(OfficerType type) {
    // Farm has place 0. A type below Farm wraps round to a huge unsigned number, so the single
    // comparison with the size turns away both ends.
    const auto place = static_cast<std::size_t>(type) - static_cast<std::size_t>(OfficerType::Farm);
    if (place < Officers.size())
        Officers[place]->UpdateOfficer(type, Data().GetGuildMemberByPID(_tempOfficers[type]));
}

void UIGuild_Setting::ShowCandidates() {
    std::vector<GuildMember> candidates;
    // Ranks are compared by their numbers: Minister and whatever has a smaller value qualify. The
    // list holds copies of the members, so it must be built again after a mark has changed.
    std::ranges::copy_if(Data().GetAllMemeber(), std::back_inserter(candidates),
                         [](const GuildMember& member) { return member.Rank <= eGuildRank::Minister; });
    OfficerScroll.Show(std::move(candidates));
}

void UIGuild_Setting::OnGuildMemberUpdate(OfficerScrollItem& entry, const GuildMember& member) {
    entry.UpdateItem(member, _hasAuthority);
}

void UIGuild_Setting::HandleFinishMemberBaseData() {
    ShowRights();
    if (_nowPage == SettingPage::Authority) AuthorityScroll.Refresh();
    // False means that the members can be drawn right away. Otherwise the drawing is left to
    // OnUpdateUIGuildMember.
    if (!Data().GetGuildMemberDetailByUIDs()) HandleUpdateMembers();
}
void UIGuild_Setting::HandleUpdateMembers() {
    // Until the first visit to the posts this map is empty, and only the candidates are listed.
    for (const auto& [type, holder] : _tempOfficers)
        ShowOfficer(type);
    ShowCandidates();
}

/// Whoever is put on a post leaves the one before; whoever held it has none.
void UIGuild_Setting::HandleSetOfficer(const OnSetOfficer& event) {
    const auto& candidates = OfficerScroll.Entries();
    const auto member = std::ranges::find(candidates, event.memberID, &GuildMember::PlayerId);
    // Only somebody in the list that ShowCandidates last built can be chosen, and choosing the
    // present holder again changes nothing. The brackets may add a post with nobody on it, which
    // is harmless here, before the loop over the map begins.
    if (member == candidates.end() || _tempOfficers[event.setType] == event.memberID) return;
    // Say 7 holds Farm, 9 holds another post, and 7 is now put on that one. The loop empties Farm
    // and redraws it, the exchange below yields 9, who loses the mark, and 7 gets the new one.
    // Emptying comes first, so that nobody holds two posts.
    for (auto& [type, holder] : _tempOfficers) {
        if (holder != event.memberID) continue;
        holder = 0;
        ShowOfficer(type);
    }
    const std::uint32_t before = std::exchange(_tempOfficers[event.setType], event.memberID);
    Data().UpdateMemberOfficer(before, OfficerType::None);
    Data().UpdateMemberOfficer(event.memberID, event.setType);
    ShowOfficer(event.setType);
    ShowCandidates();
}
