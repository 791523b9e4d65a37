#pragma once

#include "engine/core/Binder.h"
#include "engine/core/Panel.h"

class UIPartnerNew;

/// A panel of the partner window.
class UIPartnerPanel_Abstract : public Panel {
public:
    /// Once, before the window is first seen.
    virtual void onPartnerUIInit(UIPartnerNew& window) { _partnerUI = &window; }

protected:
    UIPartnerNew* partnerUI() const { return _partnerUI; }

private:
    Ref<UIPartnerNew> _partnerUI;
};
