#pragma once

#include "engine/ui/controls/Control.h"

class ToggleGroup;

/// On or off, and a click changes it. Below a `ToggleGroup` one that goes on switches the others off.
class Toggle : public Control, public TakesClick {
public:
    bool Value() const { return _value; }
    /// Tells when it changes, as do others of its group.
    void SetValue(bool value) { Change(value, true); }
    void SetValueQuietly(bool value) { Change(value, false); }
    Event<bool> change;

    /// Shown while it is on, and while it is off.
    Ref<Object> tick, offTick;

    void Click(PointerEvent& event) override;
    void Bind(Binder& bind) override;

protected:
    void Created() override { ShowValue(); }

private:
    void Change(bool value, bool tell);
    void ShowValue();

    bool _value = false;
};

/// Of the toggles below it at most one is on. Tabs tell their page:
///
///     { "toggles": false, "chosen": "ShowPage", "row": 8, "nodes": [ ... ] }   // void ShowPage(int page);
class ToggleGroup : public Component {
public:
    /// The one that is on may be switched off.
    bool allOff = false;

    std::vector<Toggle*> Toggles() const;
    /// The one that is on, or none.
    Toggle* On() const;
    /// Its place among them, from 0 on; -1 for none.
    int Chosen() const;
    /// Told that place, once for each change.
    Event<int> chosen;

    void Bind(Binder& bind) override;
};
