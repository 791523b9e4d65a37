/*
 * Shares out work over frames: `Update` picks the slot whose turn it is, and an entry belongs to
 * the slot given by its index modulo the slot count. Because of that, removing an entry can move
 * later ones to other slots.
 */
#include "common/steps/SkipFrameManager.h"

#include <algorithm>

#include "engine/core/life/Guarded.h"
#include "engine/core/time/Clock.h"

void SkipFrameManager::Created() {
    // Times that `Init` has set already are kept.
    if (updateDeltaTimes.empty()) updateDeltaTimes.assign(seperateFrameCount, Clock::Now());
}

void SkipFrameManager::Init(int seperateTime) {
    instance = this;
    skipFrameList.clear();
    // At least one slot, since the count is a divisor in `Update`.
    seperateFrameCount = std::max(1, seperateTime);
    updateDeltaTimes.assign(seperateFrameCount, Clock::Now());
}

void SkipFrameManager::Add(ISkipFrame* obj, Life life) {
    for (const Entry& entry : skipFrameList)
        if (entry.obj == obj && entry.life.Alive()) return;
    // The casts are made once here; a kind that the object doesn't implement stays null.
    skipFrameList.push_back(
        {obj, dynamic_cast<ISkipFrameEnable*>(obj), dynamic_cast<ISkipFrameUpdate*>(obj), std::move(life)});
}

void SkipFrameManager::Remove(ISkipFrame* obj) {
    std::erase_if(skipFrameList, [obj](const Entry& entry) { return entry.obj == obj; });
}

void SkipFrameManager::Update() {
    std::erase_if(skipFrameList, [](const Entry& entry) { return !entry.life.Alive(); });
    const int slot = frameCount++ % seperateFrameCount;
    // The time since this same slot last ran, so with 3 slots it spans three updates.
    const float dt = static_cast<float>(Clock::Now() - std::exchange(updateDeltaTimes[slot], Clock::Now()));
    // By index: what runs here may register others.
    for (std::size_t i = 0; i < skipFrameList.size(); ++i) {
        // A copy, since registering others may move the vector's storage.
        const Entry entry = skipFrameList[i];
        if (!entry.life.Alive()) continue;
        // With 3 slots, entries 0, 3 and 6 share slot 0.
        const bool isItsFrame = static_cast<int>(i % seperateFrameCount) == slot;
        Guarded("time-sliced work", object, [&] {
            if (entry.enable)
                entry.enable->SetSkipFrameEnable(isItsFrame);
            else if (entry.update && isItsFrame)
                entry.update->SkipFrameUpdate(dt);
        });
    }
}
