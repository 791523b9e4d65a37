/*
 * Chooses the sound of a step by sending a ray straight down through the active models and taking
 * what the nearest face says. A cover that has been set goes before all models, and the caller's
 * usual sound comes last.
 */
#include "engine/sound/Footsteps.h"

#include "engine/physics/Collider.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "engine/sound/SoundSource.h"

namespace Footsteps {
namespace {

// Never freed, so that it can still be read while other static objects are being destroyed.
std::string& cover = *new std::string;

/// The feet may stand a little in what is shown, or over it; railings are higher.
constexpr float above = 0.6f, below = 0.6f;

/// The uppermost face under a foot, of one model after the other.
struct Search {
    Vector3 from;
    // The ray starts 0.6 over the feet and may run 1.2, so it ends 0.6 under them.
    float nearest = above + below;
    const std::string* sound = nullptr;

    void LookAt(const ModelRenderer& shown) {
        const Mesh* mesh = shown.GetMesh().get();
        // A model without steps doesn't hide the faces of others beneath it.
        if (!mesh || mesh->steps.empty()) return;
        const Bounds bounds = shown.GetBounds();
        if (from.x < bounds.min.x || from.x > bounds.max.x || from.z < bounds.min.z || from.z > bounds.max.z)
            return;
        const Matrix toOwn = glm::inverse(shown.object->transform.ToWorld());
        // The direction isn't brought back to length 1: in a model of scale 2 it is 0.5 long, so
        // distances counted in its lengths compare between models.
        const Ray ray{toOwn * Vector4(from, 1), toOwn * Vector4(0, -1, 0, 0)};
        const auto corner = [&](std::size_t place) { return mesh->positions[mesh->indices[place]]; };
        for (std::size_t i = 0; i + 2 < mesh->indices.size(); i += 3) {
            const auto distance = HitTriangle(ray, corner(i), corner(i + 1), corner(i + 2));
            if (!distance || *distance >= nearest) continue;
            nearest = *distance;
            sound = &mesh->steps[mesh->underfoot[mesh->indices[i]]];
        }
    }
};

}  // namespace

std::string SoundAt(Vector3 place, const std::string& usual) {
    if (!cover.empty()) return cover;
    Search search{place + Vector3(0, above, 0)};
    for (const ModelRenderer* shown : ModelRenderer::Active())
        search.LookAt(*shown);
    // A nearest face with an empty name gives the usual sound, though another face below it may
    // have one.
    return search.sound && !search.sound->empty() ? *search.sound : usual;
}

void PlayAt(Vector3 place, const std::string& usual) {
    Sounds::PlayAt(SoundAt(place, usual), place, Mixer::Group::Characters);
}

void Cover(std::string_view sound) {
    cover = sound;
}

}  // namespace Footsteps
