#pragma once

#include <array>
#include <functional>
#include <map>
#include <string>

#include "engine/core/Component.h"
#include "engine/math/Vector.h"
#include "protocol/enums/FarmActiveType.h"
#include "protocol/records/DomainRecords.h"

class Domain;

/// The marks on a domain's cells: the one on which the player stands, those around it that a plough may
/// reach, and those under a building that is being moved. Also the tool that lies on the cell being worked
/// on.
class GridCursors : public Component {
public:
    // The player's cell; -1 while the mark is closed

    int PlayerGrid_X() const { return _playerNowGrid.x; }
    int PlayerGrid_Y() const { return _playerNowGrid.y; }
    void OpenPlayerGrid();
    void ClosePlayerGrid();
    /// Puts the mark under the player.
    void UpdatePlayerGrid();

    /// No work on plots is under way (`farm/plots/FarmQueue.cpp`).
    static bool CanMove();

    // Ploughing

    /// Cells around the player that a plough reaches.
    int ReclamationRange() const { return _reclamationRange; }
    /// Marks the cells within so many of a place, as `isAllowed` says of each.
    void OpenPointerGrid_Farm(Vector3 position, int radius,
                              const std::function<bool(GridPosition cell)>& isAllowed);
    /// The tools' models are there.
    bool HasActionTempModel() const;
    /// A copy of the tool's model on the cell under a place; null for a deed without one.
    Object* AddActionTempModel(Vector3 position, FarmActiveType action);

    // Building

    /// Marks the cells of what the player is moving.
    void OpenPointerGrid_Build();
    /// The same, after something has moved.
    void UpdateGrid() { OpenPointerGrid_Build(); }
    /// The domain's grid and wall. Hiding them also ends the focus.
    void ShowGrid(bool show);

    /// Takes away all marks but the player's.
    void ClosePointerGrid();

private:
    friend class Domain;
    /// Loads marks and tools; they stay hidden until they are wanted.
    void SetUp();

    enum Mark { No, Yes, YesBuild, NoBuild };

    Domain& Land() const;
    void PutMark(Mark mark, Object* under, Vector3 position);
    void ShowGroundGrid(bool show);

    static constexpr float offsetY = 0.25f;  // above the ground
    Ref<Object> _PlayerGrid, _pointerMain;
    std::array<Ref<Object>, 4> _PointerGrid;
    GridPosition _playerNowGrid{-1, -1};
    std::map<std::string, Ref<Object>> _ActionTempModel;  // by address
    int _reclamationRange = 5;
    bool _hasGroundGrid = false;
};
