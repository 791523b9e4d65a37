/*
 * Holds the state behind the partner window: the type, the sorted list of ids, and the chosen
 * partner with its table rows. A change of type rebuilds the list and the choice, and a choice may
 * in turn change the type, so setPartnerType and setSelectPartner call each other. State is
 * changed first and then told through the events. The order of the rides comes from the saddle,
 * caravan and rent data of the player, read afresh at each rebuild.
 */
#include "partners/window/UIPartnerData.h"

#include <algorithm>
#include <array>

#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "player/PlayerData.h"
#include "player/caravans/PlayerCaravans.h"
#include "player/partners/PartnerService.h"
#include "player/partners/PartnerShowing.h"
#include "player/partners/PlayerPartners.h"

using Protocol::Data::PartnerData;

namespace {

const PlayerPartners& Partners() {
    return PlayerData::Of<PlayerPartners>();
}

// Expects rows.playerPartnerData to be filled already, since it decides between the row of the
// player's own key and the partner's first row. The creature and growth rows hang on that row, so
// without it they stay empty and the answer is false; either of them may be missing although the
// answer is true.
template <class TList>
bool TakeRows(PartnerRows& rows, std::optional<TList>& row, const ListDatas<TList>& all,
              std::int32_t partnerId) {
    row = rows.playerPartnerData ? GameDataManager::GetData<TList>(rows.playerPartnerData->PKey, Key::Full)
                                 : all.GetFirstListData(partnerId);
    if (!row) return false;
    rows.biologyList = GameDataManager::GetData<BiologyList>(row->BiologyId, Key::Full);
    rows.partnerListData = GameDataManager::GetData<PartnerList>(row->PartnerPkey, Key::Full);
    return true;
}

}  // namespace

std::optional<PartnerRows> UIPartnerData::CheckContainToGetListData(PartnerType partnerType,
                                                                    std::int32_t partnerId) {
    const auto& all = PlayerData::Of<PartnerService>();
    PartnerRows rows;
    rows.playerPartnerData = Partners().GetPartnerData(partnerId);
    bool isKnown = false;
    switch (partnerType) {
        case PartnerType::Pet:
            isKnown = TakeRows(rows, rows.petListData, all.petData, partnerId);
            break;
        case PartnerType::Ride:
            isKnown = TakeRows(rows, rows.rideListData, all.rideData, partnerId);
            break;
        case PartnerType::Npc:
            isKnown = TakeRows(rows, rows.npcListData, all.npcData, partnerId);
            break;
        default:
            Log::Error("例外的夥伴類型：{}", static_cast<std::int32_t>(partnerType));
    }
    // Without a row for its type a partner counts as unknown, even if the player has it.
    return isKnown ? std::optional(rows) : std::nullopt;
}

// Looked up anew by id at each call, whereas select.playerPartnerData is the copy taken when the
// partner was chosen.
const PartnerData* UIPartnerData::selectPlayerPartnerData() const {
    return Partners().TryGetPartnerData(selectPartnerId);
}

void UIPartnerData::setPartnerType(PartnerType setType, bool autoSelect, bool forceSet) {
    const bool isOther = setType != partnerType;
    if (!isOther && !forceSet) return;
    partnerType = setType;
    renewPartnerListData(false);
    // A forced call for the same type without autoSelect keeps the choice. That also ends the
    // recursion: setSelectPartner comes back here with autoSelect off and the type already set.
    if (isOther || autoSelect) {
        const auto first = std::ranges::find_if(sortedAllPartnerIdList, [](std::int32_t partner) {
            return Partners().CheckHasPartnerByPartnerId(partner);
        });
        // The id is passed by value, so the list may be rebuilt during the call, as it is when
        // forceSet is on.
        setSelectPartner(autoSelect && first != sortedAllPartnerIdList.end() ? *first : -1, forceSet);
    }
    onChangePartnerTypeEvent();
    onRenewPartnerListEvent();
}

void UIPartnerData::setSelectPartner(std::int32_t setPartnerId, bool forceSet) {
    select = {};
    if (setPartnerId != -1) {
        // Choosing a partner of another type first goes through setPartnerType, which drops the
        // old choice. Listeners then hear of -1, of the new type and list, and at last of the
        // partner itself.
        setPartnerType(PartnerData::GetPartnerTypeByPartnerId(setPartnerId), false, forceSet);
        select = CheckContainToGetListData(partnerType, setPartnerId).value_or(PartnerRows());
    }
    const auto& own = select.playerPartnerData;
    // The old keys are swapped out so that the event can compare. If the same partner now has
    // another PKey, listeners get (false, true); with forceSet they get (false, false).
    const std::int32_t pkey = std::exchange(selectPartnerPKey, own ? own->PKey : -1);
    const std::int32_t id = std::exchange(selectPartnerId, own ? own->PartnerId : -1);
    onChangeSelectPartnerDataEvent(!forceSet && pkey == selectPartnerPKey,
                                   !forceSet && id == selectPartnerId);
}

void UIPartnerData::renewPartnerListData(bool sendEvent) {
    sortedAllPartnerIdList.clear();
    if (partnerType == PartnerType::Ride)
        sortedAllPartnerIdList = GetSortedPartnerIdList(withTimeOutRentRide);
    else
        Log::Error("例外的夥伴類型：{}", static_cast<std::int32_t>(partnerType));
    if (sendEvent) onRenewPartnerListEvent();
}

// The list of rides

namespace {

// The order here is the order of the groups in the list, and Count gives their number, so it must
// stay last.
enum class SortPartnerType { Reward, Riding, Renting, Idle, NotOwn, Count };

/// None for a rented one that isn't to be shown any more.
std::optional<SortPartnerType> PlaceOf(const PartnerData& ride, bool withTimeOutRentRide) {
    using enum Protocol::eBigMapCaravanState;
    // The saddle goes before caravan and rent, so a rented ride that is saddled stays in the list
    // even when its time is over.
    if (PlayerData::Of<PartnerShowing>().CheckRideEquipedInUIPartner(ride.PartnerId))
        return SortPartnerType::Riding;
    if (const auto* caravan =
            PlayerData::Of<PlayerCaravans>().TryGetPlayerCaravanDataByRideGroup(ride.PartnerId)) {
        // A caravan that has ended, well or badly, has something to collect; one in any other
        // state puts its ride among the idle.
        const auto state = caravan->MoveData.CaravanState;
        return state == Success || state == Fail ? SortPartnerType::Reward : SortPartnerType::Idle;
    }
    const auto* rent = Partners().TryGetRentData(Protocol::eRentType::Ride, ride.PKey);
    if (!rent) return SortPartnerType::Idle;
    if (PlayerPartners::CheckRentDataAvilable(rent->ExpiredTime)) return SortPartnerType::Renting;
    return withTimeOutRentRide ? std::optional(SortPartnerType::NotOwn) : std::nullopt;
}

}  // namespace

std::vector<std::int32_t> UIPartnerData::GetSortedPartnerIdList(bool withTimeOutRentRide) {
    struct Entry {
        std::int32_t level, partnerId;
    };
    std::array<std::vector<Entry>, static_cast<std::size_t>(SortPartnerType::Count)> groups;
    const auto& rides = PlayerData::Of<PartnerService>().rideData;
    for (const std::int32_t id : rides.partnerIdList) {
        std::optional<SortPartnerType> place;
        std::int32_t level = 0;
        if (const PartnerData* own = Partners().TryGetPartnerData(id)) {
            place = PlaceOf(*own, withTimeOutRentRide);
            level = static_cast<std::int32_t>(own->Level);
        } else if (const auto first = rides.GetFirstListData(id); !first) {
            Log::Error("座騎資料錯誤 partnerId：{}", id);
        } else if (first->OpenFlag == 1) {
            // A ride that the player lacks is listed only if its first row is open, and it is
            // sorted by the level in that row's key.
            place = SortPartnerType::NotOwn;
            level = PartnerData::GetPartnerLevel(first->Pkey);
        }
        if (place) groups[static_cast<std::size_t>(*place)].push_back({level, id});
    }
    std::vector<std::int32_t> sorted;
    for (auto& group : groups) {
        // Lower levels come first, and equal ones keep the order of partnerIdList: levels 5, 2, 5
        // for ids 3, 8, 1 give 8, 3, 1.
        std::ranges::stable_sort(group, {}, &Entry::level);
        for (const Entry& entry : group)
            sorted.push_back(entry.partnerId);
    }
    return sorted;
}
