/*
 * Compares spheres with a camera's view and with distance bands, and tells what changed since the
 * last check. `CheckAll` goes through the groups that exist at its start. Within a group all
 * states are renewed first and the notices follow, so handlers see the new state and may change
 * the spheres.
 */
#include "engine/physics/VisibilityGroup.h"

#include <algorithm>
#include <array>

#include "engine/core/life/Guarded.h"
#include "engine/render/Camera.h"

namespace {

std::vector<VisibilityGroup*>& All() {
    static auto& all = *new std::vector<VisibilityGroup*>;
    return all;
}

/// The six sides of a view, their insides upwards.
std::array<Vector4, 6> SidesOf(const Matrix& toPicture) {
    const Matrix rows = glm::transpose(toPicture);
    std::array<Vector4, 6> sides;
    for (int i = 0; i < 6; ++i) {
        // A point is in view while each of x, y and z lies between -w and w. Even sides stand for
        // the lower bound, odd ones for the upper.
        const Vector4 side = rows[3] + rows[i / 2] * (i % 2 ? -1.0f : 1.0f);
        // With a normal of length 1 the product below is a true distance and can be compared with
        // the radius.
        sides[i] = side / glm::length(Vector3(side));
    }
    return sides;
}

}  // namespace

VisibilityGroup::VisibilityGroup() {
    All().push_back(this);
}
VisibilityGroup::~VisibilityGroup() {
    std::erase(All(), this);
}

bool VisibilityGroup::IsVisible(int index) const {
    // A sphere added since the last check has no state yet and counts as not visible.
    return index >= 0 && index < static_cast<int>(_states.size()) && _states[index].visible;
}

std::vector<int> VisibilityGroup::Visible(int from) const {
    std::vector<int> visible;
    for (int i = std::max(from, 0); i < static_cast<int>(_states.size()); ++i)
        if (_states[i].visible) visible.push_back(i);
    return visible;
}

void VisibilityGroup::Check() {
    const Camera* eye = camera;
    if (!eye) return;
    const auto sides = SidesOf(eye->ToPicture());
    const Object* from = reference ? reference.Get() : eye->object;
    const Vector3 origin = from->transform.Position();

    std::vector<Change> changes;
    // New entries begin as not visible in band 0, so a sphere out of view but farther off is told
    // as a change of band.
    _states.resize(spheres.size());
    for (std::size_t i = 0; i < spheres.size(); ++i) {
        const Sphere& sphere = spheres[i];
        const bool visible = std::all_of(sides.begin(), sides.end(), [&](const Vector4& side) {
            return glm::dot(Vector3(side), sphere.center) + side.w >= -sphere.radius;
        });
        // With distances 10 and 20, a sphere at 5 is in band 0, one at exactly 10 in band 1 and
        // one at 25 in band 2. Without distances the band stays 0.
        const auto band =
            std::upper_bound(distances.begin(), distances.end(), glm::distance(origin, sphere.center));
        const State now{visible, static_cast<int>(band - distances.begin())};
        State& before = _states[i];
        if (before.visible == now.visible && before.band == now.band) continue;
        before = now;
        changes.push_back({static_cast<int>(i), now.visible, now.band});
    }
    const Life life = GetLife();  // a handler may end the group
    // The copy stays whole when a handler replaces `changed` or ends the group.
    const auto tell = changed;
    for (const Change& change : changes)
        if (life.Alive()) Guarded("visibility notice", nullptr, [&] { tell(change); });
}

void VisibilityGroup::CheckAll() {
    // Handles instead of pointers: a group that a handler destroys reads as none, and one created
    // meanwhile waits for the next call.
    const std::vector<Ref<VisibilityGroup>> all(All().begin(), All().end());
    for (const auto& group : all)
        if (group) group->Check();
}
