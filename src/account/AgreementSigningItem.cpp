/*
 * Fills the line with the agreement's localized name and keeps a copy of the agreement, so that a
 * later tap can open its URL in a web view.
 */
#include "account/AgreementSigningItem.h"

#include "engine/ui/graphics/Text.h"
#include "ui/UIManager.h"
#include "ui/web/UIWebview.h"

COMPONENT(AgreementSigningItem);

void AgreementSigningItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, SigningTypeName);
    BIND_HANDLERS(bind, OnSigningClick);
}

void AgreementSigningItem::updateAgreementSigning(const JUX::JUXAgreement& agreement) {
    _juxAgreement = agreement;
    SigningTypeName->SetText(agreement.LocalizedName);
}

void AgreementSigningItem::OnSigningClick() {
    UIManager::OpenUI<UIWebview>(_juxAgreement.URL);
}
