#include "world/labels/CoversNames.h"

#include <algorithm>
#include <optional>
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
        return Rect{place.x - size.x / 2, place.y - size.y / 2, place.width + size.x, place.height + size.y}
            .Contains(onScreen);
    });
}

float CoversNames::WayAside(Rect place) {
    constexpr float gap = 4;
    const auto coverOf = [&](float way) -> std::optional<Rect> {
        for (const CoversNames* panel : panels) {
            const Rect cover = panel->object->Rect()->ScreenRect();
            const float left = place.x + way;
            if (cover.y < place.y + place.height && place.y < cover.y + cover.height &&
                cover.x < left + place.width && left < cover.x + cover.width)
                return cover;
        }
        return std::nullopt;
    };
    float right = 0, left = 0;
    while (const auto cover = coverOf(right))
        right = cover->x + cover->width + gap - place.x;
    while (const auto cover = coverOf(left))
        left = cover->x - place.width - gap - place.x;
    const bool hasRoom = place.x + left >= 0;
    return hasRoom && -left < right ? left : right;
}
