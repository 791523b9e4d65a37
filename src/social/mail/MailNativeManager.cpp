/*
 * Gathers heads and bodies of letters, which the native library hands over in parts, and passes
 * them to `PlayerMail` once they are complete. A part whose `Finish` is 1 is the last of its
 * answer.
 */
#include "social/mail/MailNativeManager.h"

#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "native/Read.h"
#include "session/RefusalText.h"
#include "session/SysPluginNet.h"
#include "social/mail/PlayerMail.h"
#include "ui/dialog/UIPromptMessage.h"

COMPONENT(MailNativeManager);

using namespace Protocol::Outer::Mail;

REACHED_BY_LIBRARY(MailNativeManager) {
    table.Function("AddMailHeadList", &MailNativeManager::AddMailHeadList);
    table.Function("AddMailBodyList", &MailNativeManager::AddMailBodyList);
}

void MailNativeManager::AddMailHeadList(const A_AllMailHead_Result& part) {
    _tempMailHeads.Add({}, ListOf<sPlayerMailHead>(part.MailHeads));
    if (part.Finish == 1) Letters().SettingMultMailHead(_tempMailHeads.Take());
}

/// Letters of several requests that belong together are shown together.
void MailNativeManager::AddMailBodyList(const A_GetMailBody_Result& part) {
    constexpr std::int32_t tryAgain = 1880014;
    // The general message is only for errors that have no refusal text. A failed part goes on to
    // the count below, so the other requests' letters still get shown.
    if (SysPluginNet::CheckSuccess(part.ErrorId))
        _tempMailBodys.Add({}, ListOf<sPlayerMailBody>(part.MailBodys));
    else if (RefusalText::Of(part.ErrorId) == 0)
        UIPromptMessage::CenterMsg(tryAgain);
    PlayerMail& letters = Letters();
    // The order matters: the count only goes down on a last part, so an answer in three parts
    // counts once.
    if (part.Finish != 1 || letters.ReduceSendCount(MailProsessType::GetMailBody) != 0) return;
    for (const sPlayerMailBody& body : _tempMailBodys.Take())
        letters.UpdateMailBodyDatas(body);
    ZOREvent::Raise(OnGetMailProcess{});
}
