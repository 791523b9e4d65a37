/*
 * Puts the tufts of a grass asset into the world once, then draws, kind by kind, those in cells
 * that culling reports as seen. Build fills the kinds, AddSphere the cells, and Watch hands the
 * cells to the culling group, whose changes raise a counter. Draw gathers tufts again through
 * CalcVisibles only if that counter, the thinning or the camera's place differs from the last
 * gathering. The tufts are split into batches, which are kept and redrawn until then.
 */
#include "render/grass/GrassField.h"

#include <cmath>

#include "engine/core/time/Clock.h"
#include "engine/render/Camera.h"
#include "engine/render/renderers/Copies.h"
#include "engine/render/renderers/Renderer.h"

void GrassField::Build(const GrassData& data, const Matrix& place, bool isTinted) {
    // This drops the cells and the group too, so spheres have to be added after Build.
    Forget();
    _kinds.resize(data.meshes.size());
    for (std::size_t type = 0; type < _kinds.size(); ++type) {
        Kind& kind = _kinds[type];
        kind.mesh = data.meshes[type];
        kind.material = data.materials[type];
        if (!kind.mesh || !kind.material) continue;
        const TransArray& tufts = data.transArray[type];
        for (int i = 0; i < tufts.Count(); ++i) {
            const float* tuft = &tufts.transforms[std::size_t{TransArray::floats} * i];
            kind.all.places.push_back(place * MakeMatrix({tuft[0], tuft[1], tuft[2]},
                                                         Rotation::FromEuler({0, tuft[3], 0}),
                                                         Vector3(tuft[4])));
            if (!isTinted) continue;
            // A tuft beyond the end of the colours gets white, so tints and places stay equally
            // long and Gather can use one index for both.
            const Color tint = i < std::ssize(tufts.colors) ? tufts.colors[i] : Color{1, 1, 1, 1};
            kind.all.tints.emplace_back(tint.r, tint.g, tint.b, tint.a);
        }
    }
}

void GrassField::AddSphere(std::shared_ptr<GrassSphere::MarkedGridNode> node, Vector3 place, float radius) {
    _cells.push_back({GrassSphere(place.x, place.y, place.z, std::move(node), radius)});
}

void GrassField::Watch() {
    _group = std::make_unique<GrassCullingGroup>();
    _group->SetStateChangedCallback({this, &GrassField::OnCullingStateChanged});
    // The group gets pointers into _cells in its order, as change.index is later used as an index
    // there. Spheres added after this call aren't watched.
    std::vector<GrassSphere*> spheres;
    for (Cell& cell : _cells)
        spheres.push_back(&cell.sphere);
    _group->AddCullingObjects(spheres);
}

void GrassField::Follow(std::vector<float> distances) {
    if (_group) _group->UpdateCullingDistance(std::move(distances), Camera::Main());
}

void GrassField::Forget() {
    _group.reset();
    _cells.clear();
    _kinds.clear();
}

void GrassField::OnCullingStateChanged(const VisibilityGroup::Change& change) {
    const bool isSeen = change.visible && change.band == 0;
    // A move between two farther bands leaves isSeen false and so causes no new gathering.
    if (std::exchange(_cells[change.index].isSeen, isSeen) != isSeen) Changed();
}

// What is drawn of it

/// How much of a cell's grass is drawn: from afar tufts melt into each other.
static float ShareAt(float distance) {
    constexpr float whole = 32;
    // Beyond 32 the share falls quickly: at 128 it is 0.25 * 0.5 = 0.125.
    return distance <= whole ? 1 : whole / distance * std::sqrt(whole / distance);
}

GrassField::Sight GrassField::SightNow() const {
    const Camera* camera = Camera::Main();
    return {_changes, Thinning(), camera ? camera->object->transform.Position() : Vector3(0)};
}

bool GrassField::IsOutdated(const Kind& kind) const {
    constexpr float farEnough = 0.5f;
    const Sight now = SightNow();
    // A new kind holds -1 changes while the counter starts at 0, so its first Draw gathers.
    // isCovered isn't compared: whoever sets it has to call Changed().
    return now.changes != kind.sight.changes || now.thinning != kind.sight.thinning ||
           glm::distance(now.eye, kind.sight.eye) > farEnough;
}

/// Each tuft has its own distance from which on it isn't needed; before that it shrinks.
void GrassField::Gather(const GridNode& node, int type, float share, Tufts& to) const {
    constexpr float golden = 0.618034f;  // its multiples are spread evenly
    constexpr float shrinking = 0.15f;
    const Tufts& all = _kinds[type].all;
    const int thinning = Thinning();
    for (std::size_t k = 0; k < node.typeIndexes.size(); ++k) {
        const int tuft = node.transformIndexes[k];
        // With a thinning of 3, tufts 2, 5 and 8 stay.
        if (node.typeIndexes[k] != type || tuft % thinning != thinning - 1) continue;
        const float rank = std::fmod(static_cast<float>(tuft) * golden, 1.0f);
        // At share 1 every rank below 1 gives full size. At 0.125 the reach is 0.14375: rank 0.1
        // gives a size of about 0.29, and ranks from 0.14375 on are left out.
        const float size = std::min((share * (1 + shrinking) - rank) / shrinking, 1.0f);
        if (size <= 0) continue;
        Matrix& place = to.places.emplace_back(all.places[tuft]);
        // The column with the position isn't scaled, so a tuft shrinks where it stands.
        for (int axis = 0; axis < 3; ++axis)
            place[axis] *= size;
        if (!all.tints.empty()) to.tints.push_back(all.tints[tuft]);
    }
}

/// A cell may have two spheres.
void GrassField::ResetGridRenderState() {
    for (const Cell& cell : _cells)
        cell.sphere.grid->rendered = false;
}

int GrassField::CalcVisibles(int type) {
    Kind& kind = _kinds.at(type);
    // Set before the early return, so that an empty kind counts as up to date too.
    kind.sight = SightNow();
    kind.gathered = Clock::Now();
    kind.copies.clear();
    kind.visible.places.clear();
    kind.visible.tints.clear();
    if (kind.all.places.empty()) return 0;
    ResetGridRenderState();
    for (const Cell& cell : _cells) {
        auto& marked = *cell.sphere.grid;
        // The flag is set last: a sphere that is unseen or covered doesn't keep the node's other
        // sphere from being gathered.
        if (!cell.isSeen || cell.isCovered || std::exchange(marked.rendered, true)) continue;
        Gather(*marked.node, type, ShareAt(glm::distance(kind.sight.eye, cell.sphere.position)),
               kind.visible);
    }
    return VisibleCount(type);
}

void GrassField::Draw(int type, const Options& options) {
    Kind& kind = _kinds[type];
    constexpr double soon = 0.25;  // where frames take long, bare ground would be seen for seconds
    const bool isNew = kind.visible.places.empty();
    // While nothing is visible, Draw doesn't wait for the interval, which must not be 0.
    const bool isDue = Clock::Frame() % options.interval == 0 || Clock::Now() - kind.gathered > soon;
    if ((isNew || isDue) && IsOutdated(kind)) CalcVisibles(type);
    if (kind.copies.empty()) kind.copies = Divide(kind.visible, kind, options.longest);
    DrawAll(kind.copies, kind, options);
}

void GrassField::DrawCell(const GridNode& node, int type, const Options& options) {
    if (_kinds[type].all.places.empty()) return;
    Tufts tufts;
    // Share 1 gives full size at any distance, though thinning still applies. Nothing is kept:
    // each call gathers anew.
    Gather(node, type, 1, tufts);
    DrawAll(Divide(tufts, _kinds[type], options.longest), _kinds[type], options);
}

std::vector<std::shared_ptr<const Copies>> GrassField::Divide(const Tufts& tufts, const Kind& kind,
                                                              int longest) {
    std::vector<std::shared_ptr<const Copies>> parts;
    const std::span places(tufts.places);
    const std::span tints(tufts.tints);
    // The step must be above 0 for the loop to advance. 2500 tufts with a longest of 1000 give
    // parts of 1000, 1000 and 500.
    for (std::size_t first = 0; first < places.size(); first += longest) {
        const std::size_t count = std::min<std::size_t>(longest, places.size() - first);
        parts.push_back(std::make_shared<Copies>(kind.mesh, places.subspan(first, count),
                                                 tints.empty() ? tints : tints.subspan(first, count)));
    }
    return parts;
}

void GrassField::DrawAll(std::span<const std::shared_ptr<const Copies>> copies, const Kind& kind,
                         const Options& options) {
    for (const auto& part : copies)
        Renderer::DrawCopies(part, kind.material, options.layer, options.castsShadow);
}
