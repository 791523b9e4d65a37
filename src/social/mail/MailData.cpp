/*
 * Turns the server's records of a letter into what the player sees. The head has to come first,
 * because the body's text depends on the type it sets; the constructor sees to that. Time left is
 * measured against the server's clock, not the device's.
 */
#include "social/mail/MailData.h"

#include "data/StringReader.h"
#include "session/TimeComponent.h"

using namespace Protocol::Outer::Mail;
using Protocol::eMailAttachType;
using Protocol::eMailType;

namespace {

std::string TextFor(eMailType type, std::int32_t text) {
    return type == eMailType::GM ? "" : StringReader::GetString(text);
}

// Types without a reward of their own become `None`, so the present keeps its place in the list.
eRewardType RewardTypeOf(eMailAttachType type) {
    switch (type) {
        case eMailAttachType::Item:
            return eRewardType::Item;
        case eMailAttachType::Exp:
            return eRewardType::PlayerExp;
        case eMailAttachType::Currency:
            return eRewardType::Currency;
        default:
            return eRewardType::None;
    }
}

}  // namespace

// Leaves words, presents and `_fullDataFlag` alone, so a new head doesn't undo a body that has
// come. It does overwrite what `SetReceived` set.
void MailData::UpdateHeadData(const sPlayerMailHead& mailHead) {
    const sMailHead& head = mailHead.MailHead;
    _mailUID = mailHead.MailId;
    _mailType = head.MailType;
    _titleID = head.PKeyMailTitle;
    _title = TextFor(_mailType, _titleID);
    _isRead = head.IsRead;
    _hasAttach = head.HasAttach;
    _isReceived = head.IsReceived;
    _expiredTime = head.ExpiredTime;
}

void MailData::UpdateBodyData(const sMailBody& mailBody) {
    _content = TextFor(_mailType, mailBody.PKeyMailContent);
    // A body may come again; without this its presents would be added twice.
    _mailAttachs.clear();
    for (const sMailAttach& attach : mailBody.Attach)
        _mailAttachs.emplace_back(RewardTypeOf(attach.Type), static_cast<std::int32_t>(attach.Key),
                                  static_cast<std::int32_t>(attach.Value));
    _fullDataFlag = true;
}

bool MailData::ExpiredTimeOver() const {
    return TimeComponent::GetServerTime() >= _expiredTime;
}

std::string MailData::GetExpiredTime() const {
    constexpr std::int32_t expired = 1900043, timeLeft = 1800023;
    const std::uint64_t now = TimeComponent::GetServerTime();
    // Has to come before the subtraction: the times are unsigned, so 4000 - 5000 would give an
    // enormous time left. A letter has expired at the very millisecond of `_expiredTime`.
    if (now >= _expiredTime) return StringReader::GetString(expired);
    return StringReader::GetString(timeLeft) + StringReader::GetCountDownTimeMilliseconds(_expiredTime - now);
}

std::string MailData::GetSender() const {
    constexpr std::int32_t firstSender = 1811427;  // in the order of the types
    // The type's value is added to the first text: value 0 reads 1811427, value 1 reads 1811428.
    // Types beyond `GM` have no text in this row and get the fixed one.
    if (_mailType > eMailType::GM) return "未知的寄件者";
    return StringReader::GetString(firstSender + static_cast<std::int32_t>(_mailType));
}

std::int32_t MailData::ItemOf(const Reward& present) {
    return present.RewardType == eRewardType::None ? 0 : present.GetRewardId();
}
