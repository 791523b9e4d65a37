#pragma once

#include "social/chat/window/UIChatTip.h"

/// The menu of a tapped line: what can be done with what it says.
class UIChatItemTip : public UIChatTip {
public:
    void ShowTip(UIChatItem& item, UIRect& targetTrans);
    void Bind(Binder& bind) override;

private:
    void SetPosition() override;

    void BtnClick_Copy();
    void BtnClick_Translate();
    void BtnClick_Jump();
    void JumpToCoordinateCallback(Vector2 cell);

    Ref<Object> BtnCopy, BtnTranslate, BtnJump, BtnImpeach;
};
