/*
 * Looks a player up by number and shows the card that comes back, or a text that says why there is
 * none. A click on the search button clears the old result, locks the button and asks the server;
 * the answer comes in through `ShowFound`. The lock doesn't depend on the answer: it ends after a
 * countdown in `Update`, or with `Clear`. The result keeps a copy of the card, from which its own
 * buttons and taps take the player's number.
 */
#include "social/friends/UIFriendSearch.h"

#include "data/StringReader.h"
#include "engine/core/time/Clock.h"
#include "engine/system/NumberIn.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerProfile.h"
#include "player/cards/MeishiRequests.h"
#include "player/cards/ProfilePicture.h"
#include "social/friends/PlayerFriends.h"
#include "social/friends/UIFriend.h"
#include "ui/look/IconManager.h"

COMPONENT(UIFriendSearch);
COMPONENT(UIFriendSearchResult);

using Protocol::Outer::Meishi::MeishiSocial;

static constexpr std::int32_t isNobody = 1810074;

// The one who was found

void UIFriendSearchResult::Bind(Binder& bind) {
    BIND_FIELDS(bind, SearchRoleName, SearchLevel, SearchIcon, SendBtn, ConfirmFriendBtn);
    BIND_HANDLERS(bind, BtnClick_InviteSend, BtnClick_AcceptRecv);
}

void UIFriendSearchResult::SetData(const MeishiSocial& found) {
    const auto& card = found.MeishiBase;
    const bool isOwn = card.PlayerId == OwnId();
    // Somebody who has already invited us gets the accept button in place of the invite button.
    // For the player's own card both are off.
    const bool hasInvited = Friends().CheckTargetInRecv(card.PlayerId);
    SearchData = found;
    _searchSuccessFlag = true;
    object->SetActive(true);
    SearchRoleName->SetText(card.RoleName);
    SearchLevel->SetText(std::to_string(card.PlayerLevel));
    SendBtn->SetActive(!isOwn && !hasInvited);
    ConfirmFriendBtn->SetActive(!isOwn && hasInvited);
    IconManager::GetRawImageIcon(SearchIcon, AddressOfProfile(card.PKeyProfile));
}

void UIFriendSearchResult::Clear() {
    SearchData = {};
    _searchSuccessFlag = false;
    object->SetActive(false);
}

void UIFriendSearchResult::Click(PointerEvent&) {
    auto* window = object->GetAbove<UIFriend>();
    const auto& card = SearchData.MeishiBase;
    // After `Clear` the card is blank, so the flag keeps a tap from choosing player 0.
    if (window && _searchSuccessFlag) window->SelectFoundPlayer(card.PlayerId, card.RoleName, *object);
}

void UIFriendSearchResult::BtnClick_InviteSend() {
    if (auto* window = object->GetAbove<UIFriend>())
        window->Request_Invite(SearchData.MeishiBase.PlayerId, true);
}

void UIFriendSearchResult::BtnClick_AcceptRecv() {
    if (auto* window = object->GetAbove<UIFriend>()) window->AcceptInvitation(SearchData.MeishiBase.PlayerId);
}

// The search

void UIFriendSearch::Bind(Binder& bind) {
    BIND_FIELDS(bind, SearchInput, SearchImg, SearchBtn, SearchCountMsg, SearchErrorMsg, SearchDefault,
                SearchResult);
    BIND_HANDLERS(bind, BtnClick_SearchPlayer);
}

void UIFriendSearch::Clear() {
    ShowNothing();
    Lock(false);
    SearchInput->SetValue("");
}

void UIFriendSearch::ShowNothing() {
    SearchDefault->SetActive(true);
    SearchErrorMsg->object->SetActive(false);
    SearchResult->Clear();
}

void UIFriendSearch::ShowFound(const MeishiSocial& found) {
    constexpr std::int32_t isFriend = 1810091, isBlocked = 1810092, isInvited = 1880009;
    const std::uint32_t player = found.MeishiBase.PlayerId;
    // The button may be free again before an answer comes. If 12 was asked for and then 15,
    // `_wanted` is 15 and the late card of 12 is dropped. An answer with number 0 goes on, as that
    // is how "nobody" is told below.
    if (player != 0 && player != _wanted) return;  // somebody else's search
    // The flags are tested before the number, and the first that fits decides the text: a friend
    // is called a friend whatever else is set.
    if (found.IsFriend) return ShowError(isFriend);
    if (found.IsBlack) return ShowError(isBlocked);
    if (found.IsInviteSend) return ShowError(isInvited);
    if (player == 0) return ShowError(isNobody);
    SearchDefault->SetActive(false);
    SearchErrorMsg->object->SetActive(false);
    SearchResult->SetData(found);
}

// Starts from the empty state, so an error never stands beside a found player.
void UIFriendSearch::ShowError(std::int32_t text) {
    ShowNothing();
    SearchErrorMsg->object->SetActive(true);
    SearchErrorMsg->SetText(StringReader::GetString(text));
}

void UIFriendSearch::BtnClick_SearchPlayer() {
    if (_searchingFlag) return;
    // Text that gives no number is answered here, without a request and without a wait.
    const auto player = NumberIn<std::uint32_t>(SearchInput->Value());
    if (!player) return ShowError(isNobody);
    ShowNothing();  // who was found before
    Lock(true);
    _wanted = *player;
    SendServerToGetSocial(eMeishiSocialType::SearchPlayer, {*player});
}

// The button, its picture and the countdown change together here, so they can't disagree about
// whether a search is possible.
void UIFriendSearch::Lock(bool isLocked) {
    _searchingFlag = isLocked;
    _secondsCount = isLocked ? SEARCH_COUNT_DOWN_SCECONDS : 0;
    SearchImg->SetOn(!isLocked);
    SearchBtn->SetUsable(!isLocked);
    SearchCountMsg->object->SetActive(isLocked);
    ShowSeconds();
}

void UIFriendSearch::ShowSeconds() {
    constexpr std::int32_t seconds = 1800000;
    SearchCountMsg->SetText(StringReader::GetString(seconds, _secondsCount));
}

// The wait shows 3, 2, 1 and then frees the button. Each step takes a little over a second, as
// what exceeds it is thrown away. `Lock` leaves `_searchCountDown` alone: if `Clear` ends a wait
// at 0.6, the next wait's first step needs only about 0.4 seconds.
void UIFriendSearch::Update() {
    if (!_searchingFlag) return;
    _searchCountDown += Clock::Delta();
    if (_searchCountDown <= 1) return;
    _searchCountDown = 0;
    if (--_secondsCount < 1) return Lock(false);
    ShowSeconds();
}
