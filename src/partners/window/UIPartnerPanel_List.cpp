/*
 * Lists the partners of the chosen type and switches the type by tabs. The window's `nowData`
 * holds the type, the sorted ids and the selection; a tab just sets the type there, and the event
 * that follows redraws the list. Changes in what rides do go through `Sort`, which renews the
 * order before it redraws.
 */
#include "partners/window/UIPartnerPanel_List.h"

#include <algorithm>

#include "engine/ui/controls/Toggle.h"
#include "events/BigMapEvents.h"
#include "events/PartnerEvents.h"
#include "events/ZOREvent.h"
#include "partners/UIPartnerNew.h"
#include "partners/window/UIPartnerItem.h"
#include "player/PlayerData.h"
#include "player/partners/PartnerShowing.h"
#include "player/partners/PlayerPartners.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/badges/UIRedPointCount.h"

COMPONENT(UIPartnerPanel_List);

void UIPartnerPanel_List::Bind(Binder& bind) {
    BIND_FIELDS(bind, typeToggle, typeRedPointCount, creatureScroll, creatureScrollItem);
}

void UIPartnerPanel_List::onPartnerUIInit(UIPartnerNew& window) {
    UIPartnerPanel_Abstract::onPartnerUIInit(window);
    creatureScroll.SetUp(this, creatureScrollItem, &UIPartnerPanel_List::OnCreatureScrollIconChanged);
    for (std::size_t type = 0; type < typeToggle.size(); ++type)
        typeToggle[type]->change.Add({this, [this, type](bool isOn) {
                                          // Acts for the tab that is switched on; the one that
                                          // goes off has nothing to set.
                                          if (isOn)
                                              partnerUI()->nowData.setPartnerType(
                                                  static_cast<PartnerType>(type), true, false);
                                      }});
}

void UIPartnerPanel_List::Shown() {
    const auto redraw = [this](const auto&...) { Redraw(); };
    const auto sort = [this](const auto&...) { Sort(); };
    UIPartnerData& data = partnerUI()->nowData;
    ZOREvent::Register<OnPlayerPartnerRefresh>(WhileShown(), redraw);
    ZOREvent::Register<OnCaravanUpdated>(WhileShown(), sort);
    PlayerData::Of<PlayerPartners>().OnUpdateRideEquipStateEvent.Add({WhileShown(), sort});
    PlayerData::Of<PartnerShowing>().OnChangeCacheRidePartnerEvent.Add({WhileShown(), sort});
    data.onRenewPartnerListEvent.Add({WhileShown(), redraw});
    data.onChangePartnerTypeEvent.Add({WhileShown(), redraw});
    // Another selection changes neither the ids nor their order, so refreshing the rows is enough.
    data.onChangeSelectPartnerDataEvent.Add({WhileShown(), [this](bool, bool) { creatureScroll.Refresh(); }});
    Redraw();
    for (std::size_t type = 0; type < typeRedPointCount.size(); ++type)
        RedPointPartnerPage::AddItemCallBack(
            static_cast<PartnerType>(type),
            {WhileShown(),
             [badge = typeRedPointCount[type]](RedPointResults results) { badge->ShowResults(results); }},
            true);
}

void UIPartnerPanel_List::Redraw() {
    const UIPartnerData& data = partnerUI()->nowData;
    const auto type = static_cast<std::size_t>(data.partnerType);
    for (std::size_t i = 0; i < typeToggle.size(); ++i)
        typeToggle[i]->SetValueQuietly(i == type);
    creatureScroll.Show(data.sortedAllPartnerIdList);
}

void UIPartnerPanel_List::Sort() {
    // Rows kept above the chosen one. At index 10 the list jumps to 6; at index 2 the result would
    // be -2 and is raised to 0.
    constexpr std::ptrdiff_t before = 4;
    UIPartnerData& data = partnerUI()->nowData;
    // Must precede `Redraw`, which shows `sortedAllPartnerIdList` as it finds it.
    data.renewPartnerListData(false);
    Redraw();
    const auto& all = data.sortedAllPartnerIdList;
    const auto chosen = std::ranges::find(all, data.selectPartnerId);
    // A chosen partner that isn't in the list causes no jump.
    if (chosen != all.end())
        creatureScroll.JumpTo(static_cast<int>(std::max<std::ptrdiff_t>(0, chosen - all.begin() - before)));
}

void UIPartnerPanel_List::OnCreatureScrollIconChanged(UIPartnerItem& row, const std::int32_t& partner) {
    row.setData(*partnerUI(), partner);
}
