#pragma once

#include <memory>
#include <optional>

#include "account/AgreementSigningItem.h"
#include "ui/UIBase.h"
#include "ui/dialog/ScreenLock.h"
#include "ui/look/CloneList.h"

class ScrollView;
class Text;

/// New terms, which the player can read and has to agree to. What comes up after a login goes on when it
/// closes, also when the signature was refused: the next login asks again.
class UIAgreement : public UIBase {
public:
    void Bind(Binder& bind) override;

protected:
    void RegisterEvent() override;
    void UnregisterEvent() override;

private:
    static constexpr std::size_t AGREEMENT_NEED_SCROLL = 4;

    void updateAgreementUI();
    void updateAgreementList(const std::vector<JUX::JUXAgreement>& agreements);
    void BtnClick_Agree();
    void CB_ClickAgreeResult(const JUX::JUXError& error);

    Ref<Text> AgreementTitle, AgreementContent, AgreementBtnAgree;
    Ref<ScrollView> AgreementScrollRect;
    CloneList<AgreementSigningItem> AgreementDefaultItem;
    std::shared_ptr<const JUX::JUXAgreementSigningFile> _file;  // what is on show
    std::optional<ScreenLock> _signing;                         // until the answer comes
};
