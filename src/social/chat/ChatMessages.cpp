/*
 * Sends the player's chat requests and turns the server's answers into changes of `PlayerChat`. A
 * fresh line and a batch of past ones both end in `Add`, which parses the record and stores it if
 * it can still be shown. A lost connection and a new game both empty the lists, because past lines
 * are put in front of those already there and would otherwise land before lines of the old
 * connection.
 */
#include "social/chat/ChatMessages.h"

#include "engine/core/Log.h"
#include "events/GuildEvents.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "player/PlayerData.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"
#include "social/chat/PlayerChat.h"

using namespace Protocol::Outer::Chat;

void ZORProtocol::Chat_Q_SendChat(ChannelType channelType, const std::string& content,
                                  SenderType senderType) {
    Send(ePacketId::Q_SendChat, Q_SendChat{channelType, content, senderType});
}

void ZORProtocol::Chat_Q_GetChatRecord(ChannelType channelType, std::uint32_t count) {
    Log::Info("Chat_Q_GetChatRecord channelType:{},count:{}", static_cast<std::uint32_t>(channelType), count);
    Send(ePacketId::Q_GetChatRecord, Q_GetChatRecord{channelType, count});
}

void ZORProtocol::Chat_Q_ChangeLanguage(std::uint32_t language) {
    Log::Info("Chat_Q_ChangeLanguage language is:{}", language);
    Send(ePacketId::Q_ChangeLanguage, Q_ChangeLanguage{language});
}

namespace {

PlayerChat& Chat() {
    return PlayerData::Of<PlayerChat>();
}

// A channel number out of range isn't checked here: `AddChatMsg` logs it and drops the line.
void Add(const ChatInfo& info, bool isNew) {
    ChatItemData line(info);
    if (line.CheckItemDataValid())
        Chat().AddChatMsg(static_cast<std::int32_t>(info.nChannelType), std::move(line), isNew);
}

void Chat_N_SendChat(const ChatInfo& info) {
    Add(info, true);
}

void Chat_N_SendChatRecordInfo(const N_SendChatRecordInfo& past) {
    auto& isComing = Chat().InStateRequestHistroy;
    // The smaller of the count and the array's size ends the loop: a count of 5 with 3 records
    // reads 3. Past lines go to the front one by one, so a batch of 9, 8, 7 is kept as 7, 8, 9.
    for (std::uint32_t i = 0; i < past.nSendCount && i < past.chatInfoArray.size(); ++i) {
        const ChatInfo& info = past.chatInfoArray[i];
        const auto channel = static_cast<std::size_t>(info.nChannelType);
        if (channel < isComing.size()) isComing[channel] = past.nTag != 1;
        Add(info, false);
    }
}

// `Chat_Q_SendChat` stores nothing, so a refused text leaves no line to take back.
void Chat_A_SendChatError(const A_SendChatError& error) {
    SysPluginNet::CheckSuccess(error.nResult);
}

void Chat_A_OperateBan(const A_OperateBan& answer) {
    Chat().SetForbiddenWords(answer.nOperateType == 1);
}

const RegProtocol handlers[] = {
    {ePacketId::N_SendChat, &Chat_N_SendChat},
    {ePacketId::N_SendChatRecordInfo, &Chat_N_SendChatRecordInfo},
    {ePacketId::A_SendChatError, &Chat_A_SendChatError},
    {ePacketId::A_OperateBan, &Chat_A_OperateBan},
};

/// What was on its way never comes. The next connection begins with what was said last.
void ForgetAll() {
    // A flag left true would keep the channel waiting for an answer to the old connection.
    Chat().InStateRequestHistroy = {};
    for (const ChannelType channel :
         {ChannelType::World, ChannelType::Language, ChannelType::Guild, ChannelType::Villiage})
        Chat().ClearChannelChatMsg(channel);
}

void HandleConnectionLost(const OnConnectionLost&) {
    ForgetAll();
}
/// Also when the client closed the last connection itself.
void HandleReadyGame(const OnReadyGame&) {
    ForgetAll();
}

/// What its members said isn't for the player any longer.
void HandleGuildGone(const OnGuildGone&) {
    Chat().ClearChannelChatMsg(ChannelType::Guild);
}

const RegEvent listeners[] = {&HandleConnectionLost, &HandleReadyGame, &HandleGuildGone};

}  // namespace
