#pragma once

#include <cstdint>

#include "social/SocialEnums.h"

/// What is written in the chat: `PlayerData::Of<PlayerChat>()`. No messages are kept yet.
class PlayerChat {
public:
    /// The village whose messages the village's channel has; -1: none.
    std::int64_t LastVillageChannelId = -1;

    void ClearChannelChatMsg(ChannelType type);
};
