#pragma once

#include <cstdint>
#include <vector>

#include "protocol/records/social/FriendshipRecords.h"

/// Energy that friends give each other, so often a day: `PlayerData::Of<ActionPtGifts>()`. Only the server
/// begins a new day. Event: `OnUpdateActionPtInfo`.
class ActionPtGifts {
public:
    static constexpr int aDay = 5;

    void initActionPtInfo() { *this = {}; }
    void SetActionPtInfo(const Protocol::Outer::Friendship::A_ActionPtGiftInfo_Result& serverData);
    void AddSentGift(std::uint32_t targetPlayerID);
    /// False when that friend's gift wasn't waiting.
    bool RemoveTakeGiftData(std::uint32_t targetPlayerID);
    void RemoveTakeGiftAndUpdateUI(std::uint32_t targetPlayerID);

    int GetCanSendCount() const { return aDay - static_cast<int>(_sentGifts.size()); }
    /// That friend's gift waits to be taken.
    bool CheckHasSentPtForMe(std::uint32_t friendID) const;
    /// The player has given that friend one today.
    bool CheckSentPtToFriend(std::uint32_t friendID) const;

    std::int32_t TodayReceiveTimes = 0;

private:
    std::vector<std::uint32_t> _takeGifts, _sentGifts;  // friends
};
