/*
 * Makes the character work through the queue of FarmlandData. Begin counts the entries and starts
 * the routine Work, which drops heads that are no longer due and goes to the next plot: DoOne
 * walks up, plays the motion and asks during it, while DoNext works on the way and asks on
 * arrival. An entry is taken from the queue into the hand, asked for and then released, in that
 * order. One routine runs at a time, and its Shift ends the work however it stops. The Auto
 * methods fill the queue with forced moves, then start a series.
 */
#include "farm/plots/FarmWork.h"

#include <algorithm>
#include <deque>

#include <glm/geometric.hpp>

#include "data/GameDataManager.h"
#include "data/rows/CreaturesRows.h"
#include "data/rows/ProductionRows.h"
#include "engine/core/life/Guarded.h"
#include "engine/core/time/Routine.h"
#include "events/FarmEvents.h"
#include "events/ZOREvent.h"
#include "farm/plots/FarmAction.h"
#include "farm/plots/FarmDrag.h"
#include "farm/plots/FarmlandData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/items/PlayerStorage.h"
#include "session/TimeComponent.h"
#include "ui/TutorialManager2.h"
#include "world/PathFindComponent.h"
#include "world/domain/Domain.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/entities/players/PlayerRide.h"

namespace {

FarmlandData& Farm() {
    return PlayerData::Of<FarmlandData>();
}

RoutineHandle running;

/// While it lives, the character is at work. However that ends, the player gets everything back.
struct Shift {
    Shift() = default;
    Shift(const Shift&) = delete;
    ~Shift() {
        Farm().Leave();
        // An exception that got out of a destructor would end the program, and finishAction runs
        // the listeners of an event.
        Guarded("the end of work on plots", nullptr, &FarmWork::finishAction);
    }
};

// Measured on the ground: height is left out, so from (0, 5, 0) to (3, 0, 4) it is 5.
float Distance(Vector3 from, Vector3 to) {
    return glm::distance(Vector2(from.x, from.z), Vector2(to.x, to.z));
}

/// Asks the game library for what is in hand.
void SendOnceFarmRequest() {
    const FarmPreData* wanted = Farm().NowFramNode();
    const Domain* domain = Farm().getDomain();
    if (!wanted || !domain || OwnId() == 0) return;
    const auto plot = Farm().GetTargetFarmData(domain->_DomainID, wanted->x, wanted->y);
    const FarmAction* action = FarmAction::Of(wanted->action);
    // Reclamation makes the plot, so it may go without a record and ask then gets null; other
    // actions need one.
    if (action && (plot || wanted->action == FarmActiveType::reclamation))
        action->ask(*wanted, domain->_DomainID, plot ? &*plot : nullptr);
}
void SendMultiFarmActionRequest() {
    SendOnceFarmRequest();
}

/// What the character does with the plot in hand; none without a row for it.
std::optional<MotionList> MotionOn(const Domain& domain) {
    const FarmPreData& wanted = *Farm().NowFramNode();
    const auto plot = Farm().GetTargetFarmData(domain._DomainID, wanted.x, wanted.y);
    const std::int32_t key = FarmAction::Of(wanted.action)->MotionOn(wanted, plot ? &*plot : nullptr);
    return GameDataManager::GetData<MotionList>(key, Key::Full);
}

/// The motion is over: the player is free again.
void OnceFarmAniFinishCheck() {
    Farm().ReleaceFarmActNode();
}

/// Takes its time. The game library is asked when the tool strikes.
Routine finishOnceMoveToAction(Ref<PlayerEntity> player, Ref<Domain> domain) {
    FarmPreData* wanted = domain ? Farm().PopNextPreFarm(*domain) : nullptr;
    if (!wanted) co_return;
    wanted->release();
    const auto motion = MotionOn(*domain);
    if (motion) {
        player->PlayAction(motion->Pkey, player->position(), player->direction(), 0, true);
        // The two waits add up to Show and neither is negative: with Show 1.5, a Sendtime of 0.6
        // gives 0.6 and 0.9, and a Sendtime of 2 gives 1.5 and 0. Do not read wanted after a wait;
        // SendOnceFarmRequest looks up the entry in hand anew.
        co_await Seconds(std::min(motion->Sendtime, motion->Show));
    }
    SendOnceFarmRequest();
    if (motion) co_await Seconds(motion->Show - std::min(motion->Sendtime, motion->Show));
    OnceFarmAniFinishCheck();
}

/// Goes up to the plot and works there.
Routine DoOne(Ref<PlayerEntity> player, Ref<Domain> domain, Vector3 plot) {
    constexpr float reach = 0.5f, near = 0.2f;
    if (const float away = Distance(player->position(), plot); away > reach) {
        // A point on the line to the player, 0.5 from the plot: with the plot at x 10 and the
        // player at x 6, it is 10 + (6 - 10) * 0.125 = 9.5. The test above keeps the divisor over
        // 0.5.
        const Vector3 beside = plot + (player->position() - plot) * (reach / away);
        player->pathFind()->MovePath(beside, near, true, {}, true);
        const auto isWalking = [&] {
            return player && player->pathFindEnable() && player->pathFind()->movePathPos == beside;
        };
        co_await Until([&] { return !isWalking(); });
        if (!player || Distance(player->position(), beside) > near + 0.15f) co_return Farm().Leave();
    }
    co_await finishOnceMoveToAction(player, domain);
}

/// There already: nobody stops for it.
void finishMultiMoveToAction(Domain& domain) {
    FarmPreData* wanted = Farm().PopNextPreFarm(domain);
    if (!wanted) return;
    wanted->release();
    // Asks before the release, since the request is read from the entry in hand.
    SendMultiFarmActionRequest();
    Farm().ReleaceFarmActNode();
}

/// Others can still be worked on.
void GiveUp(const Ref<Domain>& domain) {
    // Takes the plot out without asking for it. Left at the head, it would be chosen by Work again
    // and again.
    if (domain) Farm().PopNextPreFarm(*domain);
    Farm().ReleaceFarmActNode();
}

/// Goes onto the plot, working all the way, and asks the game library there.
Routine DoNext(Ref<PlayerEntity> player, Ref<Domain> domain, Vector3 plot, std::int32_t motion) {
    constexpr float reach = 0.7f, near = 0.2f;
    while (Distance(player->position(), plot) > reach) {
        player->pathFind()->MovePath(plot, near, false, {}, true);
        if (!player->IsMoving()) co_return GiveUp(domain);  // there is no way
        // Goes one leg at a time: the motion is aimed at the next corner and gets the time of that
        // move, then the loop seeks the path anew from there.
        const Vector3 corner = player->moveTo;
        player->PlayAction(motion, corner, player->direction(), player->moveTimeTotal, true);
        co_await Until([&] { return !player || !player->IsMoving(); });
        if (!player || Distance(player->position(), corner) > near) co_return Farm().Leave();
    }
    if (domain) finishMultiMoveToAction(*domain);
    // Gives the frame back; with plots closer than reach, the series would otherwise run through
    // them within one frame.
    co_await NextFrame();
}

Routine Work(bool isSeries) {
    const Shift shift;
    const Ref<PlayerEntity> player = PlayerEntity::mainPlayer();
    if (isSeries) ZOREvent::Raise(OnFarmSeriesBegun{});
    while (player) {
        Domain* domain = Farm().getDomain();
        if (!domain) co_return;
        // Has to come first: a head that it leaves is known to have a FarmAction, which is why the
        // lookup for loopMotion needs no test.
        Farm().checktPreListWork(*domain);
        const FarmPreData* next = Farm().GetNextPreFarm(*domain);
        if (!next) co_return;
        const Vector3 plot = domain->GetFarmPos(next->x, next->y);
        if (isSeries)
            co_await DoNext(player, domain, plot, FarmAction::Of(next->action)->loopMotion);
        else
            co_await DoOne(player, domain, plot);
    }
}

void Start(bool isSeries) {
    if (running.IsRunning()) return;  // it comes to what is new in the queue as well
    PlayerEntity* player = PlayerEntity::mainPlayer();
    if (!player) return FarmWork::finishAction();
    running = player->StartRoutine(Work(isSeries));
}

}  // namespace

void FarmWork::beginAction() {
    PlayerRide::GetOff();
    ZOREvent::Raise(OnFarmActionBegun{});
}

void FarmWork::finishAction() {
    ZOREvent::Raise(OnFarmActionFinished{});
    if (PlayerEntity* player = PlayerEntity::mainPlayer())
        player->PlayAction(0, player->position(), player->direction(), 0, true);
    TutorialManager2::CheckStepFinish(TeachConditionType::Farm_Queue_Done);
}

void FarmWork::Begin() {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    // Counts for the domain under the player, so a queue that belongs to another one gives 0 and
    // the work ends at once.
    const int count = player ? Farm().GetPreFarmCount(player->position()) : 0;
    if (count == 0) return finishAction();
    Start(count > 1);
}

void FarmWork::beginOnceFarmAction() {
    Start(false);
}

void FarmWork::beginMultiFarmAction() {
    Start(true);
}

void FarmWork::Interrupt() {
    // Does not stop the routine itself, which finds the queue empty on its next round and ends
    // through its Shift.
    Farm().ClearAllPreList();
}

// Without a drag

void FarmWork::AutoFormat() {
    beginAction();
    const auto cells = Farm().GetSelfFreeGrid(6);
    Log::Info("{}", cells.size());
    // Forced, so neither a drag nor the tool level is asked for. checkCanFarmAction still decides,
    // so fewer than 6 cells may be queued.
    for (const Vector3& cell : cells)
        FarmDrag::AddReclamationMove(cell, true);
    beginMultiFarmAction();
}

namespace {

/// Queues it on each plot of the player's farm for which `productOn` names a crop, or 0; none: not there.
void OnOwnPlots(ToolFuncType tool,
                const std::function<std::optional<std::uint32_t>(const UpdatePlant&)>& productOn) {
    FarmWork::beginAction();
    const std::uint64_t own = PlayerData::Of<PlayerProfile>().village.FarmId;
    Farm().LoopNowFramCrops([&](Domain& domain, int x, int y, const UpdatePlant& plot) {
        if (domain._DomainID != own) return true;
        if (const auto product = productOn(plot))
            FarmDrag::Move(tool, domain.GridToPos(x, y), *product, true);
        return true;
    });
    FarmWork::beginMultiFarmAction();
}

void SowEachSeed(std::int32_t variation) {
    const std::int32_t level = OwnLevel();
    // Holds each fitting crop once, and a plot takes one away: with 3 kinds of seed and 5 unsown
    // plots, at most 3 plots are queued, each with another crop.
    std::deque<std::int32_t> seeds;
    GameDataManager::LoopTable<FarmProductList>([&](const FarmProductList& crop) {
        if (crop.VariationFlag == variation && crop.LevelLimit <= level &&
            PlayerData::Of<PlayerItems>().HasItem(crop.GrowItem))
            seeds.push_back(crop.Pkey);
    });
    OnOwnPlots(ToolFuncType::planting, [&](const UpdatePlant& plot) -> std::optional<std::uint32_t> {
        if (plot.status != ePlantState::Format || seeds.empty()) return std::nullopt;
        const auto seed = static_cast<std::uint32_t>(seeds.front());
        seeds.pop_front();
        return seed;
    });
}

}  // namespace

void FarmWork::AutoSowSeed() {
    SowEachSeed(0);
}
void FarmWork::AutoSowSeed2() {
    SowEachSeed(1);
}

void FarmWork::AutoReap() {
    // Taken once, so that the plots are measured against the same moment.
    const std::uint64_t now = TimeComponent::GetServerTime();
    OnOwnPlots(ToolFuncType::harvest, [&](const UpdatePlant& plot) {
        return plot.IsRipe(now) ? std::optional<std::uint32_t>(0) : std::nullopt;
    });
}
