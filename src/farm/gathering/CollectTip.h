#pragma once

#include "engine/core/Component.h"

class CollectEntity;
class Text;
struct RequestSelectCollectionPoint;

/// What the place to gather that the player has chosen is, and what can be had there. Part of the village's
/// lowest window.
class CollectTip : public Component {
public:
    /// There is something new about a place. Only the chosen one has a tip.
    void UpdateCollectTip(const CollectEntity* entity);
    void OpenCollectTip() { object->SetActive(true); }
    void CLoseCollectTip() { object->SetActive(false); }

    Ref<Text> CollectPointName, CollectPointLv;
    // For guests: how often they may still help
    Ref<Object> CollectionGuest;
    Ref<Text> CollectGuestCount;

    void Bind(Binder& bind) override;

protected:
    void Attached() override;
    void Update() override;

private:
    void HandleSelectCollectionPoint(const RequestSelectCollectionPoint& request);
    void ClickCollectInfo();

    Ref<CollectEntity> _collectPoint;
    float _nearest = 0;  // that the player has been to it
};
