/*
 * Fills a ticker page with the two newest lines of its channel that can be shown. It listens to no
 * event: a timer calls `ShowNewest`, which looks the lines up in `PlayerChat` and writes them into
 * the rows if the newest has another id than before. The text of a row follows the kind of
 * message, its name the kind of line.
 */
#include "social/chat/UIChatEnterScrollItem.h"

#include <algorithm>

#include "data/StringReader.h"
#include "engine/core/time/Timers.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "protocol/Constant.h"
#include "social/chat/PlayerChat.h"
#include "social/chat/UIChatEnter.h"

COMPONENT(UIChatEnterMsgItem);
COMPONENT(UIChatEnterScrollItem);

void UIChatEnterMsgItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, ImageVipLv, TxtRoleName, TextVipLv, TextColon, TxtMessage);
}

void UIChatEnterMsgItem::updateMsg(const std::string& roleName, std::uint32_t vipLv, const std::string& txt) {
    for (const Text* text : {TxtRoleName.Get(), TextColon.Get()})
        text->object->SetActive(!roleName.empty());
    TxtRoleName->SetText(roleName);
    // The level's text is set in any case, but its image shows from `ShowVipLeastLevel` upwards.
    ImageVipLv->SetActive(vipLv >= Protocol::Constant::ShowVipLeastLevel);
    TextVipLv->SetText(StringReader::GetVipLevel(vipLv));
    TxtMessage->SetText(txt);
}

void UIChatEnterScrollItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, ChatTab, MessageList, NoNews);
}

void UIChatEnterScrollItem::Shown() {
    constexpr float NEXT_QUEUE_TIME = 0.3f;
    // `WhileShown()` ties the timer to the page being shown. A new line can thus take up to 0.3
    // seconds to appear.
    CallEvery({WhileShown(), [this] { ShowNewest(); }}, NEXT_QUEUE_TIME);
}

void UIChatEnterScrollItem::ShowNewest() {
    if (ChatTab != UIChatEnter::CurPageIndex) return;
    const auto& lines = lastValidChatItemDataArray;
    // The order matters: `GetLastValidMsg` fills the array that `lines` refers to, and one line
    // found is enough for `lines[1]` to be set.
    if (GetLastValidMsg() == 0 || lines[1]->dataID == _lastMsgId) return;
    _lastMsgId = lines[1]->dataID;
    NoNews->SetActive(false);
    // `lines[0]` is null as long as the channel has had a single line to show, so its row is left
    // alone.
    for (std::size_t i = 0; i < std::min(lines.size(), MessageList.size()); ++i)
        if (lines[i]) ShowMessage(*lines[i], *MessageList[i]);
}

/// How many there are, up to two.
int UIChatEnterScrollItem::GetLastValidMsg() {
    const auto& chat = PlayerData::Of<PlayerChat>();
    int found = 0;
    // Walks back from the newest and fills the array from its end: the first hit goes to 1, the
    // second to 0. Validity is asked again, though `Add` did so on arrival, because a request to
    // the guild may have closed since.
    for (std::int32_t i = chat.GetChatChannelMsgCount(ChatTab) - 1; i >= 0 && found < 2; --i)
        if (const auto line = chat.GetChatChannelMsg(ChatTab, i); line->CheckItemDataValid())
            lastValidChatItemDataArray[1 - found++] = line;
    return found;
}

void UIChatEnterScrollItem::ShowMessage(const ChatItemData& infoData, UIChatEnterMsgItem& view) {
    constexpr std::int32_t system = 1810207;
    // A player's line of no known kind is empty, and still the player's.
    const bool isSystem = infoData.type == ChatItemType::SystemTalk;
    const std::string text = GetRealShowMsg(infoData.msgType, infoData.msg);
    if (!text.empty()) view.object->SetActive(true);  // once shown, it stays
    view.updateMsg(isSystem ? StringReader::GetString(system) : std::string(infoData.data().strRoleName),
                   infoData.data().nVIPLevel, text);
}

// Kinds made of parts or ids have no text fit for a row, so a fixed phrase stands for them. Plain
// texts, system lines and numbers that name no kind show `msg` as it is.
std::string UIChatEnterScrollItem::GetRealShowMsg(ChatMsgType type, const std::string& msg) {
    switch (type) {
        case ChatMsgType::Sticker:
            return StringReader::GetString(1810205);
        case ChatMsgType::Coordinate:
            return StringReader::GetString(1811299);
        case ChatMsgType::Help_:
            return StringReader::GetString(1810203);
        case ChatMsgType::Help_Crops:
            return StringReader::GetString(1810973);
        case ChatMsgType::VipInform:
            return StringReader::GetString(1811343);
        default:
            return msg;
    }
}
