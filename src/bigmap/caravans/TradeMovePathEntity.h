#pragma once

#include <utility>
#include <vector>

#include "bigmap/units/BigMapEntity.h"
#include "protocol/records/bigmap/CaravanRecords.h"

class BigMapPathFindComponent;

/// A caravan on the big map. Where it is follows from its way and the server's time alone: it goes at a
/// constant speed and is there when its time is over. `TradeMovePathManager` has them.
class TradeMovePathEntity : public BigMapEntity {
public:
    using sCaravanMoveData = Protocol::Data::sCaravanMoveData;

    static constexpr Color PathColor_Red{0.949f, 0.0941f, 0, 1};
    static constexpr Color PathColor_Yellow{1, 0.9529f, 0.4274f, 1};

    sCaravanMoveData CaravanMoveData;
    std::int32_t CaravanIndex = 0;  // among the player's own, or among the others
    /// The player's own have a line each, all others share one.
    std::int32_t DrawPathLineID = -1;

    /// Shows that journey from now on. The object has to be shown.
    void Display(const sCaravanMoveData& data);
    bool IsOwn() const;
    /// A tap: the camera follows it, and the way of another player's caravan is shown.
    void ShowUI() override;

    void DrawPathLine();
    void ClearPathLine();
    /// Whoever's it is.
    static void ClearOthersLine();

protected:
    void Update() override;
    void Disabled() override;

private:
    void WaitForReward();

    // Its way, in the middle of cells
    void StartMove();
    void ClearPathData();
    void AddNode(Vector3 place);
    float GetEntityMoveTotalPath() const { return WayTo(m_pathFindNodes.size() - 1); }
    /// How far it is from the start to a point of the way.
    float WayTo(std::size_t node) const;

    // Where it is there
    bool HasArrived() const;
    float Covered() const;
    std::size_t GetMoveNodeIndex() const;
    void SetEntityPosition();
    void Arrive();
    void MoveToNodeFinishCallBack(BlockEntity& self);

    /// Owner and number of the caravan whose way the others' line shows.
    static inline std::pair<std::uint32_t, std::uint8_t> _lineOf;

    Ref<BigMapPathFindComponent> m_pathFind;
    std::vector<Vector3> m_pathFindNodes;
    std::size_t m_moveToNodeIndex = 0;
    /// Seconds until another player's caravan that has arrived is hidden; 0 for one that hasn't.
    float m_waitToRenewDataByOtherPlayerCaravanSec = 0;
};
