/*
 * Ties the camera to what the big map loads and shows. A camera move is held inside the open
 * regions, then the patch of ground in sight is measured, the areas are told, and the units are
 * asked for when the cell or the zoom step has changed. The measured bounds are shared: they place
 * screen positions, pick areas and give the size by which things are scaled. The limits must be
 * set before the camera moves, and `MeasureZoom` gives the sizes that `Update` compares with.
 */
#include "bigmap/view/BigMapView.h"

#include <algorithm>

#include <glm/common.hpp>

#include "bigmap/BigMapPathFindComponent.h"
#include "bigmap/areas/BigMapAreas.h"
#include "bigmap/camera/ZoomSettings.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/units/BigMapUnits.h"
#include "data/AddressReader.h"
#include "data/GameDataManager.h"
#include "engine/render/Camera.h"
#include "events/BigMapEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerUnit.h"
#include "protocol/BigMapGrid.h"
#include "render/VFXAnimator.h"
#include "render/VFXObject.h"
#include "render/lines/GeometryTool.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "world/control/UIBasicControlCamera.h"

COMPONENT(BigMapView);

void BigMapView::Attached() {
    constexpr std::int32_t marks[] = {89000044, 89000045}, effects[] = {89000046, 89000047};
    _instance = this;
    _pathFind = object->Add<BigMapPathFindComponent>();
    for (std::size_t mark = 0; mark < std::size(marks); ++mark) {
        Object* made = Object::Create("blockSelectFx", object);
        _blockSelectFx[mark] = made->Add<ObjectEntity>();
        _blockSelectFx[mark]->Load(AddressReader::GetAddress(marks[mark]));
        made->SetActive(false);
    }
    _vfx = Object::Create("vfx", object)->Add<VFXAnimator>();
    // Loaded ahead for `ShowFx`; the effect of a finished move is among them.
    for (const std::int32_t effect : effects)
        _vfx->LoadFX(AddressReader::GetAddress(effect));
    LimitCamera();
    // Forced, because the camera hasn't moved and the question would be skipped as already asked.
    ZOREvent::Register<RequestRefreshBigMapView>(this, [this] { UpdateCameraPosition(true); });
    // Markets move on overnight.
    TimeComponent::weatherChange.Add({this, [this] { UpdateCameraPosition(true); }});
}

/// To the regions that are open now.
void BigMapView::LimitCamera() {
    constexpr float lastCell = BigMapGrid::width - 1;
    // The first open region replaces both limits, so neither their old values nor a region that
    // has been locked since can stretch them.
    bool isFirst = true;
    for (const auto& [id, region] : BigMapRegion::Regions()) {
        if (region.isLock) continue;
        cameraPosMin = isFirst ? region.pos : glm::min(cameraPosMin, region.pos);
        cameraPosMax = isFirst ? region.pos : glm::max(cameraPosMax, region.pos);
        isFirst = false;
    }
    // A region's position is its lowest corner, so only the upper limit has to grow. With the last
    // open region at x 200 and 100 cells across, it becomes 299.
    cameraPosMax += Vector3(lastCell, 0, lastCell);
}

// The camera

void BigMapView::UpdateCameraPosition(bool forceUpdate, const Callback<void()>& action) {
    const UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (!camera) return;
    Transform& rig = camera->Pivot()->transform;
    Vector3 place = glm::clamp(rig.LocalPosition(), cameraPosMin, cameraPosMax);
    // The limits are meant for the ground only, so the height goes back to what it was before the
    // clamp.
    place.y = rig.LocalPosition().y;
    rig.SetLocalPosition(place);
    // Needs the pivot at its new place, and the areas below need the bounds that it measures.
    UpdateCameraViewRange();
    if (BigMapAreas* areas = BigMapAreas::instance()) {
        areas->UpdateOutside(place);
        areas->UpdateAreaByRange(_frustumMin, _frustumMax);
    }
    cameraMoved();

    constexpr std::int32_t steps = 4;
    // Zoom 0.6 gives 2.4 and so step 2; zoom 1 would give 4, which the clamp brings back to 3.
    const auto scale = std::clamp(static_cast<std::int32_t>(camera->zoom() * steps), 0, steps - 1);
    const auto keyX = static_cast<std::int32_t>(place.x), keyY = static_cast<std::int32_t>(place.z);
    if (!forceUpdate && keyX == bigMapKeyX && keyY == bigMapKeyY && scale == _bigMapScale) return;
    // The cell and step are stored only when a question is really asked. A call before the village
    // exists, or at a place without a region, therefore doesn't count, and the next one tries
    // again.
    if (BigMapUnits* units = BigMapUnits::instance(); units && BigMapEntity::mainPlayer()) {
        const BigMapRegion* region = BigMapRegion::FindRegion(place.x, place.z);
        if (!region) return;
        bigMapKeyX = keyX;
        bigMapKeyY = keyY;
        _bigMapScale = scale;
        units->Ask(
            {region->nID, static_cast<eBigMapViewScale>(steps - scale), BigMapGrid::GridAt(keyX, keyY)});
    }
    // The range has been measured above already, so the action runs at the next measuring, once.
    if (action) onUpdateCameraViewRange.Add(action);
}

void BigMapView::Update() {
    UpdateCameraViewRange();
    // The size of the view against that at zoom 0: a diagonal of 30 where zoom 0 had 20 gives 1.5.
    BigMapFixedSize::UpdateAll(Diagonal() / frustumScale[0]);
    BigMapShowSetting::UpdateAll(_bigMapScale, -1);
    BigMapPosSetting::UpdateAll(_bigMapScale, -1);
    constexpr std::int32_t farthestLines = 183;
    GeometryTool::GetInstance().SetActive(_bigMapScale <=
                                          GameDataManager::GetVariableInteger(farthestLines, 0));
}

float BigMapView::Diagonal() const {
    return glm::distance(_frustumMin, _frustumMax);
}

void BigMapView::UpdateCameraViewRange() {
    const Camera* camera = UIBasicControlCamera::main();
    if (!camera) return;
    const Vector3 eye = camera->object->transform.Position();
    // The corners lie on the far plane, mostly away from the ground; each is then moved along its
    // line of sight to height 0.
    _frustumCorners = camera->CornersAt(camera->far);
    for (Vector3& corner : _frustumCorners)
        corner = CalcViewVector(eye, corner);
    // Starting from a real corner keeps the origin out of the bounds when it isn't in view.
    _frustumMin = _frustumMax = _frustumCorners[0];
    for (const Vector3& corner : _frustumCorners) {
        _frustumMin = glm::min(_frustumMin, corner);
        _frustumMax = glm::max(_frustumMax, corner);
    }
    // The list is emptied before it is called, so an action that adds another leaves it for the
    // next time.
    std::exchange(onUpdateCameraViewRange, {})();
}

Vector3 BigMapView::CalcViewVector(Vector3 s, Vector3 d) {
    // The share of the eye in the point at height 0. From an eye at height 10 to a corner at -20
    // it is 2/3, and 10 * 2/3 - 20 * 1/3 is 0. The two heights must differ, or this divides by
    // zero.
    const float part = d.y / (d.y - s.y);
    return s * part + d * (1 - part);
}

void BigMapView::MeasureZoom() {
    UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (!camera) return;
    // From the widest step down to 0, so the camera ends at zoom 0. The outside is made in the
    // first round, while the bounds are still those of the widest view.
    for (std::size_t step = frustumScale.size(); step-- > 0;) {
        camera->SetZoom(static_cast<float>(step) / static_cast<float>(frustumScale.size() - 1));
        UpdateCameraViewRange();
        frustumScale[step] = Diagonal();
        const bool isWidest = step + 1 == frustumScale.size();
        if (BigMapAreas* areas = BigMapAreas::instance(); areas && isWidest)
            areas->CreateOutside(_frustumMin, _frustumMax);
    }
}

// What it shows

Vector2 BigMapView::ScreenPosition(Vector3 position) const {
    const Vector3 beside(1, 0, 1);
    // Places far off are drawn in to one cell beyond the bounds: with x from 10 to 30 in view, 80
    // becomes 31. The height is left as it is.
    const Vector3 seen = glm::clamp(position, _frustumMin - beside, _frustumMax + beside);
    return UIManager::GetScreenPosBy3D({seen.x, position.y, seen.z});
}

void BigMapView::ShowEntities(bool show) {
    // The own village stays visible even when all others are hidden.
    if (BigMapUnits* units = BigMapUnits::instance())
        units->Each([=](BigMapEntity& unit) { unit.SetShow(show || &unit == BigMapEntity::mainPlayer()); });
    if (BigMapAreas* areas = BigMapAreas::instance()) areas->ShowStrongholds(show);
}

void BigMapView::HideMarks() {
    if (!_instance) return;
    for (const auto& mark : _instance->_blockSelectFx)
        mark->object->SetActive(false);
}

void BigMapView::ShowFx(Vector3 pos, const std::string& fxName) {
    const VFXObject* effect = _vfx->Play(fxName);
    // The middle of the cell: 12.0 and 12.9 both become 12.5.
    if (effect)
        effect->object->transform.SetPosition({std::trunc(pos.x) + 0.5f, pos.y, std::trunc(pos.z) + 0.5f});
}

void BigMapView::ClearPathFindData() {
    // Each call takes the next position off the path; the results are dropped until none is left.
    while (_pathFind->NextPosition(PlayerData::Of<PlayerUnit>().MapId)) {
    }
}
