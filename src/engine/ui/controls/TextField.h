#pragma once

#include <functional>
#include <string>

#include "engine/input/Typing.h"
#include "engine/ui/controls/Control.h"
#include "engine/ui/controls/FieldText.h"

/// A text that a person types: `"field": "Your name", "longest": 12, "endEdit": "HandleName"`. Pressing it
/// begins; the return key, or pressing anything else, ends. The first press selects a whole number, so that
/// what is typed then takes its place; so does a quick second one, or one that slips.
class TextField : public Control, public TakesDrag, public TakesTyping {
public:
    const std::string& Value() const { return _text; }
    /// Taken as it is, whatever may be typed. Tells when it changes.
    void SetValue(std::string text) { Put(std::move(text), true); }
    void SetValueQuietly(std::string text) { Put(std::move(text), false); }
    Event<std::string> change;
    /// Typing has ended, also because the field was hidden. Code may raise it.
    Event<std::string> endEdit;
    /// The return key has ended it.
    Event<> enter;

    bool readOnly = false;
    int longest = 0;  // in letters; 0: any length
    bool wholeNumbers = false;
    /// What becomes of a typed letter; 0 leaves it out. The position counts letters.
    std::function<char32_t(const std::string& text, int position, char32_t letter)> filter;

    bool IsTyping() const { return Typing::Taker() == this; }
    /// Begins typing, with all of the text selected.
    void Select();

    Ref<FieldText> shown;
    /// Seen while there is no text.
    Ref<Object> placeholder;

    void PointerDown(PointerEvent& event) override;
    void Drag(PointerEvent& event) override;
    void TypeText(std::string_view text) override;
    void TypeKey(std::string_view key) override;
    void TypingEnded() override;
    void Bind(Binder& bind) override;

protected:
    void Created() override { Show(); }
    void Disabled() override;
    void Motion() override;

private:
    void Put(std::string text, bool tell);
    char32_t Allowed(char32_t letter) const;
    bool AllIsSelected() const;
    bool EraseSelection();
    void Erase(int from, int to);
    void MoveCaret(int byte);
    void TypeShortcut(std::string_view key);
    void Show();

    std::string _text;
    FieldText::Selection _selection;
    float _blink = 0;          // seconds since the caret moved
    bool _selectsAll = false;  // the press does: a finger that slips leaves it so
};
