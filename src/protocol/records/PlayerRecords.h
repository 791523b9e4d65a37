#pragma once

#include "native/Packed.h"
#include "protocol/enums/PlayerEnums.h"

// The player's state as it crosses between the client and the game library, and as the client keeps it.

namespace Protocol::Data {

struct PlayerData {
    std::uint32_t PlayerId = 0;
    std::uint32_t Level = 0;
    std::uint32_t Exp = 0;
    std::uint32_t PlayPoint = 0;
    std::uint32_t DecorativePoint = 0;
    std::uint32_t LikePushNum = 0;
    std::int32_t PKeyProfile = 0;            // picture: a row of `ProfileList`
    std::array<std::int32_t, 2> FlagData{};  // a bit for each `eTurnOnFeatureType`

    bool IsTurnedOn(eTurnOnFeatureType feature) const {
        const auto bit = static_cast<std::uint32_t>(feature);
        return bit < 64 && (static_cast<std::uint32_t>(FlagData[bit / 32]) >> (bit % 32) & 1);
    }
    /// False for a feature that has no flag.
    bool TurnOn(eTurnOnFeatureType feature, bool isOn) {
        const auto bit = static_cast<std::uint32_t>(feature);
        if (bit >= 64) return false;
        auto flags = static_cast<std::uint32_t>(FlagData[bit / 32]) & ~(1u << (bit % 32));
        flags |= static_cast<std::uint32_t>(isOn) << (bit % 32);
        FlagData[bit / 32] = static_cast<std::int32_t>(flags);
        return true;
    }
};
static_assert(PackedSize<PlayerData> == 36);

struct PlayerLocate {
    eLocateType Type{};
    std::uint32_t Index = 0;
};
static_assert(PackedSize<PlayerLocate> == 8);

/// Amounts in the order of `eCurrencyType`.
struct PlayerCurrency {
    std::uint32_t Coin = 0;
    std::uint32_t Cash = 0;
    std::uint32_t Coupon = 0;
    std::uint32_t DailyActive = 0;
    std::uint32_t GuildCoin = 0;
    std::uint32_t TradeGrass = 0;
    std::uint32_t TradeSand = 0;
    std::uint32_t TradeIce = 0;
    std::uint32_t WhiteGem = 0;
};
static_assert(PackedSize<PlayerCurrency> == 36);

struct Avatar {
    std::array<std::uint8_t, 48> FaceData{};
    std::array<std::int32_t, 12> StyleData{};  // keys of the parts
    std::array<std::int32_t, 8> ColorData{};   // keys of their colours
    std::int32_t RidePartnerId = 0;
    std::int32_t RideAvatar = 0;
    Bool8 RideState;  // riding now
    std::int32_t FishingRodPKey = 0;

    void setRideData(std::int32_t partnerId, std::int32_t avatar, bool state) {
        RidePartnerId = partnerId;
        RideAvatar = avatar;
        RideState = state;
    }
};
static_assert(PackedSize<Avatar> == 141);

struct PlayerLooks {
    FixedText<33> RoleName;
    std::uint32_t Gender = 0;
    Data::Avatar Avatar;
};
static_assert(PackedSize<PlayerLooks> == 178);

struct PlayerResume {
    std::uint64_t LastOnline = 0;
    std::int32_t PKeyProfile = 0;
};
static_assert(PackedSize<PlayerResume> == 12);

struct PlayerVillage {
    std::uint32_t VillageId = 0;
    std::uint64_t FarmId = 0;  // the player's own farm domain
};
static_assert(PackedSize<PlayerVillage> == 12);

struct RentData {
    eRentType Type{};
    std::int32_t PKey = 0;          // of the rented thing
    std::uint64_t ExpiredTime = 0;  // by the server's clock
};
static_assert(PackedSize<RentData> == 16);

}  // namespace Protocol::Data

/// One place of a storage: an item and how many of it. Key 0 marks an empty place.
struct ItemData {
    std::int32_t PKeyItem = 0;
    std::uint16_t Num = 0;
    friend bool operator==(const ItemData&, const ItemData&) = default;
};
static_assert(PackedSize<ItemData> == 6);

namespace Protocol::Outer::Treasure {

/// What a gift pack gave, or offers: rows of `DropList`, 0 for none.
struct N_Random_Result {
    std::array<std::int32_t, 4> Drops{};
};
static_assert(PackedSize<N_Random_Result> == 16);

}  // namespace Protocol::Outer::Treasure
