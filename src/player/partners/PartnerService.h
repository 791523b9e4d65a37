#pragma once

#include <map>
#include <optional>
#include <vector>

#include "data/rows/CreaturesRows.h"
#include "data/rows/ItemsRows.h"
#include "protocol/records/PartnerRecords.h"

/// The partners of one type that there are.
class IListDatas {
public:
    explicit IListDatas(PartnerType type) : partnerType(type) {}
    virtual ~IListDatas() = default;

    PartnerType partnerType;
    /// In the order in which their first rows stand in the table.
    std::vector<std::int32_t> partnerIdList;
    /// The highest level is the partner's last row.
    virtual bool CheckIsMaxLevel(const Protocol::Data::PartnerData& partnerData) const = 0;
};

/// The same with their rows, one for each level: of `RideList`, `NpcList` or `PetList`.
template <class TList>
class ListDatas : public IListDatas {
public:
    using IListDatas::IListDatas;

    /// Once.
    void ReadTable();

    bool CheckIsMaxLevel(const Protocol::Data::PartnerData& partnerData) const override;
    /// Null for a partner that there isn't.
    const std::vector<TList>* GetListDataGroup(std::int32_t partnerId) const;
    std::optional<TList> GetFirstListData(std::int32_t partnerId) const;
    /// All zeros for a level that the partner hasn't.
    std::optional<TList> GetListData(const Protocol::Data::PartnerData& partnerData) const {
        return FindLevel(partnerData.PartnerId, partnerData.PKey);
    }
    std::optional<TList> GetListData(std::int32_t partnerId, std::int32_t partnerLevel) const {
        return FindLevel(partnerId, Protocol::Data::PartnerData::GetPartnerPKey(partnerId, partnerLevel));
    }

private:
    std::optional<TList> FindLevel(std::int32_t partnerId, std::int32_t pkey) const;

    std::map<std::int32_t, std::vector<TList>> _groups;
};

/// All partners that there are, and their levels: `PlayerData::Of<PartnerService>()`.
class PartnerService {
public:
    ListDatas<RideList> rideData{PartnerType::Ride};
    ListDatas<NpcList> npcData{PartnerType::Npc};
    ListDatas<PetList> petData{PartnerType::Pet};

    /// Null, and a line in the log, for a type that there isn't.
    const IListDatas* getPartnerData(PartnerType type) const;
    /// The creature that the partner is at its first level.
    std::optional<BiologyList> tryGetBiologyData(std::int32_t partnerId) const;

    void Init();
};

/// What partners may eat, by its group: `PlayerData::Of<ItemListService>()`.
class ItemListService {
public:
    std::map<std::int32_t, std::vector<Itemlist>> itemMap_partnerGiftGroup_datas;

    void Init();
};
