#pragma once

#include "engine/core/Binder.h"

class Button;
class TextField;

/// A number that is typed, or changed by one at a time. While it is 0 the field is empty.
class UIMapSearchNumberEdit : public Component {
public:
    Ref<Button> dec, add;
    Ref<TextField> number;

    int current() const { return _current; }
    /// Tells when it is another one.
    void SetCurrent(int value);
    void ChangeWithoutNotify(int value);
    Callback<void(int)> onValueChanged;

    void Bind(Binder& bind) override;

private:
    void BtnClick_Dec() { SetCurrent(_current - 1); }
    void BtnClick_Add() { SetCurrent(_current + 1); }
    void LoadFromString();

    int _current = 0;
};
