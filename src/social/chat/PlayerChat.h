#pragma once

#include <array>
#include <deque>
#include <memory>
#include <optional>

#include "social/chat/ChatItemData.h"

/// What is written in the chat: `PlayerData::Of<PlayerChat>()`. Changes are told by `OnAddChatMsg`,
/// `OnAddBroadcast` and `OnClearChatChannelMsg`.
class PlayerChat {
public:
    using Line = std::shared_ptr<ChatItemData>;

    /// The most lines that are kept, by channel.
    static constexpr std::array<std::size_t, 4> cacheMsgCount{1000, 1000, 1000, 200};

    /// A new line comes last and pushes out the oldest. One of the past comes first, if there is room.
    void AddChatMsg(std::int32_t channel, ChatItemData itemData, bool isNew);
    std::int32_t GetChatChannelMsgCount(ChannelType type) const;
    /// The oldest is number 0. None beyond the ends.
    Line GetChatChannelMsg(ChannelType type, std::int32_t idx) const;
    void ClearChannelChatMsg(ChannelType type);

    /// The channel that the player is looking at: the chat's window says so.
    std::optional<ChannelType> LookedAt;
    /// Lights the channel's badge, unless the player is looking at it.
    void SetNewMsgRedPoint(ChannelType channel) const;

    /// The player is banned from writing. `OnSetForbiddenWords` tells of a change.
    bool ForbiddenWords() const { return _forbiddenWords; }
    void SetForbiddenWords(bool value);

    /// By channel: older lines are still coming, so no more may be asked for.
    std::array<bool, cacheMsgCount.size()> InStateRequestHistroy{};

    /// The village whose messages the village's channel has; -1: none.
    std::int64_t LastVillageChannelId = -1;

private:
    /// Null for a channel that has no lines of its own.
    const std::deque<Line>* LinesOf(ChannelType type) const;

    std::array<std::deque<Line>, cacheMsgCount.size()> _channelChatItemDataDic;
    bool _forbiddenWords = false;
};
