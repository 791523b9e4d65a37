#pragma once

#include "data/resources/Reward.h"
#include "engine/core/Binder.h"

class AutoRawImage;
class Text;
class TipOperate;

/// One thing that an order pays.
class UIOrderInfoReward : public Component {
public:
    /// `hasBonus`: the worth of what is delivered was added to it.
    void Display(const Reward& reward, bool hasBonus);
    /// A tap tells what it is.
    void UpdateTipData();

    void Bind(Binder& bind) override;

private:
    Ref<AutoRawImage> _iconRawImage;
    Ref<Text> m_amountText;
    Ref<Object> m_bonusImage;  // may be missing
    Ref<TipOperate> m_tipOperate;
    Reward _reward;
};
