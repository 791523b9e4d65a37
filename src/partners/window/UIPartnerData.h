#pragma once

#include <optional>
#include <vector>

#include "data/rows/CreaturesRows.h"
#include "engine/core/life/Signal.h"
#include "protocol/records/PartnerRecords.h"

/// What the tables know of a partner, at the level that the player's own has, else at its first. A row that
/// is missing there is missing here.
struct PartnerRows {
    std::optional<Protocol::Data::PartnerData> playerPartnerData;
    std::optional<NpcList> npcListData;
    std::optional<RideList> rideListData;
    std::optional<PetList> petListData;
    std::optional<BiologyList> biologyList;
    std::optional<PartnerList> partnerListData;
};

/// What the partner window shows. Its panels follow the events.
class UIPartnerData {
public:
    Signal<> onChangePartnerTypeEvent;
    Signal<> onRenewPartnerListEvent;
    /// One was chosen, maybe the same again.
    Signal<bool /*samePartnerPKey*/, bool /*samePartnerId*/> onChangeSelectPartnerDataEvent;

    PartnerType partnerType = PartnerType::Npc;
    /// All that the list shows.
    std::vector<std::int32_t> sortedAllPartnerIdList;
    /// The list also has rented rides whose time is over.
    bool withTimeOutRentRide = false;

    // The chosen partner: -1 for none, and for one that the player hasn't got. The rows are there all the
    // same.

    std::int32_t selectPartnerPKey = -1, selectPartnerId = -1;
    PartnerRows select;
    bool haveSelectData() const { return selectPartnerPKey != -1; }
    /// Null for none.
    const Protocol::Data::PartnerData* selectPlayerPartnerData() const;

    /// `autoSelect` chooses the first one that the player has. `forceSet` tells everybody, whatever changes.
    void setPartnerType(PartnerType setType, bool autoSelect, bool forceSet);
    void setSelectPartner(std::int32_t setPartnerId, bool forceSet);
    void renewSelectPartnerData() { setSelectPartner(selectPartnerId, false); }
    void renewPartnerListData(bool sendEvent);

    /// The rides in their order: those with a reward, the saddled one, rented ones, the others, and what the
    /// player hasn't got.
    static std::vector<std::int32_t> GetSortedPartnerIdList(bool withTimeOutRentRide);
    /// None for a partner that there isn't.
    static std::optional<PartnerRows> CheckContainToGetListData(PartnerType partnerType,
                                                                std::int32_t partnerId);
};
