/*
 * Finds the models between the camera and somebody who has to be seen, and fades them out and back
 * in. Keep collects the hiding objects of this frame through AddWhatHides, lists their models in
 * _dissolving and moves the gone value of each towards 1 or 0. The static queries don't use that
 * list: they read gone from the models themselves, and more than half gone counts as gone.
 */
#include "world/control/FreeSight.h"

#include <algorithm>

#include <glm/geometric.hpp>

#include "engine/core/Layers.h"
#include "engine/core/Object.h"
#include "engine/core/time/Clock.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/physics/Colliders.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "engine/render/renderers/SkinnedRenderer.h"
#include "world/domain/Building.h"
#include "world/entities/BlockEntity.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

constexpr float isGone = 0.5f;

// More than 12 across on either horizontal axis is taken for land: 14 by 2 is ground, 12 by 12
// isn't. Height plays no part.
bool IsGround(const Bounds& box) {
    constexpr float largest = 12;
    const Vector3 size = box.Size();
    return std::max(size.x, size.z) > largest;
}

/// What dissolves together. Sails go by themselves: a mill would blink with each that passes.
const Object& WholeOf(const Object& part) {
    // The order decides: sails with a ClipPlayer of their own must be asked first, or the building
    // above them would claim them.
    if (part.Get<ClipPlayer>()) return part;
    if (const auto* building = part.GetAbove<Building>()) return *building->object;
    if (const auto* one = part.GetAbove<BlockEntity>()) return *one->object;
    return part;
}

/// The ray as the model's own points see it, with the same lengths.
Ray ToOwn(const Ray& ray, const ModelRenderer& model) {
    // Both ends of one length of the ray are converted, so a hit at 0.4 here is at 0.4 in the
    // world too, even on a scaled model.
    const Transform& place = model.object->transform;
    const Vector3 from = place.PointToLocal(ray.origin);
    return {from, place.PointToLocal(ray.At(1)) - from};
}

/// People and animals are met as they are at rest.
std::optional<float> HitModel(const Ray& ray, const ModelRenderer& model) {
    if (!model.GetMesh() || !HitBox(ray, model.GetBounds())) return std::nullopt;
    return HitMesh(ToOwn(ray, model), *model.GetMesh());
}

/// Adds whatever hides a third of somebody, or has the camera in it but not them.
void AddWhatHides(const BlockEntity& seen, bool alsoPeople, std::vector<const Object*>& hiding) {
    constexpr std::ptrdiff_t third = 3;
    const Camera* camera = Camera::Main();
    if (!camera) return;  // a film lies before the place
    const Transform& eye = camera->object->transform;
    std::vector<Ray> sights;  // a length reaches the person
    for (const float height : {0.5f, 0.9f, 1.3f})
        for (const float aside : {-0.25f, 0.0f, 0.25f})
            sights.push_back({eye.Position(), seen.position() + Vector3(0, height, 0) + eye.Right() * aside -
                                                  eye.Position()});
    // Index 4 is the centre of the three by three: height 0.9, nothing aside.
    const Ray& middle = sights[4];
    std::vector<const Object*> hits;
    for (const ModelRenderer* model : ModelRenderer::Active()) {
        const Bounds box = model->GetBounds();
        // At the person the outer sights lie 0.25 aside and 0.4 above or below the middle one, so
        // a box widened by 0.5 isn't dropped when they alone cross it.
        const Vector3 beside(0.5f);
        const auto crossed = HitBox(middle, {box.min - beside, box.max + beside});
        // Lengths count in distances to the person, so a box entered after 1 lies behind them.
        if (!crossed || crossed->first > 1 || IsGround(box) || !model->GetMesh()) continue;
        const auto* one = model->object->GetAbove<BlockEntity>();
        // Hats and the mark over somebody's head belong to them.
        const bool isAlive =
            !model->GetMesh()->boneNames.empty() || (one && one->object->GetBelow<SkinnedRenderer>());
        if ((one && (one == &seen || one == PlayerEntity::mainPlayer())) || (isAlive && !alsoPeople))
            continue;
        // Measured in the model's own axes, where the box of a turned model fits closer. Entered
        // at -0.2 and left at 0.4, it holds the camera but not the person; left at 1.3 it would
        // hold both and not count.
        const auto own = HitBox(ToOwn(middle, *model), model->GetMesh()->GetBounds());
        const bool hasEye = own && own->first < 0 && own->second < 1;
        // Nobody stands between the player and the mirror: their back would fill half of the picture.
        const bool isAtMirror = isAlive && &seen == PlayerEntity::mainPlayer();
        const auto isMet = [&](const Ray& sight) { return HitModel(sight, *model).value_or(1) < 1; };
        // Parts of one whole add up: two that meet two sights each give 4, which is enough. A
        // model that hides outright enters three times and so passes alone.
        hits.insert(hits.end(), hasEye || isAtMirror ? third : std::ranges::count_if(sights, isMet),
                    &WholeOf(*model->object));
    }
    for (const Object* whole : hits)
        if (std::ranges::count(hits, whole) >= third && std::ranges::count(hiding, whole) == 0)
            hiding.push_back(whole);
}

}  // namespace

void FreeSight::Keep(const BlockEntity* followed, const BlockEntity* faced) {
    constexpr float seconds = 0.2f;
    std::vector<const Object*> hiding;
    if (followed) AddWhatHides(*followed, false, hiding);
    if (faced) AddWhatHides(*faced, true, hiding);
    for (const Object* whole : hiding) {
        const bool isSomebody = whole->Get<BlockEntity>();  // whose tools cast no shadow either
        for (ModelRenderer* model : whole->GetAllBelow<ModelRenderer>()) {
            const bool isLight = !model->castsShadow && model->object != whole;  // a lantern's stays
            // A model that is partly gone was listed in an earlier frame, so it isn't added again.
            if (model->gone == 0 && (isSomebody || !isLight)) _dissolving.emplace_back(model);
        }
    }
    std::erase_if(_dissolving, [&](const Ref<ModelRenderer>& model) {
        if (!model) return true;
        const bool hides = std::ranges::any_of(hiding, [&](const Object* whole) {
            return whole == model->object || model->object->IsBelow(whole);
        });
        // A frame of 0.02 seconds moves it by 0.1. One that turns back midway goes on from where
        // it is, and leaves the list when it is whole again.
        model->gone = std::clamp(model->gone + (hides ? 1 : -1) * Clock::Delta() / seconds, 0.0f, 1.0f);
        return model->gone == 0;
    });
}

bool FreeSight::HasGone(const Object& thing) {
    const auto* model = WholeOf(thing).GetBelow<ModelRenderer>();
    return model && model->gone > isGone;
}

bool FreeSight::IsBehindHouse(Vector3 place) {
    static const LayerMask layers = Layers::Mask("ObjectClick", "Terrain");
    constexpr float tall = 2.2f, broad = 1.4f, wide = 2.5f;
    const Camera* camera = Camera::Main();
    if (!camera) return false;
    const Vector3 eye = camera->object->transform.Position();
    const float distance = glm::distance(eye, place);
    return std::ranges::any_of(
        Physics::RaycastAll({eye, (place - eye) / distance}, distance, layers), [](const RayHit& hit) {
            const auto* shape = hit.object ? hit.object->Get<Collider>() : nullptr;
            if (!shape || !(hit.object->GetAbove<Building>() || hit.object->Get<ModelRenderer>()))
                return false;
            const Vector3 size = shape->WorldBounds().Size();
            const auto [depth, width] = std::minmax(size.x, size.z);
            // A wall 0.3 deep and 3 wide hides the place; a post 0.3 by 0.3 doesn't, however tall.
            return size.y >= tall && (depth >= broad || width >= wide) && !HasGone(*hit.object);
        });
}

std::optional<Vector3> FreeSight::HitScenery(const Ray& ray, float distance) {
    constexpr float lowest = 0.9f;  // who taps a flower means the ground
    std::optional<Vector3> nearest;
    for (const ModelRenderer* model : ModelRenderer::Active()) {
        const Bounds box = model->GetBounds();
        if (model->gone > isGone || IsGround(box) || box.Size().y < lowest) continue;
        const auto hit = HitModel(ray, *model);
        if (!hit || *hit > distance || model->object->GetAbove<BlockEntity>() ||
            model->object->GetAbove<Building>())
            continue;
        // The limit shrinks with each hit, so a later model has to be nearer to replace it.
        distance = *hit;
        nearest = ray.At(distance);
    }
    return nearest;
}
