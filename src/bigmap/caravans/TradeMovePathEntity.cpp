/*
 * Moves a caravan's model along a traced way so that it is where the server's time says. Display
 * takes the record, StartMove turns the way into nodes, and SetEntityPosition puts the model
 * between two of them and starts a move to the next. The end of that move calls back, picks the
 * next node from the clock and starts again until Arrive. Because the place is worked out anew at
 * each node, delays don't add up. The line of the way is drawn and erased beside this, and the
 * caravans of others share one.
 */
#include "bigmap/caravans/TradeMovePathEntity.h"

#include <algorithm>

#include "bigmap/BigMapPathFindComponent.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/view/BigMapView.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "events/BigMapEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/PlayerUnit.h"
#include "protocol/Constant.h"
#include "render/lines/GeometryTool.h"
#include "session/TimeComponent.h"

COMPONENT(TradeMovePathEntity);

using Protocol::eBigMapCaravanState;

namespace {

// The player's own lines go by the caravan's Idx, so this number must stay outside the range of
// those.
constexpr std::int32_t lineOfOthers = Protocol::Constant::cBigMapMaxCaravan;

/// The middle of a cell of the player's region.
Vector3 MiddleOf(std::uint32_t grid) {
    return BigMapRegion::UnitGridToPos(grid, 0) + Vector3(0.5f, 0, 0.5f);
}

}  // namespace

bool TradeMovePathEntity::IsOwn() const {
    return CaravanMoveData.Owner == OwnId();
}

void TradeMovePathEntity::Display(const sCaravanMoveData& data) {
    // This has to come first: IsOwn and all that follows read the stored record.
    CaravanMoveData = data;
    DrawPathLineID = IsOwn() ? data.Idx : lineOfOthers;
    // The object is used again for other journeys; a countdown left from the last one would hide
    // the new one.
    m_waitToRenewDataByOtherPlayerCaravanSec = 0;
    SetAniRunName("MO_move01_walk");
    Load("BigMap/BigObj_004_A1");
    const eBigMapCaravanState state = data.CaravanState;
    if (state == eBigMapCaravanState::Success || state == eBigMapCaravanState::Fail)
        WaitForReward();
    else
        StartMove();
}

void TradeMovePathEntity::WaitForReward() {
    // Without this the end of the move would go on with the nodes of the earlier journey.
    moveCallBack = nullptr;
    if (const BigMapEntity* village = mainPlayer()) MoveTo(MiddleOf(village->SelfUnit.Grid), 0, false, false);
}

void TradeMovePathEntity::Disabled() {
    m_waitToRenewDataByOtherPlayerCaravanSec = 0;
    ClearPathLine();
}

// Its way

void TradeMovePathEntity::StartMove() {
    if (!m_pathFind) m_pathFind = object->GetOrAdd<BigMapPathFindComponent>();
    const std::uint32_t region = PlayerData::Of<PlayerUnit>().MapId;
    const Vector3 middle(0.5f, 0, 0.5f);
    const Vector3 start = BigMapRegion::UnitGridToPos(CaravanMoveData.StartGrid, 0);
    const Vector3 end = BigMapRegion::UnitGridToPos(CaravanMoveData.EndGrid, 0);
    // Must come before Trace, or points left from an earlier way would be mixed into the new one.
    ClearPathData();
    if (!m_pathFind->Trace(start, end)) {
        Log::Error("Path find null {} : ({}, {}) to ({}, {})", object->Name(), start.x, start.z, end.x,
                   end.z);
        // Without a way there is nothing to walk on, so no callback may stay behind and the object
        // is hidden.
        moveCallBack = nullptr;
        return object->SetActive(false);
    }
    AddNode(start + middle);
    while (const auto place = m_pathFind->NextPosition(region))
        AddNode(*place + middle);
    // A journey may be well under way when it is first shown, so the walk begins at the node that
    // is due now and not at the first.
    m_moveToNodeIndex = GetMoveNodeIndex();
    SetEntityPosition();
    if (IsOwn()) DrawPathLine();
}

/// The path finder forgets what is left of an earlier way, too.
void TradeMovePathEntity::ClearPathData() {
    m_pathFindNodes.clear();
    while (m_pathFind->NextPosition(PlayerData::Of<PlayerUnit>().MapId)) {
    }
}

void TradeMovePathEntity::AddNode(Vector3 place) {
    // Equal neighbours would make a stretch of length 0, by which SetEntityPosition would divide.
    if (m_pathFindNodes.empty() || m_pathFindNodes.back() != place) m_pathFindNodes.push_back(place);
}

float TradeMovePathEntity::WayTo(std::size_t node) const {
    float way = 0;
    // A node behind the last one gives the length of the whole way.
    for (std::size_t i = 1; i <= node && i < m_pathFindNodes.size(); ++i)
        way += glm::distance(m_pathFindNodes[i - 1], m_pathFindNodes[i]);
    return way;
}

// Where it is there

bool TradeMovePathEntity::HasArrived() const {
    const auto& [owner, idx, from, to, StartTime, NeedTime, state, partner] = CaravanMoveData;
    // The first two checks also guard the divisions elsewhere: Covered divides by NeedTime, and
    // SetEntityPosition by the length of the way, which is 0 with a single node.
    return NeedTime == 0 || m_pathFindNodes.size() < 2 ||
           TimeComponent::GetServerTime() >= (StartTime + NeedTime) * 1000;
}

float TradeMovePathEntity::Covered() const {
    const double passed = static_cast<double>(TimeComponent::GetServerTime()) / 1000 -
                          static_cast<double>(CaravanMoveData.StartTime);
    // Started at 1000 with 60 seconds needed, a server time of 1015000 ms gives 15 / 60 = 0.25,
    // which is 10 on a way of 40. The clamp keeps the caravan on its way if the clock is before
    // the start or past the end.
    const double share = passed / static_cast<double>(CaravanMoveData.NeedTime);
    return GetEntityMoveTotalPath() * static_cast<float>(std::clamp(share, 0.0, 1.0));
}

/// The point that it goes to now; behind the last one once it has arrived.
std::size_t TradeMovePathEntity::GetMoveNodeIndex() const {
    if (HasArrived()) return m_pathFindNodes.size();
    const float covered = Covered();
    std::size_t node = 1;
    // With nodes at 0, 10, 25 and 40 and 10 covered, the second is reached and the result is 2.
    // The last node is never passed here; only HasArrived leads behind it.
    while (node + 1 < m_pathFindNodes.size() && WayTo(node) <= covered)
        ++node;
    return node;
}

void TradeMovePathEntity::SetEntityPosition() {
    if (HasArrived() || m_moveToNodeIndex >= m_pathFindNodes.size()) return Arrive();
    const Vector3 from = m_pathFindNodes[m_moveToNodeIndex - 1], to = m_pathFindNodes[m_moveToNodeIndex];
    const float left = WayTo(m_moveToNodeIndex) - Covered(), length = glm::distance(from, to);
    const float secondsACell = static_cast<float>(CaravanMoveData.NeedTime) / GetEntityMoveTotalPath();
    constexpr float atLeast = 0.001f;  // a step without time never tells that it is over
    // The share is counted back from the goal. With 14 covered between nodes at 10 and 25, 11 of
    // 15 are left, so it stands 4 behind the first of them. At 60 seconds for a way of 40, the
    // move then takes 11 * 1.5 = 16.5 seconds.
    SetPosition(glm::mix(to, from, std::clamp(left / length, 0.0f, 1.0f)));
    moveCallBack = {this, &TradeMovePathEntity::MoveToNodeFinishCallBack};
    MoveTo(to, std::max(left * secondsACell, atLeast), true, false);
}

void TradeMovePathEntity::MoveToNodeFinishCallBack(BlockEntity&) {
    // The clock may still be just short of the node, which would pick the same one again, so it
    // goes on by at least one. After a long frame the clock may be several nodes ahead, and those
    // are skipped.
    m_moveToNodeIndex = std::max(m_moveToNodeIndex + 1, GetMoveNodeIndex());
    SetEntityPosition();
}

void TradeMovePathEntity::Arrive() {
    constexpr float shown = 0.5f;
    m_moveToNodeIndex = m_pathFindNodes.size();
    // Cleared before the last move, so that its end can't start another step.
    moveCallBack = nullptr;
    MoveTo(m_pathFindNodes.back(), 0, false, false);
    ClearPathLine();
    if (!IsOwn()) m_waitToRenewDataByOtherPlayerCaravanSec = shown;
}

void TradeMovePathEntity::Update() {
    BigMapEntity::Update();
    // At 0 no countdown runs, which is the case for the player's own caravans as well.
    if (m_waitToRenewDataByOtherPlayerCaravanSec <= 0) return;
    m_waitToRenewDataByOtherPlayerCaravanSec -= Clock::Delta();
    if (m_waitToRenewDataByOtherPlayerCaravanSec > 0) return;
    object->SetActive(false);
    if (BigMapView* view = BigMapView::instance()) view->UpdateCameraPosition(true);
}

// Lines and taps

void TradeMovePathEntity::DrawPathLine() {
    // Noted before drawing, so that ClearPathLine can tell whose way the shared line shows.
    if (!IsOwn()) _lineOf = {CaravanMoveData.Owner, CaravanMoveData.Idx};
    GeometryTool& lines = GeometryTool::GetInstance();
    lines.Erase(DrawPathLineID);
    if (m_moveToNodeIndex >= m_pathFindNodes.size()) return;  // it is there
    lines.DrawLine(DrawPathLineID, m_pathFindNodes, IsOwn() ? PathColor_Yellow : PathColor_Red,
                   GeometryTool::DefaultSize);
}

/// Not the line of another one that shares it.
void TradeMovePathEntity::ClearPathLine() {
    const std::pair self(CaravanMoveData.Owner, CaravanMoveData.Idx);
    // The number is -1 until the first Display. Another player's caravan that is hidden must leave
    // the shared line alone if it shows a different one's way.
    if (DrawPathLineID < 0 || (!IsOwn() && _lineOf != self)) return;
    GeometryTool::GetInstance().Erase(DrawPathLineID);
}

void TradeMovePathEntity::ClearOthersLine() {
    GeometryTool::GetInstance().Erase(lineOfOthers);
    _lineOf = {};
}

void TradeMovePathEntity::ShowUI() {
    ZOREvent::Raise(OnCaravanModelClicked{CaravanIndex, CaravanMoveData});
    ZOREvent::Raise(RequestFocusCaravan{IsOwn(), CaravanIndex});
    // The player's own line has been there since StartMove.
    if (!IsOwn()) DrawPathLine();
}
