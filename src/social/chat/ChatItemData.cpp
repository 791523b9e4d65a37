/*
 * Turns a line of chat into fields to show, and parts into a line to send. A packed line is
 * [Type], a number, [Msg] and the body, in which [Split] ends each part. The constructor unpacks
 * the line, picks type from the kind and the sender, and has ReadParts take the fields out of the
 * body. System lines skip all that and keep their text as it is.
 */
#include "social/chat/ChatItemData.h"

#include <cmath>
#include <utility>
#include <vector>

#include "engine/system/NumberIn.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/guild/GuildHelp.h"

namespace {

constexpr std::string_view typeMark = "[Type]", msgMark = "[Msg]", packSplitMark = "[Split]";

/// These are all that follows: they may hold any of the marks.
bool IsWhole(ChatMsgType type) {
    return type == ChatMsgType::Text || type == ChatMsgType::Sticker;
}

/// 0 for what is no number.
template <class T>
T Number(std::string_view text) {
    // For text of spaces alone both searches find nothing: min keeps remove_prefix within the
    // text, and npos + 1 wraps to 0, which leaves it empty.
    constexpr std::string_view spaces = " \t\r\n\v\f";
    text.remove_prefix(std::min(text.find_first_not_of(spaces), text.size()));
    text = text.substr(0, text.find_last_not_of(spaces) + 1);
    // One plus is dropped, so +5 is 5; +-5 keeps it, or it would be read as -5.
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    return NumberIn<T>(text).value_or(T{});
}

// Cells count from 1 in the text and from 0 here: 12 gives 11. No number, infinity and NaN give
// -1.
float CellOf(std::string_view text) {
    const auto place = Number<float>(text);
    return (std::isfinite(place) ? place : 0) - 1;
}

/// What lies before, between and behind the marks.
std::vector<std::string_view> Split(std::string_view body) {
    // There is at least one piece, even for an empty body, and a mark at the end adds an empty
    // one: a[Split]b[Split] gives a, b and an empty piece.
    std::vector<std::string_view> pieces;
    std::size_t mark;
    while ((mark = body.find(packSplitMark)) != body.npos) {
        pieces.push_back(body.substr(0, mark));
        body.remove_prefix(mark + packSplitMark.size());
    }
    pieces.push_back(body);
    return pieces;
}

}  // namespace

ChatItemData::ChatItemData(const ChatInfo& chatInfo)
    : dataID(static_cast<std::int32_t>(chatInfo.nIndex)), _data(chatInfo) {
    if (_data.nSenderType == SenderType::SYSTEM) {
        type = ChatItemType::SystemTalk;
        msg = _data.strContent;
        return;
    }
    const auto [kind, body] = UnPackChatMsgContent(_data.strContent);
    msgType = kind;
    const bool isMine = _data.nPlayerId == OwnId();
    // The kind is a number out of the line and may be anything; one that fits no branch leaves
    // type at its default.
    if (IsWhole(kind))
        type = isMine ? ChatItemType::MeTalk : ChatItemType::OtherTalk;
    else if (kind == ChatMsgType::VipInform)
        type = ChatItemType::VipInform;
    else if (kind > ChatMsgType::System && kind < ChatMsgType::Max)
        type = isMine ? ChatItemType::MeHelp : ChatItemType::OtherHelp;
    ReadParts(body);
}

/// A line with too few parts has none.
void ChatItemData::ReadParts(std::string_view body) {
    const auto parts = Split(body);
    switch (msgType) {
        case ChatMsgType::Text:
            // The whole body, not parts[0], since the text may hold [Split] itself.
            msg = body;
            break;
        case ChatMsgType::Sticker:
            intValue1 = Number<std::int32_t>(body);
            break;
        case ChatMsgType::Coordinate:
            // Four parts and the empty piece behind the last mark make 5.
            if (parts.size() < 5) break;
            stringValue1 = parts[0];
            intValue1 = Number<std::int32_t>(parts[1]);
            vec2Value = {CellOf(parts[2]), CellOf(parts[3])};
            break;
        case ChatMsgType::Help_:
            if (parts.size() < 3) break;
            msg = parts[0];
            intValue3 = Number<std::int32_t>(parts[1]);
            intValue4 = Number<std::int32_t>(parts[2]);
            break;
        case ChatMsgType::Help_Crops:
            intValue1 = Number<std::int32_t>(parts[0]);
            break;
        default:
            break;
    }
}

bool ChatItemData::CheckItemDataValid() const {
    return msgType != ChatMsgType::Help_Crops ||
           PlayerData::Of<GuildHelp>().CheckHelpDataValid(static_cast<std::uint32_t>(intValue1));
}

void ChatItemData::Reset() {
    select = false;
    boolValue = false;
}

bool ChatItemData::DataEquals(ChatMsgType wanted, std::int32_t id) const {
    // Lines of other kinds don't match, even when wanted is their own kind.
    return msgType == ChatMsgType::Help_Crops && wanted == msgType && intValue1 == id;
}

bool ChatItemData::DataEquals(ChannelType channel, std::int32_t id) const {
    return _data.nChannelType == channel && std::cmp_equal(_data.nIndex, id);
}

std::string ChatItemData::PackChatMsgContent(ChatMsgType type, std::span<const std::string> content) {
    std::string text(typeMark);
    text += std::to_string(static_cast<std::int32_t>(type));
    text += msgMark;
    // No [Split] follows such a line, and content beyond the first element is left out.
    if (IsWhole(type)) return content.empty() ? text : text + content[0];
    for (const std::string& part : content)
        (text += part) += packSplitMark;
    return text;
}

ChatItemData::Content ChatItemData::UnPackChatMsgContent(std::string_view strContent) {
    const std::size_t begin = strContent.find(typeMark), end = strContent.find(msgMark);
    const std::size_t number = begin + typeMark.size();
    // Without both marks in this order, the line is plain text as it stands.
    if (begin == strContent.npos || end == strContent.npos || end < number)
        return {ChatMsgType::Text, strContent};
    // For [Type]5[Msg]42[Split], begin is 0, number 6 and end 7, so the kind is 5 and the body,
    // from 12 on, is 42[Split].
    return {ChatMsgType{Number<std::int32_t>(strContent.substr(number, end - number))},
            strContent.substr(end + msgMark.size())};
}
