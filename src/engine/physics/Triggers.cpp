/*
 * Finds which boxes overlap and tells them when that changes. `Check` places the living boxes,
 * sorts them along x, tests the pairs whose x ranges meet and compares the result with the
 * `_inside` lists. Each pair stands in both boxes' lists, and both are brought up to date before a
 * handler is called, because handlers may change the boxes. A box that is disabled leaves its
 * pairs at once, without waiting for `Check`.
 */
#include "engine/physics/Triggers.h"

#include <algorithm>
#include <array>

#include "engine/core/Binder.h"
#include "engine/core/life/Guarded.h"
#include "engine/physics/TriggerBox.h"

COMPONENT(TriggerBox);

namespace {

std::vector<TriggerBox*>& Active() {
    static auto& active = *new std::vector<TriggerBox*>;
    return active;
}

/// A box in the world: its middle, the directions of its edges, and its half edges.
struct Placed {
    TriggerBox* box;
    Vector3 center;
    std::array<Vector3, 3> axes, edges;
    float left, right;  // along x
    bool isHeard;       // somebody wants to know

    explicit Placed(TriggerBox& box) : box(&box), isHeard(!box.entered.Empty() || !box.exited.Empty()) {
        const Matrix& toWorld = box.object->transform.ToWorld();
        center = toWorld * Vector4(box.center, 1);
        float reach = 0;
        for (int axis = 0; axis < 3; ++axis) {
            axes[axis] = Vector3(toWorld[axis]);
            // The axes still hold the object's scale, so this is half the edge as it is in the
            // world.
            edges[axis] = axes[axis] * (box.size[axis] * 0.5f);
            // The sum is how far the corners stand out along x. A box of size 2 reaches 1 when
            // straight, but about 1.41 when turned by 45 degrees about z.
            reach += std::abs(edges[axis].x);
        }
        left = center.x - reach;
        right = center.x + reach;
    }
};

/// Whether a plane square on this direction parts the two.
bool Parts(Vector3 direction, const Placed& a, const Placed& b) {
    float reach = 0;
    for (const Placed* box : {&a, &b})
        for (const Vector3& edge : box->edges)
            reach += std::abs(glm::dot(edge, direction));
    return std::abs(glm::dot(a.center - b.center, direction)) > reach;
}

// Two boxes are apart exactly when one of 15 directions parts them: three face normals of each,
// and the nine cross products of their edges. The faces come first.
bool Overlap(const Placed& a, const Placed& b) {
    for (const Placed* box : {&a, &b})
        for (int axis = 0; axis < 3; ++axis)
            if (Parts(glm::cross(box->axes[axis], box->axes[(axis + 1) % 3]), a, b)) return false;
    for (const Vector3& axis : a.axes)
        for (const Vector3& other : b.axes)
            if (Parts(glm::cross(axis, other), a, b)) return false;
    return true;
}

}  // namespace

/// What the boxes know of each other.
struct TriggerPairs {
    static bool Has(const TriggerBox& box, TriggerBox* other) {
        return std::find(box._inside.begin(), box._inside.end(), other) != box._inside.end();
    }
    static void Enter(TriggerBox& a, TriggerBox& b) {
        // Both lists are filled before the first notice: a handler that disables either box then
        // finds the pair and ends it.
        a._inside.push_back(&b);
        b._inside.push_back(&a);
        Tell(a.entered, a, b);
        if (Has(a, &b)) Tell(b.entered, b, a);  // the first may have hidden either
    }
    static void Exit(TriggerBox& a, TriggerBox& b) {
        std::erase(a._inside, &b);
        std::erase(b._inside, &a);
        Tell(a.exited, a, b);
        // The first handler may have disabled `b`, which then hears nothing more.
        if (b.IsActive()) Tell(b.exited, b, a);
    }
    static void Tell(const Signal<TriggerBox&>& signal, TriggerBox& box, TriggerBox& other) {
        Guarded("trigger notice", box.object, [&] { signal(other); });
    }
    static const std::vector<TriggerBox*>& Inside(const TriggerBox& box) { return box._inside; }
};

void TriggerBox::Bind(Binder& bind) {
    BIND_FIELDS(bind, center, size);
}

void TriggerBox::Enabled() {
    Active().push_back(this);
}

void TriggerBox::Disabled() {
    std::erase(Active(), this);
    // The list is read anew in each round, since a handler may change it. The pair is gone from
    // both sides before the other box is told; this box gets no notice of its own.
    while (!_inside.empty()) {
        TriggerBox* other = _inside.back();
        _inside.pop_back();
        std::erase(other->_inside, this);
        if (other->IsAlive()) TriggerPairs::Tell(other->exited, *other, *this);
    }
}

namespace Triggers {

void Check() {
    std::vector<Placed> placed;
    for (TriggerBox* box : Active())
        if (box->IsAlive()) placed.emplace_back(*box);
    // Sorted by left side, the inner loop below can stop at the first box that begins beyond the
    // right side of the current one.
    std::stable_sort(placed.begin(), placed.end(), [](auto& a, auto& b) { return a.left < b.left; });

    // First all is measured, then all is told: a handler may move, hide or destroy any of them.
    using Pair = std::pair<TriggerBox*, TriggerBox*>;
    std::vector<Pair> touching, met, parted;
    for (std::size_t i = 0; i < placed.size(); ++i) {
        for (std::size_t j = i + 1; j < placed.size() && placed[j].left <= placed[i].right; ++j) {
            // Hundreds may stand side by side that only tell others.
            if (!placed[i].isHeard && !placed[j].isHeard) continue;
            if (!Overlap(placed[i], placed[j])) continue;
            // The lower address goes first, so a pair looks the same whichever box was found
            // first. The search in `touching` relies on it.
            const Pair pair = std::minmax(placed[i].box, placed[j].box);
            touching.push_back(pair);
            // A pair that nobody listened to was never entered, so a listener added while the
            // boxes overlap is told at the next check.
            if (!TriggerPairs::Has(*pair.first, pair.second)) met.push_back(pair);
        }
    }
    std::sort(touching.begin(), touching.end());
    for (const Placed& one : placed)
        for (TriggerBox* other : TriggerPairs::Inside(*one.box))
            if (one.box < other &&
                !std::binary_search(touching.begin(), touching.end(), Pair(one.box, other)))
                parted.emplace_back(one.box, other);

    for (const auto& [a, b] : parted)
        if (TriggerPairs::Has(*a, b)) TriggerPairs::Exit(*a, *b);
    for (const auto& [a, b] : met)
        if (a->IsActive() && b->IsActive() && a->IsAlive() && b->IsAlive()) TriggerPairs::Enter(*a, *b);
}

}  // namespace Triggers
