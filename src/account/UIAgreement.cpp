/*
 * Shows the terms BraskData holds and sends the player's agreement. Opening the window fills it
 * from the present file, and each later OnGetAgreementSigningResult fills it again. A click on the
 * button locks the screen and signs the file on show, and the answer closes the window whether it
 * is an error or not. Closing is what lets LoginEventService go on, so each way out has to pass
 * through UnregisterEvent.
 */
#include "account/UIAgreement.h"

#include <algorithm>

#include "account/sdk/BraskData.h"
#include "account/sdk/ViewUtil.h"
#include "activities/LoginEventService.h"
#include "data/StringReader.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Text.h"
#include "events/SessionEvents.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIHint.h"

COMPONENT(UIAgreement);

/// The terms of service, then the privacy policy, then all others. Of the first two only one each.
static std::vector<JUX::JUXAgreement> Ordered(const std::vector<JUX::JUXAgreement>& agreements) {
    // Types 3, 2, 1, 2 come out as 1, 2, 3: the first of type 1, the first of type 2, then the
    // others in the order they came. The second of type 2 is dropped.
    std::vector<JUX::JUXAgreement> ordered;
    for (const std::int32_t type : {1, 2}) {
        const auto first = std::ranges::find(agreements, type, &JUX::JUXAgreement::Type);
        if (first != agreements.end()) ordered.push_back(*first);
    }
    std::ranges::copy_if(agreements, std::back_inserter(ordered),
                         [](const auto& agreement) { return agreement.Type != 1 && agreement.Type != 2; });
    return ordered;
}

void UIAgreement::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, AgreementTitle, AgreementContent, AgreementBtnAgree, AgreementScrollRect,
                AgreementDefaultItem);
    BIND_HANDLERS(bind, BtnClick_Agree);
}

void UIAgreement::RegisterEvent() {
    Listen<OnGetAgreementSigningResult>(&UIAgreement::updateAgreementUI);
    // The event that led to opening the window has already been sent, so the first filling is done
    // by hand.
    updateAgreementUI();
}

/// After a new connection there may be another file, or none while the service can't be reached: then what is
/// on show can still be signed.
void UIAgreement::updateAgreementUI() {
    const auto file = BraskData::Instance().AgreementSigningFile;
    if (!file) return;
    // Kept together with the texts set below, so that a click signs the file the player has read,
    // even if BraskData has lost its own by then.
    _file = file;
    constexpr std::int32_t title = 1766070, caption = 1766071, agree = 1766072;
    // A text the file leaves empty is replaced by the game's own.
    const auto show = [](Text& text, const std::string& words, std::int32_t usual) {
        text.SetText(words.empty() ? StringReader::GetString(usual) : words);
    };
    show(*AgreementTitle, file->LocalizedTitle, title);
    show(*AgreementContent, file->LocalizedCaption, caption);
    show(*AgreementBtnAgree, file->LocalizedActionSign, agree);
    updateAgreementList(Ordered(file->agreements));
}

// Runs however the window is closed. The lock is dropped here as well, in case the window closes
// before the answer to a signature. During unloading no next step may begin.
void UIAgreement::UnregisterEvent() {
    _signing.reset();
    if (!UIManager::IsUnloading()) LoginEventService::CheckNextStep();
}

void UIAgreement::updateAgreementList(const std::vector<JUX::JUXAgreement>& agreements) {
    AgreementDefaultItem.fill(
        agreements, [](AgreementSigningItem& item, const auto& one) { item.updateAgreementSigning(one); });
    AgreementScrollRect->SetPlaceQuietly({0, 1});
    // Three agreements stay fixed, four or more can be scrolled.
    AgreementScrollRect->vertical = agreements.size() >= AGREEMENT_NEED_SCROLL;
}

void UIAgreement::BtnClick_Agree() {
    if (!_file) return;
    // Locked before Sign is called: if the answer came inside that call, a lock taken afterwards
    // would never be released.
    _signing.emplace();
    BraskData::Instance().UpdateJUXAgreementSigning().Sign(
        _file, {WhileShown(), [this](const JUX::JUXError& error) { CB_ClickAgreeResult(error); }});
}

void UIAgreement::CB_ClickAgreeResult(const JUX::JUXError& error) {
    constexpr std::int32_t failed = 1811164;
    // The screen is freed before the hint appears, so that the player can answer it.
    _signing.reset();
    if (error.IsOccurred())
        UIHint::ShowHint(HintType::Yes, "", StringReader::GetString(failed, error.GetReadableUniqueCode()));
    Close();
}
