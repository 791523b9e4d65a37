#pragma once

#include <string>
#include <vector>

#include "data/resources/Reward.h"
#include "protocol/records/social/MailRecords.h"

/// A letter as the player sees it. Its head is there from the beginning, words and presents come once it is
/// opened.
struct MailData {
    explicit MailData(const Protocol::Outer::Mail::sPlayerMailHead& mailHead) { UpdateHeadData(mailHead); }

    void UpdateHeadData(const Protocol::Outer::Mail::sPlayerMailHead& mailHead);
    void UpdateBodyData(const Protocol::Outer::Mail::sMailBody& mailBody);
    void SetReceived() { _isReceived = true; }

    bool ExpiredTimeOver() const;
    /// How long it can still be read, in words.
    std::string GetExpiredTime() const;
    std::string GetSender() const;

    /// Presents wait in it, whether there is still time or not.
    bool HasPresents() const { return _hasAttach && !_isReceived; }
    bool CanReceive() const { return HasPresents() && !ExpiredTimeOver(); }
    /// The item that stands for a present; 0 for an empty place.
    static std::int32_t ItemOf(const Reward& present);

    std::uint64_t _mailUID = 0;
    Protocol::eMailType _mailType{};
    std::int32_t _titleID = 0;
    std::string _title, _content;  // empty for `GM`, whose texts the web service has
    bool _isRead = false;
    bool _hasAttach = false;
    bool _isReceived = false;
    std::uint64_t _expiredTime = 0;    // server time in milliseconds
    bool _fullDataFlag = false;        // words and presents have come
    std::vector<Reward> _mailAttachs;  // four by then, also the empty ones
};
