#include "render/grass/GrassField.h"

#include "engine/core/time/Clock.h"
#include "engine/render/Camera.h"
#include "engine/render/renderers/Renderer.h"

void GrassField::Build(const GrassData& data, const Matrix& place, bool isTinted) {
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
                                                  Rotation::FromEuler({0, tuft[3], 0}), Vector3(tuft[4])));
            if (!isTinted) continue;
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
    _cells[change.index].isSeen = change.visible && change.band == 0;
}

void GrassField::Gather(const GridNode& node, int type, Tufts& to) const {
    const Tufts& all = _kinds[type].all;
    for (std::size_t k = 0; k < node.typeIndexes.size(); ++k) {
        const int tuft = node.transformIndexes[k];
        if (node.typeIndexes[k] != type || !Takes(tuft)) continue;
        to.places.push_back(all.places[tuft]);
        if (!all.tints.empty()) to.tints.push_back(all.tints[tuft]);
    }
}

int GrassField::CalcVisibles(int type) {
    Kind& kind = _kinds.at(type);
    kind.visible.places.clear();
    kind.visible.tints.clear();
    if (kind.all.places.empty()) return 0;
    for (const Cell& cell : _cells)
        cell.sphere.grid->rendered = false;
    for (const Cell& cell : _cells) {
        auto& marked = *cell.sphere.grid;
        if (!cell.isSeen || cell.isCovered || std::exchange(marked.rendered, true)) continue;
        Gather(*marked.node, type, kind.visible);
    }
    return VisibleCount(type);
}

void GrassField::Draw(int type, const Options& options) {
    if (Clock::Frame() % options.interval == 0) CalcVisibles(type);
    DrawTufts(_kinds[type].visible, _kinds[type], options);
}

void GrassField::DrawCell(const GridNode& node, int type, const Options& options) {
    if (_kinds[type].all.places.empty()) return;
    Tufts tufts;
    Gather(node, type, tufts);
    DrawTufts(tufts, _kinds[type], options);
}

void GrassField::DrawTufts(const Tufts& tufts, const Kind& kind, const Options& options) {
    const std::span places(tufts.places);
    const std::span tints(tufts.tints);
    const std::size_t longest = options.longest;
    for (std::size_t first = 0; first < places.size(); first += longest) {
        const std::size_t count = std::min(longest, places.size() - first);
        Renderer::DrawCopies(places.subspan(first, count), kind.mesh, kind.material,
                             tints.empty() ? tints : tints.subspan(first, count), options.layer,
                             options.castsShadow);
    }
}
