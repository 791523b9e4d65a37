#pragma once

#include "ui/UIBase.h"

class Button;
class TextField;

/// A new player makes a character: a name, for now.
class UIAvatarSet : public UIBase {
public:
    /// Usable again when the server has refused.
    Ref<Button> playButton;

    void Bind(Binder& bind) override;

private:
    void BtnClick_Play();

    Ref<TextField> nameInput;
};
