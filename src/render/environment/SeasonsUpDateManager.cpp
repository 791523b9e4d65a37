/*
 * Shows and hides the listed objects by season and time of day. SetStatus() always notes the
 * status but applies it only once loading is nearly done; otherwise the listener applies it when
 * the loading screen goes.
 */
#include "render/environment/SeasonsUpDateManager.h"

#include "engine/core/Binder.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "render/environment/SeasonsDate.h"

COMPONENT(SeasonsDate);
COMPONENT(SeasonsUpDatePanel);
COMPONENT(SeasonsUpDateManager);

void SeasonsDate::Bind(Binder& bind) {
    BIND_FIELDS(bind, SpringM, SpringN, SummerM, SummerN, FallM, FallN, WinterM, WinterN);
}

bool SeasonsDate::IsThere(SceneStatus status) const {
    const bool dateList[] = {SpringM, SpringN, SummerM, SummerN, FallM, FallN, WinterM, WinterN};
    const auto season = static_cast<std::size_t>(status.season);
    // Two flags for each season, the second for dusk and night: fall at dusk is 2 * 2 + 1 = 5,
    // FallN. A negative season turns into a huge index and fails the check, so nothing is there.
    return season < 4 && dateList[season * 2 + (status.time > SceneStatus::Time::Day)];
}

void SeasonsUpDatePanel::Bind(Binder& bind) {
    SeasonsDate::Bind(bind);
    BIND_FIELDS(bind, ActiveOnAwake);
}
void SeasonsUpDatePanel::Attached() {
    object->SetActive(ActiveOnAwake);
}

void SeasonsUpDateManager::Bind(Binder& bind) {
    BIND_FIELDS(bind, allObj_Array);
}

void SeasonsUpDateManager::SetStatus(SceneStatus status) {
    constexpr float nearlyLoaded = 0.9f;
    CurrentStatus = status;
    if (LoadingProgress && LoadingProgress() >= nearlyLoaded) SetSceneStatus();
}

void SeasonsUpDateManager::SetSceneStatus() {
    // Empty entries are skipped.
    for (const auto& one : allObj_Array)
        if (one) one->object->SetActive(one->IsThere(CurrentStatus));
}

static void FollowLoading(const OnLoadingScreen& screen) {
    if (SeasonsUpDateManager* objects = SeasonsUpDateManager::Instance(); objects && !screen.isShown)
        objects->SetSceneStatus();
}
static const RegEvent listeners[] = {&FollowLoading};
