#pragma once

#include "engine/core/Binder.h"
#include "sdk/modules/services/JUXAgreementSigning.h"

class Text;

/// The line of one agreement; a tap shows its page.
class AgreementSigningItem : public Component {
public:
    void updateAgreementSigning(const JUX::JUXAgreement& agreement);
    void Bind(Binder& bind) override;

private:
    void OnSigningClick();

    Ref<Text> SigningTypeName;
    JUX::JUXAgreement _juxAgreement;
};
