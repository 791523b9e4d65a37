/*
 * Shows name, level and, for guests, the help left at the chosen gather place. The choice arrives
 * as a RequestSelectCollectionPoint event. To close, the tip raises the same event without a place
 * instead of hiding itself, so that other listeners drop the choice as well; its own handler then
 * closes it.
 */
#include "farm/gathering/CollectTip.h"

#include <algorithm>
#include <limits>
#include <set>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Binder.h"
#include "engine/ui/graphics/Text.h"
#include "events/SocialEvents.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "farm/FarmInteractService.h"
#include "farm/gathering/CollectEntity.h"
#include "player/CacheLoginData.h"
#include "ui/confirm/IconItemData.h"
#include "ui/confirm/UIConfirmBox.h"

COMPONENT(CollectTip);

void CollectTip::Bind(Binder& bind) {
    BIND_FIELDS(bind, CollectPointName, CollectPointLv, CollectionGuest, CollectGuestCount);
    BIND_HANDLERS(bind, ClickCollectInfo);
}

void CollectTip::Attached() {
    ZOREvent::Register<RequestSelectCollectionPoint>(this, &CollectTip::HandleSelectCollectionPoint);
    ZOREvent::Register<OnCollectPointChanged>(this, [this](const OnCollectPointChanged& event) {
        // Only the chosen place, once used up, ends the choice. Other changes go to
        // UpdateCollectTip, which ignores places that aren't chosen.
        const bool isUsedUp = event.Point && event.Point == _collectPoint && !event.Point->IsCollect();
        isUsedUp ? ZOREvent::Raise(RequestSelectCollectionPoint{}) : UpdateCollectTip(event.Point);
    });
    // A new day brings more help for others.
    ZOREvent::Register<OnHelpActionNumChange>(this, [this] { UpdateCollectTip(_collectPoint); });
}

void CollectTip::HandleSelectCollectionPoint(const RequestSelectCollectionPoint& request) {
    _collectPoint = request.Point;
    if (!_collectPoint) return CLoseCollectTip();
    UpdateCollectTip(_collectPoint);
    // Starts at the largest float, so the first Update takes the real distance as the nearest so
    // far.
    _nearest = std::numeric_limits<float>::max();
    OpenCollectTip();
}

/// Whoever goes away again has done with it. With a new day or other land nothing may grow there any more.
void CollectTip::Update() {
    // Measured from the nearest point reached, not from the place: a player who starts 10 away and
    // comes within 2 loses the tip beyond 6. On the way there the nearest distance shrinks along,
    // so a long approach doesn't close it.
    constexpr float away = 4;
    const bool isThere = _collectPoint && _collectPoint->IsCollect();
    // Stays 0 without a place; the choice is then ended by isThere alone.
    const float distance = isThere ? _collectPoint->GetDistanceWithPlayer() : 0;
    _nearest = std::min(_nearest, distance);
    if (!isThere || distance > _nearest + away) ZOREvent::Raise(RequestSelectCollectionPoint{});
}

void CollectTip::UpdateCollectTip(const CollectEntity* entity) {
    // Also takes null and places without data, and leaves the texts as they are.
    if (!entity || entity != _collectPoint || !entity->CollectData) return;
    const auto row = GameDataManager::GetData<CollectionList>(entity->CollectData->Pkey, Key::Any);
    if (!row) return;
    constexpr std::int32_t helpLeft = 1810272, collecting = 83000004;
    CollectPointName->SetText(StringReader::GetString(row->CollectionName));
    CollectPointLv->SetText(StringReader::GetLevel(row->ToolLimited));
    const bool isGuest = CacheLoginData::IsOtherVillage();
    CollectionGuest->SetActive(isGuest);
    // The help count is for guests; in other places its node is hidden and the numbers aren't
    // looked up.
    if (!isGuest) return;
    const auto visit = GameDataManager::GetData<PlayerVisit>(collecting, Key::Full);
    // Puts two numbers into the text: the help number and the limit from the PlayerVisit row, or 0
    // if that row is missing.
    CollectGuestCount->SetText(
        StringReader::GetString(helpLeft, FarmInteractService::HelpNumber(Protocol::eHelpActionType::Collect),
                                visit ? visit->Limit : 0));
}

/// What can be had there, each thing once: of wood there may be three pieces or four.
void CollectTip::ClickCollectInfo() {
    constexpr std::int32_t title = 1811127;
    if (!_collectPoint || !_collectPoint->CollectData) return;
    const std::int32_t group = _collectPoint->CollectData->ToolDrop00;
    UIConfirmBox::Icons icons;
    std::set<std::int32_t> things;
    std::int64_t weight = 0;
    GameDataManager::LoopTable<DropList>([&](const DropList& drop) {
        if (drop.DropGroupId != group) return;
        // insert reports whether the thing is new, so rows for three and for four pieces of the
        // same wood give one icon.
        if (things.insert(drop.DropItemId).second)
            icons.push_back(ConfirmBoxUI::IconItemData::Create_Item(drop.DropItemId, ""));
        // Counts repeated things too, since the sum only decides whether there is anything to
        // show.
        weight += drop.DropWeight;
    });
    if (weight != 0) UIConfirmBox::Show_Text_Items(title, icons);
}
