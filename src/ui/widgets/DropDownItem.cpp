/*
 * Adds two marks to a dropdown, one for open and one for closed, and a lock. The marks follow
 * IsOpen after a click and the closed event otherwise; while locked, neither is shown.
 */
#include "ui/widgets/DropDownItem.h"

#include "data/StringReader.h"

COMPONENT(DropDownItem);

void DropDownItem::Bind(Binder& bind) {
    Dropdown::Bind(bind);
    BIND_FIELDS(bind, NoSelectObj, SelectObj, InitTextID);
}

void DropDownItem::InitSetting() {
    UpdateSelectStatus(false);
    // Removed first, so that calling InitSetting again doesn't add the handler twice.
    closed.Remove({this, &DropDownItem::HandleClosed});
    closed.Add({this, &DropDownItem::HandleClosed});
    std::vector<std::string> texts;
    for (const std::int32_t textId : InitTextID)
        texts.push_back(StringReader::GetString(textId));
    SetEntries(std::move(texts));
}

void DropDownItem::Click(PointerEvent& event) {
    if (!_canClickFlag) return;
    Dropdown::Click(event);
    // Read after the base class has handled the click, which may open or close the list.
    UpdateSelectStatus(IsOpen());
}

void DropDownItem::UpdateSelectStatus(bool open) {
    if (NoSelectObj) NoSelectObj->SetActive(!open);
    if (SelectObj) SelectObj->SetActive(open);
}

void DropDownItem::UpdateSelectObjsByAuthority(bool allowed) {
    _canClickFlag = allowed;
    SetUsable(allowed);
    // Unlocking brings back the mark that fits the list's present state.
    if (allowed) return UpdateSelectStatus(IsOpen());
    if (NoSelectObj) NoSelectObj->SetActive(false);
    if (SelectObj) SelectObj->SetActive(false);
}
