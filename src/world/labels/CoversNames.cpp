#include "world/labels/CoversNames.h"

#include <algorithm>
#include <vector>

#include "engine/ui/UIRect.h"

COMPONENT(CoversNames);

static std::vector<const CoversNames*> panels;

void CoversNames::Enabled() {
    panels.push_back(this);
}

void CoversNames::Disabled() {
    std::erase(panels, this);
}

bool CoversNames::IsAt(Vector2 onScreen) {
    constexpr float width = 90, height = 14;
    return std::ranges::any_of(panels, [&](const CoversNames* panel) {
        const Rect place = panel->object->Rect()->ScreenRect();
        return Rect{place.x - width / 2, place.y - height / 2, place.width + width, place.height + height}
            .Contains(onScreen);
    });
}
