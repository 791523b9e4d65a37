/*
 * Keeps the player's letters in one vector, answers questions about them and counts the server
 * answers still awaited. A letter comes first as a head and gets its words and presents later
 * through UpdateMailBodyDatas, so a body without a head is only logged. Requests go out in batches
 * through MultiMailBatchProcess, and ReduceSendCount takes one off the count, which lets a caller
 * tell the last answer. The badge is worked out from the letters themselves; since expiry brings
 * no message, it is looked at again on each OnHour and whenever GetAllMail leaves letters out.
 */
#include "social/mail/PlayerMail.h"

#include <algorithm>
#include <utility>

#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "player/items/ItemRoom.h"
#include "protocol/Constant.h"
#include "session/MessageTable.h"
#include "session/TimeComponent.h"
#include "social/mail/GmMailTexts.h"
#include "social/mail/MailRequests.h"
#include "ui/badges/RedPointKinds.h"

PLAYER_PART(PlayerMail);

using namespace Protocol::Outer::Mail;
using Protocol::Constant::cMaxProcessMailCount;

// The store

MailData* PlayerMail::Find(std::uint64_t MailID) {
    const auto found = std::ranges::find(_mails, MailID, &MailData::_mailUID);
    return found == _mails.end() ? nullptr : &*found;
}

const MailData* PlayerMail::GetMail(std::uint64_t MailID) const {
    return const_cast<PlayerMail*>(this)->Find(MailID);
}

void PlayerMail::SettingMultMailHead(const std::vector<sPlayerMailHead>& mailHeads) {
    _mails.clear();
    // The first head of an id stays and a repeated one is dropped, because Find would only ever
    // reach the first.
    for (const sPlayerMailHead& head : mailHeads)
        if (!Find(head.MailId)) _mails.emplace_back(head);
    UpdateRedPointStatus();
    ZOREvent::Raise(OnUpdateMail{UpdateMailType::NewMail});
}

void PlayerMail::AddNewMailHeadData(const sPlayerMailHead& mailHead) {
    if (Find(mailHead.MailId)) return;
    _mails.emplace_back(mailHead);
    UpdateRedPointStatus();
    const sMailHead& head = mailHead.MailHead;
    if (head.MailType == Protocol::eMailType::GM)
        PlayerData::Of<GmMailTexts>().updateGmMailTextByTextID(head.PKeyMailTitle);
}

void PlayerMail::UpdateMailBodyDatas(const sPlayerMailBody& mailBody) {
    if (MailData* mail = Find(mailBody.MailId)) return mail->UpdateBodyData(mailBody.MailBody);
    Log::Error("this mail has not Head Data Mail ID : {}", mailBody.MailId);
}

void PlayerMail::UpdateMailReadStatus(std::uint64_t MailID) {
    if (MailData* mail = Find(MailID)) mail->_isRead = true;
}

void PlayerMail::UpdateMailGetRewardStatus(std::uint64_t MailID) {
    if (MailData* mail = Find(MailID)) mail->SetReceived();
}

void PlayerMail::DeleteMail(std::uint64_t MailID) {
    std::erase_if(_mails, [=](const MailData& mail) { return mail._mailUID == MailID; });
}

std::vector<const MailData*> PlayerMail::GetAllMail() const {
    std::vector<const MailData*> mails;
    for (const MailData& mail : _mails)
        if (!mail.ExpiredTimeOver()) mails.push_back(&mail);
    // Fewer than are kept means that some have expired, which may put out the badge.
    if (mails.size() < _mails.size()) UpdateRedPointStatus();
    return mails;
}

// Room for the presents

bool PlayerMail::GetOneClickMailAttachs(std::vector<std::uint64_t>& mailAttachs) const {
    // Presents add up over the letters, because each may fit alone but not together. If the first
    // fits and the second doesn't, the list holds the first, the answer is false and a third isn't
    // tried. Letters whose presents aren't known yet are passed over.
    mailAttachs.clear();
    std::vector<Reward> presents;  // of all letters so far
    for (const MailData& mail : _mails) {
        if (!mail.CanReceive() || !mail._fullDataFlag) continue;
        presents.insert(presents.end(), mail._mailAttachs.begin(), mail._mailAttachs.end());
        if (!ItemRoom::CheckStorageSizeEnought(presents, false)) return false;
        mailAttachs.push_back(mail._mailUID);
    }
    return true;
}

bool PlayerMail::checkAttachCanGet(const MailData& mail) {
    return ItemRoom::CheckStorageSizeEnought(mail._mailAttachs, false);
}

// Requests

void PlayerMail::MultiMailBatchProcess(std::span<const std::uint64_t> mailList, MailProsessType processType) {
    // The order has to follow MailProsessType, whose value is the index.
    constexpr bool (*requests[])(std::span<const std::uint64_t>) = {
        &ZORProtocol::Request_Q_GetMailBody, &ZORProtocol::Request_Q_DeleteMail,
        &ZORProtocol::Request_Q_ReadMail, &ZORProtocol::Request_Q_ReceiveMailAttach};
    constexpr double patience = 9;  // as long as the same isn't sent again
    std::int32_t& awaited = SendProtocolCount(processType);
    double& lapse = _lapse[static_cast<std::size_t>(processType)];
    // Overdue answers are written off, or a lost one would hold up the count for the requests that
    // follow.
    if (lapse < Clock::Now()) awaited = 0;
    // A new round of taking starts with an empty list; while answers are still out, it keeps what
    // they have brought.
    if (processType == MailProsessType::ReceiveMailAttach && awaited == 0) tempReceiveMailList.clear();
    while (!mailList.empty()) {
        const auto batch = mailList.first(std::min<std::size_t>(mailList.size(), cMaxProcessMailCount));
        // With a limit of 50, 120 letters go out as 50, 50 and 20 and add 3 to the count if each
        // request returns true. One that returns false gets no answer of its own, so counting it
        // would leave the count too high.
        if (requests[static_cast<std::size_t>(processType)](batch)) {
            ++awaited;
            lapse = Clock::Now() + patience;
        }
        mailList = mailList.subspan(batch.size());
    }
}

std::int32_t PlayerMail::ReduceSendCount(MailProsessType processType) {
    std::int32_t& awaited = SendProtocolCount(processType);
    return awaited == 0 ? -1 : --awaited;
}

/// Answers to requests of an earlier connection won't come any more.
std::int32_t& PlayerMail::SendProtocolCount(MailProsessType processType) {
    // The new connection is stored in the same step as the comparison, so the counts are cleared
    // once per change.
    if (std::exchange(_connection, MessageTable::Connection()) != MessageTable::Connection())
        _sendProtocolCount = {};
    return _sendProtocolCount[static_cast<std::size_t>(processType)];
}

// The badge

bool PlayerMail::ShowRedPoint(const MailData& mailData) {
    return !mailData.ExpiredTimeOver() && (!mailData._isRead || mailData.HasPresents());
}

void PlayerMail::UpdateRedPointStatus() const {
    RedPointDrawerSub::SetStatusForCall(DrawerSubType::Mail, std::ranges::any_of(_mails, &ShowRedPoint));
}

/// Letters expire without a word from the server.
static const RegEvent newHour(+[](const OnHour&) { Letters().UpdateRedPointStatus(); });
