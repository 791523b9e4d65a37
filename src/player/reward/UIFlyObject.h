#pragma once

#include <vector>

#include "engine/core/time/Routine.h"
#include "events/FlyToRequests.h"
#include "ui/UIBase.h"

class Animator;
class Text;
class UIFlyObjIcon_DropAndFlyToTarget;
class UIFlyObjIcon_FlyToTarget;
struct Itemlist;

/// Lets what the player gets fly to where it is counted, one icon for each thing. It lies over all other
/// windows of the game; raise one of `events/FlyToRequests.h`. What lands in the bag shows how full that is.
class UIFlyObject : public UIBase {
public:
    void Bind(Binder& bind) override;

protected:
    void RegisterEvent() override;
    void Update() override;

private:
    void HandleFlyObject(const RequestFlyObject& request);
    void HandleFlyObjectByItems(const RequestFlyObjectByItems& request);
    void HandleFlyObjectByRewards(const RequestFlyObjectByRewards& request);
    void HandleFlyObjectByResDatas(const RequestFlyObjectByResDatas& request);

    /// All at once, each from its own place.
    template <class Request>
    void DisplayFlyObject(const std::vector<ResData>& resDatas, const Request& request);
    void DisplayFlyObject(std::int32_t itemPKey, UIFlyObjEffect FlyEffect,
                          eFlyObjPositionType flyObjPositionType, Vector3 fromPosition,
                          eFlyEndType flyEndType);
    Vector3 StartPosition(const std::vector<Vector3>& fromPositions, std::size_t index,
                          UIFlyObjEffect effect) const;
    /// Within this window.
    Vector3 PointOf(eFlyObjPositionType type, Vector3 position) const;

    void OnFlyObjAtTarget(const Itemlist& itemList, eFlyEndType flyEndType);
    Routine PlayBagCapacityAnim();

    Ref<UIFlyObjIcon_FlyToTarget> m_flyObjIcon_flyToTarget;
    Ref<UIFlyObjIcon_DropAndFlyToTarget> m_flyObjIcon_dropAndFlyToTarget;
    std::vector<Ref<Object>> m_endTypePositions;  // by `eFlyEndType`

    // How far icons without a place of their own begin from the last one, and how far all others drop
    float m_bornOffsetRadiusMin = 0.2f, m_bornOffsetRadiusMax = 1.5f;
    Vector2 m_dropOffsetRangeMin{-100, -30}, m_dropOffsetRangeMax{100, 30};

    // The tip that says how full the bag is
    Ref<Object> m_bagCapacityObj;
    Ref<Text> m_bagCapacityText;
    Ref<Animator> m_bagCapacityAnim;
    float m_delayToPlayBagCapacityAnim = 0;
    float m_bagShowTime = 1, m_countTime = 0;
    RoutineHandle _bagAnimation;
};
