/*
 * Runs the guild's people window: three pages for members, join requests and invitations, and a
 * set of buttons for the person tapped. A page change sets _nowPage and asks for its list; the
 * data events then lead to updatePageInfo, which fills the scroll of whatever page is current. A
 * tap on a row stores _selectPlayerID and offers the actions that the ranks and rights allow, and
 * the chosen action reads that id. Rights are looked up anew at each use, so a lost right sends
 * the player back to the members' page.
 */
#include "guild/members/UIGuild_Member.h"

#include "data/StringReader.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/RichText.h"
#include "engine/ui/graphics/Text.h"
#include "events/GuildEvents.h"
#include "events/SocialEvents.h"
#include "guild/members/GuildMemberInteractionEvent.h"
#include "guild/members/GuildMemberItems.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/VillageVisit.h"
#include "player/cards/MeishiRequests.h"
#include "player/guild/GuildLists.h"
#include "player/guild/GuildRequests.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/UIHint.h"

COMPONENT(UIGuild_Member);

static GuildData& Data() {
    return PlayerData::Of<GuildData>();
}
static GuildLists& Lists() {
    return PlayerData::Of<GuildLists>();
}
// Looks up the player's present rank each time, so a promotion or demotion counts from the next
// call on.
static bool May(AuthorityType right) {
    return GuildData::GetAuthority(right, Data().GetGuildRank(OwnId())) == AuthorityStatus::CanUse;
}

void UIGuild_Member::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, UIMemberTitle, MemberTabs, PageObjs, MemberScroll, ApplyScrolls, NoApplyObjs,
                DefaultMemberItemObj, DefaultOtherItemObj, RedPointJoin, ActionTransform, InteractionBG,
                ActionBtns);
    BIND_HANDLERS(bind, OnToggleMember, OnToggleReview, OnToggleInvite, BtnClick_GuildSocial, BtnClick_Close);
}

// Its life

void UIGuild_Member::Init() {
    MemberScroll.SetUp(this, DefaultMemberItemObj, &UIGuild_Member::ShowMember);
    for (auto& list : ApplyScrolls)
        list.SetUp(this, DefaultOtherItemObj, &UIGuild_Member::ShowApply);
    RedPointGuildSub::Light(GuildSubType::GuildAnswerJoin, RedPointJoin);
}

void UIGuild_Member::RegisterEvent() {
    Listen<OnFinishBaseGuildMember>(&UIGuild_Member::HandleFinishMemberBaseData);
    Listen<OnUpdateUIGuildMember>(&UIGuild_Member::HandleUpdateScroll);
    Listen<OnRefreshUIGuildMember>(&UIGuild_Member::HandleRefreshScroll);
    Listen<OnGuildGone>(&UIGuild_Member::HandleLeaveGuild);
    Listen<OnCloseInteraction>(&UIGuild_Member::HandleCloseAction);
    Listen(&UIGuild_Member::HandleGetMeishi);
    Listen<OnEnterVilliageOtherProcess>(&UIGuild_Member::HandleEnterVilliageOtherProcess);
    // The listeners are in place before this asks for the members, so an answer can't be missed.
    // It also sets _nowPage to Member, so ShowTabs then only has to show or hide the tabs.
    initShowMember(MemberPageType::Member);
    ShowTabs();
}

void UIGuild_Member::Open(MemberPageType page) {
    // Without the right the wish is dropped and the members' page stays. This has to come after
    // RegisterEvent, which would otherwise put the members' page back.
    if (page != MemberPageType::Member && May(AuthorityType::JoinMember)) initShowMember(page);
}

// Pages

/// Requests and invitations are only for those who may answer them, which may change meanwhile.
void UIGuild_Member::ShowTabs() {
    const bool mayReview = May(AuthorityType::JoinMember);
    for (const MemberPageType page : {MemberPageType::Join, MemberPageType::Invite})
        MemberTabs[static_cast<std::size_t>(page)]->object->SetActive(mayReview);
    // This can lead back here through updatePageInfo, but by then _nowPage is Member, so it
    // doesn't go round again.
    if (!mayReview && _nowPage != MemberPageType::Member) initShowMember(MemberPageType::Member);
}

void UIGuild_Member::initShowMember(MemberPageType page) {
    for (std::size_t i = 0; i < MemberTabs.size(); ++i) {
        MemberTabs[i]->SetValueQuietly(i == static_cast<std::size_t>(page));
        PageObjs[i]->SetActive(i == static_cast<std::size_t>(page));
    }
    // The tabs were set quietly and the pages switched by hand, so the title and the list are
    // brought along by this call.
    ChangeToggle(page);
}

void UIGuild_Member::ShowPage(MemberPageType page, bool isOn) {
    PageObjs[static_cast<std::size_t>(page)]->SetActive(isOn);
    // The tab that goes off only hides its page. If it went on to ChangeToggle as well, _nowPage
    // could end up on the page just left.
    if (isOn) ChangeToggle(page);
}

void UIGuild_Member::ChangeToggle(MemberPageType page) {
    // Indexed by the page's value, so the order has to follow MemberPageType.
    constexpr std::int32_t titles[] = {1810794, 1811046, 1811045};
    // The selection belongs to the page being left. VisitSelected searches the list of _nowPage,
    // so an id kept over the change would be looked up among the wrong people.
    initMemberSocial();
    _nowPage = page;
    UIMemberTitle->SetText(StringReader::GetString(titles[static_cast<std::size_t>(page)]));
    AskForList();
}

void UIGuild_Member::AskForList() {
    const std::uint64_t now = TimeComponent::GetServerTime();
    // Members are asked for on every change to their page. The other two lists are requested only
    // once their reset time has passed: with a reset time of 5000, a visit at 4000 or 5000 shows
    // the list already held, and one at 6000 asks the server.
    if (_nowPage == MemberPageType::Member) return Data().GetMemberDataFromServer();
    if (_nowPage == MemberPageType::Join && Lists().ResetJoinTime() < now)
        return ZORProtocol::Request_Q_GetGuildJoinList();
    if (_nowPage == MemberPageType::Invite && Lists().ResetInviteTime() < now)
        return ZORProtocol::Request_Q_GetGuildInviteList();
    applyDetailProcess();
}

void UIGuild_Member::HandleFinishMemberBaseData() {
    _nowPage == MemberPageType::Member ? memberDetailProcess() : applyDetailProcess();
}
/// Without their cards nobody has a name, and all would be online. Those who are shown already stay until
/// then.
void UIGuild_Member::memberDetailProcess() {
    if (!Data().GetGuildMemberDetailByUIDs()) updatePageInfo();
}
void UIGuild_Member::applyDetailProcess() {
    // Unlike the members, these are drawn right after asking for details, without looking at a
    // result.
    Lists().GetGuildApplyDetailByUIDs(_nowPage);
    updatePageInfo();
}

/// Others begin anew. The same people only have cards by now, or other ranks.
static void ShowIn(auto& list, const auto& people, auto id) {
    list.Has(people, id) ? list.Change(people) : list.Show(people);
}

void UIGuild_Member::updatePageInfo() {
    // This comes first because it may fall back to the members' page. _nowPage is read only
    // afterwards, so the page filled is the one then showing.
    ShowTabs();
    if (_nowPage == MemberPageType::Member)
        return ShowIn(MemberScroll, Data().GetAllMemeber(), &GuildMember::PlayerId);
    std::vector<MeishiData> people;
    // The size so far is the next index, and the first null ends the list: with three people, 0, 1
    // and 2 are copied and 3 stops the loop.
    while (const auto* one = Lists().GetGuildApplyByIndex(_nowPage, static_cast<std::int32_t>(people.size())))
        people.push_back(*one);
    // These vectors have no place for the members' page, so the page's own value can't serve as
    // the index.
    const std::size_t place = _nowPage == MemberPageType::Join ? 0 : 1;
    NoApplyObjs[place]->SetActive(people.empty());
    ShowIn(ApplyScrolls[place], people, &MeishiData::PlayerId);
}

void UIGuild_Member::HandleRefreshScroll() {
    if (_nowPage == MemberPageType::Member) updatePageInfo();
}

void UIGuild_Member::ShowMember(GuildMemberScrollItem& row, const GuildMember& member) {
    row.SetClickEvent({this, &UIGuild_Member::OnMemberClicked});
    row.UpdateItem(member);
}
void UIGuild_Member::ShowApply(GuildApplyScrollItem& row, const MeishiData& player) {
    row.SetClickEvent({this, &UIGuild_Member::OnApplyClicked});
    row.UpdateItem(_nowPage, player);
}

// The buttons for a person

void UIGuild_Member::OnMemberClicked(std::uint32_t playerID, Object& row) {
    const GuildMember* self = Data().GetGuildMemberByPID(OwnId());
    // Without the player's own entry there is no rank to compare, so no buttons open.
    if (!self) return;
    Offered offered{};
    const bool isPresident = self->Rank == eGuildRank::President;
    // On their own row the president gets no buttons and any open ones are closed; everybody else
    // gets only Leave, which needs no selected id.
    if (playerID == OwnId()) {
        if (isPresident) return initMemberSocial();
        offered[Leave] = true;
    } else {
        _selectPlayerID = playerID;
        offered[Visit] = true;
        const GuildMember* member = Data().GetGuildMemberByPID(playerID);
        // A smaller value is a higher rank. A Minister with the RemoveMember right gets Visit and
        // Kick for a Cadre, but only Visit for a fellow Minister. Handing over the presidency is
        // offered to the president alone.
        if (member && self->Rank < member->Rank) {
            offered[ChangePresident] = isPresident;
            offered[Kick] = isPresident || May(AuthorityType::RemoveMember);
        }
    }
    ShowActionDataObj(row, offered);
}

void UIGuild_Member::OnApplyClicked(std::uint32_t playerID, Object& row) {
    _selectPlayerID = playerID;
    // The two values fill the first places, NameCard and Visit; the rest of the array is false.
    ShowActionDataObj(row, {true, true});
}

/// They lie over the end of the row, not over somebody else's.
void UIGuild_Member::ShowActionDataObj(const Object& row, const Offered& offered) {
    InteractionBG->ShowMask(true);
    ActionTransform->SetActive(true);
    // Each of the five actions needs its button in ActionBtns, in the order of the enum.
    for (std::size_t i = 0; i < offered.size(); ++i)
        ActionBtns[i]->SetActive(offered[i]);
    // The point is the row's horizontal end on the screen: a row at x 100 with a width of 600
    // gives 700.
    const Rect area = row.Rect()->ScreenRect();
    UIManager::SetLocalPositionByScreen(ActionTransform, {area.x + area.width, area.y});
}

void UIGuild_Member::initMemberSocial() {
    _selectPlayerID = 0;
    HideActions();
}
// Leaves _selectPlayerID alone, unlike initMemberSocial, because the action just chosen still
// needs it.
void UIGuild_Member::HideActions() {
    InteractionBG->ShowMask(false);
    ActionTransform->SetActive(false);
}

void UIGuild_Member::BtnClick_GuildSocial(int actionType) {
    constexpr std::int32_t reallyHandOver = 1900052, reallySendOut = 1900053, reallyLeave = 1900101;
    // The questions are answered later, when a page change or another tap may have altered
    // _selectPlayerID. The callbacks capture this copy, so the request goes out for the person who
    // was asked about.
    const std::uint32_t player = _selectPlayerID;
    HideActions();
    switch (actionType) {
        case NameCard:
            return AskForCard();
        case Visit:
            return VisitSelected();
        case ChangePresident:
            return AskFirst(reallyHandOver, {this, [=] { ZORProtocol::Request_Q_ChangePresident(player); }});
        case Kick:
            return AskFirst(reallySendOut, {this, [=] { ZORProtocol::Request_Q_KickMember(player); }});
        case Leave:
            return UIHint::ShowHint(HintType::YesNo, reallyLeave,
                                    {this, &ZORProtocol::Request_Q_MemberLeave});
        default:
            return;
    }
}

/// It opens the profile, at once or when it comes.
void UIGuild_Member::AskForCard() {
    // Set before the direct call below, because HandleGetMeishi ignores a card whose id differs
    // from _cardOf.
    _cardOf = _selectPlayerID;
    if (const auto card = CardOf(_selectPlayerID)) HandleGetMeishi({*card});
}
void UIGuild_Member::HandleGetMeishi(const OnGetMeishi& event) {
    if (_cardOf == 0 || event.Meishi.PlayerId != _cardOf) return;
    // Cleared before the profile is asked for, so that the same card arriving again doesn't open
    // it a second time.
    _cardOf = 0;
    ZOREvent::Raise(RequestOtherInfo{event.Meishi});
}

void UIGuild_Member::VisitSelected() const {
    const std::uint32_t village = _nowPage == MemberPageType::Member
                                      ? Data().GetGuildVillageId(_selectPlayerID)
                                      : Lists().GetApplyVillageIdByPlayerID(_nowPage, _selectPlayerID);
    // Village 0 means there is none to go to, and the tap has no effect.
    if (village != 0) CheckBeforeEnterVillage(_selectPlayerID, village);
}

/// Nobody is asked about somebody who has gone meanwhile.
void UIGuild_Member::AskFirst(std::int32_t question, Callback<void()> doIt) const {
    const GuildMember* member = Data().GetGuildMemberByPID(_selectPlayerID);
    if (member)
        UIHint::ShowHint(HintType::YesNo, "",
                         StringReader::GetString(question, RichText::Quote(member->RoleName)),
                         std::move(doIt));
}
