#pragma once

#include <deque>
#include <optional>
#include <vector>

#include "bigmap/units/BigMapEntity.h"
#include "events/SocialEvents.h"
#include "world/entities/BlockEntityManager.h"

/// What stands on the big map around the camera, as the server tells it, and the player's own village: by
/// `BigMapRegion::UnitID`. Strongholds aren't in here; their areas have them. It is there while the map is.
class BigMapUnits : public BlockEntityManager {
public:
    static BigMapUnits* instance() { return _instance; }

    /// Visits all of them, those out of sight too. The visit neither adds nor removes any.
    template <class Visit>
    void Each(const Visit& visit) const {
        for (const auto& [id, entity] : entities())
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
    using sDynUnitData = Protocol::Data::sDynUnitData;

    void Send();
    void A_QueryView(const Protocol::Outer::BigMap::A_QueryView& answer,
                     const std::vector<sDynUnitData>& units);
    void Take(std::uint32_t MapId, const sDynUnitData& record, std::vector<std::uint32_t>& unknownOwners);
    BigMapEntity* UnitFor(std::int64_t id, const sDynUnitData& record);
    void LookUpOwner(BigMapEntity& unit, std::vector<std::uint32_t>& unknownOwners);
    bool IsToBeRead(const BigMapEntity* village) const;
    void AskForHints(std::uint32_t owner);

    void PutMainPlayer(std::uint32_t MapId, const sDynUnitData& record);
    void ShowOwnCard();
    void A_MoveTo(Protocol::eErrorId result);

    void EventGetMeishi(const OnGetMeishi& card);
    void EventGetHintDataSucceed(const OnGetHintDataSucceed& hints);
    void UpdateWeather();

    static inline Ref<BigMapUnits> _instance;

    std::optional<Protocol::Outer::BigMap::Q_QueryView> queryView;  // waits to be sent
    double _mayAsk = 0;                                             // times of the game
    /// What the last question covers, until it is answered or the answer is long overdue.
    eBigMapViewScale resetUsedEntityScale{};
    double _answerLapses = 0;
    bool _isAnswered = true;  // the first part of the answer to the last question has come
    /// Whose hints are still to be asked for, one a second.
    std::deque<std::uint32_t> queryHintDatas;
    double _mayAskHint = 0;

    std::uint32_t _movesTo = 0;  // the cell that was asked for last
};
