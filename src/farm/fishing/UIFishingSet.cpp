/*
 * Runs the main fishing panel, which shows the rod and lure in use and has tabs that open the
 * lists to change them. UIFishing::Switch decides which panels are visible, and TurnOn keeps the
 * tabs in step with that. The tackle is read afresh from FishingManager whenever the panel is
 * enabled, a list closes or the storage changes. Enabling the panel also brings back the tool
 * bar's root and clears the buoy, and disabling it hides that root.
 */
#include "farm/fishing/UIFishingSet.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "events/PlayerEvents.h"
#include "events/SessionEvents.h"
#include "events/ZOREvent.h"
#include "farm/fishing/FishingBuoy.h"
#include "farm/fishing/FishingManager.h"
#include "farm/fishing/UIFishingItemList.h"
#include "farm/fishing/UIFishingTool.h"
#include "shop/UIShopNew.h"
#include "ui/UIManager.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/confirm/UIConfirmBoxPage.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(UIFishingSet);

void UIFishingSet::Bind(Binder& bind) {
    BIND_FIELDS(bind, _toggles, _rodIcon, _lureIcon, _lureCount, _emptyLure);
    BIND_HANDLERS(bind, HandleTab);
}

void UIFishingSet::Created() {
    _instance = this;
    ZOREvent::Register<OnStorageItemModified>(this, &UIFishingSet::ShowTackle);
    // Asked once at the start and again on each OnReadyGame.
    const auto ask = [] { FishingManager::Q_GetToolConfig::Do(FishingManager::_instance()); };
    ZOREvent::Register<OnReadyGame>(this, ask);  // the old connection may have taken the answer along
    ask();
}

void UIFishingSet::Enabled() {
    UpdateData();
    UIFishing::SetCameraControl(false);
    UIFishing::SetPlayerMove(true);
    UIFishingTool::ShowRoot(true);
    UIFishing::SetTipText(0);
    FishingBuoy::Remove();
}

void UIFishingSet::Disabled() {
    UIFishingTool::ShowRoot(false);
}

/// A list that is open marks what is in use.
void UIFishingSet::UpdateData() {
    if (!IsActive()) return;
    // The lists are siblings of this panel, so the search starts from the parent. The main tab is
    // turned on only when no list was found; otherwise the tab of the open list stays on.
    const auto open = object->Parent()->GetAllBelow<UIFishingItemList>();
    for (UIFishingItemList* list : open)
        list->UpdateList();
    if (open.empty()) TurnOn(MainTab);
    ShowTackle();
}

void UIFishingSet::ShowTackle() {
    constexpr std::int32_t some = 1800121;
    const auto rod = GameDataManager::GetData<FishingRod>(FishingManager::Rod(), Key::Any, false);
    _rodIcon->Reload(rod ? rod->RodIcon._String() : "");
    // A lure that is still set but used up counts as none: the icon is cleared, the count is
    // hidden and the sign for an empty lure appears.
    const std::int32_t count = FishingManager::CountOf(FishingManager::Lure());
    const auto lure =
        count > 0 ? GameDataManager::GetData<Itemlist>(FishingManager::Lure(), Key::Full) : std::nullopt;
    _lureIcon->Reload(lure ? lure->ItemIcon._String() : "");
    _emptyLure->SetActive(count <= 0);
    _lureCount->object->SetActive(count > 0);
    _lureCount->SetText(StringReader::GetString(some, count));
}

// Exactly one tab ends up on, since all are written. It is done quietly so that setting the tabs
// doesn't run HandleTab again. The order of _toggles has to match Tab: rod, lure, main.
void UIFishingSet::TurnOn(Tab tab) {
    for (std::size_t i = 0; i < _toggles.size(); ++i)
        _toggles[i]->SetValueQuietly(i == static_cast<std::size_t>(tab));
}

/// A tap on the tab that is on leads back.
void UIFishingSet::HandleTab(int tab) {
    // The toggle has already changed when this runs, so a value of off means that the tab was on
    // before the tap.
    const bool isOn = _toggles.at(static_cast<std::size_t>(tab))->Value();
    if (!isOn || tab == MainTab) {
        TurnOn(MainTab);
        return UIFishing::Switch<UIFishingSet>();
    }
    // With no lures there would be nothing to list, so the tab goes back to main before the shop
    // is offered.
    if (tab == LureTab && FishingManager::Lures().empty()) {
        TurnOn(MainTab);
        return OfferShop();
    }
    TurnOn(static_cast<Tab>(tab));
    tab == RodTab ? UIFishing::Switch<UIFishingSet, UIFishingRod>()
                  : UIFishing::Switch<UIFishingSet, UIFishingLure>();
}

void UIFishingSet::OnCloseTool() {
    // The switch comes first, so that UpdateData looks for lists after the one being left was told
    // to close. UpdateData is called here because this panel was already open beside the list.
    UIFishing::Switch<UIFishingSet>();
    UpdateData();
}

void UIFishingSet::OfferShop() {
    constexpr std::int32_t title = 1810740, youNeed = 1810784, toTheShop = 1810062, tackle = 84000102;
    using ConfirmBoxUI::BtnData_Text;
    // The plus sign turns the lambda into a plain function pointer, so it can't capture anything.
    // It can still use tackle, which is a compile-time constant. The box is closed before the shop
    // opens.
    UIConfirmBox::Show_Text_Text_1Btn(title, true, youNeed,
                                      BtnData_Text::Create(
                                          false, toTheShop, +[](UIConfirmBoxPage& page) {
                                              page.closePage();
                                              UIManager::OpenUI<UIShopNew>(std::vector<std::int32_t>{tackle});
                                          }));
}
