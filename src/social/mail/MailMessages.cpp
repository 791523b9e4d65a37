// Letters: what is asked of the server, and what it says.

#include <algorithm>

#include "engine/core/Log.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "protocol/PacketIds.h"
#include "protocol/records/social/MailRecords.h"
#include "session/MessageTable.h"
#include "session/SendOnce.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"
#include "social/mail/GmMailTexts.h"
#include "social/mail/MailRequests.h"
#include "social/mail/PlayerMail.h"
#include "ui/dialog/UIPromptMessage.h"

using namespace Protocol::Outer;
using namespace Protocol::Outer::Mail;
using Protocol::eErrorId;

// Requests

static MailUIDArray Packed(std::span<const std::uint64_t> mailUIDList) {
    // Takes no more letters than the packet has places for; those beyond are left out, so a longer
    // list needs several requests. The smaller of the two sizes is used because `first` must not
    // reach past the end of the list.
    MailUIDArray mails;
    std::ranges::copy(mailUIDList.first(std::min(mailUIDList.size(), mails.MailUIDs.size())),
                      mails.MailUIDs.begin());
    return mails;
}

void ZORProtocol::Q_MailHead() {
    Log::Info("Q_MailHead");
    Send(Information::ePacketId::Q_MailHead);
}
// Gives true in any case, while deleting and receiving hand on what `SendOnce` says.
bool ZORProtocol::Request_Q_GetMailBody(std::span<const std::uint64_t> mailUIDList) {
    Send(Mail::ePacketId::Q_GetMailBody, Packed(mailUIDList));
    return true;
}
bool ZORProtocol::Request_Q_DeleteMail(std::span<const std::uint64_t> mailUIDList) {
    return SendOnce(Mail::ePacketId::Q_DeleteMail, Packed(mailUIDList));
}
// The packet is sent although the result is false.
bool ZORProtocol::Request_Q_ReadMail(std::span<const std::uint64_t> mailUIDList) {
    Send(Mail::ePacketId::Q_ReadMail, Packed(mailUIDList));
    return false;
}
bool ZORProtocol::Request_Q_ReceiveMailAttach(std::span<const std::uint64_t> mailUIDList) {
    return SendOnce(Mail::ePacketId::Q_ReceiveMailAttach, Packed(mailUIDList));
}

// Answers and notices

namespace {

/// The letters themselves came before it, to the `MailNativeManager`.
void A_MailHead(eErrorId result) {
    Log::Info("A_MailHead");
    // The texts can only be asked for now, because `LoginAllGmMailTexts` goes through the letters
    // that are already stored.
    if (SysPluginNet::CheckSuccess(result)) return PlayerData::Of<GmMailTexts>().LoginAllGmMailTexts();
    Log::Error("Mail Head Has Error : {}", static_cast<std::uint32_t>(result));
}

void Response_N_NewMailHead(const sPlayerMailHead& mailHead) {
    // Stored before the event is raised, so that whoever hears it finds the new letter.
    Letters().AddNewMailHeadData(mailHead);
    ZOREvent::Raise(OnUpdateMail{UpdateMailType::NewMail});
}

// `MailIDs` and `ErrorIds` belong together by position. A letter that was refused stays, while
// others of the same answer are deleted.
void Response_A_DeleteMail(const A_MultiMail_Result& answer) {
    for (std::size_t i = 0; i < answer.MailIDs.size(); ++i)
        if (SysPluginNet::CheckSuccess(answer.ErrorIds[i])) Letters().DeleteMail(answer.MailIDs[i]);
    // Counted down whether or not letters were refused, so a failure doesn't hold up the event.
    // With two requests under way, the first answer leaves 1 and says nothing; the second leaves 0
    // and raises it once for both.
    if (Letters().ReduceSendCount(MailProsessType::DeleteMail) == 0)
        ZOREvent::Raise(OnUpdateMail{UpdateMailType::DeleteMail});
}

void Response_A_ReceiveMailAttach(const A_MultiMail_Result& answer) {
    constexpr std::int32_t carriesNoMore = 1811349;
    // A reference to the list in `PlayerMail`, not a copy: letters taken by several answers gather
    // there until the last one has come.
    std::vector<std::uint64_t>& taken = Letters().tempReceiveMailList;
    for (std::size_t i = 0; i < answer.MailIDs.size(); ++i) {
        if (SysPluginNet::CheckSuccess(answer.ErrorIds[i])) {
            Letters().UpdateMailGetRewardStatus(answer.MailIDs[i]);
            taken.push_back(answer.MailIDs[i]);
        } else if (answer.ErrorIds[i] == eErrorId::PlayerCurrency_OutOfRange) {
            UIPromptMessage::CenterMsg(carriesNoMore);
        }
    }
    // Done for every answer, also while others are still awaited; only the events below wait for
    // the last.
    Letters().UpdateRedPointStatus();
    if (Letters().ReduceSendCount(MailProsessType::ReceiveMailAttach) != 0) return;
    // The presents are shown before the list is told to update. If no letter gave any, only the
    // update is raised.
    if (!taken.empty()) ZOREvent::Raise(OnShowReceiveMail{taken});
    ZOREvent::Raise(OnUpdateMail{UpdateMailType::ReceiveItem});
}

// Connects each packet with the function that handles it. The bodies of letters have no row here:
// they reach `MailNativeManager::AddMailBodyList`.
const RegProtocol handlers[] = {
    {Information::ePacketId::A_MailHead, &A_MailHead},
    {Mail::ePacketId::N_NewMailHead, &Response_N_NewMailHead},
    {Mail::ePacketId::A_DeleteMail, &Response_A_DeleteMail},
    {Mail::ePacketId::A_ReceiveMailAttach, &Response_A_ReceiveMailAttach},
};

}  // namespace
