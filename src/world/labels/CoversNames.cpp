/*
 * Keeps a list of the panels that are enabled now, so that IsAt can test a label against them.
 */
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

bool CoversNames::IsAt(Vector2 onScreen, Vector2 size) {
    return std::ranges::any_of(panels, [&](const CoversNames* panel) {
        const Rect place = panel->object->Rect()->ScreenRect();
        // Growing the panel by half the label on each side lets one point stand for the label: a
        // panel from 100 to 300 and a label 40 wide give 80 to 320.
        return Rect{place.x - size.x / 2, place.y - size.y / 2, place.width + size.x, place.height + size.y}
            .Contains(onScreen);
    });
}
