/*
 * Keeps a vector of players for each page and fills it in two steps: the server's numbers make
 * bare entries, then name cards complete them. Whole lists enter through SetSocialUIDs or
 * SetVisitorUIDs, single players through AddSocialOnlyUID. GetScoialDetailByUIDs asks for the
 * missing cards, and the receivers bring them to SetSocialDetailData, which sorts the page and
 * raises OnUpdateUIFriend. Cards are matched only to entries already there, so the numbers have to
 * come first. The order of the friends and their badge also depend on ActionPtGifts.
 */
#include "social/friends/PlayerFriends.h"

#include <algorithm>

#include "engine/math/Random.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "player/PlayerProfile.h"
#include "player/cards/MeishiRequests.h"
#include "session/TimeComponent.h"
#include "social/friends/ActionPtGifts.h"
#include "ui/badges/RedPointKinds.h"

PLAYER_PART(PlayerFriends);

using enum eFriendPageType;

namespace {

/// What the cards of a list are asked for.
struct Purpose {
    eFriendPageType page;
    eMeishiGenericType wholeList, oneMore;
};
constexpr Purpose purposes[] = {
    {Friend, eMeishiGenericType::InitFriend, eMeishiGenericType::UpdateFriend},
    {InviteSend, eMeishiGenericType::InitInviteSend, eMeishiGenericType::UpdateInviteSend},
    {InviteRecv, eMeishiGenericType::InitInviteRecv, eMeishiGenericType::UpdateInviteRecv},
    {Black, eMeishiGenericType::InitBlack, eMeishiGenericType::UpdateBlack},
    {Visitor, eMeishiGenericType::InitVisitor, eMeishiGenericType::None},
};

/// The page that has one more player for that purpose; `All` for another purpose.
eFriendPageType PageOf(eMeishiGenericType type) {
    const auto* found = std::ranges::find(purposes, type, &Purpose::oneMore);
    // Visitor has None as its oneMore, so a search for None would find that row; the extra test
    // turns it into `All`.
    return found == std::end(purposes) || type == eMeishiGenericType::None ? All : found->page;
}

void SortByLevel(std::span<MeishiData> players) {
    // Highest level first. Being stable, it leaves players of equal level in the order they had.
    std::ranges::stable_sort(players, std::greater(), &MeishiData::PlayerLevel);
}

// The cards that were asked for

template <void (PlayerFriends::*set)(PlayerFriends::Cards)>
void Take(const MeishiReceiver::Cards& cards) {
    (Friends().*set)(cards);
}
// Cards for a whole list go straight to the setter of their page. Those for one more player share
// a function that passes the type on, because UpdateSocialDetailData finds the page by it.
const MeishiReceiver receivers[] = {
    {eMeishiGenericType::InitFriend, &Take<&PlayerFriends::SetFriendDetailData>},
    {eMeishiGenericType::InitInviteSend, &Take<&PlayerFriends::SetSendDetailData>},
    {eMeishiGenericType::InitInviteRecv, &Take<&PlayerFriends::SetRecvDetailData>},
    {eMeishiGenericType::InitBlack, &Take<&PlayerFriends::SetBlackDetailData>},
    {eMeishiGenericType::InitVisitor, &Take<&PlayerFriends::SetVisitorDetailData>},
    {eMeishiGenericType::UpdateFriend, eMeishiGenericType::UpdateBlack,
     +[](eMeishiGenericType type, const MeishiReceiver::Card& card) {
         Friends().UpdateSocialDetailData(type, card);
     }},
};

}  // namespace

const PlayerFriends::List& PlayerFriends::On(eFriendPageType page) const {
    const auto place = static_cast<std::size_t>(page);
    // A page beyond the array gets the list of Social, so the index is always valid.
    return _lists[place < _lists.size() ? place : static_cast<std::size_t>(Social)];
}

const MeishiData* PlayerFriends::Find(eFriendPageType page, std::uint32_t playerID) const {
    const List& list = On(page);
    const auto found = std::ranges::find(list, playerID, &MeishiData::PlayerId);
    return found == list.end() ? nullptr : &*found;
}

// What the server says

void PlayerFriends::SetSocialUIDs(eFriendPageType page, const Ids& uidList) {
    // The old entries go together with their cards, so each player on the new list needs a card
    // again.
    On(page) = List(uidList.begin(), uidList.end());
    if (page == Friend) AddNpcDataInFriend(false);
    UpdateSocialPageRedPoint(page);
}

void PlayerFriends::AddNpcDataInFriend(bool needSort) {
    // Doesn't look for an entry that is already there: the caller has to know that there is none,
    // or Greta stands in the list twice.
    On(Friend).emplace_back(MeishiData::NPC_FAKE_PLAYERID).SettingNpcData();
    if (needSort) SortFriend();
}

void PlayerFriends::SetVisitorUIDs(std::span<const Protocol::Outer::Village::sVisitorData> visitorList) {
    List& visitors = On(Visitor);
    visitors.clear();
    for (const auto& [player, time] : visitorList)
        if (player != 0) visitors.emplace_back(player).UpdateVisitorTime(time);
    // With a server time of 1,000,000 the list counts as new until 1,180,000. A value other than 0
    // also tells the window that a list has come at all, even an empty one.
    ResetVisitorTime = TimeComponent::GetServerTime() + VISITOR_TIME_SPACE;
}

void PlayerFriends::SetSocialDetailData(eFriendPageType page, Cards detailDatas) {
    List& list = On(page);
    for (const Card& card : detailDatas) {
        const auto player = std::ranges::find(list, card.PlayerId, &MeishiData::PlayerId);
        // A card for somebody who has left the list meanwhile is dropped rather than added.
        if (player != list.end()) player->UpdateMeishiData(card);
    }
    Sort(page);
}

void PlayerFriends::AddSocialOnlyUID(eMeishiGenericType genericType, std::uint32_t addPlayerID) {
    const eFriendPageType page = PageOf(genericType);
    // A player who is already on the page gets no second entry, but the card is asked for in
    // either case.
    if (page != All && !Find(page, addPlayerID)) On(page).emplace_back(addPlayerID);
    if (page == Friend) UpdateSocialPageRedPoint(page);
    SendServerToGetGeneric(genericType, {addPlayerID});
}

void PlayerFriends::UpdateSocialDetailData(eMeishiGenericType genericType, const Card& generic) {
    const eFriendPageType page = PageOf(genericType);
    if (Find(page, generic.PlayerId)) SetSocialDetailData(page, {&generic, 1});
}

void PlayerFriends::DelSocialData(eFriendPageType page, std::uint32_t delPlayerID) {
    // Guests are a record of visits and aren't taken off one by one; their list changes only as a
    // whole.
    if (page == Visitor) return;
    List& list = On(page);
    const auto player = std::ranges::find(list, delPlayerID, &MeishiData::PlayerId);
    if (player != list.end()) list.erase(player);
    if (page == Friend) UpdateSocialPageRedPoint(page);
}

void PlayerFriends::Sort(eFriendPageType page) {
    if (page == Friend)
        SortFriend();
    else if (page != Visitor)
        SortByLevel(On(page));
    // Raised for guests too, though they keep the server's order: their cards have come all the
    // same.
    ZOREvent::Raise(OnUpdateUIFriend{page});
}

// The window

void PlayerFriends::OpenUIFriendClearLists() {
    // Visitor is left out because its list has an age of its own, ResetVisitorTime, and may still
    // be new enough.
    for (const eFriendPageType page : {Friend, InviteSend, InviteRecv, Black})
        On(page).clear();
}

bool PlayerFriends::CheckFriendReadyGet(eFriendPageType page) const {
    // True for an empty list as well, so a page without entries doesn't wait for cards.
    return std::ranges::all_of(On(page), &MeishiData::DetailFlag);
}

void PlayerFriends::GetScoialDetailByUIDs(eFriendPageType page) const {
    const auto* purpose = std::ranges::find(purposes, page, &Purpose::page);
    // Social has no row in the table, so nothing is asked for it.
    if (purpose == std::end(purposes)) return;
    Ids missing;
    for (const MeishiData& player : On(page))
        if (!player.DetailFlag) missing.push_back(player.PlayerId);
    SendServerToGetGeneric(purpose->wholeList, std::move(missing));
}

int PlayerFriends::GetSocialCountByType(eFriendPageType page) const {
    return static_cast<int>(On(page).size());
}

int PlayerFriends::CountFriends() const {
    return static_cast<int>(std::ranges::count(On(Friend), false, &MeishiData::IsNpc));
}

const MeishiData* PlayerFriends::GetSocialData(eFriendPageType page, int index) const {
    const List& list = On(page);
    // With 3 entries, 0 to 2 give a player, while -1 and 3 give null; the window's loop over the
    // rows ends by that null.
    return index >= 0 && index < std::ssize(list) ? &list[static_cast<std::size_t>(index)] : nullptr;
}

void PlayerFriends::SortFriend() {
    const auto& gifts = PlayerData::Of<ActionPtGifts>();
    const auto group = [&](const MeishiData& player) {
        if (player.IsNpc) return 0;
        if (gifts.CheckHasSentPtForMe(player.PlayerId)) return 1;
        return player.LastOnline == 0 ? 2 : 3;
    };
    // Level first, group second: the second sort is stable and keeps the levels in order within
    // each group. A friend of level 5 whose gift waits thus comes before one of level 20 who is
    // online, and that one before one of level 30 who isn't.
    SortByLevel(On(Friend));
    std::ranges::stable_sort(On(Friend), {}, group);
}

void PlayerFriends::UpdateSocialPageRedPoint(eFriendPageType page) const {
    if (page == InviteRecv) RedPointSocial::SetStatusForCall(page, !On(page).empty());
    if (page != Friend) return;
    const auto& gifts = PlayerData::Of<ActionPtGifts>();
    const bool hasWhomToGive = std::ranges::any_of(On(Friend), [&](const MeishiData& player) {
        return !player.IsNpc && !gifts.CheckSentPtToFriend(player.PlayerId);
    });
    // Both are needed: a friend who has had nothing yet, and a gift left to give. With 3 such
    // friends and 0 gifts left the badge stays dark.
    RedPointSocial::SetStatusForCall(page, hasWhomToGive && gifts.GetCanSendCount() > 0);
}

// Questions

bool PlayerFriends::CheckCanAddFriend(std::uint32_t targetID) const {
    return targetID != OwnId() && !CheckTargetInFriend(targetID) && !CheckTargetInBlack(targetID) &&
           !CheckTargetInSend(targetID);
}

std::uint32_t PlayerFriends::GetSocialVillageIdByPlayerID(eFriendPageType page,
                                                          std::uint32_t targetID) const {
    // Blocked players are answered with 0 before the search, even if their card names a village.
    const MeishiData* player = page == Black ? nullptr : Find(page, targetID);
    return player ? player->PlayerVillageId : 0;
}

std::uint32_t PlayerFriends::GetRandomFriendPlayerID() const {
    Ids hosts;
    for (const MeishiData& player : On(Friend))
        if (player.PlayerVillageId != 0) hosts.push_back(player.PlayerId);
    // The empty case is settled first, so Random::Entry has at least one number to choose from.
    return hosts.empty() ? 0 : Random::Entry(hosts);
}
