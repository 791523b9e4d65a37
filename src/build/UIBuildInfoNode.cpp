/*
 * Keeps the bubbles over buildings alive, placed and filled from frame to frame. A Setup call
 * binds a node to a building ID and a kind and enters it in a shared list, where GetNode finds it
 * again. From then on Update looks the building up by its ID and hands it to the Follow of the
 * concrete kind; a false answer destroys the bubble. The construction bubble ends with the
 * building's Creating status and the ring with the finger, while the product bubble sets its own
 * ID to 0 after a successful collection and so gives up its building.
 */
#include "build/UIBuildInfoNode.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Binder.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/render/Camera.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "events/BuildingEvents.h"
#include "events/ZOREvent.h"
#include "farm/ProduceManager.h"
#include "player/items/ItemRoom.h"
#include "ui/UIManager.h"
#include "ui/dialog/ScreenLock.h"
#include "ui/look/AutoRawImage.h"
#include "world/World.h"
#include "world/control/ControlByRaycastV3.h"
#include "world/control/UIBasicControl.h"
#include "world/domain/Building.h"
#include "world/domain/Domain.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(UIBuildInfoWork);
COMPONENT(UIBuildInfoProduct);
COMPONENT(UIBuildInfoPull);

// ID 0 matches nothing, because used-up bubbles carry it until they are destroyed. The list may
// also hold emptied references, hence the null check.
UIBuildInfoNode* UIBuildInfoNode::GetNode(std::uint64_t id, TYPE type) {
    const auto found = std::ranges::find_if(_instances, [=](const UIBuildInfoNode* node) {
        return id != 0 && node && node->_buildingID == id && node->_Type == type;
    });
    return found == _instances.end() ? nullptr : found->Get();
}

void UIBuildInfoNode::SetupFor(const Building& building, TYPE type) {
    _buildingID = building.BuildingID;
    _Type = type;
    // Sweeps out dead references and this node's own earlier entry, so a second Setup on the same
    // node still leaves it listed once.
    std::erase_if(_instances, [&](const UIBuildInfoNode* node) { return !node || node == this; });
    _instances.emplace_back(this);
}

void UIBuildInfoNode::Update() {
    Building* building = Building::GetBuildingByID(_buildingID);
    if (!building || !Follow(*building)) object->Destroy();
}

void UIBuildInfoNode::PlaceAt(Vector3 place) {
    UIManager::SetLocalPositionByScreen(object, UIManager::GetScreenPosBy3D(place));
}

bool UIBuildInfoNode::ShowNear(Object& bubble, Vector3 place) {
    const bool isShown = IsInSight(place);
    bubble.SetActive(isShown);
    if (isShown) PlaceAt(place);
    return isShown;
}

// A negative dot product means the place is behind the camera. The distance leaves out height and
// is compared squared: 20 by 20 away gives 800 and is shown, 25 by 20 gives 1025 and is hidden.
// Without a player there is no distance limit.
bool UIBuildInfoNode::IsInSight(Vector3 place) {
    const Camera* camera = Camera::Main();
    if (!camera) return false;
    const Vector3 eye = camera->object->transform.Position();
    if (glm::dot(camera->object->transform.Forward(), place - eye) < 0) return false;
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    if (!player) return true;
    const Vector3 way = place - player->position();
    return way.x * way.x + way.z * way.z < _disSq;
}

// Construction

void UIBuildInfoWork::Bind(Binder& bind) {
    BIND_FIELDS(bind, _root, _textTime, _textName, _sliderTime);
    BIND_HANDLERS(bind, Boost);
}

void UIBuildInfoWork::Setup(const Building& building, std::int32_t pkey) {
    SetupFor(building, TYPE::_Creating);
    const auto row = GameDataManager::GetData<BuildingListList>(pkey, Key::Full);
    // The node is listed by now, so without a row it still follows the building, with its earlier
    // build time and name.
    if (!row) return;
    _buildTime = row->BuildingTime;
    _textName->SetText(StringReader::GetString(row->BuildingNameId));
}

bool UIBuildInfoWork::Follow(Building& building) {
    if (building.GetModelStatus() != Building::ModelStatus::Creating) return false;
    // Out of sight the bubble stays alive but skips asking for the time and setting the texts.
    if (!ShowNear(*_root, building.ModelRoot()->transform.Position())) return true;
    const std::uint64_t left = Building::GetWorkingTime::Ask<1>(&building, _buildingID, 0, 1);
    // The build time is in seconds and the time left in milliseconds. With 60 s to build and 15000
    // ms left, the slider stands at 1 - 15000 / 60000 = 0.75. A build time below 1 would divide by
    // zero, so it gives 0.
    const float whole = static_cast<float>(_buildTime) * 1000;
    _sliderTime->SetValue(_buildTime < 1 ? 0 : 1 - static_cast<float>(left) / whole);
    _textTime->SetText(StringReader::GetCountDownTime(left / 1000));
    return true;
}

void UIBuildInfoWork::Boost() {
    ZOREvent::Raise(RequestSpeedUpBuilding{_buildingID});
}

// Something ready

void UIBuildInfoProduct::Bind(Binder& bind) {
    BIND_FIELDS(bind, _productRoot, _productMore, _productIcon);
    BIND_HANDLERS(bind, Collect);
}

void UIBuildInfoProduct::Setup(const Building& building, TYPE type, std::int32_t itemPkey,
                               std::int32_t count) {
    SetupFor(building, type);
    _productMore->SetActive(count > 1);
    // The icon is loaded again only for another item; the mark for more than one is set above
    // this, since the count may change alone.
    if (_itemPkey == itemPkey) return;
    _itemPkey = itemPkey;
    if (const auto item = GameDataManager::GetData<Itemlist>(itemPkey, Key::Full))
        _productIcon->Reload(item->ItemIcon._String());
}

bool UIBuildInfoProduct::Follow(Building& building) {
    // The answer is ignored on purpose of the return value: being out of sight only hides this
    // bubble and doesn't end it.
    ShowNear(*_productRoot, building.ModelRoot()->transform.Position());
    return true;
}

void UIBuildInfoProduct::Collect() {
    if (_buildingID == 0) return;
    if (_Type == TYPE::_AnimalProduct) return CollectFromAnimals();
    // Giving up the ID on success makes a second tap do nothing. Animals are handled above and
    // keep the ID, since their request has only been sent at that point.
    if (_Type == TYPE::_Product ? CollectProduct() : CollectIncome()) _buildingID = 0;
}

bool UIBuildInfoProduct::CollectProduct() {
    return ProduceManager::Collect(_buildingID);
}

// Asks for the current count instead of relying on the one given to Setup. A false result leaves
// the ID in place, so the player can tap again once there is room.
bool UIBuildInfoProduct::CollectIncome() {
    ProduceManager* produce = ProduceManager::_instance();
    const std::int32_t count = ProduceManager::GetReceiveCountC::Ask<2>(produce, _buildingID);
    if (_itemPkey == 0 || count < 1) return false;
    if (!ItemRoom::CheckStorageSizeEnought(_itemPkey, count, true)) {
        Log::Error("背包空間不足，無法領取定時物品");
        return false;
    }
    ProduceManager::Q_ReceiveIncome::Do(produce, _buildingID);
    return true;
}

void UIBuildInfoProduct::CollectFromAnimals() {
    const Building* building = Building::GetBuildingByID(_buildingID);
    // The request needs the ID of the domain that holds the building, so a building without a
    // parent can't be gathered from.
    if (!building || !building->Parent()) return;
    World::Q_GatherProduct::Do(World::Instance(), building->Parent()->_DomainID, _buildingID);
    AnswerLock<World::Q_GatherProduct>::Begin();
}

// A finger rests on it

void UIBuildInfoPull::Bind(Binder& bind) {
    BIND_FIELDS(bind, _pullBuildingRoot, _pullBuildingFillImage);
}

void UIBuildInfoPull::Setup(const Building& building) {
    SetupFor(building, TYPE::_PullBuilding);
    _pullBuildingTime = 0;
    ShowRing();
}

// The time is added before it is tested, so the last frame still draws a full ring before the
// false answer removes it. Any pointer state other than press ends it early.
bool UIBuildInfoPull::Follow(Building& building) {
    const UIBasicControl* control = UIBasicControl::Instance();
    if (!control || control->touchControl->PointerState() != controlType::press) return false;
    _pullBuildingTime += Clock::Delta();
    PlaceAt(building.ModelRoot()->transform.Position());
    ShowRing();
    return _pullBuildingTime < ControlByRaycastV3::_longPressMax();
}

void UIBuildInfoPull::ShowRing() {
    constexpr std::int32_t ringDelay = 82;
    const float delay = static_cast<float>(GameDataManager::GetVariableInteger(ringDelay, 1)) / 1000;
    // Halfway to a long press the rate is 0.5, which fills half the ring and stretches it to a
    // height of 1.2. The cap keeps a long frame from going past 1.
    const float rate = std::min(_pullBuildingTime / ControlByRaycastV3::_longPressMax(), 1.0f);
    // The delay keeps the ring hidden during a short tap; it is stored in milliseconds and
    // compared in seconds.
    _pullBuildingRoot->SetActive(_pullBuildingTime >= delay);
    _pullBuildingRoot->transform.SetLocalScale({1, 1 + 0.4f * rate, 1});  // it is pulled up
    _pullBuildingFillImage->SetFill(rate);
}
