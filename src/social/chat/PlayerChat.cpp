/*
 * Keeps the lines of each channel in a deque, oldest first, and raises events when they change.
 * Channel numbers are indexes into `cacheMsgCount` and the deques alike; readers go through
 * `LinesOf`, which turns a number out of range into null. New lines may also light a badge, which
 * clearing the channel puts out.
 */
#include "social/chat/PlayerChat.h"

#include "engine/core/Log.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "ui/badges/RedPointKinds.h"

PLAYER_PART(PlayerChat);

void PlayerChat::AddChatMsg(std::int32_t channel, ChatItemData itemData, bool isNew) {
    // The cast lets one comparison catch negative numbers too: -1 becomes 4294967295.
    if (static_cast<std::uint32_t>(channel) >= cacheMsgCount.size())
        return Log::Error("Add ChatMsg get wrong channelType! channelType is:{}", channel);
    auto& lines = _channelChatItemDataDic[channel];
    const bool isFull = lines.size() >= cacheMsgCount[channel];
    // A line of the past is older than all that are kept, so a full channel has no place for it.
    // With 200 of 200 lines, a new one removes the front and the count stays 200.
    if (isFull && !isNew) return;
    if (isFull) lines.pop_front();
    const auto line = std::make_shared<ChatItemData>(std::move(itemData));
    isNew ? lines.push_back(line) : lines.push_front(line);

    // Listeners get a bare pointer. The local `line` keeps the object alive until the end of the
    // method, even if a listener clears the channel.
    ZOREvent::Raise(OnAddChatMsg{ChannelType{channel}, line.get(), isNew});
    if (!isNew) return;
    const ChatItemData::ChatInfo& info = line->data();
    if (info.nSenderType == SenderType::PERSONAL_BROADCAST ||
        info.nSenderType == SenderType::SYSTEM_BROADCAST)
        ZOREvent::Raise(OnAddBroadcast{line.get()});
    if (info.nChannelType == ChannelType::Guild || info.nChannelType == ChannelType::Villiage)
        SetNewMsgRedPoint(info.nChannelType);
}

const std::deque<PlayerChat::Line>* PlayerChat::LinesOf(ChannelType type) const {
    const auto channel = static_cast<std::size_t>(type);
    return channel < cacheMsgCount.size() ? &_channelChatItemDataDic[channel] : nullptr;
}

std::int32_t PlayerChat::GetChatChannelMsgCount(ChannelType type) const {
    const auto* lines = LinesOf(type);
    return lines ? static_cast<std::int32_t>(lines->size()) : 0;
}

PlayerChat::Line PlayerChat::GetChatChannelMsg(ChannelType type, std::int32_t idx) const {
    // An unknown channel counts 0 lines, so the range check fails before the null of `LinesOf`
    // could be dereferenced.
    return idx >= 0 && idx < GetChatChannelMsgCount(type) ? (*LinesOf(type))[idx] : nullptr;
}

// The lines go first, so listeners of the event already find the channel empty.
void PlayerChat::ClearChannelChatMsg(ChannelType type) {
    if (LinesOf(type)) _channelChatItemDataDic[static_cast<std::size_t>(type)].clear();
    RedPointChatItem::SetStatusForCall(type, false);
    ZOREvent::Raise(OnClearChatChannelMsg{type});
}

void PlayerChat::SetNewMsgRedPoint(ChannelType channel) const {
    // While no channel is looked at, the optional is empty and equals none, so the badge is lit.
    if (LookedAt == channel) return;
    RedPointChatTab::Get(channel)->AddRefRedPoint(static_cast<std::int32_t>(channel),
                                                  RedPointChatItem::Get(channel));
    RedPointChatItem::SetStatusForCall(channel, true);
}

void PlayerChat::SetForbiddenWords(bool value) {
    if (value == _forbiddenWords) return;
    _forbiddenWords = value;
    // The event carries no value: listeners read `ForbiddenWords()`, so the field is set before.
    ZOREvent::Raise(OnSetForbiddenWords{});
}
