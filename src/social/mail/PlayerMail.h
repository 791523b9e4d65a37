#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <vector>

#include "player/PlayerData.h"
#include "protocol/enums/SocialEnums.h"
#include "social/mail/MailData.h"

/// The player's mailbox: `Letters()`. Letters that have expired stay in it, out of sight,
/// until they are deleted. Any change may move the letters: keep their ids.
class PlayerMail {
public:
    // What the server says

    /// All letters, in place of those before.
    void SettingMultMailHead(const std::vector<Protocol::Outer::Mail::sPlayerMailHead>& mailHeads);
    /// One that is there already stays as it is.
    void AddNewMailHeadData(const Protocol::Outer::Mail::sPlayerMailHead& mailHead);
    void UpdateMailBodyDatas(const Protocol::Outer::Mail::sPlayerMailBody& mailBody);
    void UpdateMailGetRewardStatus(std::uint64_t MailID);
    void DeleteMail(std::uint64_t MailID);

    // What the player sees and does

    /// Those that have not expired, the oldest first.
    std::vector<const MailData*> GetAllMail() const;
    const std::vector<MailData>& Mails() const { return _mails; }
    /// Null when there is none.
    const MailData* GetMail(std::uint64_t MailID) const;
    void UpdateMailReadStatus(std::uint64_t MailID);
    /// Which letters' presents can be taken at once. False when one didn't fit: those before it do.
    bool GetOneClickMailAttachs(std::vector<std::uint64_t>& mailAttachs) const;
    /// The same question for one letter alone.
    static bool checkAttachCanGet(const MailData& mail);

    // Requests are about so many letters at most: more take several, whose answers belong together

    void MultiMailBatchProcess(std::span<const std::uint64_t> mailList, MailProsessType processType);
    /// An answer of that kind has come. Gives how many are still awaited; below 0 nobody has asked.
    std::int32_t ReduceSendCount(MailProsessType processType);
    std::int32_t GetSendProtocolCount(MailProsessType processType) { return SendProtocolCount(processType); }
    /// Those whose presents the player has got with the answers so far.
    std::vector<std::uint64_t> tempReceiveMailList;

    // The badge: something unread, or not taken

    static bool ShowRedPoint(const MailData& mailData);
    void UpdateRedPointStatus() const;

private:
    MailData* Find(std::uint64_t MailID);
    std::int32_t& SendProtocolCount(MailProsessType processType);

    std::vector<MailData> _mails;  // in the order of their coming
    std::array<std::int32_t, 4> _sendProtocolCount{};
    std::array<double, 4> _lapse{};  // game time from which on their answers won't come any more
    std::uint32_t _connection = 0;   // on which they were asked for
};

inline PlayerMail& Letters() {
    return PlayerData::Of<PlayerMail>();
}
