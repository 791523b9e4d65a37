#pragma once

#include <set>
#include <vector>

#include "engine/core/Binder.h"

class BoxCollider;
class DomainBlock;

/// Water at which one can fish: the box beside it says where the player stands for that. Where several
/// overlap, the first that the player came into keeps the player.
class FishingArea : public Component {
public:
    /// Where the player stands; null away from the water.
    static FishingArea* FocusArea() { return _focusArea; }
    /// All that the place has.
    static inline std::set<FishingArea*> EnabledFishingAreas;

    /// The land block that it lies on; null for the village's own water.
    ::DomainBlock* DomainBlock() const { return _domainBlock; }
    /// Of its points on the water the one nearest to a place; null when it has none.
    Object* FindNearestTarget(Vector3 pos) const;
    /// The player looks at the water.
    void RotatePlayerToTarget() const;

    void Bind(Binder& bind) override;

protected:
    void Start() override;
    void Update() override;
    void Enabled() override { EnabledFishingAreas.insert(this); }
    void Disabled() override;

private:
    static inline Ref<FishingArea> _focusArea;

    std::vector<Ref<Object>> _faceToTargets;
    Ref<BoxCollider> _collider;
    Ref<::DomainBlock> _domainBlock;
};
