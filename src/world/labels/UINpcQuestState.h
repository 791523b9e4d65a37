#pragma once

#include "engine/core/Component.h"

/// The mark over a villager's head that says what quests they have. There are no marks yet.
class UINpcQuestState : public Component {
public:
    bool show() const { return _show; }
    void SetShow(bool show) { _show = show; }

private:
    bool _show = true;
};
