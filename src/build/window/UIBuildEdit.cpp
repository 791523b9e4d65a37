// What the buttons of the build window do with the building that the player holds.

#include <algorithm>

#include "build/window/BuildingCosts.h"
#include "build/window/UIBuild.h"
#include "build/window/UIBuildTouch.h"
#include "build/window/UIBuildingCard.h"
#include "data/StringReader.h"
#include "engine/core/time/Clock.h"
#include "engine/ui/controls/Button.h"
#include "events/BuildingEvents.h"
#include "farm/ProduceManager.h"
#include "ui/TutorialManager2.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/World.h"
#include "world/domain/Building.h"
#include "world/domain/BuildingFocus.h"
#include "world/domain/Domain.h"
#include "world/domain/GridCursors.h"
#include "world/labels/UISync3DPosition.h"

namespace {

/// The building that the player holds, or the row of them.
std::vector<Building*> HeldBuildings() {
    std::vector<Building*> held;
    const BuildingFocus* focus = BuildingFocus::Current();
    if (!focus) return held;
    // A row takes precedence: the single building is asked for only when the list is empty.
    // Entries without a building are skipped, so the result can be empty, and callers must test
    // that before they use front().
    for (const auto& one : focus->FocusBuildingList())
        if (one._Building) held.push_back(one._Building);
    if (focus->FocusBuildingList().empty() && focus->FocusBuilding()) held.push_back(focus->FocusBuilding());
    return held;
}

bool HoldsRow() {
    const BuildingFocus* focus = BuildingFocus::Current();
    return focus && !focus->FocusBuildingList().empty();
}

/// Nor sell.
std::int32_t WhyNotStore(const Building& building) {
    constexpr std::int32_t waitsForPlayer = 1811253, isBeingBuilt = 1811252, works = 1810739,
                           isFull = 1810282;
    // The first reason that applies wins, so a finished building is reported as such even if it
    // also has goods waiting. 0 means that nothing stands in the way.
    if (building.GetModelStatus() == Building::ModelStatus::Finish) return waitsForPlayer;
    if (building.GetModelStatus() == Building::ModelStatus::Creating) return isBeingBuilt;
    if (ProduceManager::CheckProtucting(building.BuildingID)) return works;
    const auto waiting =
        ProduceManager::GetReceiveCountC::Ask<2>(ProduceManager::_instance(), building.BuildingID);
    return waiting > 0 ? isFull : 0;
}

}  // namespace

/// The player lets go of the building that stood there already.
void UIBuild::LeaveBuilding(bool restorePos) {
    if (BuildingFocus* focus = BuildingFocus::Current()) focus->RemoveFocus(restorePos);
    // In full edit mode only the buttons are hidden and the window stays open for the next
    // building; otherwise build mode ends and the window closes.
    if (_fullEditMode) return _buildButtonsRoot->object->SetActive(false);
    SetBuildMode(false, false, true);
    Close();
}

bool UIBuild::CheckBtnBuildOK() const {
    return _btnBuildOK && _btnBuildOK->IsUsable();
}

void UIBuild::OnBtnBuildOK() {
    const BuildingFocus* focus = BuildingFocus::Current();
    if (!World::Instance() || !focus || !focus->FocusBuilding()) return;
    // Outside edit mode the building is new, and PlaceNew() sees to the focus and the tutorial
    // step itself. A moved one is released with false, so that it isn't put back where it came
    // from.
    if (!_editMode) return PlaceNew(*focus->FocusBuilding());
    MoveHeld();
    LeaveBuilding(false);
    TutorialManager2::CheckStepFinish(TeachConditionType::Build_Finish);
}

/// All of a row go before the first comes back: they may change places.
void UIBuild::MoveHeld() {
    struct Place {
        std::uint64_t id;
        std::int32_t x, y, rotation;
    };
    const bool isRow = HoldsRow();
    // Ids and positions are copied before the first request goes out, so the loops below need no
    // Building pointers.
    std::vector<Place> places;
    for (const Building* building : HeldBuildings()) {
        // A single building keeps its turn. In a row only RotateObject pieces do; the others are
        // sent with 0.
        const bool keepsTurn = !isRow || building->connectType == Building::ConnectType::RotateObject;
        places.push_back(
            {building->BuildingID, building->x, building->y, keepsTurn ? building->rotateType : 0});
    }
    World* world = World::Instance();
    if (isRow)
        for (const Place& place : places)
            world->Q_Storage(place.id);
    for (const Place& place : places)
        world->Q_Move(place.id, place.x, place.y, place.rotation);
}

std::int64_t UIBuild::CountStored(std::int32_t kind) const {
    // Pieces just taken out are subtracted until their entry lapses, in case the stored count
    // still includes them: with 3 stored and one entry that hasn't lapsed, the answer is 2.
    const auto leaves = [=](const Leaving& one) { return one.kind == kind && Clock::Now() < one.lapses; };
    return World::GetBuildingStorageCountByPkey::Ask(World::Instance(), kind) -
           std::ranges::count_if(_leaving, leaves);
}

/// Of what joins, the player goes on holding the next piece.
void UIBuild::PlaceNew(Building& building) {
    World* world = World::Instance();
    BuildingFocus& focus = *BuildingFocus::Current();
    const std::int32_t pkey = building.BuildingPkey;
    const Building::BuildingTransform place{building.x, building.y, building.rotateType};
    const bool joins = building.connectType != Building::ConnectType::None;
    if (_mode == Mode::Storage) {
        // Asked before this piece is added to _leaving, so a count of 1 means that it is the last
        // one itself.
        const bool isLast = CountStored(pkey) <= 1;
        constexpr double patience = 3;
        _leaving.push_back({pkey, Clock::Now() + patience});
        World::TakeOutBuilding::Do(world, pkey, place);
        // Dropping the focus here sends even a piece that joins into the else branch below, as
        // there is no next one to hold.
        if (isLast) focus.RemoveFocus(true);
    } else {
        constexpr std::int32_t materialIsMissing = 1880018;
        // Returning here keeps the focus and the build mode, so the player still holds the
        // building; nothing is ordered and no tutorial step is checked.
        if (!CheckBuildMaterial(pkey)) return UIPromptMessage::CenterMsg(materialIsMissing);
        World::Q_Building::Do(world, building.DomainIndex, pkey, place);
        ZOREvent::Raise(OnBuildingOrdered{pkey});
    }
    if (joins && focus.FocusBuilding()) {
        // The held object itself moves on to the next position. The request was sent with the copy
        // in place, so this doesn't change what was ordered.
        const GridPosition next = building.FindNextConnectBuild();
        const Vector3 before = building.object->transform.Position();
        building.SetGridPos(next.x, next.y);
        // The position is read before and after SetGridPos(), so that the touch control shifts by
        // exactly the distance the piece has moved.
        _buildTouch->GoAlong(building.object->transform.Position() - before);
        Domain::FocusDomain()->Cursors().UpdateGrid();
        UpdateButtonOK();
    } else {
        focus.RemoveFocus(true);
        SetBuildMode(false, false, !joins);
    }
    TutorialManager2::CheckStepFinish(TeachConditionType::Build_Finish);
}

void UIBuild::OnBtnBuildCancel() {
    // Only a building that stood there already goes through LeaveBuilding(), which may close the
    // window. Giving up a new one leaves the window open.
    if (_editMode) return LeaveBuilding(true);
    if (BuildingFocus* focus = BuildingFocus::Current()) focus->RemoveFocus(true);
    SetBuildMode(false, false, true);
}

void UIBuild::OnBtnBuildRotate() {
    BuildingFocus* focus = BuildingFocus::Current();
    if (!focus) return;
    if (HoldsRow())
        focus->SetFocusConnectRotation();
    else
        focus->SetFocusNextRotation();
    // The turn can change which cells are covered, so the cursors and the OK button are brought up
    // to date after it.
    Domain::FocusDomain()->Cursors().UpdateGrid();
    UpdateButtonOK();
}

void UIBuild::OnBtnBuildSelectConnect() {
    if (BuildingFocus* focus = BuildingFocus::Current()) focus->SelectFocusBuildingList();
    // HoldsRow() may now be true, so the choice of buttons is made again.
    ApplyButtonRule();
}

/// Into storage.
void UIBuild::OnBtnBuildRemove() {
    const auto held = HeldBuildings();
    // The empty test has to come first, as front() needs an element. A reason is asked for only
    // when a single building is held.
    if (held.empty() || (!HoldsRow() && UIPromptMessage::Refuse(WhyNotStore(*held.front())))) return;
    for (const Building* building : held)
        World::Instance()->Q_Storage(building->BuildingID);
    LeaveBuilding(true);
}

void UIBuild::OnBtnBuildSell() {
    const auto held = HeldBuildings();
    if (held.empty() || (!HoldsRow() && UIPromptMessage::Refuse(WhyNotStore(*held.front())))) return;
    // For a row the prices add up and the last name found is shown: three pieces at 50 each are
    // offered for 150.
    std::int32_t price = 0;
    std::string name;
    for (const Building* building : held) {
        const auto row = building->Row();
        if (!row) continue;
        price += row->BuildingSellPrice;
        name = StringReader::GetString(row->BuildingNameId);
    }
    // Stays empty when no held building has a row; then no question is shown.
    if (name.empty()) return;
    constexpr std::int32_t title = 1810029, question = 1810844;
    UIHint::ShowHint(HintType::YesNo, StringReader::GetString(title),
                     StringReader::GetString(question, name, price), {WhileShown(), [this] { SellHeld(); }});
}

void UIBuild::SellHeld() {
    // The held buildings are gathered anew, as the answer comes later than the question and no
    // pointers are carried over.
    for (const Building* building : HeldBuildings())
        World::Instance()->Q_Remove(building->BuildingID);
    // Cleared before LeaveBuilding(), which would otherwise only hide the buttons and leave the
    // window open.
    _fullEditMode = false;
    LeaveBuilding(true);
}

void UIBuild::OnBtnAvatar() {
    World::Q_AvatarStorage::Do(World::Instance());
}

// One building after the other

void UIBuild::OnBtnFullEditMode() {
    // From now on LeaveBuilding() keeps the window open between buildings; OnBtnExitFullEditMode()
    // and SellHeld() clear the flag again.
    _fullEditMode = true;
    ApplyButtonRule();
}

void UIBuild::OnBtnExitFullEditMode() {
    _fullEditMode = false;
    LeaveBuilding(true);
}

void UIBuild::OnBtnFullEditModeStorage() {
    // What is held goes back to its place before the window turns to the storage cards.
    if (BuildingFocus* focus = BuildingFocus::Current()) focus->RemoveFocus(true);
    SetBuildMode(false, false, false);
    SetMode(Mode::Storage, true);
}
