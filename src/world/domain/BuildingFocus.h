#pragma once

#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/life/Callback.h"
#include "protocol/records/Footprint.h"

class Building;
class Domain;
struct BuildingListList;

/// What the player is moving on a domain: a building that stands there, a row of joined ones, or a new one
/// that has yet to be paid for. There is one on each domain; those who drag ask the one of
/// `Domain::FocusDomain()`, and the static functions do nothing without it.
class BuildingFocus : public Component {
public:
    /// A building of the row, and its cell as seen from the focused one.
    struct FocusBuildingListData {
        Ref<Building> _Building;
        int _OffsetX = 0, _OffsetY = 0;

        void SetPos(int x, int y) const;
        void AddOffset(int x, int y) {
            _OffsetX += x;
            _OffsetY += y;
        }
    };

    /// Of the domain being edited; null for none.
    static BuildingFocus* Current();
    /// None also while a new one is on its way.
    Building* FocusBuilding() const { return _FocusBuilding; }
    const std::vector<FocusBuildingListData>& FocusBuildingList() const { return _FocusBuildingList; }
    /// It, or one of the row.
    bool IsFocusBuilding(const Building* building) const;
    /// The one of the row that stands with its smallest cell there; null for none.
    const FocusBuildingListData* GetFocusBuildingListData(int x, int y) const;

    void SetFucusBuilding(Building* building);
    /// Ends it. A new building goes; others return to where the server has them if `restorePos` says so.
    void RemoveFocus(bool restorePos);
    /// Ends it as it stands.
    void StopFocus();

    // Placing

    static void SetFocusBuildingPos(Vector3 position);
    /// Whether it may stand where it stands, with the whole row.
    static bool CheckFocusBuildingPlace();
    void SetFocusNextRotation();
    /// Has a new building appear in the middle of the screen. `onFinish` is called once it is there.
    static void AddDummyBuilding(const BuildingListList& row, Callback<void()> onFinish);

    // Rows of joined buildings

    bool CheckNearFocusConnectBuilding() const;
    /// The first with its smallest cell there, if it joins neighbours of that `Building::ConnectType`; null
    /// for none. Blocks and things that turn go together.
    Building* GetBuildingByConnectTypePos(int connectType, int x, int y) const;
    /// The same by the building's key.
    Building* GetBuildingByPkeyPos(int pkey, int x, int y) const;
    /// Takes up the whole row in which the focused one stands; the one in its middle becomes the focus.
    void SelectFocusBuildingList();
    /// Turns the row about its middle.
    void SetFocusConnectRotation();

private:
    /// A new building whose model is on its way.
    struct BuildingDummy {
        Vector3 pos{0, 0, 0};
        int rot = 0;
    };

    /// The id of every building that is about to be placed.
    static constexpr std::uint64_t dummyID = 1;

    Domain& Land() const;
    int ComputeBuildRotateByCamera() const;
    void TakeDummy(Building& made, const BuildingListList& row);
    Building* FindAt(int x, int y) const;
    /// Lowest and highest offsets of the row.
    std::pair<GridPosition, GridPosition> Extent() const;
    void MoveRow();
    void UpdateFocusBuildingListMark();
    void DropRow();

    Ref<Building> _FocusBuilding;
    std::optional<Footprint> _placeInHand;  // of the focused one while the library makes it anew
    std::shared_ptr<BuildingDummy> _focusBuildingDummy;
    std::vector<FocusBuildingListData> _FocusBuildingList;

    friend class Domain;
    friend class GridCursors;
    /// Outlives the building: the library may make it anew.
    static inline std::uint64_t _FocusBuildingID = 0;
};
