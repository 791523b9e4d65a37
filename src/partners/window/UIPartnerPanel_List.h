#pragma once

#include <vector>

#include "partners/window/UIPartnerPanel_Abstract.h"

class InfiniteScrollBase;
class Toggle;
class UIRedPointCount;

/// All partners of a kind, and a tab for each kind. In this version only rides have something to show.
class UIPartnerPanel_List : public UIPartnerPanel_Abstract {
public:
    void onPartnerUIInit(UIPartnerNew& window) override;
    void Bind(Binder& bind) override;

protected:
    void Shown() override;

private:
    void OnCreatureScrollIconChanged(int index, Object& row);
    void Redraw();
    /// What rides do has changed, and so their order.
    void Sort();

    std::vector<Ref<Toggle>> typeToggle;                  // by PartnerType
    std::vector<Ref<UIRedPointCount>> typeRedPointCount;  // the same
    Ref<InfiniteScrollBase> creatureScroll;
    Ref<Object> creatureScrollItem;
};
