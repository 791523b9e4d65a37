/*
 * Runs the mailbox window: the list of letters, the letter that is open and the buttons for taking
 * and deleting. The window keeps ids and looks the letters up in PlayerMail when it needs them,
 * since the mailbox may change in between. A tap marks a letter as read and, if its body is
 * missing, asks for it behind a mask; HandleGetMailProcess then opens it or, when nothing came,
 * drops the selection. Taking all waits for missing bodies in the same way, with _isGetAllReward
 * set. Deleting only sends a request; the list follows with OnUpdateMail.
 */
#include "social/mail/UIMail.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/time/Timers.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "events/SessionEvents.h"
#include "events/SocialEvents.h"
#include "social/mail/GmMailTexts.h"
#include "social/mail/PlayerMail.h"
#include "social/mail/UIMailScrollItem.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/tips/TipOperate.h"
#include "ui/widgets/UIItemIcon.h"

COMPONENT(UIMail);

void UIMail::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, MaskForProcess, MailObj, NoMailObj, LetterObj, MailDefault, AllReceiveBtn, AllRemoveBtn,
                ReceiveBtn, RemoveBtn, TitleText, MailCount, MailTitle, MailSender, RemailTimeText,
                MailContent, MailToggleList, AreaObjects, RedPointObjs, MailScroll, Attachs, Tips);
    BIND_HANDLERS(bind, OnToggleMail, BtnClick_CloseMail, BtnClick_GetMailReward, BtnClick_GetAllMailReward,
                  BtnClick_DelMail, BtnClick_DelAllMail);
}

// Its life

void UIMail::Init() {
    MailScroll.SetUp(this, MailDefault, &UIMail::OnMailUpdated);
}

void UIMail::RegisterEvent() {
    Listen(&UIMail::HandleUpdateMail);
    Listen<OnGetMailProcess>(&UIMail::HandleGetMailProcess);
    Listen(&UIMail::HandleShowReceiveMail);
    Listen<OnGmMailText>(&UIMail::HandleGmMailText);
    Listen<OnConnectionLost>(&UIMail::HandleConnectionLost);
    const auto cbMailRedPoint = [this](RedPointResults results) {
        RedPointObjs[0]->SetActive(results[RedPointSlot::Shown] != 0);
    };
    RedPointDrawerSub::AddItemCallBack(DrawerSubType::Mail, {WhileShown(), cbMailRedPoint}, true);
    // Twice a second, so that the remaining time runs on and the buttons are set again when the
    // open letter expires.
    CallEvery({WhileShown(), [this] { updateSelectMailTime(); }}, 0.5f);
}

/// "Take all" has put the badge out, and may not have come to taking anything.
void UIMail::UnregisterEvent() {
    Letters().UpdateRedPointStatus();
}

void UIMail::Open(MailPageTab page) {
    HandleConnectionLost();  // nothing is on its way yet
    initMailPage(page);
}

void UIMail::initMailPage(MailPageTab page) {
    const bool isMail = page == MailPageTab::Mail;
    _nowPage = page;
    // Cleared before the list is built, so that no letter from an earlier showing stays open.
    _selectMailUID = 0;
    MailToggleList[0]->SetValueQuietly(isMail);
    AreaObjects[0]->SetActive(isMail);
    LetterObj->SetActive(false);
    if (!isMail) return;
    constexpr std::int32_t title = 1900015;
    TitleText->SetText(StringReader::GetString(title));
    updateMailHeadDatas(true);
}

void UIMail::OnToggleMail(bool isOn) {
    if (isOn) return initMailPage(MailPageTab::Mail);
    LetterObj->SetActive(false);
    AreaObjects[0]->SetActive(false);
}

// The list

/// With another choice of letters it begins anew; without, those that are shown show what has changed.
void UIMail::updateMailHeadDatas(bool neeeReset) {
    if (neeeReset) {
        std::vector<std::uint64_t> mails;
        for (const MailData* mail : Letters().GetAllMail())
            mails.push_back(mail->_mailUID);
        std::ranges::sort(mails, std::greater());
        // An open letter that has expired or been deleted is no longer in the list, so it is
        // closed.
        if (std::ranges::find(mails, _selectMailUID) == mails.end()) _selectMailUID = 0;
        LetterObj->SetActive(_selectMailUID != 0);
        MailObj->SetActive(!mails.empty());
        NoMailObj->SetActive(mails.empty());
        MailScroll.Show(std::move(mails));
    } else {
        MailScroll.Refresh();
    }
    // Both read MailScroll.Entries(), so they have to come after Show.
    updateOneClickObjs();
    updateMailCountUI();
}

void UIMail::OnMailUpdated(UIMailScrollItem& row, const std::uint64_t& mailUID) {
    row.SetClickEvent({this, &UIMail::OnMailClicked});
    // A letter may be gone while its id is still listed; its row is then left as it is.
    if (const MailData* mail = Letters().GetMail(mailUID)) row.UpdateMail(*mail, mailUID == _selectMailUID);
}

void UIMail::OnMailClicked(std::uint64_t mailUID) {
    const MailData* mail = Letters().GetMail(mailUID);
    if (!mail || mailUID == _selectMailUID) return;
    // Set first, because AskForBody and updateMailDetailUI go by it.
    _selectMailUID = mailUID;
    if (!mail->_isRead) {
        Letters().UpdateMailReadStatus(mailUID);
        Letters().UpdateRedPointStatus();
        Letters().MultiMailBatchProcess({&mailUID, 1}, MailProsessType::ReadMail);
        if (!mail->_hasAttach) updateOneClickObjs();
    }
    // Without a body nothing is drawn yet; HandleGetMailProcess opens the letter and refreshes the
    // rows when the answer comes.
    if (!mail->_fullDataFlag) return AskForBody();
    updateMailDetailUI();
    MailScroll.Refresh();
}

void UIMail::updateOneClickObjs() {
    // At most one of the two buttons shows: "take all" while a letter is unread or holds presents,
    // "delete all" when there are letters and none of them does. An empty list hides both.
    bool isAny = false, isNew = false;
    for (const std::uint64_t id : MailScroll.Entries()) {
        const MailData* mail = Letters().GetMail(id);
        isAny = true;
        isNew |= mail && (!mail->_isRead || mail->HasPresents());
    }
    AllReceiveBtn->SetActive(isNew);
    AllRemoveBtn->SetActive(isAny && !isNew);
}

void UIMail::updateMailCountUI() {
    constexpr std::int32_t mostMails = 2000070, below = 1800113, full = 1800116;
    const std::int32_t most = GameDataManager::GetVariableInteger(mostMails, 50);
    const auto count = static_cast<std::int32_t>(MailScroll.Entries().size());
    // With a limit of 50, 49 letters still give the first text and 50 the second.
    MailCount->SetText(StringReader::GetString(count < most ? below : full, count, most));
}

// The open letter

const MailData* UIMail::SelectedMail() const {
    return Letters().GetMail(_selectMailUID);
}

void UIMail::AskForBody() {
    // Longer than the 9 in MultiMailBatchProcess, so that a tap after giving up finds the lost
    // request written off and counts from 0 again.
    constexpr float patience = 10;
    _isShowMsg = true;
    MaskForProcess->SetActive(true);
    Letters().MultiMailBatchProcess({&_selectMailUID, 1}, MailProsessType::GetMailBody);
    // A timer left from an earlier letter would cut short the wait for this one.
    _givesUp.Cancel();
    _givesUp = CallLater({WhileShown(), [this] { GiveUp(); }}, patience);
}

void UIMail::GiveUp() {
    constexpr std::int32_t tryAgain = 1880014;
    if (!_isShowMsg) return;
    UIPromptMessage::CenterMsg(tryAgain);
    // Goes the way of an answer: if the body is still missing, the selection is dropped and the
    // mask lifted.
    HandleGetMailProcess();
}

void UIMail::updateMailDetailUI() {
    const MailData* mail = SelectedMail();
    LetterObj->SetActive(mail);
    if (!mail) return;
    constexpr std::int32_t from = 1811426;
    updateMailDetailText(*mail);
    MailContent->object->GetAbove<ScrollView>()->SetPlace({0, 1});  // from the first line on
    MailSender->SetText(StringReader::GetString(from, mail->GetSender()));
    RemailTimeText->SetText(mail->GetExpiredTime());
    // Slots beyond the letter's presents get an empty Reward: with 2 presents, slots 2 and 3 are
    // filled that way, so nothing of the letter before stays in them. Attachs and Tips must each
    // hold at least 4 entries.
    for (std::size_t i = 0; i < MAX_REWARD_COUNT; ++i) {
        const Reward present = i < mail->_mailAttachs.size() ? mail->_mailAttachs[i] : Reward();
        const std::int32_t key = MailData::ItemOf(present);
        const auto item = key > 0 ? GameDataManager::GetData<Itemlist>(key, Key::Full) : std::nullopt;
        Tips[i]->object->SetActive(item.has_value());  // with the icon on it
        if (!item) {
            Attachs[i]->SetEmpty();
            continue;
        }
        Attachs[i]->SetItem(key, present.Num);
        Tips[i]->UpdateTipData(TipType::Text, StringReader::GetString(item->ItemName),
                               StringReader::GetString(item->ItemDesc));
    }
    ShowLetterButtons(*mail);
}

void UIMail::updateMailDetailText(const MailData& mail) {
    const HttpMailTextInfo words = GmMailTexts::WordsOf(mail);
    MailTitle->SetText(words.MailTitle);
    MailContent->SetText(words.MailContent);
}

void UIMail::ShowLetterButtons(const MailData& mail) {
    // One of the two shows at a time: the delete button stays hidden while the presents can still
    // be taken.
    const bool canReceive = mail.CanReceive();
    ReceiveBtn->SetActive(canReceive);
    RemoveBtn->SetActive(!canReceive);
}

void UIMail::updateSelectMailTime() {
    const MailData* mail = SelectedMail();
    if (!mail) return;
    RemailTimeText->SetText(mail->GetExpiredTime());
    if (mail->ExpiredTimeOver()) ShowLetterButtons(*mail);
}

void UIMail::BtnClick_DelMail() {
    if (SelectedMail()) Letters().MultiMailBatchProcess({&_selectMailUID, 1}, MailProsessType::DeleteMail);
}

void UIMail::BtnClick_DelAllMail() {
    // updateOneClickObjs shows this button only when no listed letter is unread or holds presents,
    // so the whole list is sent.
    Letters().MultiMailBatchProcess(MailScroll.Entries(), MailProsessType::DeleteMail);
}

// What happens meanwhile

void UIMail::HandleUpdateMail(const OnUpdateMail& update) {
    if (_nowPage != MailPageTab::Mail) return;
    // Taking presents neither adds nor removes letters, so the rows are only refreshed then.
    updateMailHeadDatas(update.updateType != UpdateMailType::ReceiveItem);
    // After a new login the letters are others, without words and presents.
    const MailData* mail = SelectedMail();
    // Not while a body is already on its way, or it would be asked for twice.
    if (mail && !mail->_fullDataFlag && !_isShowMsg) AskForBody();
}

/// Words and presents have come. A letter whose words were refused can be tapped again.
void UIMail::HandleGetMailProcess() {
    // Both flags are cleared as they are read, so a further event doesn't open the letter or take
    // the presents again.
    if (std::exchange(_isShowMsg, false)) {
        if (const MailData* mail = SelectedMail(); mail && !mail->_fullDataFlag) _selectMailUID = 0;
        updateMailDetailUI();
        MailScroll.Refresh();
    }
    if (std::exchange(_isGetAllReward, false)) TakeAll();
    MaskForProcess->SetActive(false);
}

void UIMail::HandleGmMailText() {
    // The rows take their titles from GmMailTexts too, so they are drawn again along with the open
    // letter.
    MailScroll.Refresh();
    const MailData* mail = SelectedMail();
    if (mail && mail->_fullDataFlag) updateMailDetailText(*mail);
}

/// What is on its way will never come.
void UIMail::HandleConnectionLost() {
    _isShowMsg = _isGetAllReward = false;
    MaskForProcess->SetActive(false);
}
