#pragma once

#include <vector>

#include "partners/window/UIPartnerPanel_Abstract.h"
#include "ui/lists/LongList.h"

class Toggle;
class UIPartnerItem;
class UIRedPointCount;

/// All partners of a kind, and a tab for each kind. In this version only rides have something to show.
class UIPartnerPanel_List : public UIPartnerPanel_Abstract {
public:
    void onPartnerUIInit(UIPartnerNew& window) override;
    void Bind(Binder& bind) override;

protected:
    void Shown() override;

private:
    void OnCreatureScrollIconChanged(UIPartnerItem& row, const std::int32_t& partner);
    void Redraw();
    /// What rides do has changed, and so their order.
    void Sort();

    std::vector<Ref<Toggle>> typeToggle;                  // by PartnerType
    std::vector<Ref<UIRedPointCount>> typeRedPointCount;  // the same
    LongList<UIPartnerItem, std::int32_t> creatureScroll;
    Ref<Object> creatureScrollItem;
};
