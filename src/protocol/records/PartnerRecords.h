#pragma once

#include "native/Packed.h"
#include "protocol/enums/PartnerType.h"

namespace Protocol {

enum class ePartnerUpdate : std::uint32_t { Add, Del };
/// What a ride is doing: at home, loading or unloading, resting at a stay station, under way.
enum class eRideState : std::uint32_t { Idle, Load, Stay, TradingTrip };

}  // namespace Protocol

namespace Protocol::Data {

/// One partner of the player: a villager, a ride or a pet.
struct PartnerData {
    std::int32_t PartnerId = 0;  // type code × 10,000 + serial number; 0 marks an empty record
    std::uint32_t Level = 0;
    std::uint32_t Exp = 0;         // within the level
    std::uint32_t Dispatch = 0;    // what a ride is doing, an eRideState
    std::int32_t PKey = 0;         // of the level: PartnerId × 100 + Level
    std::int32_t PKeyBiology = 0;  // the row of `BiologyList` whose model it shows now

    // A type's code is the number of its table. A key names a level: it is that level's row there.

    static constexpr std::int32_t GetPartnerId(std::int32_t PKey) { return PKey / 100; }
    static constexpr std::int32_t GetPartnerLevel(std::int32_t PKey) { return PKey % 100; }
    static constexpr std::int32_t GetPartnerPKey(std::int32_t partnerId, std::int32_t level) {
        return partnerId * 100 + level;
    }

    // The client alone knows the rest (`player/partners/PartnerData.cpp`).

    /// `Npc`, and a line in the log, for a code that is none.
    static PartnerType GetPartnerType(std::int32_t code);
    static PartnerType GetPartnerTypeByPartnerId(std::int32_t partnerId) {
        return GetPartnerType(partnerId / 10'000);
    }
    static PartnerType GetPartnerTypeByPKey(std::int32_t PKey) { return GetPartnerType(PKey / 1'000'000); }
    static std::int32_t GetTableID(PartnerType type);

    PartnerType Type() const { return GetPartnerTypeByPartnerId(PartnerId); }
    /// As the server keeps it, and as the player's caravans have it; `Idle` for what is no ride.
    eRideState RideState() const;
    eRideState FixRideState() const;
};
static_assert(PackedSize<PartnerData> == 24);

/// How often partners of one type may still be cared for today.
struct PartnerCareData {
    std::uint32_t Type = 0;  // its code
    std::uint32_t Stroke = 0;
    std::uint32_t Gift = 0;

    PartnerType TypeEnum() const { return PartnerData::GetPartnerType(static_cast<std::int32_t>(Type)); }
};
static_assert(PackedSize<PartnerCareData> == 12);

/// A partner that has settled in a village.
struct ColonizerData {
    std::int32_t PartnerId = 0;
    std::int32_t PKeyBiology = 0;  // the creature that walks about
};
static_assert(PackedSize<ColonizerData> == 8);

}  // namespace Protocol::Data
