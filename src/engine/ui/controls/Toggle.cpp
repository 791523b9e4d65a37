/*
 * Switches values on and off, alone or in a group where at most one is turned on through Change.
 * It sets all values first, then shows and tells them one by one, and the group last. Groups keep
 * no list: they search their toggles below them each time.
 */
#include "engine/ui/controls/Toggle.h"

#include <algorithm>

COMPONENT(Toggle);
COMPONENT(ToggleGroup);

void Toggle::Click(PointerEvent&) {
    if (!IsUsable()) return;
    Tapped()(*this);
    SetValue(!_value);
}

void Toggle::Change(bool value, bool tell) {
    if (value == _value) return;
    const Ref<ToggleGroup> group = object->GetAbove<ToggleGroup>();
    // In a group without allOff, the chosen toggle can't be turned off, only replaced by another
    // one.
    if (group && !value && !group->allOff) return;
    // Holds the toggles that go off first and this one last. They are Refs because a listener may
    // destroy some of them before their turn.
    std::vector<Ref<Toggle>> changed;
    if (group && value)
        for (Toggle* other : group->Toggles())
            if (other->_value) changed.emplace_back(other);
    changed.emplace_back(this);
    // All have their new values before anybody is told.
    for (const auto& toggle : changed)
        toggle->_value = toggle == this && value;
    for (const auto& toggle : changed) {
        if (!toggle) continue;
        toggle->ShowValue();
        // Tells the value it has now, which an earlier listener may have changed again.
        if (tell) toggle->change(toggle->_value);
    }
    // Whoever was told may have chosen otherwise, which the group has told then.
    if (tell && group && group->On() == (value ? this : nullptr)) group->chosen(group->Chosen());
}

void Toggle::ShowValue() {
    if (tick) tick->SetActive(_value);
    if (offTick) offTick->SetActive(!_value);
}

void Toggle::Bind(Binder& bind) {
    Control::Bind(bind);
    bind.AddField("value", _value);
    BIND_FIELDS(bind, change, tick, offTick);
}

std::vector<Toggle*> ToggleGroup::Toggles() const {
    auto toggles = object->GetAllBelow<Toggle>(true);
    // Toggles of a group nested within this one belong to that group.
    std::erase_if(toggles, [&](Toggle* toggle) { return toggle->object->GetAbove<ToggleGroup>() != this; });
    return toggles;
}

Toggle* ToggleGroup::On() const {
    for (Toggle* toggle : Toggles())
        if (toggle->Value()) return toggle;
    return nullptr;
}

int ToggleGroup::Chosen() const {
    const auto toggles = Toggles();
    const auto on = std::ranges::find_if(toggles, &Toggle::Value);
    // Counts from 0 in the order of Toggles, so the second one gives 1, and -1 means none.
    return on == toggles.end() ? -1 : static_cast<int>(on - toggles.begin());
}

void ToggleGroup::Bind(Binder& bind) {
    BIND_FIELDS(bind, allOff, chosen);
}
