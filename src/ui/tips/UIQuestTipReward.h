#pragma once

#include "engine/core/Binder.h"

class AutoRawImage;
struct Reward;
class Text;

/// One line of a list of rewards: its picture, how many, and its name.
class UIQuestTipReward : public Component {
public:
    void Display(const Reward& reward);
    void Bind(Binder& bind) override;

private:
    Ref<AutoRawImage> m_iconRawImage;
    Ref<Text> m_amountText, m_nameText;
};
