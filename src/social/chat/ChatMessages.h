#pragma once

#include <cstdint>
#include <string>

#include "protocol/records/social/ChatRecords.h"

namespace ZORProtocol {

/// The text comes from `ChatItemData::PackChatMsgContent`. The line is in the chat once the server sends it
/// back.
void Chat_Q_SendChat(ChannelType channelType, const std::string& content, SenderType senderType);
/// Asks for so many lines that are older than those here.
void Chat_Q_GetChatRecord(ChannelType channelType, std::uint32_t count);
void Chat_Q_ChangeLanguage(std::uint32_t language);

}  // namespace ZORProtocol
