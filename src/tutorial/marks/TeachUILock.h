#pragma once

#include "engine/core/Component.h"
#include "protocol/enums/TutorialUILockType.h"

class Graphic;

/// Keeps a button of the village's panels hidden, or unusable, until a lesson has opened it. The button's row
/// of `TutorialUnlockUi` says which:
///
///     "components": { "TeachUILock": { "UIType": 114000101 } }
class TeachUILock : public Component {
public:
    TutorialUILockType UIType{};
    /// What takes its touches; the node's own picture when none is named.
    Ref<Graphic> icon;

    void refreshUI();
    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Enabled() override { refreshUI(); }
    void Destroyed() override;

private:
    void SetActive(bool active);

    bool isLock = false;
};
