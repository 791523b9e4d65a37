#pragma once

#include <memory>

#include "engine/core/Binder.h"

class AOrderModel;
class Text;

/// Takes the order's place while its slot waits after being given up: how long, and what ends it now.
class UIOrderCooldown : public Component {
public:
    void Display(std::shared_ptr<AOrderModel> orderModel);
    void UnDisplay() { object->SetActive(false); }

    /// Diamonds that end the wait of the player's own slot; 0 when there is none.
    static std::uint32_t GetResetOrderNeedCash(std::int32_t orderIndex);

    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    std::uint32_t GetResetCash() const;
    void OnSpeedUpBtnClicked();

    Ref<Text> m_countDownText, m_needCashText;
    std::shared_ptr<AOrderModel> _orderModel;
};
