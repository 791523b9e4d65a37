#pragma once

#include "ui/UIBase.h"

class TextField;

/// The player types a cell of the own region, counted from 1, and flies there.
class UIEnterCoord : public UIBase {
public:
    void Open();
    void Bind(Binder& bind) override;

private:
    /// Typing into the column (0) or the row has ended.
    void EndEdit(int field);
    void BtnClick_Ok();

    Ref<TextField> xcoord, ycoord;
};
