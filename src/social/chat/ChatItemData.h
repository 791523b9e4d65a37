#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/math/Vector.h"
#include "protocol/records/social/ChatRecords.h"

/// What a line says.
enum class ChatMsgType : std::int32_t {
    System,
    Text,        // the text
    Sticker,     // its id
    Coordinate,  // name, number of the big map, column, row
    Help_,       // text, count done, count needed
    Help_Crops,  // id of a request to the guild
    VipInform,   // the sender has another VIP level
    Max
};

/// How the chat window shows a line: whose it is, and whether it has a button.
enum class ChatItemType : std::int32_t { MeTalk, MeHelp, OtherTalk, OtherHelp, SystemTalk, VipInform, Max };

/// One line of the chat, and what it says. The text of a message tells its kind; the parts that follow end
/// with a mark each, but for a text or a sticker, which is all that follows:
///
///     [Type]1[Msg]Good morning!
///     [Type]3[Msg]Port[Split]3[Split]41[Split]7[Split]
///
/// Any other text says just what it says. Texts are other people's: show them plainly (`"rich": false`).
class ChatItemData {
public:
    using ChatInfo = Protocol::Outer::Chat::ChatInfo;

    explicit ChatItemData(const ChatInfo& chatInfo);

    std::int32_t dataID;
    ChatItemType type = ChatItemType::MeTalk;
    ChatMsgType msgType = ChatMsgType::System;
    std::string msg;  // what is shown of a text, a help order or the system's line

    std::string stringValue1;    // name of the place
    std::int32_t intValue1 = 0;  // sticker, big map, or request to the guild
    std::int32_t intValue3 = 0;  // done of a help order
    std::int32_t intValue4 = 0;  // needed
    Vector2 vec2Value{0, 0};     // cell of the place, from 0

    // Marks of the chat window
    bool select = false;
    bool boolValue = false;  // it has been translated

    /// As the server sent it.
    const ChatInfo& data() const { return _data; }
    /// False for a request to the guild that is no longer open: it isn't shown then.
    bool CheckItemDataValid() const;
    /// The chat window is emptied.
    void Reset();

    /// Whether it tells of that request to the guild.
    bool DataEquals(ChatMsgType msgType, std::int32_t id) const;
    bool DataEquals(ChannelType channel, std::int32_t id) const;

    // The text of a message

    static std::string PackChatMsgContent(ChatMsgType type, std::span<const std::string> content);
    struct Content {
        ChatMsgType type;  // may be a number that names none
        std::string_view realMsg;
    };
    static Content UnPackChatMsgContent(std::string_view strContent);

private:
    void ReadParts(std::string_view body);

    ChatInfo _data;
};
