#pragma once

#include "world/creatures/BioEntity.h"

/// A partner that has settled in the village and strolls about the player.
class PartnerEntity : public BioEntity {
public:
    /// Makes that creature appear somewhere near the player. Null when there is no place for it right now;
    /// try again a little later.
    static PartnerEntity* ShowPartner(const BiologyList& biologyList);

    /// It may go: it walks off by itself.
    void UnShowRide() override;

private:
    /// Where the player can walk to from where they stand.
    static std::optional<Vector3> GetDisplayPosition(PartnerEntity& entity);
    /// How far from the player, along each axis of the ground.
    static float MaxDisplayDistance();
};
