#pragma once

#include "native/Packed.h"
#include "protocol/Constant.h"
#include "protocol/ErrorId.h"

// Letters: what lies in the mailbox is their heads; the words and presents come when they are asked for.

namespace Protocol {

enum class eMailType : std::uint8_t { System, GameEvent, Announcement, GM };
enum class eMailAttachType : std::uint8_t { None, Item, Exp, Currency };

}  // namespace Protocol

namespace Protocol::Outer::Mail {

struct sMailAttach {
    eMailAttachType Type{};
    std::uint32_t Key = 0;  // of the item, or the currency
    std::uint32_t Value = 0;
};
static_assert(PackedSize<sMailAttach> == 9);

struct sMailHead {
    std::int32_t PKeyMailTitle = 0;  // a text; of the web service for `GM`
    eMailType MailType{};
    std::uint64_t ExpiredTime = 0;  // server time in milliseconds
    Bool8 IsRead;
    Bool8 HasAttach;
    Bool8 IsReceived;
};
static_assert(PackedSize<sMailHead> == 16);

struct sMailBody {
    std::uint64_t SentTime = 0;        // milliseconds
    std::int32_t PKeyMailContent = 0;  // a text; unused for `GM`
    std::array<sMailAttach, Constant::cMaxMailAttachCount> Attach{};
};
static_assert(PackedSize<sMailBody> == 48);

struct sPlayerMailHead {
    std::uint32_t PlayerId = 0;
    std::uint64_t MailId = 0;
    sMailHead MailHead;
};
static_assert(PackedSize<sPlayerMailHead> == 28);

struct sPlayerMailBody {
    std::uint32_t PlayerId = 0;
    std::uint64_t MailId = 0;
    sMailBody MailBody;
};
static_assert(PackedSize<sPlayerMailBody> == 60);

/// A whole letter, as the servers keep it.
struct sPublicMail {
    std::uint64_t Serial = 0;
    sMailHead MailHead;
    sMailBody MailBody;
};
static_assert(PackedSize<sPublicMail> == 72);

/// Which mails a request is about; the rest are 0.
struct MailUIDArray {
    std::array<std::uint64_t, Constant::cMaxProcessMailCount> MailUIDs{};
};
static_assert(PackedSize<MailUIDArray> == 400);

/// Parts of a list, from the game library
struct A_AllMailHead_Result {
    NArray MailHeads;  // `sPlayerMailHead`
    std::int32_t Finish = 0;
};
static_assert(PackedSize<A_AllMailHead_Result> == 20);
struct A_GetMailBody_Result {
    eErrorId ErrorId{};
    NArray MailBodys;         // `sPlayerMailBody`
    std::int32_t Finish = 0;  // 1 once a request
};
static_assert(PackedSize<A_GetMailBody_Result> == 24);

/// How it went with each mail that was to be deleted, or emptied.
struct A_MultiMail_Result {
    std::array<std::uint64_t, Constant::cMaxProcessMailCount> MailIDs{};
    std::array<eErrorId, Constant::cMaxProcessMailCount> ErrorIds{};
};
static_assert(PackedSize<A_MultiMail_Result> == 600);

}  // namespace Protocol::Outer::Mail
