#pragma once

#include <cstdint>
#include <string>

/// What a line of the chat holds.
enum class ChatMsgType : std::int32_t {
    System,
    Text,
    Sticker,
    Coordinate,
    Help_,
    Help_Crops,
    VipInform,
    Max
};

/// One line of the chat. There is no chat yet: this is what the bubble over a speaker needs.
class ChatItemData {
public:
    ChatMsgType msgType = ChatMsgType::System;
    std::string msg;
    std::int32_t intValue1 = 0;  // which sticker
};
