/*
 * Shows markers for buildings: under construction, goods ready, something to receive, or being
 * pulled. Each is a clone of a sample item under one common root, and is found again by building
 * id and type, which keeps repeated calls from piling up copies. Callers use static functions that
 * go through the single instance. Before Init has run, construction markers are put off until
 * then, while the other kinds are dropped.
 */
#include "build/UIBuildInfo.h"

#include "engine/ui/UIRect.h"
#include "events/BuildingEvents.h"
#include "events/RegEvent.h"
#include "world/domain/Building.h"

COMPONENT(UIBuildInfo);

void UIBuildInfo::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _createItem, _productItem, _animalProducttItem, _pullBuildingItem);
}

void UIBuildInfo::Init() {
    // Both the instance and the root must be in place before the waiting calls run: without the
    // instance they would only queue themselves again, and without the root the clones would have
    // no parent.
    _instance = this;
    _root = Object::Create("Root", object);
    _root->Add<UIRect>()->FillParent();
    object->SetSiblingIndex(0);
    _onStartEvent();
    _onStartEvent.Clear();
}

template <class T>
T* UIBuildInfo::Add(const Ref<T>& sample) {
    Object* made = sample->object->Clone(_root);
    // The clone is switched on here, so the sample itself may be kept inactive.
    made->SetActive(true);
    object->SetSiblingIndex(0);
    return made->Get<T>();
}

void UIBuildInfo::Remove(UIBuildInfoNode* node) {
    // No node is fine: callers pass on whatever the search gave.
    if (node) node->object->Destroy();
    object->SetSiblingIndex(0);
}

void UIBuildInfo::AddCreatingBuilding(const Building* building, std::int32_t pkey) {
    if (!building) return;
    if (!_instance)
        return _onStartEvent.Add({building, [building, pkey] { AddCreatingBuilding(building, pkey); }});
    if (UIBuildInfoNode::GetNode(building->BuildingID, TYPE::_Creating)) return;
    _instance->Add(_instance->_createItem)->Setup(*building, pkey);
}

void UIBuildInfo::AddReady(const Building* building, TYPE type, std::int32_t itemPkey, std::int32_t count) {
    if (!_instance || !building) return;
    auto* node = static_cast<UIBuildInfoProduct*>(UIBuildInfoNode::GetNode(building->BuildingID, type));
    // An item below 1 means that nothing is ready, and removes the marker if there is one.
    if (itemPkey < 1) {
        if (node) _instance->Remove(node);
        return;
    }
    const bool isAnimals = type == TYPE::_AnimalProduct;
    // An existing marker for goods or receiving stays as it is, even if the item or count has
    // changed. The one for animals is set up again.
    if (node && !isAnimals) return;
    if (!node) node = _instance->Add(isAnimals ? _instance->_animalProducttItem : _instance->_productItem);
    node->Setup(*building, type, itemPkey, count);
}

void UIBuildInfo::AddProductFinish(const Building* building, std::int32_t itemPkey, std::int32_t count) {
    if (building && building->BuildingType != eBuildingType::FarmBuilding)
        AddReady(building, TYPE::_Product, itemPkey, count);
}

void UIBuildInfo::AddAnimalFinish(const Building* building, std::int32_t itemPkey, std::int32_t count) {
    AddReady(building, TYPE::_AnimalProduct, itemPkey, count);
}

void UIBuildInfo::AddReceive(const Building* building, std::int32_t itemPkey, std::int32_t count) {
    // A count below 1 is turned into item 0, which AddReady takes as a removal.
    if (building && building->BuildingType != eBuildingType::FarmBuilding)
        AddReady(building, TYPE::_Receive, count < 1 ? 0 : itemPkey, count);
}

void UIBuildInfo::AddPullBuilding(const Building* building, bool show) {
    if (!_instance || !building) return;
    auto* node =
        static_cast<UIBuildInfoPull*>(UIBuildInfoNode::GetNode(building->BuildingID, TYPE::_PullBuilding));
    // Hiding works without a marker too, since Remove accepts null.
    if (!show) return _instance->Remove(node);
    if (!node) node = _instance->Add(_instance->_pullBuildingItem);
    node->Setup(*building);
}

static void OnCreating(const OnBuildingCreating& event) {
    if (event.Site) UIBuildInfo::AddCreatingBuilding(event.Site.Get(), event.Site->BuildingPkey);
}
// Never read: it exists so that its constructor registers OnCreating at program start.
static const RegEvent listener = &OnCreating;
