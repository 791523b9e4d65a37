#pragma once

#include <string>
#include <vector>

#include "engine/ui/controls/Control.h"

class Text;
class UIRect;

/// Shows one of several entries; a click opens the list of all: `"dropdown": ["Red", "Green"]`.
class Dropdown : public Control, public TakesClick {
public:
    /// Tells nobody. The shown entry stays where it can.
    void SetEntries(std::vector<std::string> entries);
    void AddEntry(std::string entry);
    void ClearEntries() { SetEntries({}); }
    const std::vector<std::string>& Entries() const { return _entries; }

    /// Index of the shown entry.
    int Value() const { return _value; }
    void SetValue(int value);
    void SetValueQuietly(int value);
    /// Told with every choice, also of the entry that is shown already.
    Event<int> change;

    bool IsOpen() const { return _list; }
    void Open();
    void Close();
    /// Whichever list is open. False when none is.
    static bool CloseOpen();
    /// Before the list is made, and after it has gone.
    Event<> opening, closed;

    Ref<Text> label;

    void Click(PointerEvent& event) override;
    void Bind(Binder& bind) override;

protected:
    void Created() override { Show(); }
    void Disabled() override;

private:
    void Show();
    void Choose(int value);
    void MakeList();

    std::vector<std::string> _entries;
    int _value = 0;
    Ref<Object> _list;  // with the area behind it that closes it
};
