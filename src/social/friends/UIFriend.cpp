/*
 * Runs the friends window, one page at a time, on the lists in PlayerFriends. Opening it clears
 * those lists, subscribes with the server and shows the friends. Once the subscription is
 * finished, missing cards are asked for, and OnUpdateUIFriend leads to updatePageInfo, which sets
 * texts, notices and the number of rows. _nowPage decides whose updates count; _nowSelectPlayerId,
 * 0 for nobody, is whom the buttons act on. Ending a friendship, blocking and inviting send
 * requests and leave the lists as they are until the server answers.
 */
#include "social/friends/UIFriend.h"

#include <algorithm>
#include <ranges>

#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/RichText.h"
#include "engine/ui/graphics/Text.h"
#include "events/SocialEvents.h"
#include "player/PlayerProfile.h"
#include "player/VillageVisit.h"
#include "player/cards/MeishiRequests.h"
#include "session/StateManager.h"
#include "session/TimeComponent.h"
#include "social/friends/ActionPtGifts.h"
#include "social/friends/FriendRequests.h"
#include "social/friends/PlayerFriends.h"
#include "social/friends/UIFriendInteractionBG.h"
#include "social/friends/UIFriendItems.h"
#include "social/friends/UIFriendSearch.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/UIHint.h"
#include "ui/lists/InfiniteScrollBase.h"

COMPONENT(UIFriend);

// The order matters: the position here is also the index into ScrollList, DefaultItemObjs and the
// update functions in Init. A new page has to be put at the same place in all of them.
static constexpr eFriendPageType withList[] = {eFriendPageType::Friend, eFriendPageType::InviteSend,
                                               eFriendPageType::InviteRecv, eFriendPageType::Black,
                                               eFriendPageType::Visitor};

void UIFriend::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, TabToggleList, PageList, ScrollList, DefaultItemObjs, FriendCountMsg,
                InviteSendCountMsg, InviteRecvCountMsg, BlackCountMsg, SendPtGiftCount, InviteRecPageObj,
                NoInviteRecObj, BlackPageObj, NoBlackObj, NoInviteSendObj, NoVisitorObj, NoGiftObj,
                ActHasSendGiftObj, FriendRedPointObj, InviteRecvRedPointObj, SocialLoginObj, SocialListObj,
                FriendActionObj, Search, InteractionBG, InteractionBtnList);
    BIND_HANDLERS(bind, OnToggleFriendList, OnToggleInviteSend, OnToggleInviteRecv, OnToggleSocial,
                  OnToggleBlack, OnToggleVisitor, BtnClick_Close, BtnClick_Social, BtnClick_SocialLogin);
}

// Its life

void UIFriend::Init() {
    constexpr void (UIFriend::*update[])(int, Object&) = {
        &UIFriend::OnFriendUpdated, &UIFriend::OnInviteSendUpdated, &UIFriend::OnInviteRecvUpdated,
        &UIFriend::OnBlackUpdated, &UIFriend::OnVisitorUpdated};
    // The lists begin with 0 rows; updatePageInfo sets the real number when their page is shown.
    for (std::size_t i = 0; i < std::size(withList); ++i)
        ScrollList[i]->Initial({this, update[i]}, 0, DefaultItemObjs[i]);
    RedPointSocial::Light(eFriendPageType::Friend, FriendRedPointObj);
    RedPointSocial::Light(eFriendPageType::InviteRecv, InviteRecvRedPointObj);
    // Whoever is unblocked is invited even if the window has been closed by then.
    ZOREvent::Register<OnSendInviteAfterRemoveBlack>(this, &UIFriend::HandleRemovedFromBlack);
}

void UIFriend::RegisterEvent() {
    Listen<OnFinishSubscribe>(&UIFriend::HandleFinishSubscribe);
    Listen(&UIFriend::HandleUpdateFriend);
    Listen(&UIFriend::HandleGetHint);
    Listen(&UIFriend::HandleUpdateGifts);
    Listen<OnCloseInteraction>(&UIFriend::initChangePage);
    Listen<OnEnterVilliageOtherProcess>(&UIFriend::BtnClick_Close);
    // A search result that arrives after the player has turned to another page is dropped.
    ZOREvent::Register<OnSearchMeishi>(WhileShown(), [this](const OnSearchMeishi& found) {
        if (_nowPage == eFriendPageType::InviteSend) Search->ShowFound(found.Meishi);
    });
    Friends().OpenUIFriendClearLists();
    // Goes with the clearing above: until HandleFinishSubscribe, an empty list means that nothing
    // has come yet, not that nobody is there.
    _hasLists = false;
    ZORProtocol::Request_Q_Subscribe();
    initShowPage(eFriendPageType::Friend);
}

void UIFriend::UnregisterEvent() {
    // Ends what RegisterEvent began with Request_Q_Subscribe, so the two have to stay a pair.
    ZORProtocol::Request_Q_Unsubscribe();
}

// Pages

void UIFriend::initShowPage(eFriendPageType page) {
    for (std::size_t i = 0; i < TabToggleList.size(); ++i) {
        // Set quietly because this loop switches the pages itself and the rest of the work follows
        // once, below.
        TabToggleList[i]->SetValueQuietly(i == static_cast<std::size_t>(page));
        PageList[i]->SetActive(i == static_cast<std::size_t>(page));
    }
    _nowPage = page;
    initChangePage();
    meishiDetailProcess();
}

void UIFriend::ShowPage(eFriendPageType page, bool isOn) {
    PageList[static_cast<std::size_t>(page)]->SetActive(isOn);
    // The page that is left only gets hidden. It mustn't touch _nowPage, which may already name
    // the new page if that one's toggle was told first.
    if (!isOn) return;
    _nowPage = page;
    initChangePage();
    meishiDetailProcess();
}

void UIFriend::OnToggleInviteSend(bool isOn) {
    // Emptied before the page shows, so the result of an earlier search doesn't appear again.
    if (isOn) Search->Clear();
    ShowPage(eFriendPageType::InviteSend, isOn);
}

void UIFriend::OnToggleSocial(bool isOn) {
    SocialLoginObj->SetActive(!_isSocialLogin);
    SocialListObj->SetActive(_isSocialLogin);
    ShowPage(eFriendPageType::Social, isOn);
}

/// Shows the page once all cards are there; those that are missing are asked for, twice if need be.
void UIFriend::meishiDetailProcess() {
    constexpr float patience = 10;
    const auto ask = [this] { Friends().GetScoialDetailByUIDs(_nowPage); };
    // A second request still waiting from the page shown before is dropped; it would ask for
    // whatever page is shown by then.
    _asksAgain.Cancel();
    if (!Friends().CheckFriendReadyGet(_nowPage)) {
        // The later request looks at the list anew and so names only the players whose card is
        // still missing. The page itself is filled by HandleUpdateFriend when cards arrive.
        _asksAgain = CallLater({WhileShown(), ask}, patience);
        return ask();
    }
    // Just after opening, the cleared list counts as complete, so Greta is added and stands there
    // alone until the server's list replaces it. That list brings her along, and the test keeps
    // her from being added twice.
    if (_nowPage == eFriendPageType::Friend && !Friends().CheckTargetInFriend(MeishiData::NPC_FAKE_PLAYERID))
        Friends().AddNpcDataInFriend(true);
    HandleUpdateFriend({_nowPage});
}

InfiniteScrollBase* UIFriend::List(eFriendPageType page) const {
    const auto place = std::ranges::find(withList, page);
    // Null for Social, which has no scroll list; updatePageInfo returns before it would use that.
    return place == std::end(withList) ? nullptr
                                       : ScrollList[static_cast<std::size_t>(place - withList)].Get();
}

void UIFriend::updatePageInfo() {
    constexpr int mostFriends = 50, mostSent = 20, mostReceived = 50, mostBlocked = 20;
    const int count = Friends().GetSocialCountByType(_nowPage);
    // The guests outlive the closing of the window, so their own time tells whether they have
    // come; the other lists are cleared each time and go by _hasLists. An empty page thus shows no
    // notice while its list is still on the way.
    const bool isKnown = _nowPage == eFriendPageType::Visitor ? Friends().ResetVisitorTime != 0 : _hasLists;
    const bool isNobodyThere = isKnown && count == 0;
    const auto show = [](Text& text, int number, int most) {
        text.SetText(fmt::format("{}/{}", number, most));
    };
    switch (_nowPage) {
        case eFriendPageType::Friend:
            // The text leaves Greta out, but the rows include her: 12 friends read "12/50" and
            // take 13 rows.
            show(*FriendCountMsg, Friends().CountFriends(), mostFriends);
            ShowGiftsLeft();  // the server may have told of them while another page was shown
            break;
        case eFriendPageType::InviteSend:
            show(*InviteSendCountMsg, count, mostSent);
            NoInviteSendObj->SetActive(isNobodyThere);
            break;
        case eFriendPageType::InviteRecv:
            show(*InviteRecvCountMsg, count, mostReceived);
            InviteRecPageObj->SetActive(!isNobodyThere);
            NoInviteRecObj->SetActive(isNobodyThere);
            break;
        case eFriendPageType::Black:
            show(*BlackCountMsg, count, mostBlocked);
            BlackPageObj->SetActive(!isNobodyThere);
            NoBlackObj->SetActive(isNobodyThere);
            break;
        case eFriendPageType::Visitor:
            NoVisitorObj->SetActive(isNobodyThere);
            break;
        default:
            return;
    }
    // Uses `count` from above, the number of entries and not of players, since each entry needs a
    // row.
    List(_nowPage)->SetContentSize(count);
    List(_nowPage)->ResetToBegining();
}

void UIFriend::ShowGiftsLeft() {
    const int left = PlayerData::Of<ActionPtGifts>().GetCanSendCount();
    SendPtGiftCount->SetText(StringReader::GetSomeOfAll(left, ActionPtGifts::aDay));
    NoGiftObj->SetActive(left == 0);
    ActHasSendGiftObj->SetActive(left > 0);
}

void UIFriend::UpdateRow(eFriendPageType page, int index, Object& row) {
    const MeishiData* player = Friends().GetSocialData(page, index);
    // A row stays hidden if its index is past the end or its card is missing, so no half-filled
    // entry is shown.
    const bool isKnown = player && player->DetailFlag;
    row.SetActive(isKnown);
    if (isKnown) row.Get<UIFriendBaseItem>()->UpdateItem(*player);
}

// The buttons for a player

void UIFriend::SelectTargetShowAction(const UIFriendBaseItem& row) {
    using enum eFriendPageType;
    const bool hasActions = _nowPage != Social && _nowPage != Black;
    InteractionBG->ShowMask(hasActions);
    FriendActionObj->SetActive(hasActions);
    // Has to come before the buttons are turned on, because it switches all of them off.
    SettingActionObj(row.TargetID(), row.TargetName(), *row.object);
    const auto turnOn = [&](eSocialType action, bool isOn = true) {
        InteractionBtnList[action]->SetActive(isOn && hasActions);
    };
    const bool isPlayer = row.TargetID() != MeishiData::NPC_FAKE_PLAYERID;
    // Greta gets only the way to her farm. A friend can also be blocked or removed, and a guest
    // who isn't a friend can be blocked or invited.
    turnOn(GoFarm);
    turnOn(AddBlack, isPlayer);
    turnOn(DeleteFriend, isPlayer && _nowPage == Friend);
    turnOn(AddFriend, _nowPage == Visitor && !Friends().CheckTargetInFriend(row.TargetID()));
}

void UIFriend::SelectFoundPlayer(std::uint32_t player, const std::string& name, const Object& result) {
    SettingActionObj(player, name, result);
    // SettingActionObj has just switched off every button, so blocking is the only action turned
    // on for a found player.
    InteractionBtnList[AddBlack]->SetActive(true);
}

void UIFriend::SettingActionObj(std::uint32_t player, const std::string& name, const Object& beside) {
    constexpr float left = -80, below = -50, lowest = -262;
    _nowSelectPlayerId = player;
    _nowSelectPlayerName = name;
    for (const auto& button : InteractionBtnList)
        button->SetActive(false);
    UIManager::SetLocalPositionByScreen(FriendActionObj, beside.Rect()->ScreenRect().Center());
    // Only the height is taken from the row; the distance from the left is fixed. A height of -100
    // gives -150, while -230 would give -280 and is held at -262.
    const float height = FriendActionObj->transform.LocalPosition().y;
    // The last row may be scrolled out in part: its buttons stay in the window.
    FriendActionObj->transform.SetLocalPosition({left, std::max(height + below, lowest), 1});
}

void UIFriend::initChangePage() {
    // With 0, BtnClick_Social does nothing, so a late click can't reach the player chosen before.
    _nowSelectPlayerId = 0;
    InteractionBG->ShowMask(false);
    FriendActionObj->SetActive(false);
}

/// On a slow line a player may be asked about twice, and is on the other list by the second answer.
void UIFriend::BtnClick_Social(int socialType) {
    constexpr std::int32_t reallyEnd = 1810080, reallyBlock = 1810198;
    // A copy, because the question may stay open while the page changes and _nowSelectPlayerId
    // goes back to 0. The answer still concerns the player who was asked about.
    const std::uint32_t player = _nowSelectPlayerId;
    if (player == 0) return;
    switch (socialType) {
        case DeleteFriend:
            if (Friends().CheckTargetInFriend(player))
                UIHint::ShowHint(HintType::YesNo, "",
                                 StringReader::GetString(reallyEnd, RichText::Quote(_nowSelectPlayerName)),
                                 {this, [=] {
                                      // Tested again when the player says yes, as the list may
                                      // have changed since the question was put.
                                      if (Friends().CheckTargetInFriend(player))
                                          ZORProtocol::Request_Q_FriendDel(player);
                                  }});
            return;
        case AddBlack:
            // The player's own number can turn up here, by a search for instance, and mustn't be
            // blocked.
            if (!Friends().CheckTargetInBlack(player) && player != OwnId())
                UIHint::ShowHint(HintType::YesNo, "",
                                 StringReader::GetString(reallyBlock, RichText::Quote(_nowSelectPlayerName)),
                                 {this, [=] {
                                      if (!Friends().CheckTargetInBlack(player))
                                          ZORProtocol::Request_Q_BlackAdd(player);
                                  }});
            return;
        case GetInfo:
            return SendServerToGetGeneric(eMeishiGenericType::GetMeishi, {player});
        case GoFarm:
            return Visit(player);
        case AddFriend:
            // False leaves the search result alone: this button belongs to a row and not to the
            // search.
            return Request_Invite(player, false);
        default:
            return;
    }
}

/// Greta, who isn't a player, lives on a farm of her own.
void UIFriend::Visit(std::uint32_t player) {
    // Her number stands for no village on the server, so she has to be dealt with before the
    // search for one.
    if (player == MeishiData::NPC_FAKE_PLAYERID) {
        StateManager::ChangeState<StateGuideFarm>();
        return Close();
    }
    const std::uint32_t village = Friends().GetSocialVillageIdByPlayerID(_nowPage, player);
    // 0 means that the card hasn't come or names no village; the click then has no effect.
    if (village != 0) CheckBeforeEnterVillage(player, village);
}

void UIFriend::BtnClick_SocialLogin() {
    Log::Info("social third login");
}

// Invitations and blocked players

void UIFriend::Request_Invite(std::uint32_t target, bool resetSearch) {
    // Cleared even if the test below stops the invitation, so the result is gone after either
    // outcome.
    if (resetSearch) Search->ShowNothing();
    if (Friends().CheckCanAddFriend(target)) ZORProtocol::Request_Q_Invite(target);
}

void UIFriend::AcceptInvitation(std::uint32_t player) {
    Search->ShowNothing();
    // The invitation may have gone from the list since the row was drawn; then nothing is sent.
    if (Friends().CheckTargetInRecv(player)) ZORProtocol::Request_Q_InviteAgree(player);
}

void UIFriend::AskToUnblock(std::uint32_t player, const std::string& name) {
    constexpr std::int32_t unblock = 1810081;
    if (!Friends().CheckTargetInBlack(player)) return;
    // Both answers unblock. They differ in the flag, which decides whether an invitation follows
    // once the server has confirmed.
    UIHint::ShowHint(HintType::CancelBlack, "", StringReader::GetString(unblock, RichText::Quote(name)),
                     {this, [=, this] { RemoveFromBlack(player, false); }},
                     {this, [=, this] { RemoveFromBlack(player, true); }});
}

/// Whoever was asked about twice may be unblocked by now.
void UIFriend::RemoveFromBlack(std::uint32_t player, bool invite) {
    if (!Friends().CheckTargetInBlack(player)) return;
    // The last choice counts: if a player was first to be unblocked only and is then to be invited
    // too, just the second entry remains.
    std::erase_if(_removeBlackTargets, [=](const auto& one) { return one.first == player; });
    // Noted before the request goes out, so that HandleRemovedFromBlack finds the entry when the
    // answer comes.
    _removeBlackTargets.emplace_back(player, invite);
    ZORProtocol::Request_Q_BlackDel(player);
}

/// The answer doesn't say who it was: those who are off the list. While all are still on it, the first one.
void UIFriend::HandleRemovedFromBlack() {
    auto& all = _removeBlackTargets;
    const auto isOff = [](const auto& one) { return !Friends().CheckTargetInBlack(one.first); };
    // Moves those who are off the list to the front; `end` is the first who is still on it. With 7
    // and 9 waiting and only 9 off, the order becomes 9, 7, and 7 waits for the next answer.
    auto end = std::ranges::stable_partition(all, isOff).begin();
    if (end == all.begin() && !all.empty()) ++end;
    // Sent without CheckCanAddFriend, which would refuse the first one if that player is still on
    // the list here.
    for (const auto& [player, invite] : std::ranges::subrange(all.begin(), end))
        if (invite) ZORProtocol::Request_Q_Invite(player);
    all.erase(all.begin(), end);
}

// What happens meanwhile

void UIFriend::HandleFinishSubscribe() {
    // Set before the page is drawn, because updatePageInfo reads it to decide about the notice for
    // an empty list.
    _hasLists = true;
    meishiDetailProcess();
    // A time of 0, when no list has come yet, is always past, so the first opening asks. Opening
    // the window again within three minutes of the last list keeps that one.
    if (Friends().ResetVisitorTime < TimeComponent::GetServerTime())
        ZORProtocol::Request_Q_VillageVisitorList();
    ZORProtocol::Request_Q_ActionPtGiftInfo();
}

/// The row beside the buttons may have moved. Greta's is always the first, and a lesson needs them.
void UIFriend::HandleUpdateFriend(const OnUpdateUIFriend& update) {
    // An update for another page isn't lost: the lists hold it, and the page is drawn from them
    // when it is shown.
    if (update.updateType != _nowPage) return;
    if (_nowSelectPlayerId != MeishiData::NPC_FAKE_PLAYERID) initChangePage();
    updatePageInfo();
}

void UIFriend::HandleGetHint(const OnGetHintDataSucceed& hint) {
    if (_nowPage != eFriendPageType::Friend) return;
    int row = 0;
    // Runs until GetSocialData gives null. The first match is kept; for Greta, or for somebody who
    // isn't there, the row stays 0.
    for (int i = 0; const MeishiData* player = Friends().GetSocialData(_nowPage, i); ++i)
        if (row == 0 && player->PlayerId == hint.playerId) row = i;
    List(_nowPage)->Refresh(row);
}

void UIFriend::HandleUpdateGifts(const OnUpdateActionPtInfo& update) {
    if (_nowPage != eFriendPageType::Friend) return;
    // The flag concerns only the number of gifts left; the rows are refreshed in either case.
    if (update.UpdateSendCountFlag) ShowGiftsLeft();
    List(_nowPage)->Refresh();
}
