#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/controls/Dropdown.h"

/// A dropdown whose entries are texts by their ids, with a mark for whether its list is open. It can be
/// locked for those who may not choose.
class DropDownItem : public Dropdown {
public:
    /// Takes its entries in the player's language.
    void InitSetting();
    void UpdateSelectObjsByAuthority(bool allowed);

    void Click(PointerEvent& event) override;
    void Bind(Binder& bind) override;

private:
    void UpdateSelectStatus(bool open);
    void HandleClosed() { UpdateSelectStatus(false); }

    Ref<Object> NoSelectObj, SelectObj;
    std::vector<std::int32_t> InitTextID;
    bool _canClickFlag = true;
};
