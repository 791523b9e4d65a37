/*
 * Takes the finest levels away from groups of detail levels, as many as the last quality event
 * asked for. `ResetAll` collects the groups below a root and has the animators there bound again
 * afterwards. With a count of 0 nothing is touched.
 */
#include "render/objects/LevelsOfDetail.h"

#include <algorithm>

#include "engine/render/renderers/DetailLevels.h"
#include "events/RegEvent.h"
#include "events/RenderEvents.h"
#include "render/objects/RebindAnimator.h"

static void FollowQuality(const OnQualityChanged& quality) {
    LevelsOfDetail::removeLOD = quality.removedLevels;
}
static const RegEvent listeners[] = {&FollowQuality};

void LevelsOfDetail::ResetAll(Object& root, bool destroy) {
    ResetLODGroup(root.GetAllBelow<DetailLevels>(true), destroy);
    if (removeLOD > 0) root.Add<RebindAnimator>();
}

void LevelsOfDetail::ResetLODGroup(const std::vector<DetailLevels*>& groups, bool destroy) {
    if (removeLOD <= 0) return;
    std::vector<Ref<ModelRenderer>> dropped;
    for (DetailLevels* group : groups) {
        auto levels = group->Levels();
        if (levels.empty()) continue;
        // The coarsest level stays in any case: a count of 2 takes two of three levels, but only
        // one of two.
        const auto firstKept = levels.begin() + std::min<std::ptrdiff_t>(removeLOD, std::ssize(levels) - 1);
        for (auto level = levels.begin(); level != firstKept; ++level)
            dropped.insert(dropped.end(), level->renderers.begin(), level->renderers.end());
        // A renderer can belong to several levels. One that a kept level of this group still shows
        // must not be switched off.
        for (auto level = firstKept; level != levels.end(); ++level)
            for (const auto& renderer : level->renderers)
                std::erase(dropped, renderer);
        levels.erase(levels.begin(), firstKept);
        group->SetLevels(std::move(levels));
    }
    for (const auto& renderer : dropped) {
        if (!renderer) continue;
        renderer->SetOn(false);
        if (destroy) renderer->object->Destroy();
    }
}
