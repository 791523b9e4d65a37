#pragma once

#include "world/control/UITouchMove.h"

class BlockEntity;

/// Around the model of the partner window: a drag to the side turns it.
class UIPartnerRotationCtrl : public UITouchMove {
public:
    UIPartnerRotationCtrl();

    /// None can't be turned. `keepRotation`: it stands as the one before was left.
    void setTarget(BlockEntity* target, bool keepRotation);

    void Drag(PointerEvent& event) override;
    void Bind(Binder& bind) override;

private:
    Ref<BlockEntity> _target;
    float speedRotate = 300;  // degrees for a drag over the whole screen
    float entityRotate = 0;
};
