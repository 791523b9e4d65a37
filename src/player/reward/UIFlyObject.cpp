/*
 * Turns requests into icons that fly across this window to a counter. The requests for several
 * things are first brought into a list of ResData, from which each valid entry gets its start and
 * its counter; a request for a single item names both itself. All meet in the second
 * DisplayFlyObject, which converts the places, clones a sample icon and starts it. When an icon
 * lands in the bag, OnFlyObjAtTarget shows the tip with the bag's capacity, and Update hides it
 * again.
 */
#include "player/reward/UIFlyObject.h"

#include <cmath>

#include <fmt/format.h>

#include "data/GameDataManager.h"
#include "data/resources/ResData.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/math/Random.h"
#include "engine/motion/Animator.h"
#include "engine/render/Camera.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/items/PlayerStorage.h"
#include "player/reward/UIFlyObjIcon.h"

COMPONENT(UIFlyObject);

void UIFlyObject::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, m_flyObjIcon_flyToTarget, m_flyObjIcon_dropAndFlyToTarget, m_endTypePositions,
                m_bornOffsetRadiusMin, m_bornOffsetRadiusMax, m_dropOffsetRangeMin, m_dropOffsetRangeMax,
                m_bagCapacityObj, m_bagCapacityText, m_bagCapacityAnim, m_delayToPlayBagCapacityAnim,
                m_bagShowTime);
}

void UIFlyObject::RegisterEvent() {
    Listen(&UIFlyObject::HandleFlyObject);
    Listen(&UIFlyObject::HandleFlyObjectByItems);
    Listen(&UIFlyObject::HandleFlyObjectByRewards);
    Listen(&UIFlyObject::HandleFlyObjectByResDatas);
}

// Requests

namespace {

// Only coins and diamonds have a second counter on the right; other targets pass through
// unchanged.
eFlyEndType ToRight(eFlyEndType counter, bool coinGoldToRight) {
    if (!coinGoldToRight) return counter;
    if (counter == eFlyEndType::Coin) return eFlyEndType::CoinRight;
    return counter == eFlyEndType::Diamonnd ? eFlyEndType::DiamonndRight : counter;
}

// Whatever has no counter of its own here counts as landing in the bag, and so brings up the
// capacity tip.
eFlyEndType CounterOf(ResType type) {
    switch (type) {
        case ResType::Cash:
            return eFlyEndType::Diamonnd;
        case ResType::Coin:
            return eFlyEndType::Coin;
        case ResType::ActionPoint:
            return eFlyEndType::ActionPt;
        case ResType::PlayerExp:
            return eFlyEndType::Exp;
        default:
            return eFlyEndType::Bag;
    }
}

}  // namespace

void UIFlyObject::HandleFlyObject(const RequestFlyObject& request) {
    DisplayFlyObject(request.ItemPKey, request.FlyEffect, request.FlyObjPositionType, request.FromPosition,
                     ToRight(request.FlyEndType, request.CoinGoldToRight));
}

void UIFlyObject::HandleFlyObjectByItems(const RequestFlyObjectByItems& request) {
    std::vector<ResData> resDatas;
    for (const ItemData& item : request.Items)
        resDatas.push_back(ResData::NewItem(item.PKeyItem, item.Num, true));
    DisplayFlyObject(resDatas, request);
}

void UIFlyObject::HandleFlyObjectByRewards(const RequestFlyObjectByRewards& request) {
    DisplayFlyObject(ResData::NewRewards(request.Rewards, false), request);
}

void UIFlyObject::HandleFlyObjectByResDatas(const RequestFlyObjectByResDatas& request) {
    DisplayFlyObject(request.Rewards, request);
}

// Icons

template <class Request>
void UIFlyObject::DisplayFlyObject(const std::vector<ResData>& resDatas, const Request& request) {
    for (std::size_t i = 0; i < resDatas.size(); ++i) {
        // An empty entry is skipped but keeps its index, so the later ones still start from their
        // own places: if entry 1 is empty, entry 2 still uses place 2.
        if (!resDatas[i]) continue;
        DisplayFlyObject(resDatas[i].itemListPKey(), request.FlyEffect, request.FlyObjPositionType,
                         StartPosition(request.FromPositions, i, request.FlyEffect),
                         ToRight(CounterOf(resDatas[i].resType()), request.CoinGoldToRight));
    }
}

Vector3 UIFlyObject::StartPosition(const std::vector<Vector3>& fromPositions, std::size_t index,
                                   UIFlyObjEffect effect) const {
    // Tested first, since back() below needs at least one place.
    if (fromPositions.empty()) {
        Log::Error("沒有指定起飛位置！");
        return Vector3(0);
    }
    if (index < fromPositions.size()) return fromPositions[index];
    if (effect != UIFlyObjEffect::FlyToTarget) return fromPositions.back();  // the drop spreads them
    // With 3 places, index 4 starts around the last of them, by default 0.2 to 1.5 away in a
    // random direction. The offset is added before PointOf converts the place, so it is in the
    // units of the request and not in those of this window.
    const float angle = glm::radians(Random::Range(0, 360));
    const float radius = Random::Range(m_bornOffsetRadiusMin, m_bornOffsetRadiusMax);
    return fromPositions.back() + Vector3(std::cos(angle), std::sin(angle), 0) * radius;
}

Vector3 UIFlyObject::PointOf(eFlyObjPositionType type, Vector3 position) const {
    // Places of UI objects convert directly, all others go through the main camera to the screen
    // and from there into this window. Without a camera the icon starts at the window's origin.
    if (type == eFlyObjPositionType::UIObj) return object->transform.PointToLocal(position);
    const Camera* camera = Camera::Main();
    if (!camera) return Vector3(0);
    return {object->Rect()->ScreenToLocal(Vector2(camera->WorldToScreen(position))), 0};
}

void UIFlyObject::DisplayFlyObject(std::int32_t itemPKey, UIFlyObjEffect FlyEffect,
                                   eFlyObjPositionType flyObjPositionType, Vector3 fromPosition,
                                   eFlyEndType flyEndType) {
    // An item without a row is logged and gets no icon, so nothing arrives for it either.
    const auto item = GameDataManager::GetData<Itemlist>(itemPKey, Key::Any, false);
    if (!item) return Log::Error("資料錯誤無法飛：{}", itemPKey);
    const Vector3 from = PointOf(flyObjPositionType, fromPosition);
    // The list needs an entry at the number of the counter that is asked for, because at() throws
    // beyond its end.
    const Object& counter = *m_endTypePositions.at(static_cast<std::size_t>(flyEndType));
    const Vector3 to = object->transform.PointToLocal(counter.transform.Position());
    const std::string address = item->ItemIcon._String();
    // The row is copied into the callback, which runs long after this call has returned.
    const Callback<void()> arrived(this,
                                   [this, row = *item, flyEndType] { OnFlyObjAtTarget(row, flyEndType); });

    // Serves both samples: the component type to fetch from the clone is deduced from the
    // reference that is passed in.
    const auto copy = [this](const auto& sample) {
        using Icon = std::remove_reference_t<decltype(*sample)>;
        return sample->object->Clone(object)->template Get<Icon>();
    };
    switch (FlyEffect) {
        case UIFlyObjEffect::FlyToTarget:
            return copy(m_flyObjIcon_flyToTarget)->StartTween_FlyToTarget(from, to, address, arrived);
        case UIFlyObjEffect::DropAndFlyToTarget: {
            // By default up to 100 to either side and 30 up or down. Unlike the offset in
            // StartPosition, this one is added after the conversion, so it is in units of this
            // window.
            const float x = Random::Range(m_dropOffsetRangeMin.x, m_dropOffsetRangeMax.x);
            const float y = Random::Range(m_dropOffsetRangeMin.y, m_dropOffsetRangeMax.y);
            return copy(m_flyObjIcon_dropAndFlyToTarget)
                ->StartTween_DropAndFlyToTarget(address, arrived, from, from + Vector3(x, y, 0), to);
        }
    }
    // Both cases return, so only another value of the effect gets here.
    Log::Error("例外的飛行效果：{}", static_cast<int>(FlyEffect));
}

// The bag

void UIFlyObject::OnFlyObjAtTarget(const Itemlist& itemList, eFlyEndType flyEndType) {
    if (flyEndType != eFlyEndType::Bag) return;
    // The numbers are those of the storage that this item goes into: 12 places used out of 50 read
    // "12/50".
    const auto storage = static_cast<Protocol::eItemType>(itemList.ItemDepositType);
    const auto& items = PlayerData::Of<PlayerItems>();
    m_bagCapacityText->SetText(
        fmt::format("{}/{}", items.GetStorageUseCount(storage), items.GetStorageSize(storage)));
    // Each landing starts the time anew, so with several icons the tip stays until m_bagShowTime
    // after the last one.
    m_countTime = 0;
    m_bagCapacityAnim->SetOn(false);
    m_bagCapacityObj->SetActive(true);
    // A start that is still waiting from an earlier landing is dropped, so that the animation
    // isn't started twice.
    _bagAnimation.Stop();
    _bagAnimation = StartRoutine(PlayBagCapacityAnim());
}

Routine UIFlyObject::PlayBagCapacityAnim() {
    if (m_delayToPlayBagCapacityAnim > 0) co_await Seconds(m_delayToPlayBagCapacityAnim);
    // OnFlyObjAtTarget has switched the animator off for the delay, so it has to be on again
    // before it plays.
    m_bagCapacityAnim->SetOn(true);
    m_bagCapacityAnim->Play("Get_Item");
}

void UIFlyObject::Update() {
    if (!m_bagCapacityObj->IsShownItself()) return;
    m_countTime += Clock::Delta();
    // The time runs from the landing, so the delay before the animation is part of it.
    if (m_countTime > m_bagShowTime) m_bagCapacityObj->SetActive(false);
}
