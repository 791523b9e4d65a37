#pragma once

#include "native/Packed.h"
#include "protocol/Constant.h"
#include "protocol/ErrorId.h"
#include "protocol/enums/SocialEnums.h"

// The chat's messages.

/// Who speaks, and whether the banner shows it too.
enum class SenderType : std::int32_t { PERSONAL, PERSONAL_BROADCAST, SYSTEM, SYSTEM_BROADCAST };

namespace Protocol::Outer::Chat {

/// One line, with what is to be known of its sender.
struct ChatInfo {
    ChannelType nChannelType{};
    SenderType nSenderType{};
    std::uint64_t nChannelId = 0;
    std::uint32_t nPlayerId = 0;
    FixedText<25> strGuildName;
    FixedText<33> strRoleName;
    std::uint32_t nLevel = 0;
    std::uint32_t nVIPLevel = 0;
    std::uint64_t nGuildId = 0;
    std::uint64_t nThatTime = 0;                  // server time in milliseconds
    FixedText<Constant::cChatLength> strContent;  // what it says: `ChatItemData` reads it
    std::uint32_t nIndex = 0;                     // no other line has it
    std::uint32_t VilliageId = 0;                 // the sender's; 0 without one
    std::int32_t PKeyProfile = 0;                 // picture: a row of `ProfileList`; 0 shows the first
    std::uint64_t juxId = 0;                      // the sender's account
};
static_assert(PackedSize<ChatInfo> == 379);

struct Q_SendChat {
    ChannelType nChannelType{};
    FixedText<Constant::cChatLength> strContent;
    SenderType nSenderType{};
};
static_assert(PackedSize<Q_SendChat> == 265);

struct Q_GetChatRecord {
    ChannelType nChannelType{};
    std::uint32_t nCount = 0;  // older lines
};
static_assert(PackedSize<Q_GetChatRecord> == 8);

/// Older lines, the newest first. An answer may take several of these.
struct N_SendChatRecordInfo {
    std::array<ChatInfo, Constant::SendChatInfoRecordCount> chatInfoArray;
    std::uint32_t nSendCount = 0;
    std::uint32_t nTag = 0;  // 1: the answer ends here
};
static_assert(PackedSize<N_SendChatRecordInfo> == 766);

/// A line wasn't said.
struct A_SendChatError {
    eErrorId nResult{};
};
static_assert(PackedSize<A_SendChatError> == 4);

struct Q_ChangeLanguage {
    std::uint32_t nLanguage = 0;
};
static_assert(PackedSize<Q_ChangeLanguage> == 4);

struct A_OperateBan {
    std::uint32_t nOperateType = 0;  // 1: may no longer write; else may again
    std::uint32_t nPlayerId = 0;
};
static_assert(PackedSize<A_OperateBan> == 8);

}  // namespace Protocol::Outer::Chat
