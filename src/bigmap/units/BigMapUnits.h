#pragma once

#include <vector>

#include "bigmap/units/BigMapEntity.h"
#include "events/SocialEvents.h"
#include "world/entities/BlockEntityManager.h"

/// What stands on the big map around the camera, as the server tells it, and the player's own village: by
/// `BigMapRegion::UnitID`. Strongholds aren't in here; their areas have them. It is there while the map is.
class BigMapUnits : public BlockEntityManager {
public:
    static BigMapUnits* instance() { return _instance; }

    /// Visits all of them, those out of sight too.
    template <class Visit>
    void Each(const Visit& visit) const {
        for (const auto& [id, entity] : std::map(entities()))  // the visit may change them
            if (entity) visit(static_cast<BigMapEntity&>(*entity));
    }

    // What is in view

    /// Asks soon, when the camera has come to rest; in place of a question that still waits.
    void Ask(const Protocol::Outer::BigMap::Q_QueryView& view);

    // The player's village

    /// Puts it where the player's data have it. The first call makes it.
    void PlaceMainPlayer();
    /// Asks to move it to another cell of its region.
    void Q_MoveTo(std::uint32_t grid);

protected:
    void Attached() override;
    void Update() override;

private:
    void A_QueryView(const Protocol::Outer::BigMap::A_QueryView& answer,
                     const std::vector<Protocol::Data::sDynUnitData>& units);
    void A_MoveTo(Protocol::eErrorId result);
    void EventGetMeishi(const OnGetMeishi& card);
    void EventGetHintDataSucceed(const OnGetHintDataSucceed& hints);
    void UpdateWeather();

    static inline Ref<BigMapUnits> _instance;
};
