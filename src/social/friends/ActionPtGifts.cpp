/*
 * Keeps two lists of friends: those whose gift waits, and those who were given one today. The
 * server's answer replaces both, and single gifts change them in between. Changes are passed on to
 * the friend list's order, the red point or an event, as each case needs.
 */
#include "social/friends/ActionPtGifts.h"

#include <algorithm>

#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "social/friends/PlayerFriends.h"

PLAYER_PART(ActionPtGifts);

static bool Has(const std::vector<std::uint32_t>& list, std::uint32_t player) {
    return std::ranges::find(list, player) != list.end();
}

void ActionPtGifts::SetActionPtInfo(
    const Protocol::Outer::Friendship::A_ActionPtGiftInfo_Result& serverData) {
    // Id 0 marks an empty place in the server's lists. It must not get in, since `GetCanSendCount`
    // counts entries.
    const auto isFilled = [](std::uint32_t player) { return player != 0; };
    TodayReceiveTimes = serverData.DefGiftTimes;
    _takeGifts.clear();
    _sentGifts.clear();
    std::ranges::copy_if(serverData.ReceiveGift, std::back_inserter(_takeGifts), isFilled);
    std::ranges::copy_if(serverData.TodayAtk, std::back_inserter(_sentGifts), isFilled);
    if (!_takeGifts.empty()) Friends().SortFriend();
    ZOREvent::Raise(OnUpdateActionPtInfo{true});
    Friends().UpdateSocialPageRedPoint(eFriendPageType::Friend);
}

void ActionPtGifts::AddSentGift(std::uint32_t targetPlayerID) {
    // A friend counts once, or the gifts left would be too few: with two friends in the list, 5 -
    // 2 = 3 remain.
    if (CheckSentPtToFriend(targetPlayerID)) return;
    _sentGifts.push_back(targetPlayerID);
    ZOREvent::Raise(OnUpdateActionPtInfo{true});
    Friends().UpdateSocialPageRedPoint(eFriendPageType::Friend);
}

bool ActionPtGifts::RemoveTakeGiftData(std::uint32_t targetPlayerID) {
    const auto found = std::ranges::find(_takeGifts, targetPlayerID);
    if (found == _takeGifts.end()) return false;
    _takeGifts.erase(found);
    Friends().SortFriend();
    return true;
}

void ActionPtGifts::RemoveTakeGiftAndUpdateUI(std::uint32_t targetPlayerID) {
    // No event when nothing was waiting. `RemoveTakeGiftData` itself raises none, so other callers
    // announce the change in their own way.
    if (RemoveTakeGiftData(targetPlayerID)) ZOREvent::Raise(OnUpdateActionPtInfo{false});
}

bool ActionPtGifts::CheckHasSentPtForMe(std::uint32_t friendID) const {
    return Has(_takeGifts, friendID);
}
bool ActionPtGifts::CheckSentPtToFriend(std::uint32_t friendID) const {
    return Has(_sentGifts, friendID);
}
