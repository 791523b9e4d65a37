#pragma once

#include "protocol/ErrorId.h"
#include "protocol/records/PlayerRecords.h"

// What changed in the player's state. All of these come after the state has been written: a handler reads the
// new one.

// Currencies: the server's notice raises the event of the one, then that of any, also for the same amount
// again.

struct OnCoinChanged {
    std::uint32_t OldCoin = 0, NewCoin = 0;
};
struct OnCashChanged {
    std::uint32_t OldCash = 0, NewCash = 0;
};
struct OnCouponChanged {
    std::uint32_t OldCoupon = 0, NewCoupon = 0;
};
struct OnDailyActiveChanged {
    std::uint32_t OldDailyActive = 0, NewDailyActive = 0;
};
struct OnGuildCoinChanged {
    std::uint32_t OldGuildCoin = 0, NewGuildCoin = 0;
};
struct OnTradeGrassChanged {
    std::uint32_t OldTradeGrass = 0, NewTradeGrass = 0;
};
struct OnTradeSandChanged {
    std::uint32_t OldTradeSand = 0, NewTradeSand = 0;
};
struct OnTradeIceChanged {
    std::uint32_t OldTradeIce = 0, NewTradeIce = 0;
};
struct OnWhiteGemChanged {
    std::uint32_t OldValue = 0, NewValue = 0;
};
struct OnAnyCurrencyChanged {
    Protocol::eCurrencyType CurrencyType{};
    std::uint32_t OldValue = 0, NewValue = 0;
};

// Progress

/// The server's notice.
struct OnLevelChanged {
    std::uint32_t OldLevel = 0, NewLevel = 0;
};
/// The server's notice.
struct OnExpChanged {
    std::uint32_t OldExp = 0, NewExp = 0;
};
/// The server's notice. Professions are the game library's: nothing is kept here.
struct OnProfessionLevelChanged {
    std::uint32_t NewLevel = 0;
    Protocol::eProfessionType ProfessionType{};
};
/// The game library knows the player's professions anew.
struct OnProfessionsChanged {};
/// The server's notice of a tool's level.
struct OnPlayerToolRefreshed {};
/// Time has restored points, also when they were full already, or the server gave their number. May come
/// while somebody reads them.
struct OnActionPtChanged {};
/// The server has said which bonuses the player has.
struct OnBuffsChanged {};
/// Something that begins anew each day or week has done so.
struct OnFixedEvent {
    Protocol::eFixedEvent Type{};
    std::uint64_t NextTime = 0;  // by the server's clock
};

// Items

/// The stacks of a storage were made anew.
struct OnStorageItemModified {
    Protocol::eItemType StorageType{};
};
struct OnStorageSizeChanged {
    Protocol::eItemType StorageType{};
    std::uint16_t Size = 0;
};
/// The number of land blocks that the player has as items may be another, or what can be done with them: a
/// notice of such an item, the world being ready, or the game library says so.
struct OnDomainBlockItemChanged {};
/// The answer to a sale. The money has its own notice.
struct OnSellItemSucceeded {};
/// The answer to the use of an item, after `OnWardrobeChanged` when it was clothing.
struct OnUseItemSucceeded {
    std::int32_t pkey = 0;  // the used item
};
/// Clothing was put into the wardrobe by using it.
struct OnWardrobeChanged {};
/// What a random pack held.
struct OnGetRandomPackReward {
    Protocol::Outer::Treasure::N_Random_Result DropResult;
};
/// The player is to choose one of these things from a pack.
struct RequestSelectPack {
    Protocol::Outer::Treasure::N_Random_Result Choice;
    std::int32_t PKeyItem = 0;  // the pack
};
/// The player has the thing that they chose from a pack.
struct OnUseSelectPackResult {};
/// The server has refused that choice: they may choose again.
struct OnSelectPackRefused {};

// Unlocks

/// What the lessons lock or show may be another.
struct OnLocksChanged {};

// The answer to a request to unlock

struct OnFeatureUnlockSucceed {
    std::int32_t PKeyUnlock = 0;
};
struct OnFeatureUnlockFailed {
    std::int32_t PKeyUnlock = 0;
};

// Looks, name, rented things

/// Somebody's looks came from the server, or the player's own changed while they aren't in the scene.
struct OnAvatarChanged {
    std::int64_t entityID = 0;  // a player's id
    Protocol::Data::PlayerLooks looks;
};
/// The player bears another name, and so does their name card.
struct OnRoleNameChanged {};
/// The server has answered a new name or picture of the player's.
struct OnProfileAnswered {
    enum class What { Name, Picture };
    What Asked{};
    Protocol::eErrorId Result{};
};
/// The player has left the window of looks.
struct OnAvatarSetClosed {
    bool IsCreating = false;  // with a new character on its way to the server
};
/// The server's notice that renting began or ended, as it came.
struct OnUpdateRentData {
    Protocol::eRentUpdate Type{};
    Protocol::Data::RentData Data;
};
