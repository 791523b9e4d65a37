/*
 * Queues changed badges and has each one work itself out during the frame update. Beside the
 * queue, a map finds registered badges by uid. Reset empties both and clears the flag, so that the
 * next InitRedPointLink builds the tree again.
 */
#include "ui/badges/RedPointManager.h"

#include <exception>
#include <utility>

#include "engine/core/Log.h"
#include "ui/badges/RedPointKinds.h"

COMPONENT(RedPointManager);

RedPointManager* RedPointManager::Instance() {
    static Ref<RedPointManager> _instance;
    if (!_instance) {
        Object* holder = Object::Create("_RedPointManager");
        holder->KeepOverScenes();
        _instance = holder->Add<RedPointManager>();
    }
    return _instance;
}

void RedPointManager::InitRedPointLink() {
    // The flag is set before CreateLink runs, so a nested call doesn't build the tree twice.
    if (!std::exchange(isResetLinkFlag, true)) RedPointMainUI::CreateLink();
}

void RedPointManager::Reset() {
    isResetLinkFlag = false;
    _mapRedPoints.clear();
    _chRedPoints.clear();
    RedPointBase::Reset();
    ForgetRedPoints();
}

void RedPointManager::Destroyed() {
    Reset();
    UnregisterEvent();
}

void RedPointManager::ProcessChangedRedPoints() {
    // A callback may run this itself, or reset everything.
    for (std::size_t left = _chRedPoints.size(); left > 0 && !_chRedPoints.empty(); --left) {
        // Taken out before the call, because a callback may clear the queue. Badges added
        // meanwhile wait for a later pass.
        const RedPoint node = std::move(_chRedPoints.front());
        _chRedPoints.pop_front();
        try {
            node->ProcessRedPoint();
        } catch (const std::exception& error) {
            Log::Error("check errorMsg : {}", error.what());
            Log::Write(Log::Level::Exception, error.what());
        }
    }
}

RedPoint RedPointManager::GetRedPoint(std::uint32_t uid) const {
    const auto found = _mapRedPoints.find(uid);
    return found == _mapRedPoints.end() ? nullptr : found->second;
}

bool RedPointManager::RegistRedPoint(const RedPoint& node) {
    // A null badge also gives false.
    return node && _mapRedPoints.emplace(node->uid(), node).second;
}
