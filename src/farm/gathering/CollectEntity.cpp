/*
 * Runs a gathering point in the world: what it yields, whether it can be gathered now, and the
 * bubble that says so. SetDatas ties the entity to its table row, and most checks give up early
 * while there is none. WhyNotGather is the central test, used both to decide on the bubble and to
 * grey its tool icon. After an attempt to gather, ReFreshInfo reads the remaining number again,
 * updates the looks and tells the rest of the game through events.
 */
#include "farm/gathering/CollectEntity.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/BuildingsRows.h"
#include "engine/core/Binder.h"
#include "engine/ui/graphics/Text.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "farm/FarmInteractService.h"
#include "farm/gathering/CollectMessages.h"
#include "farm/gathering/CollectWidgets.h"
#include "farm/gathering/DungeonCollects.h"
#include "farm/gathering/ShowInfo_Collection.h"
#include "farm/gathering/VillageCollects.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/partners/PlayerPartners.h"
#include "player/progress/PlayerTools.h"
#include "ui/TutorialManager2.h"
#include "ui/look/AutoRawImage.h"
#include "ui/widgets/UIGray.h"
#include "world/entities/Inhabitants.h"
#include "world/labels/ShowInfoLinkObj.h"

COMPONENT(CollectEntity);

// Shared because WhyNotGather returns it and RefreshIcon compares against it; the two must agree
// for the icon to turn grey.
static constexpr std::int32_t poorTool = 1111000;

void CollectEntity::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_collectorObj, m_baseObj);
    bind.AddField("radius", fightAttribute.radius);
}

void CollectEntity::Start() {
    BlockEntity::Start();
    entityObj = object;
    // An entity that already has a manager was entered by it. Others enter themselves here under a
    // running number.
    if (Inhabitants::collects && !blockEntityManager)
        Inhabitants::collects->AddEntity<CollectEntity>(lastCollectID++, "", this);
    collectAction = object->Get<ShowInfo_Collection>();
    // A point without a bubble is allowed, and the methods below check for that.
    if (!collectAction) return;
    collectAction->entity = this;
    collectAction->onClickBtn = {this, &CollectEntity::clickCollect};
}

void CollectEntity::Destroyed() {
    // The handler points to this entity, so it has to go before the entity does; otherwise a late
    // click would call into a destroyed object.
    if (collectAction) collectAction->onClickBtn = nullptr;
    if (blockEntityManager) blockEntityManager->RemoveEntity(entityID, false);
    entityObj = nullptr;  // it goes by itself
    BlockEntity::Destroyed();
}

// What there is

void CollectEntity::SetDatas(std::int32_t pkey, std::uint8_t index, std::int32_t maxCollectNum) {
    PKeyCollectPoint = pkey;
    CollectPointIndex = index;
    m_maxCollectNum = maxCollectNum;
    CollectData = pkey == 0 ? std::nullopt : GameDataManager::GetData<CollectionList>(pkey, Key::Full);
}

// Dungeons and villages keep separate books. In a dungeon the point's key and index are enough,
// while a village also needs the domain.
std::int32_t CollectEntity::CollectNum() const {
    if (CacheLoginData::dungeon_id() != 0)
        return PlayerData::Of<DungeonCollects>().GetDungeonCollectRemainTimes(PKeyCollectPoint,
                                                                              CollectPointIndex);
    return PlayerData::Of<VillageCollects>().GetCollectRemainTimes(PKeyDomain, PKeyCollectPoint,
                                                                   CollectPointIndex);
}

// One of the two objects is shown, never both. They follow IsCollect() and not the argument, so
// the flag must be stored first.
void CollectEntity::SetCollect(bool isCollect) {
    _isCollect = isCollect;
    if (m_collectorObj) m_collectorObj->SetActive(IsCollect());
    if (m_baseObj) m_baseObj->SetActive(!IsCollect());
}

// Returns -1 when the point or its tool row is unknown.
std::int32_t CollectEntity::GetCollectToolGroup() const {
    if (!CollectData) return -1;
    const auto tool = GameDataManager::GetData<ToolBarFunctionList>(CollectData->ToolBarFunction, Key::Full);
    return tool ? tool->ToolGroup : -1;
}

// True means that the rent doesn't stand in the way, which is also the answer for a point without
// data.
bool CollectEntity::CheckDomainBlockRent() const {
    const auto& rents = PlayerData::Of<PlayerPartners>();
    return !CollectData || !rents.IsRentOver(Protocol::eRentType::DomainBlock, CollectData->PlaceVariable);
}

// Returns -1 when the point shouldn't offer itself at all, or else a code that tells what hinders
// the player. The order matters: a poor tool is reported before a gathering in progress, and the
// cost is checked last.
std::int32_t CollectEntity::WhyNotGather() const {
    constexpr std::int32_t wait = 1900144;
    if (!CollectData || !CheckInRange() || !IsCollect() || !CheckDomainBlockRent() ||
        !TutorialManager2::checkSystemPassTeachLock(TutorialSystemLockType::Collecting))
        return -1;
    const std::int32_t toolLevel = PlayerData::Of<PlayerTools>().GetToolLevel(CollectData->ToolBarFunction);
    if (toolLevel < CollectData->ToolLimited) return poorTool;
    if (Collecting() || ZORProtocol::isSendCollect()) return wait;
    return FarmInteractService::CheckCost(Protocol::eHelpActionType::Collect, CollectData->ConsumeAp);
}

// The bubble

bool CollectEntity::ForceShow(bool show) {
    if (!collectAction) return false;
    // Only -1 hides the bubble. With a tool that is too weak the result is 1111000, so the bubble
    // still appears and shows the player which tool is needed.
    collectAction->isForceShow = show && WhyNotGather() >= 0;
    return collectAction->isForceShow;
}

bool CollectEntity::IsForceShow() const {
    return collectAction && collectAction->isForceShow;
}

void CollectEntity::RefreshIcon() const {
    // IsForceShow has to come first, as it also makes sure that collectAction isn't null before
    // LinkUIObj is read.
    if (!IsForceShow() || !collectAction->LinkUIObj || !CollectData) return;
    const auto* info = collectAction->LinkUIObj->object->GetBelow<CollectPointInfo>(true);
    if (!info) return;
    constexpr std::int32_t left = 1810219, cost = 1900121;
    // The icon is that of the lowest tool level the point accepts, not of the tool the player has.
    if (const auto tool = PlayerTools::GetToolByLevel(GetCollectToolGroup(), CollectData->ToolLimited))
        info->useTool->Reload(tool->ItemIcon._String());
    auto* picture = info->useTool->object->Get<Graphic>();
    UIGray::SetUIGray(picture, false, WhyNotGather() == poorTool);
    info->CollectNum->SetText(StringReader::GetString(left, CollectNum()));
    info->StaminaText->SetText(StringReader::GetString(cost, CollectData->ConsumeAp));
}

// Called after an attempt, whether it worked or not. With 3 left the bubble is redrawn; with 0 the
// point changes to its empty look. This happens before the events are raised, so listeners find
// the entity up to date.
void CollectEntity::ReFreshInfo(bool isSuccess) {
    const bool isLeft = CollectNum() > 0;
    isLeft ? RefreshIcon() : SetCollect(false);
    ZOREvent::Raise(OnCollectPointChanged{this});
    // Listeners learn whether there is more to gather here, but only after a success.
    if (isSuccess) ZOREvent::Raise(OnCollectSuccessed{isLeft});
}
