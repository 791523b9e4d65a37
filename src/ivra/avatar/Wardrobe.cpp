/*
 * Keeps which clothes the player owns and decides what may be worn. Clothes come in through
 * effects, for good or for some minutes; requests then put them on or take them off in the looks
 * of the profile, and the end of a rent can take them off too. Ownership is compared by row id,
 * while the looks hold full keys, so comparisons between the two go through RowOf. WhyNotWear is
 * the check that wearing has to pass, whether for one cloth or for a whole change of looks.
 */
#include "ivra/avatar/Wardrobe.h"

#include <algorithm>
#include <vector>

#include "data/rows/CreaturesRows.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Profile.h"
#include "ivra/player/things/Effects.h"
#include "ivra/player/things/Rents.h"
#include "ivra/tables/Table.h"
#include "ivra/tables/Tables.h"
#include "native/Read.h"
#include "protocol/enums/AvatarType.h"

namespace {

using Protocol::eErrorId;
using Protocol::eRentType;
using Protocol::eTransformType;
using namespace Protocol::Outer;
using Protocol::Data::PlayerLooks;

std::vector<std::int32_t> owned;  // row ids

// Keys that differ only by a multiple of rowsPerTable mean the same row: if that were 1000, both
// 7012 and 12 would give 12.
std::int32_t RowOf(std::int32_t key) {
    return key % tables::rowsPerTable;
}
bool IsOwned(std::int32_t key) {
    return std::ranges::count(owned, RowOf(key)) > 0;
}

/// What everybody begins with.
std::vector<std::int32_t> FirstClothes() {
    constexpr std::int32_t forNewPlayers = 1;
    const auto* row = tables::Find<AvatarGive>(forNewPlayers);
    auto clothes = row ? ListOf<std::int32_t>(row->CreatGive) : std::vector<std::int32_t>();
    std::ranges::transform(clothes, clothes.begin(), RowOf);
    return clothes;
}

const state::Part keptWardrobe(
    "wardrobe", [] { return Json(owned); },
    [](const Json& json) {
        // Whatever is not an array, as when nothing was kept, leaves the first clothes. A kept
        // array replaces them, even an empty one.
        owned = FirstClothes();
        if (json.is_array()) owned = json.get<std::vector<std::int32_t>>();
    });

const network::On question(6032, "Q_Wardrobe", {PackedSize<eErrorId>, Information::ePacketId::A_Wardrobe},
                           [](network::Request&) {
                               network::SendList(Information::ePacketId::A_WardrobeList, owned);
                               network::Send(Information::ePacketId::A_Wardrobe, eErrorId::Success);
                           });

// New clothes

eErrorId Add(std::int32_t cloth, std::int32_t) {
    enum class Update : std::uint32_t { Add };
    if (!tables::Find<AvatarList>(cloth)) return eErrorId::PlayerWardrobe_NotExist;
    // Only clothes owned for good count here, so a rented one can still be added.
    if (IsOwned(cloth)) return eErrorId::PlayerWardrobe_Owned;
    owned.push_back(RowOf(cloth));
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshWardrobe, Update::Add, RowOf(cloth));
    return eErrorId::Success;
}

// Owned clothes are not refused; when such a rent ends, takesOff leaves them on.
eErrorId Rent(std::int32_t cloth, std::int32_t minutes) {
    if (!tables::Find<AvatarList>(cloth)) return eErrorId::PlayerWardrobe_NotExist;
    rents::Begin(eRentType::Wardrobe, cloth, minutes);
    return eErrorId::Success;
}

const Effect effects[] = {{eTransformType::Wardrobe, &Add}, {eTransformType::RentWardrobe, &Rent}};

// Wearing them

/// A thing that went back is taken off.
const rents::Ended takesOff(eRentType::Wardrobe, [](std::int32_t row) {
    auto& parts = TheProfile().looks.Avatar.StyleData;
    // `row` is a row id but the parts hold keys, hence the projection. Clothes that the player has
    // come to own meanwhile stay on.
    const auto worn = std::ranges::find(parts, row, RowOf);
    if (worn == parts.end() || IsOwned(row)) return;
    *worn = 0;
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshStyleData, parts);
});

eErrorId Wear(std::int32_t cloth) {
    const auto* row = tables::Find<AvatarList>(cloth);
    if (!row) return eErrorId::PlayerWardrobe_NotExist;
    const auto part = static_cast<std::size_t>(row->AvatarType);
    // This also guards the index below: a part beyond StyleData is refused before anything is
    // written.
    const eErrorId why = wardrobe::WhyNotWear(cloth, part, TheProfile().looks.Gender);
    if (why != eErrorId::Success) return why;
    // The key of the row is stored, not the one in the request, which may be another key of the
    // same row.
    TheProfile().looks.Avatar.StyleData[part] = row->Pkey;
    state::Changed();
    return eErrorId::Success;
}

eErrorId TakeOff(std::int32_t cloth) {
    auto& parts = TheProfile().looks.Avatar.StyleData;
    const auto worn = std::ranges::find(parts, RowOf(cloth), RowOf);
    // Empty parts hold 0, so without the first test a request for 0 would match one of them.
    if (cloth == 0 || worn == parts.end()) return eErrorId::PlayerWardrobe_NotFound;
    if (worn - parts.begin() <= static_cast<std::ptrdiff_t>(eAvatarType::Hair))
        return eErrorId::PlayerWardrobe_Failed;  // nobody goes without these
    *worn = 0;
    state::Changed();
    return eErrorId::Success;
}

const network::On equip(12401, "Q_EquipClothes", 4, [](network::Request& request) {
    network::Send(Wardrobe::ePacketId::A_EquipClothes, Wear(request.Read<std::int32_t>()));
});
const network::On unEquip(12403, "Q_UnEquipClothes", 4, [](network::Request& request) {
    network::Send(Wardrobe::ePacketId::A_UnEquipClothes, TakeOff(request.Read<std::int32_t>()));
});

}  // namespace

eErrorId wardrobe::WhyNotWear(std::int32_t cloth, std::size_t part, std::uint32_t sex) {
    const auto* row = tables::Find<AvatarList>(cloth);
    if (!row) return eErrorId::PlayerWardrobe_NotExist;
    if (static_cast<std::size_t>(row->AvatarType) != part ||
        part >= TheProfile().looks.Avatar.StyleData.size())
        return eErrorId::PlayerWardrobe_DataError;
    // SexType works as a set of bits: 3 fits both sexes (3 & 2 is 2), while 1 does not fit sex 2
    // (1 & 2 is 0).
    if ((static_cast<std::uint32_t>(row->SexType) & sex) == 0) return eErrorId::PlayerWardrobe_Sex;
    if (!IsOwned(cloth) && !rents::Has(eRentType::Wardrobe, cloth))
        return eErrorId::PlayerWardrobe_NotWardrobe;
    return eErrorId::Success;
}

bool wardrobe::Owns(std::int32_t cloth) {
    return IsOwned(cloth);
}

bool wardrobe::IsForNewcomers(const PlayerLooks& looks) {
    const auto given = FirstClothes();
    // Empty parts pass. Only membership in the first clothes counts, not whether each lies in its
    // proper part.
    return std::ranges::all_of(looks.Avatar.StyleData, [&](std::int32_t cloth) {
        return cloth == 0 || std::ranges::count(given, RowOf(cloth)) > 0;
    });
}
