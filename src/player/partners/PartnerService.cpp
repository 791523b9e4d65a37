/*
 * Groups the rows of the ride, NPC and pet tables by partner, and the item table by gift group, so
 * that later lookups need no table scan. The partner id is derived from each row's key, and the
 * rows under it stay in table order; the first level, the highest level and a partner's creature
 * are all read from that order. Both `Init` methods must run before the rows are asked for, since
 * the groups are empty until then.
 */
#include "player/partners/PartnerService.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "player/PlayerPart.h"

PLAYER_PART(ItemListService);
PLAYER_PART(PartnerService);

using Protocol::Data::PartnerData;

template <class TList>
void ListDatas<TList>::ReadTable() {
    // Rows are appended, so a second call would double each group. The first and the highest level
    // are later taken by position, which holds only while the table lists a partner's levels in
    // ascending order.
    GameDataManager::LoopTable<TList>([this](const TList& row) {
        const std::int32_t partnerId = PartnerData::GetPartnerId(row.Pkey);
        std::vector<TList>& levels = _groups[partnerId];
        // A group is empty only at its partner's first row, so an id is listed once.
        if (levels.empty()) partnerIdList.push_back(partnerId);
        levels.push_back(row);
    });
}

template <class TList>
const std::vector<TList>* ListDatas<TList>::GetListDataGroup(std::int32_t partnerId) const {
    const auto found = _groups.find(partnerId);
    return found == _groups.end() ? nullptr : &found->second;
}

template <class TList>
bool ListDatas<TList>::CheckIsMaxLevel(const PartnerData& partnerData) const {
    const auto* levels = GetListDataGroup(partnerData.PartnerId);
    // Compares with the last row's key; an unknown partner counts as not being at its highest
    // level.
    return levels && levels->back().Pkey == partnerData.PKey;
}

template <class TList>
std::optional<TList> ListDatas<TList>::GetFirstListData(std::int32_t partnerId) const {
    const auto* levels = GetListDataGroup(partnerId);
    return levels ? std::optional(levels->front()) : std::nullopt;
}

template <class TList>
std::optional<TList> ListDatas<TList>::FindLevel(std::int32_t partnerId, std::int32_t pkey) const {
    const auto* levels = GetListDataGroup(partnerId);
    if (!levels) return std::nullopt;
    const auto found = std::ranges::find(*levels, pkey, &TList::Pkey);
    // The two misses differ: an unknown partner gives nullopt, a known one without this key gives
    // a default row. A filled optional alone doesn't prove that the level exists.
    return found == levels->end() ? TList() : *found;
}

// The template bodies stand in this file, so other files can link only against the types
// instantiated here; a new table needs its own line.
template class ListDatas<RideList>;
template class ListDatas<NpcList>;
template class ListDatas<PetList>;

void PartnerService::Init() {
    rideData.ReadTable();
    npcData.ReadTable();
    petData.ReadTable();
}

const IListDatas* PartnerService::getPartnerData(PartnerType type) const {
    switch (type) {
        case PartnerType::Npc:
            return &npcData;
        case PartnerType::Ride:
            return &rideData;
        case PartnerType::Pet:
            return &petData;
        default:
            Log::Error("例外的夥伴類型：{}", static_cast<std::int32_t>(type));
            return nullptr;
    }
}

std::optional<BiologyList> PartnerService::tryGetBiologyData(std::int32_t partnerId) const {
    const auto creatureOf = [partnerId](const auto& partners) -> std::optional<BiologyList> {
        const auto first = partners.GetFirstListData(partnerId);
        return first ? GameDataManager::GetData<BiologyList>(first->BiologyId, Key::Full) : std::nullopt;
    };
    switch (PartnerData::GetPartnerTypeByPartnerId(partnerId)) {
        case PartnerType::Ride:
            return creatureOf(rideData);
        case PartnerType::Pet:
            return creatureOf(petData);
        default:
            // Whatever is neither ride nor pet is looked up among the NPCs, and an id unknown
            // there ends as nullopt.
            return creatureOf(npcData);
    }
}

void ItemListService::Init() {
    GameDataManager::LoopTable<Itemlist>([this](const Itemlist& item) {
        itemMap_partnerGiftGroup_datas[item.PartnerGiftGroup].push_back(item);
    });
}
