/*
 * Keeps a fixed set of caravan objects and fills them from two sources: the player's own from
 * PlayerCaravans, those of others from the list that comes with each view. Init has to run first,
 * as it makes the objects and registers the handlers. An own caravan has its object by its Idx,
 * while another player's has whichever place the latest view gave it. The camera's target is
 * therefore remembered by owner and number, and looked up again with every new view. While a
 * caravan is followed, Update keeps the view moving with it.
 */
#include "bigmap/caravans/TradeMovePathManager.h"

#include <algorithm>

#include "bigmap/places/BigMapRegion.h"
#include "bigmap/view/BigMapView.h"
#include "engine/core/Log.h"
#include "engine/physics/Colliders.h"
#include "events/BigMapEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/caravans/PlayerCaravans.h"
#include "world/control/UIBasicControlCamera.h"

COMPONENT(TradeMovePathManager);

using Protocol::eBigMapCaravanState;
using Protocol::Data::sCaravanFullData;

void TradeMovePathManager::Init() {
    // The objects tell whether it has run: a second run would register the handlers twice.
    if (!m_selfCaravanEntitys.empty()) return;
    ZOREvent::Register<OnGetCaravanSucceed>(this, &TradeMovePathManager::HandleGetCaravanSucceed);
    ZOREvent::Register<OnCaravanUpdated>(this, &TradeMovePathManager::HandleCaravanUpdated);
    ZOREvent::Register<RequestFocusCaravan>(this, &TradeMovePathManager::HandleFocusCaravan);
    ZOREvent::Register<RequestUnFocusCaravan>(this, &TradeMovePathManager::HandleUnFocusCaravan);
    ZOREvent::Register<OnViewCaravanUpdated>(this, &TradeMovePathManager::HandleViewCaravanUpdated);
    for (int i = 0; i < SELF_TRADE_PATH_NUM; ++i)
        AddEntity(m_selfCaravanEntitys, "caravan_");
    for (int i = 0; i < OTHER_TRADE_PATH_NUM; ++i)
        AddEntity(m_otherCaravanEntitys, "other_caravan_");
    // The caravans may have come before the handlers were registered, so what is there already is
    // shown now.
    HandleGetCaravanSucceed({});
}

void TradeMovePathManager::AddEntity(Entities& entities, const std::string& name) {
    // Taken before the object is added, so the first one gets 0, which is also its place in the
    // list.
    const auto index = static_cast<std::int32_t>(entities.size());
    Object* made = Object::Create(name + std::to_string(index), object);
    made->SetActive(false);
    // One cell wide and high, standing on the ground: the centre is half a cell up.
    made->Add<BoxCollider>()->SetBox({0, 0.5f, 0}, Vector3(1));
    entities.emplace_back(made->Add<TradeMovePathEntity>())->CaravanIndex = index;
}

bool TradeMovePathManager::IsOnTrade(eBigMapCaravanState state) {
    return state != eBigMapCaravanState::Idle && state != eBigMapCaravanState::Success &&
           state != eBigMapCaravanState::Fail;
}

TradeMovePathEntity* TradeMovePathManager::GetCavaranEntity(std::int32_t index) const {
    // A negative index becomes a huge number here, so the one comparison below rejects it too.
    const auto place = static_cast<std::size_t>(index);
    return place < m_selfCaravanEntitys.size() ? m_selfCaravanEntitys[place].Get() : nullptr;
}

Protocol::Data::sCaravanMoveData TradeMovePathManager::GetViewCaravanData(std::int32_t index) const {
    const auto place = static_cast<std::size_t>(index);
    // The list may be longer than the number of objects, so a record can be had for a caravan that
    // isn't drawn.
    return place < m_mapViewCaravanMoveDatas.size() ? m_mapViewCaravanMoveDatas[place] : sCaravanMoveData();
}

// The player's own

void TradeMovePathManager::HandleGetCaravanSucceed(const OnGetCaravanSucceed&) {
    for (const sCaravanFullData& caravan : PlayerData::Of<PlayerCaravans>().GetPlayerCaravanFullDatas())
        DisplayCaravan(caravan);
}

void TradeMovePathManager::HandleCaravanUpdated(const OnCaravanUpdated& e) {
    DisplayCaravan(PlayerData::Of<PlayerCaravans>().GetPlayerCaravanDataByIndex(e.CaravanIndex));
}

void TradeMovePathManager::DisplayCaravan(const sCaravanFullData& caravan) {
    TradeMovePathEntity* entity = GetCavaranEntity(caravan.MoveData.Idx);
    if (!entity) return Log::Error("entity == null !! {}", caravan.MoveData.Idx);
    const bool isSeen = IsOnTrade(caravan.MoveData.CaravanState);
    // Shown before Display, which may hide it again if no way is found. Hiding it here also takes
    // its line away, through Disabled.
    entity->object->SetActive(isSeen);
    if (isSeen) return entity->Display(caravan.MoveData);
    // Hidden or not, the object is put where the caravan stays, in the middle of the cell.
    entity->SetPosition(BigMapRegion::UnitGridToPos(caravan.StayGrid, 0) + Vector3(0.5f, 0, 0.5f));
}

// Those of others

void TradeMovePathManager::HandleViewCaravanUpdated(const OnViewCaravanUpdated& e) {
    const std::uint32_t self = OwnId();
    auto& inView = m_mapViewCaravanMoveDatas;
    inView = e.CaravanMoveDatas;
    // The player's own have objects already and would be on the map twice.
    std::erase_if(inView, [self](const sCaravanMoveData& caravan) { return caravan.Owner == self; });
    for (std::size_t i = 0; i < m_otherCaravanEntitys.size(); ++i) {
        // Objects beyond the end of the list are hidden; caravans beyond the last object stay in
        // the list without one.
        m_otherCaravanEntitys[i]->object->SetActive(i < inView.size());
        if (i < inView.size()) m_otherCaravanEntitys[i]->Display(inView[i]);
    }
    // An own caravan keeps its object, so there is nothing to look up again.
    if (!m_isFocus || m_focusOtherCaravanOwner == 0) return;
    // If number 1 of owner 7 was at place 3 and is now at place 1, the camera has to change to
    // object 1, as object 3 shows another caravan or none.
    const auto followed = std::ranges::find_if(inView, [this](const sCaravanMoveData& caravan) {
        return caravan.Owner == m_focusOtherCaravanOwner && caravan.Idx == m_focusCaravanIndex;
    });
    if (followed == inView.end()) return ZOREvent::Raise(RequestUnFocusCaravan{});
    const auto place = static_cast<std::int32_t>(followed - inView.begin());
    HandleFocusCaravan({false, place});
    // Display draws lines for the player's own only, so the followed one's is drawn again for its
    // new journey.
    if (place < OTHER_TRADE_PATH_NUM) m_otherCaravanEntitys[place]->DrawPathLine();
}

// The camera

void TradeMovePathManager::HandleFocusCaravan(const RequestFocusCaravan& e) {
    const Entities& entities = e.IsSelfCaravan ? m_selfCaravanEntitys : m_otherCaravanEntitys;
    // The event names a place in the list, while m_focusCaravanIndex further down keeps the
    // owner's own number, which outlasts the view.
    const auto place = static_cast<std::size_t>(e.CaravanIndex);
    m_focusCaravanIndex = -1;
    if (place >= entities.size()) return;
    if (UIBasicControlCamera* camera = UIBasicControlCamera::instance())
        camera->AttachTransform(entities[place]->object, nullptr);
    m_isFocus = true;
    // Reset before the return for own caravans; an owner left from before would make the next view
    // search for that one.
    m_focusOtherCaravanOwner = 0;
    if (e.IsSelfCaravan) return;
    const sCaravanMoveData followed = GetViewCaravanData(e.CaravanIndex);
    m_focusCaravanIndex = followed.Idx;
    m_focusOtherCaravanOwner = followed.Owner;
}

void TradeMovePathManager::HandleUnFocusCaravan(const RequestUnFocusCaravan&) {
    if (UIBasicControlCamera* camera = UIBasicControlCamera::instance())
        camera->AttachTransform(nullptr, nullptr);
    m_isFocus = false;
    // The line goes whoever's it is, since by now the object may stand for another caravan.
    TradeMovePathEntity::ClearOthersLine();
}

void TradeMovePathManager::Update() {
    BigMapView* view = BigMapView::instance();
    // Following moves the camera without the player's doing, so the view has to be told in each
    // frame.
    if (m_isFocus && view) view->UpdateCameraPosition(false);
}
