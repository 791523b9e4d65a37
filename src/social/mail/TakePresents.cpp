// How the player takes what letters bring: one letter's presents, or all that there is room for.

#include <algorithm>
#include <limits>

#include "engine/core/Object.h"
#include "events/FlyToRequests.h"
#include "events/SocialEvents.h"
#include "player/items/ItemRoom.h"
#include "player/reward/UIQuantityReward.h"
#include "social/mail/PlayerMail.h"
#include "social/mail/UIMail.h"
#include "social/mail/UIMailScrollItem.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/widgets/UIItemIcon.h"

namespace {

void TellAt(const Object& button, std::int32_t text) {
    UIPromptMessage::PositionMsg(text, eFlyObjPositionType::UIObj, button.transform.Position());
}

}  // namespace

void UIMail::BtnClick_GetMailReward() {
    const MailData* mail = SelectedMail();
    if (!mail || !mail->HasPresents()) return;
    if (!PlayerMail::checkAttachCanGet(*mail))
        return TellAt(*ReceiveBtn, ItemRoom::WhyNoRoom(mail->_mailAttachs));
    Letters().MultiMailBatchProcess({&_selectMailUID, 1}, MailProsessType::ReceiveMailAttach);
    // Remembered for HandleShowReceiveMail, which shows a single letter's presents differently
    // from those of many.
    _receiveType = ReceiveMailType::Single;
}

/// All letters count as read then. What is in them has to be known first.
void UIMail::BtnClick_GetAllMailReward() {
    if (MailScroll.Entries().empty()) return;
    std::vector<std::uint64_t> unread;
    for (const std::uint64_t id : MailScroll.Entries()) {
        const MailData* mail = Letters().GetMail(id);
        // The id is noted before the next line marks the letter as read; afterwards it could no
        // longer be told apart.
        if (mail && !mail->_isRead) unread.push_back(id);
        Letters().UpdateMailReadStatus(id);
    }
    if (!unread.empty()) {
        Letters().MultiMailBatchProcess(unread, MailProsessType::ReadMail);
        updateMailHeadDatas(false);
    }
    // Presents may still be waiting, so this holds only for the moment: UpdateRedPointStatus works
    // the badge out anew, at the latest in UnregisterEvent.
    RedPointDrawerSub::SetStatusForCall(DrawerSubType::Mail, false);
    // GetOneClickMailAttachs passes over letters without full data, so their bodies are fetched
    // first. HandleGetMailProcess then finds _isGetAllReward set and calls TakeAll.
    const auto unknown = GetNoFullDataList();
    if (unknown.empty()) return TakeAll();
    _isGetAllReward = true;
    Letters().MultiMailBatchProcess(unknown, MailProsessType::GetMailBody);
}

std::vector<std::uint64_t> UIMail::GetNoFullDataList() const {
    std::vector<std::uint64_t> mails = MailScroll.Entries();
    std::erase_if(mails, [](std::uint64_t id) {
        const MailData* mail = Letters().GetMail(id);
        return !mail || mail->_fullDataFlag;
    });
    return mails;
}

void UIMail::TakeAll() {
    constexpr std::int32_t noRoomForAll = 1810104;
    std::vector<std::uint64_t> mails;
    const bool isRoomForAll = Letters().GetOneClickMailAttachs(mails);
    // An empty list with room means that nothing is left to take; without room, the first letter
    // with presents already didn't fit. If only the first two of five letters fit, those two are
    // asked for and the message about room appears as well.
    if (mails.empty()) {
        Letters().UpdateRedPointStatus();             // no answer will do it
        if (isRoomForAll) updateMailHeadDatas(true);  // what there was has expired
    } else {
        Letters().MultiMailBatchProcess(mails, MailProsessType::ReceiveMailAttach);
        _receiveType = ReceiveMailType::Multi;
    }
    if (!isRoomForAll) TellAt(*AllReceiveBtn, noRoomForAll);
}

void UIMail::HandleShowReceiveMail(const OnShowReceiveMail& received) {
    // The kind is used up here, so a request is shown once, and an event that this window hasn't
    // asked for shows nothing.
    const ReceiveMailType type = std::exchange(_receiveType, ReceiveMailType::None);
    const MailData* mail = SelectedMail();
    const bool isSelected = mail && std::ranges::find(received.Mails, _selectMailUID) != received.Mails.end();
    if (type == ReceiveMailType::Multi) ShowPresents(received.Mails);
    if (type == ReceiveMailType::Single && isSelected) FlyPresents(*mail);
    if (type != ReceiveMailType::None && isSelected) ShowLetterButtons(*mail);
}

void UIMail::ShowPresents(const std::vector<std::uint64_t>& mails) {
    // Presents for which ItemOf gives no positive number are left out, and so are letters no
    // longer in the mailbox. If nothing remains, ShowRewards isn't called.
    std::vector<Reward> presents;
    for (const std::uint64_t id : mails)
        if (const MailData* mail = Letters().GetMail(id))
            for (const Reward& present : mail->_mailAttachs)
                if (const std::int32_t item = MailData::ItemOf(present); item > 0)
                    presents.emplace_back(eRewardType::Item, item, present.Num);
    if (!presents.empty()) UIQuantityReward::ShowRewards(presents);
}

void UIMail::FlyPresents(const MailData& mail) {
    constexpr std::int32_t most = std::numeric_limits<std::uint16_t>::max();
    RequestFlyObjectByItems flight{.FlyObjPositionType = eFlyObjPositionType::UIObj, .IsSameTime = true};
    // Goes no further than there are icons, as each flight starts from one. Items and
    // FromPositions are filled in pairs, so a skipped present must be left out of both.
    for (std::size_t i = 0; i < std::min(mail._mailAttachs.size(), Attachs.size()); ++i) {
        const Reward& present = mail._mailAttachs[i];
        const std::int32_t item = MailData::ItemOf(present);
        if (item <= 0) continue;
        // The number is narrowed to 16 bits: without the clamp 70000 would become 4464, with it
        // 65535.
        flight.Items.push_back({item, static_cast<std::uint16_t>(std::clamp(present.Num, 0, most))});
        flight.FromPositions.push_back(Attachs[i]->object->transform.Position());
    }
    if (!flight.Items.empty()) ZOREvent::Raise(flight);
}
