/*
 * Edits a UTF-8 text in memory and has FieldText draw it. The selection is a pair of byte offsets,
 * anchor and caret, equal when nothing is selected, and both must stand where letters begin.
 * Pointer, keys and typed text change text and selection first and then call Show, which redraws
 * and restarts the blinking; change is raised after that. Motion only keeps the caret blinking
 * while this field is the one typed into.
 */
#include "engine/ui/controls/TextField.h"

#include <algorithm>
#include <cmath>

#include "engine/core/time/Clock.h"
#include "engine/input/Input.h"
#include "engine/system/Device.h"
#include "engine/ui/controls/Letters.h"

COMPONENT(TextField);

void TextField::Put(std::string text, bool tell) {
    // An equal text leaves the caret and selection alone, so that writing the same value back
    // doesn't disturb typing.
    if (text == _text) return;
    _text = std::move(text);
    const int end = static_cast<int>(_text.size());
    _selection = {end, end};
    Show();
    if (tell) change(_text);
}

void TextField::Select() {
    if (!IsUsable() || !IsActive()) return;
    // Comes before Show, which draws a caret and reports its area only for the field that is being
    // typed into.
    Typing::Begin(*this);
    _selection = {0, static_cast<int>(_text.size())};
    Show();
}

void TextField::PointerDown(PointerEvent& event) {
    Control::PointerDown(event);
    if (!IsUsable() || !shown) return;
    constexpr float quick = 0.4f;  // for a second tap
    // Show sets _blink to 0 and Motion counts it up, so it tells how long ago the last press or
    // edit was. A second tap within 0.4 seconds selects all again; a later one places the caret.
    _selectsAll = wholeNumbers && (!IsTyping() || (AllIsSelected() && _blink < quick));
    if (_selectsAll) return Select();
    Typing::Begin(*this);
    const int byte = shown->GapAt(event.position);
    _selection = {byte, byte};
    Show();
}

void TextField::Drag(PointerEvent& event) {
    // After a press that selected the whole number, a slipping finger would otherwise shrink the
    // selection.
    if (!IsTyping() || !shown || _selectsAll) return;
    _selection.caret = shown->GapAt(event.position);
    Show();
}

char32_t TextField::Allowed(char32_t letter) const {
    if (letter < ' ' || letter == 0x7f) return 0;
    // TypeText has erased the selection by now, so the caret is where the letter would go.
    const int place = _selection.caret;
    if (wholeNumbers) {
        // A minus goes only to the very front and only once. Digits can't go in front of it: with
        // the caret at 0 in "-5", a 7 is refused, as "7-5" is no number.
        const bool sign = letter == '-' && place == 0 && !_text.starts_with('-');
        const bool digit = letter >= '0' && letter <= '9' && !(place == 0 && _text.starts_with('-'));
        if (!sign && !digit) return 0;
    }
    // The caret counts bytes but the filter counts letters: behind a single two-byte letter, the
    // caret is 2 and the position 1.
    return filter ? filter(_text, Letters::Count(std::string_view(_text).substr(0, place)), letter) : letter;
}

void TextField::TypeText(std::string_view typed) {
    if (readOnly) return;
    // Kept so that the erased selection can be put back if no letter is accepted.
    const std::string before = _text;
    const FieldText::Selection selected = _selection;
    // Done before the letters are checked, so that the selected ones don't count against longest:
    // with a limit of 3 and "123" selected, typing 7 gives "7".
    EraseSelection();
    bool changed = false;
    for (int byte = 0; byte < static_cast<int>(typed.size());) {
        const char32_t letter = Allowed(Letters::Take(typed, byte));
        // A refused letter is skipped and the loop goes on, so of a pasted text the fitting
        // letters remain.
        if (!letter || (longest > 0 && Letters::Count(_text) >= longest)) continue;
        // Encoded anew, because the filter may return another letter than the typed one, with
        // another number of bytes.
        std::string added;
        Letters::Append(added, letter);
        _text.insert(static_cast<std::size_t>(_selection.caret), added);
        _selection.caret += static_cast<int>(added.size());
        changed = true;
    }
    if (!changed) {  // what is refused takes nothing's place
        _text = before;
        _selection = selected;
        return;
    }
    _selection.anchor = _selection.caret;
    Show();
    change(_text);
}

void TextField::TypeShortcut(std::string_view key) {
    // A selection made backwards has its caret before its anchor, so the ends are put in order
    // first.
    const auto [from, to] = std::minmax(_selection.anchor, _selection.caret);
    if (key == "a") Select();
    if (key == "v") TypeText(Device::Clipboard());
    if ((key != "c" && key != "x") || from == to) return;
    Device::SetClipboard(_text.substr(static_cast<std::size_t>(from), static_cast<std::size_t>(to - from)));
    if (key == "x") TypeKey("delete");
}

void TextField::TypeKey(std::string_view key) {
    if (Input::KeyIsDown("left ctrl") || Input::KeyIsDown("right ctrl")) return TypeShortcut(key);
    const int caret = _selection.caret, end = static_cast<int>(_text.size());
    if (key == "escape" || key == "ac back") return Typing::End();
    if (key == "return" || key == "keypad enter") {
        // Typing ends first, so whoever hears enter finds the field no longer being typed into.
        Typing::End();
        return enter();
    }
    if (key == "left") return MoveCaret(Letters::Before(_text, caret));
    if (key == "right") return MoveCaret(Letters::After(_text, caret));
    if (key == "home") return MoveCaret(0);
    if (key == "end") return MoveCaret(end);
    if (readOnly || (key != "backspace" && key != "delete")) return;
    // With a selection, both keys erase just that. Without one, they take the letter before or
    // behind the caret.
    if (!EraseSelection()) {
        const int from = key == "delete" ? caret : Letters::Before(_text, caret);
        const int to = key == "delete" ? Letters::After(_text, caret) : caret;
        // Backspace at the start or delete at the end changes nothing, so nobody is told.
        if (from == to) return;
        Erase(from, to);
    }
    Show();
    change(_text);
}

void TextField::MoveCaret(int byte) {
    _selection.caret = byte;
    // With shift held the anchor stays behind, and the selection reaches from there to the caret.
    if (!Input::KeyIsDown("left shift") && !Input::KeyIsDown("right shift")) _selection.anchor = byte;
    Show();
}

bool TextField::AllIsSelected() const {
    return _selection.anchor == 0 && _selection.caret == static_cast<int>(_text.size());
}

bool TextField::EraseSelection() {
    const auto [from, to] = std::minmax(_selection.anchor, _selection.caret);
    if (from == to) return false;
    Erase(from, to);
    return true;
}

void TextField::Erase(int from, int to) {
    _text.erase(static_cast<std::size_t>(from), static_cast<std::size_t>(to - from));
    // Offsets behind the erased bytes would no longer fit the text, so both ends go to where the
    // gap closed.
    _selection = {from, from};
}

void TextField::TypingEnded() {
    // Drops the selection but keeps the caret's place.
    _selection.anchor = _selection.caret;
    Show();
    endEdit(_text);
}

void TextField::Disabled() {
    Control::Disabled();
    // One that was destroyed reads as none already.
    if (IsTyping() || !Typing::Taker()) Typing::End();
}

void TextField::Motion() {
    if (!IsTyping() || !shown) return;
    _blink += Clock::Delta();
    // The caret is seen in the first half of each second. As Show restarts the count, it is
    // visible right after each edit or move.
    shown->Show(_text, _selection, std::fmod(_blink, 1.0f) < 0.5f);
}

void TextField::Show() {
    _blink = 0;
    if (shown) shown->Show(_text, _selection, IsTyping());
    if (placeholder) placeholder->SetActive(_text.empty());
    if (IsTyping() && shown) Typing::ShowAt(shown->CaretArea());
}

void TextField::Bind(Binder& bind) {
    Control::Bind(bind);
    bind.AddField("value", _text);
    BIND_FIELDS(bind, change, endEdit, readOnly, longest, wholeNumbers, shown, placeholder);
}
