/*
 * Shows one entry in a label and builds a list of all of them when opened. The list hangs below
 * the interface's root, not below the dropdown, so Close has to remove it explicitly. `openOne`
 * remembers whose list was opened last. Choices come back from the entries' buttons through
 * Choose.
 */
#include "engine/ui/controls/Dropdown.h"

#include <algorithm>
#include <limits>

#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Look.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/layout/Mask.h"
#include "engine/ui/layout/TouchArea.h"
#include "engine/ui/layout/UICanvas.h"

COMPONENT(Dropdown);

namespace {
/// Lies behind the open list: any press beside the list closes it.
struct BehindList : Component, TakesPointerDown {
    void PointerDown(PointerEvent& event) override {
        if (dropdown && event.clicks) dropdown->Close();
    }
    Ref<Dropdown> dropdown;
};

Ref<Dropdown> openOne;  // its list takes all touches, so there is one at most
}  // namespace

void Dropdown::SetEntries(std::vector<std::string> entries) {
    // The buttons of an open list hold indices into the old entries.
    Close();
    _entries = std::move(entries);
    SetValueQuietly(_value);
}

void Dropdown::AddEntry(std::string entry) {
    Close();
    _entries.push_back(std::move(entry));
    // The first entry added to an empty dropdown becomes the shown one.
    Show();
}

void Dropdown::SetValueQuietly(int value) {
    // With three entries, 5 becomes 2; without entries the value is 0.
    _value = std::clamp(value, 0, std::max(0, static_cast<int>(_entries.size()) - 1));
    Show();
}

void Dropdown::SetValue(int value) {
    const int before = _value;
    SetValueQuietly(value);
    // Compared after clamping, so a value out of range that ends at the shown entry tells nobody.
    if (_value != before) change(_value);
}

void Dropdown::Show() {
    if (!label) return;
    const auto index = static_cast<std::size_t>(_value);
    // As an unsigned index a negative value is huge, so this one test covers it and the empty
    // list.
    label->SetText(index < _entries.size() ? _entries[index] : "");
}

void Dropdown::Click(PointerEvent&) {
    if (IsUsable()) Open();
}

void Dropdown::Choose(int value) {
    SetValueQuietly(value);
    // Listeners of `closed` already find the new value, and those of `change` hear of it last.
    Close();
    change(_value);
}

void Dropdown::Open() {
    if (IsOpen() || !IsActive()) return;
    opening();
    // Asked again, because a listener of `opening` may have opened or disabled the dropdown. It
    // may also change the entries, which are counted only afterwards.
    if (!IsOpen() && IsActive()) MakeList();
}

void Dropdown::Close() {
    if (!IsOpen()) return;
    _list->Destroy();
    closed();
}

bool Dropdown::CloseOpen() {
    // `openOne` isn't reset by Close, so it may name a dropdown whose list has gone.
    if (!openOne || !openOne->IsOpen()) return false;
    openOne->Close();
    return true;
}

void Dropdown::Disabled() {
    Control::Disabled();
    Close();
}

/// The list lies over everything else, below the dropdown or, without room there, above it. An area behind it
/// takes all other touches and closes it.
void Dropdown::MakeList() {
    constexpr float border = 13;
    constexpr int mostSeen = 7;
    const Rect own = object->Rect()->ScreenRect();
    const auto count = static_cast<int>(_entries.size());
    const float row = own.height;
    // Rows of 48 make 3 * 48 + 26 = 170 for three entries and 7 * 48 + 26 = 362 for twenty. An
    // empty list still gets one row.
    const float height = row * static_cast<float>(std::clamp(count, 1, mostSeen)) + 2 * border;

    Object& all = Look::Part(*Interface::Root(), "dropdown list");
    _list = &all;
    openOne = this;
    all.Add<UICanvas>()->SetOrder(std::numeric_limits<int>::max());
    Object& behind = Look::Part(all, "behind");
    behind.Add<TouchArea>();
    behind.Add<BehindList>()->dropdown = this;

    Object& panel = Look::Part(all, "panel");
    // With a height of 170, a dropdown at y 200 has its list begin at 30. At y 100 there is no
    // room below, so it begins at the upper edge, 148 for a row of 48.
    const float bottom = own.y >= height ? own.y - height : own.y + own.height;
    panel.Rect()->SetPivot({0, 0});
    Look::Pin(panel, {0, 0}, {own.width, height}, {own.x, bottom});
    Look::Picture(panel, "panel").touchable = true;

    Object& view = Look::Part(panel, "view", {border, border, border, border});
    Object& content = Look::Part(view, "entries");
    // Hangs from the top edge over the full width; beyond seven entries it is taller than the view
    // and has to be scrolled.
    content.Rect()->SetAnchors({0, 1}, {1, 1});
    content.Rect()->SetPivot({0.5f, 1});
    content.Rect()->SetSizeDelta({0, row * static_cast<float>(count)});
    for (int i = 0; i < count; ++i) {
        Object& entry = Look::Part(content, "entry");
        entry.Rect()->SetAnchors({0, 1}, {1, 1});
        // Counted down from the top: with rows of 48, entry 2 reaches from -144 to -96.
        entry.Rect()->SetOffsets({0, -row * static_cast<float>(i + 1)}, {0, -row * static_cast<float>(i)});
        Look::Picture(entry, "paper", i == _value ? Look::Themed("button") : Look::Themed("paper"))
            .touchable = true;
        Look::Label(Look::Part(entry, "label", {10, 0, 10, 0}), _entries[static_cast<std::size_t>(i)]);
        entry.Add<Button>()->click.Add({this, [this, i] { Choose(i); }});
    }
    view.Add<Mask>();
    view.Add<ScrollView>();
}

void Dropdown::Bind(Binder& bind) {
    Control::Bind(bind);
    bind.AddField("entries", _entries);
    bind.AddField("value", _value);
    BIND_FIELDS(bind, change, opening, closed, label);
}
