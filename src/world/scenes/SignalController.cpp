/*
 * Keeps the list of running cut-scenes and switches the surroundings with it. Begin and End follow
 * the events of the CutScene; the first to begin opens the window, and only when the last has
 * ended do the window, distance hiding and streaming focus go back to normal.
 */
#include "world/scenes/SignalController.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/motion/CutScene.h"
#include "ui/UIManager.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/scenes/UITimeline.h"
#include "world/streaming/DynamicObjectTarget.h"
#include "world/streaming/RendererDistancePrefab.h"

COMPONENT(SignalController);

SignalController* SignalController::Play(const std::string& name) {
    CutScene* scene = CutScene::Find(name);
    if (!scene) {
        if (!name.empty()) Log::Error("找不到timeline資料 : {}", name);
        return nullptr;
    }
    // The controller must exist and be active before the scene plays, since Created subscribes to
    // its events and Begin ignores an inactive one.
    const Ref<SignalController> controller = scene->object->GetOrAdd<SignalController>();
    scene->object->SetActive(true);
    if (!scene->object->IsShown()) {
        Log::Error("the cut-scene '{}' lies below a hidden node", name);
        return nullptr;
    }
    scene->Play();
    return controller.Get();
}

void SignalController::Stop() {
    // Hiding a controller runs End, which erases it from playing, so the loop needs a copy. The
    // Refs notice those that are destroyed on the way.
    const std::vector<Ref<SignalController>> all(playing.begin(), playing.end());
    for (const Ref<SignalController>& controller : all)
        if (controller) controller->object->SetActive(false);
}

bool SignalController::IsUnderWay() const {
    return std::ranges::find(playing, this) != playing.end();
}

void SignalController::Created() {
    CutScene* scene = object->Get<CutScene>();
    if (!scene) return;
    scene->played.Add({this, &SignalController::Begin});
    scene->stopped.Add({this, &SignalController::End});
}

/// One that was paused goes on: it counts once. A hidden one never ends, and counts for nothing.
void SignalController::Begin() {
    if (!IsActive() || IsUnderWay()) return;
    playing.push_back(this);
    OnPlay();
}

void SignalController::End() {
    // Both the stopped event and Disabled lead here; whichever comes second erases nothing, so
    // OnStop runs once per play.
    if (std::erase(playing, this)) OnStop();
}

void SignalController::OnPlay() {
    UITimeline* window = UIManager::GetUI<UITimeline>();
    // Begin has added this one already, so a size of 1 means that no other was playing.
    if (window && playing.size() == 1) window->Show(true);
    RendererDistancePrefab::_DisableAll = true;
    DynamicObjectTarget::SetFocusOf(UIBasicControlCamera::instance());
}

void SignalController::OnStop() {
    UITimeline* window = UIManager::GetUI<UITimeline>();
    if (!playing.empty()) return;
    if (window) window->Show(false);
    RendererDistancePrefab::_DisableAll = false;
    DynamicObjectTarget::SetFocusOf(PlayerEntity::mainPlayer());
}
