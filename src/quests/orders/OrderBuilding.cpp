/*
 * Shows the owl that suits the player's active orders and plays its motions. DisplayOrderBuilding
 * is the common end of each path: it reads PlayerOrders afresh, sets the owl and restarts the
 * animation. While PlayFinish runs, `_animIsFlyInState` is false and order changes are ignored,
 * because the display at its end catches up with them.
 */
#include "quests/orders/OrderBuilding.h"

#include "engine/motion/Animator.h"
#include "events/QuestEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "quests/orders/PlayerOrders.h"

COMPONENT(OrderBuilding);

void OrderBuilding::Bind(Binder& bind) {
    BIND_FIELDS(bind, animators, m_normalOwl, m_whiteOwl);
}

void OrderBuilding::Start() {
    DisplayOrderBuilding();
    ZOREvent::Register<RequestUpdateOrderBuilding>(this, &OrderBuilding::HandleUpdateOrderBuilding);
    ZOREvent::Register<RequestOrderBuildingPerform>(this, &OrderBuilding::HandleOrderBuildingPerform);
    ZOREvent::Register<OnGetNewOrderSuccess, OnAbortOrderSuccess>(this, &OrderBuilding::ShowOwlOfNow);
}

OrderBuilding::Owl OrderBuilding::OwlOfNow() {
    const auto& orders = PlayerData::Of<PlayerOrders>();
    if (orders.GetActiveOrders().empty()) return Owl::None;
    return orders.HasSQualityOrder(true) ? Owl::White : Owl::Normal;
}

void OrderBuilding::Show(Owl owl) {
    _owl = owl;
    m_normalOwl->SetActive(owl == Owl::Normal);
    m_whiteOwl->SetActive(owl == Owl::White);
}

void OrderBuilding::DisplayOrderBuilding() {
    _animIsFlyInState = true;
    Show(OwlOfNow());
    PlayAnimator(_owl == Owl::None ? "SW_building01_idle" : "SW_building02_start");
}

void OrderBuilding::ShowOwlOfNow() {
    if (_animIsFlyInState && _owl != OwlOfNow()) DisplayOrderBuilding();
}

void OrderBuilding::HandleOrderBuildingPerform(const RequestOrderBuildingPerform&) {
    if (!_animIsFlyInState) return;
    // RequestUpdateOrderBuilding can set the flag again while PlayFinish still waits. That older
    // routine has to stop, or its late display would cut into the new departure.
    _finishing.Stop();
    _finishing = StartRoutine(PlayFinish());
}

Routine OrderBuilding::PlayFinish() {
    _animIsFlyInState = false;
    PlayAnimator("SW_building04_final");
    // Without animators there is no motion to wait for, but the pause below still applies.
    co_await Seconds(animators.empty() ? 0 : animators.front()->Now().length);
    Show(Owl::None);
    co_await Seconds(ANIMATOR_WAIT_TIME);
    DisplayOrderBuilding();
}

void OrderBuilding::PlayAnimator(const char* name) {
    for (const auto& animator : animators)
        animator->Play(name);
}
