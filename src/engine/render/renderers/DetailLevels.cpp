/*
 * Chooses a level by the share of the picture's height that the thing fills, and switches
 * renderers through their `isInDetail` flag. LateUpdate compares the choice with `_shown` and
 * calls Show only on a change; Disabled turns all flags back on.
 */
#include "engine/render/renderers/DetailLevels.h"

#include <cmath>

#include "engine/core/Binder.h"
#include "engine/render/Camera.h"

COMPONENT(DetailLevels);

void DetailLevels::Level::Bind(Binder& bind) {
    BIND_FIELDS(bind, fromHeight, renderers);
}

void DetailLevels::Bind(Binder& bind) {
    bind.AddField("levels", _levels);
}

void DetailLevels::SetLevels(std::vector<Level> levels) {
    Disabled();  // what no level holds any more is shown as usual
    _levels = std::move(levels);
    Show(Choose());
}

void DetailLevels::LateUpdate() {
    const int level = Choose();
    if (level != _shown) Show(level);
}

void DetailLevels::Disabled() {
    for (const Level& level : _levels)
        for (const auto& renderer : level.renderers)
            if (renderer) renderer->isInDetail = true;
    _shown = -1;
}

int DetailLevels::Choose() const {
    const Camera* camera = Camera::Main();
    // Without a camera or a box to measure, the finest level is taken.
    if (!camera || _levels.empty()) return 0;
    Bounds bounds;
    // Measured on the first level whichever is shown, so that switching can't alter the next
    // choice.
    for (const auto& renderer : _levels[0].renderers)
        if (renderer) bounds.Add(renderer->GetBounds());
    if (bounds.IsEmpty()) return 0;
    const float distance = glm::distance(bounds.Center(), camera->object->transform.Position());
    // The height of the view at that distance: 20 away with 60 degrees it is 23.1, so a box 2.31
    // high fills 0.1.
    const float seen = 2 * distance * std::tan(glm::radians(camera->fieldOfView) / 2);
    const float height = bounds.Size().y / std::max(seen, 0.001f);
    int level = 0;
    // May end at the number of levels, for which Show leaves all off.
    while (level < static_cast<int>(_levels.size()) && height < _levels[level].fromHeight)
        ++level;
    return level;
}

void DetailLevels::Show(int shown) {
    _shown = shown;
    // A renderer may belong to several levels: first all off, then the shown ones on.
    for (const Level& level : _levels)
        for (const auto& renderer : level.renderers)
            if (renderer) renderer->isInDetail = false;
    if (shown < 0 || shown >= static_cast<int>(_levels.size())) return;
    for (const auto& renderer : _levels[shown].renderers)
        if (renderer) renderer->isInDetail = true;
}
