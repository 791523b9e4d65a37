/*
 * Keeps a number and its text field in step, whether it is typed or stepped by the buttons;
 * changes by the player go through SetCurrent, which notifies.
 */
#include "bigmap/search/UIMapSearchNumberEdit.h"

#include "engine/system/NumberIn.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"

COMPONENT(UIMapSearchNumberEdit);

void UIMapSearchNumberEdit::Bind(Binder& bind) {
    BIND_FIELDS(bind, dec, add, number);
    BIND_HANDLERS(bind, BtnClick_Dec, BtnClick_Add, LoadFromString);
}

void UIMapSearchNumberEdit::SetCurrent(int value) {
    if (value == _current) return;
    // Stored before the callback runs, so a listener that reads current() gets the new value.
    ChangeWithoutNotify(value);
    onValueChanged(value);
}

void UIMapSearchNumberEdit::ChangeWithoutNotify(int value) {
    _current = value;
    number->SetValue(value == 0 ? "" : std::to_string(value));
}

/// The player has typed something. What is no number changes nothing.
void UIMapSearchNumberEdit::LoadFromString() {
    SetCurrent(NumberIn<int>(number->Value()).value_or(_current));
    // Writes the field again even if nothing changed: with 7 current and "abc" typed,
    // SetCurrent(7) returns early and this puts "7" back.
    ChangeWithoutNotify(_current);
}
