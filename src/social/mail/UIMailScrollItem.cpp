/*
 * Fills one row of the mailbox list from a letter: title, sender, status picture and size.
 * UpdateMail also keeps the letter's id, which a click hands to the action given to SetClickEvent.
 * The row holds no pointer to the letter, so it has to be updated again when the letter changes.
 */
#include "social/mail/UIMailScrollItem.h"

#include "data/StringReader.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/graphics/Text.h"
#include "social/mail/GmMailTexts.h"
#include "social/mail/MailData.h"

COMPONENT(UIMailScrollItem);

void UIMailScrollItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, ParentTrans, MailTitle, Sender, StatusObjs, ReadNoTakeAttachObj);
}

void UIMailScrollItem::UpdateMail(const MailData& mail, bool isSelected) {
    constexpr std::int32_t from = 1811426;
    _mailUID = mail._mailUID;
    updateMailTitleText(mail);
    Sender->SetText(StringReader::GetString(from, mail.GetSender()));
    updateMailStatus(mail, isSelected);
}

void UIMailScrollItem::updateMailTitleText(const MailData& mail) {
    MailTitle->SetText(GmMailTexts::WordsOf(mail).MailTitle);
}

void UIMailScrollItem::updateMailStatus(const MailData& mail, bool isSelected) {
    constexpr Color chosen{1, 1, 225 / 255.f}, other{169 / 255.f, 169 / 255.f, 169 / 255.f};
    // An unread letter shows HasAttach while presents wait, Read if it has attachments but no
    // presents left, and NoRead if it came without.
    const MailStatusIndex unread = mail.HasPresents() ? HasAttach : mail._hasAttach ? Read : NoRead;
    const MailStatusIndex status = mail._isRead ? Read : unread;
    for (int i = 0; i < std::ssize(StatusObjs); ++i) {
        Graphic& image = *StatusObjs[static_cast<std::size_t>(i)];
        image.object->SetActive(i == status);
        // Tint and scale are set both ways, so a row that was selected before goes back to normal.
        image.SetColor(isSelected ? chosen : other);
    }
    ReadNoTakeAttachObj->SetActive(mail._isRead && mail.HasPresents());
    ParentTrans->transform.SetLocalScale(isSelected ? Vector3(1.07f, 1.07f, 1) : Vector3(1));
}
