// What the client asks about buildings: how many there are and may be, their records, their looks.

#include "ivra/build/Counts.h"

#include <algorithm>

#include "data/rows/BuildingsRows.h"
#include "ivra/player/Profile.h"
#include "ivra/tables/Tables.h"
#include "ivra/world/Blocks.h"
#include "ivra/world/Domain.h"
#include "native/Read.h"

using namespace buildings;
using BuildingRecords::AvatarData;
using BuildingRecords::GetBuildingLockInfoData;

// A farm of 0 counts as no farm, so a player whose FarmId is still 0 gets null and not some domain
// that has none either. Callers have to check for null.
const Domain* buildings::OwnFarm() {
    for (const Domain* domain : Domain::all)
        if (domain->Farm() != 0 && domain->Farm() == TheProfile().village.FarmId) return domain;
    return nullptr;
}

// Looks for the key in the list of looks that the player has got. The model that comes with the
// building need not be in there, so whoever counts it as owned compares BuildingModel as well, as
// GetBuildingAvatarsByPkeyC does.
bool buildings::HasLook(const BuildingListAvatar& look) {
    return std::ranges::find(TheState().looks, look.Pkey) != TheState().looks.end();
}

namespace {

/// Those of the same kind, whatever their level.
std::int32_t CountOf(const BuildingListList& kind) {
    // Stored buildings count too, since All() is not filtered here. Rows are compared by address,
    // and a LevelGroup of 0 stands for no group: two such kinds are not taken for one. With a
    // group of 7 on both the first and the second level, one building of each makes 2.
    return static_cast<std::int32_t>(std::ranges::count_if(All(), [&](const UpdateBuilding& building) {
        const auto* row = RowOf(building);
        return row && (row == &kind || (kind.LevelGroup != 0 && row->LevelGroup == kind.LevelGroup));
    }));
}

// Unlike CountOf this wants the very key, so other levels of the same kind are left out. An
// unknown key gives 0.
std::int32_t CountByKey(std::int32_t key, bool stored) {
    const auto* row = tables::Find<BuildingListList>(key);
    return static_cast<std::int32_t>(std::ranges::count_if(All(), [&](const UpdateBuilding& building) {
        return row && building.PKeyBuilding == row->Pkey && IsStored(building) == stored;
    }));
}

}  // namespace

// An unknown key gives back a record with nothing but the key filled in. MayHaveOneMore reads the
// same record, so what zeros mean here decides there what may be built.
GetBuildingLockInfoData buildings::LockInfo(std::int32_t key) {
    GetBuildingLockInfoData info{key};
    const auto* row = tables::Find<BuildingListList>(key);
    if (!row) return info;
    info.curCount = CountOf(*row);
    info.domainBlockGroup = row->DomainGroupId;
    info.haveDomainBlock = row->DomainGroupId > 0 && blocks::OwnedOf(row->DomainGroupId);
    const auto levels = row->UnlockLevel.GetArray<std::int32_t>();
    const auto counts = row->UnlockQuantity.GetArray<std::int32_t>();
    // The levels have to rise, since the walk ends at the first one that the player hasn't
    // reached. With levels 1, 5, 10 and quantities 1, 2, 3, a player of level 6 gets a maxCount of
    // 2 and a nextLevel of 10. Where there are fewer quantities than levels, the last one read
    // stays.
    for (std::size_t i = 0; levels && i < levels->size(); ++i) {
        if ((*levels)[i] > static_cast<std::int32_t>(TheProfile().data.Level)) {
            info.nextLevel = (*levels)[i];
            break;
        }
        if (counts && i < counts->size()) info.maxCount = (*counts)[i];
    }
    return info;
}

namespace {

// The list that goes out points into the static vector, so it holds until the next call. The
// building's own model counts as owned without being among the looks. An unknown key or an
// AvatarGroup of 0 gives an empty list.
void GetBuildingAvatarsByPkeyC(Twin&, std::int32_t& key, NArray& list) {
    static std::vector<AvatarData> looks;
    looks.clear();
    const auto* row = tables::Find<BuildingListList>(key);
    for (const BuildingListAvatar& look : tables::Rows<BuildingListAvatar>())
        if (row && row->AvatarGroup != 0 && look.AvatarGroup == row->AvatarGroup)
            looks.push_back({look.Pkey, look.Pkey == row->BuildingModel || HasLook(look)});
    list = {looks.data(), static_cast<std::uint32_t>(looks.size())};
}

// Records, as the client reads them

using Bytes = std::array<std::byte, PackedSize<UpdateBuilding>>;

// Works on a copy, because the DomainID is put in for the client alone and the record in the state
// stays as it is.
Bytes Packed(const UpdateBuilding& building) {
    UpdateBuilding record = building;
    record.DomainID = TheProfile().village.FarmId;
    Bytes bytes;
    Pack(bytes.data(), record);
    return bytes;
}

// A walk whose place is the pointer itself: null starts it, the pointer given last moves it on by
// one, and null comes back at the end. With three records the fourth call gives null. All are
// packed at the start, so changes made during a walk are not seen in it, and a new start makes the
// pointers of the walk before invalid.
void LoopBuildingNetData(Twin&, NPtr& record) {
    static std::vector<Bytes> records;
    if (record.IsNull()) {
        records.clear();
        for (const UpdateBuilding& building : All())
            records.push_back(Packed(building));
    }
    const auto* last = static_cast<const Bytes*>(record._ptr);
    const Bytes* next = last ? last + 1 : records.data();
    record._ptr = next < records.data() + records.size() ? next : nullptr;
}

// There is one buffer for all answers: the next call overwrites what the last pointer shows.
void GetNetData_Building(Twin&, std::uint64_t& id, NPtr& record) {
    static Bytes bytes;
    const UpdateBuilding* building = Find(id);
    record._ptr = building ? &(bytes = Packed(*building)) : nullptr;
}

// Looks on the player's own farm alone; 0 means that there is no farm or nothing on that cell.
void GetBuildingIDByPosCS(Twin&, Vector3& place, std::uint64_t& id) {
    const Domain* farm = OwnFarm();
    const UpdateBuilding* building = farm ? At(*farm, farm->CellAt(place)) : nullptr;
    id = building ? building->DomainObjectId : 0;
}

TWIN_FUNCTIONS(World, BuildingCounts) {
    twins.Function(
        "GetBuildingLockInfo", +[](Twin&, GetBuildingLockInfoData& info) { info = LockInfo(info.pkey); });
    twins.Function("GetBuildingIDByPosCS", &GetBuildingIDByPosCS);
    twins.Function(
        "GetBuildingCountByPkey", +[](Twin&, std::int32_t& key, std::int32_t& count) {
            // Placed and stored ones exclude each other, so the sum counts each building once.
            count = CountByKey(key, false) + CountByKey(key, true);
        });
    twins.Function(
        "GetBuildingStorageCountByPkey",
        +[](Twin&, std::int32_t& key, std::int32_t& count) { count = CountByKey(key, true); });
    twins.Function(
        "GetMyBuildingCount", +[](Twin&, std::int32_t& key, std::int32_t& placed, std::int32_t& stored) {
            placed = CountByKey(key, false);
            stored = CountByKey(key, true);
        });
    twins.Function("GetNetData_Building", &GetNetData_Building);
    twins.Function("LoopBuildingNetData", &LoopBuildingNetData);
    twins.Function("GetBuildingAvatarsByPkeyC", &GetBuildingAvatarsByPkeyC);
    twins.Function(
        "CheckBuildingAvatarC", +[](Twin&, std::int32_t& key, std::int32_t& has) {
            const auto* look = tables::Find<BuildingListAvatar>(key);
            has = look && HasLook(*look);
        });
}

}  // namespace
