/*
 * Gives the player land and opens the slots that it lies on, by changing the state that
 * blocks::TheState() shares. BuyOrUpgrade raises the land of a group that the player has, and
 * otherwise gets a new one for fragments through Get, which the effects of things reach too. Open
 * pays for a slot and may bring a land with it, which LayOn puts there. Requests are checked
 * before anything is paid, so a refusal costs nothing. TellGot and TellOpened then tell the client
 * what came of it.
 */
#include "ivra/build/blocks/Getting.h"

#include <algorithm>
#include <vector>

#include "data/rows/BuildingsRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/State.h"
#include "ivra/core/Twin.h"
#include "ivra/farm/Refusals.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/Profile.h"
#include "ivra/player/things/Cost.h"
#include "ivra/player/things/Effects.h"
#include "ivra/player/things/Items.h"
#include "ivra/player/things/Rents.h"
#include "ivra/tables/Tables.h"
#include "ivra/world/Blocks.h"
#include "native/Read.h"

namespace {

using Protocol::eCurrencyType;
using Protocol::eErrorId;
using Protocol::eRentType;
using Protocol::eTransformType;

// Keeps the last six digits: 12'000'345 becomes 345. The owned and laid lists hold keys in this
// short form, so a row's Pkey must go through here before it is stored or compared with them.
std::int32_t Half(std::int32_t pkey) {
    return pkey % 1'000'000;
}

// Land

constexpr std::int32_t canBeGot = 2;  // bit of `DomainTab`

/// So that it covers the slot and nothing else. Where there is no room it waits.
void LayOn(std::int32_t slot, std::int32_t pkey) {
    auto& laid = blocks::TheState().laid;
    std::bitset<16> taken;
    // All slots that are covered so far, gathered once, since nothing is laid before the search
    // ends.
    for (const land::Block& block : laid)
        taken |= land::SlotsOf(block);
    // The first fit wins, and the unturned block is tried at every corner before the turned one.
    // For slot 5 that is corners 0 to 5 with turn 0, then the same corners with turn 1.
    for (std::int32_t turn = 0; turn < 2; ++turn)
        for (std::int32_t corner = 0; corner <= slot; ++corner) {
            const land::Block block{corner, pkey, turn};
            const auto slots = land::SlotsOf(block);
            if (!slots[static_cast<std::size_t>(slot)] || !blocks::Fits(block) || (slots & taken).any())
                continue;
            laid.push_back(block);
            return;
        }
}

eErrorId Get(const DomainBlockList& row) {
    // A player has at most one land of a group, whatever its level. Raise and BuyOrUpgrade build
    // on that when they look for the owned one.
    if (blocks::OwnedOf(row.GroupId)) return eErrorId::DomainBlock_PKeyIsExist;
    blocks::TheState().owned.push_back(Half(row.Pkey));
    state::Changed();
    return eErrorId::Success;
}

eErrorId Raise(const DomainBlockList& row) {
    // A NextLevel of 0 and a next row that isn't in the table both count as the highest level.
    const auto* next = row.NextLevel > 0 ? blocks::RowOf(row.NextLevel) : nullptr;
    if (!next) return eErrorId::DomainBlock_LevelMax;
    const auto cost = blocks::CostOfNext(row);
    if (!cost) return eErrorId::DomainBlock_Fail;
    // The last step that can refuse. Below it the land is changed in both lists, so that a laid
    // block keeps its corner and turn and only its key becomes that of the next level.
    if (const eErrorId paid = cost->Pay(); paid != eErrorId::Success) return paid;
    std::ranges::replace(blocks::TheState().owned, Half(row.Pkey), Half(next->Pkey));
    for (land::Block& block : blocks::TheState().laid)
        if (block.pkey == Half(row.Pkey)) block.pkey = Half(next->Pkey);
    blocks::Lay();
    deeds::Did(Protocol::eQuestCondition::DomainBlockLevel, next->GroupId);
    return eErrorId::Success;
}

/// The key comes back as that of the land that the player has now.
eErrorId BuyOrUpgrade(Twin&, std::int32_t& pkey) {
    const auto* row = blocks::RowOf(pkey);
    if (!row) return eErrorId::DomainBlock_ErrPKeyDomainBlock;
    // The level of the key that was asked for doesn't matter here: a player with level 2 of the
    // group gets level 3, even if the key is that of level 1.
    if (const auto* owned = blocks::OwnedOf(row->GroupId)) {
        const eErrorId result = Raise(*owned);
        if (result == eErrorId::Success) pkey = owned->NextLevel;
        return result;
    }
    // Only the one bit counts: a DomainTab of 6 has it, one of 5 doesn't. New land starts at the
    // lowest level.
    if ((row->DomainTab & canBeGot) == 0 || row->DomainLevel > 1) return eErrorId::DomainBlock_PlayerAuth;
    // Get can't refuse after this, because the group was just found not to be owned.
    if (!items::Take(row->DomainFragments1, row->NewDomainCost)) return eErrorId::PlayerItem_NotEnough;
    pkey = row->Pkey;
    return Get(*row);
}

void TellGot(Twin&, eErrorId result, std::int32_t pkey) {
    if (!Granted(result)) return;
    const auto* row = blocks::RowOf(pkey);
    land::TellChanges();
    getting::TellEditors();
    constexpr std::int32_t isNew = 0, isHigher = 1;
    // The key is the one that BuyOrUpgrade wrote back, so after a raise the row is that of the new
    // level.
    if (const Twin* manager = FindTwin("DBSetManager"))
        manager->Call("PlayVideoCS", row && row->DomainLevel > 1 ? isHigher : isNew, pkey);
}

/// Things that are land.
const Effect effects[] = {
    {eTransformType::DomainBlock,
     [](std::int32_t pkey, std::int32_t) {
         const auto* row = blocks::RowOf(pkey);
         return row ? Get(*row) : eErrorId::DomainBlock_ErrPKeyDomainBlock;
     }},
    {eTransformType::RentDomainblock,
     [](std::int32_t pkey, std::int32_t minutes) {
         // Rented land goes to the rents and isn't added to the owned list, so it doesn't stand in
         // the way of getting the same group for good.
         if (!blocks::RowOf(pkey)) return eErrorId::DomainBlock_ErrPKeyDomainBlock;
         rents::Begin(eRentType::DomainBlock, pkey, minutes);
         return eErrorId::Success;
     }},
};

// Slots

eErrorId Open(Twin&, std::int32_t slot) {
    blocks::State& farm = blocks::TheState();
    if (slot < 0 || slot > 15) return eErrorId::DomainBlock_ErrIndex;
    if (farm.open[static_cast<std::size_t>(slot)]) return eErrorId::DomainBlock_AlreadyUnlock;
    if (!blocks::CanOpen(slot)) return eErrorId::DomainBlock_SpaceNotOpen;
    // The price depends on how many slots are open, not on which one is wanted: with 4 open, row 5
    // is the price of any next slot.
    const auto* price =
        tables::Find<DomainBlockSpaceUnlock>(static_cast<std::int32_t>(farm.open.count()) + 1);
    if (!price) return eErrorId::DomainBlock_ErrDomainBlockSpaceNum;
    if (static_cast<std::int32_t>(TheProfile().data.Level) < price->Level)
        return eErrorId::DomainBlock_LevelLimit;
    Cost cost{price->Item01, price->Item02, price->Item03, price->Item04};
    cost.Add(eCurrencyType::Coin, price->Coin);
    if (const eErrorId paid = cost.Pay(); paid != eErrorId::Success) return paid;

    farm.open.set(static_cast<std::size_t>(slot));
    // The land that comes with the slot is a bonus. If the player has its group already, Get
    // refuses, nothing is laid here, and the slot still counts as opened.
    const auto* land = blocks::RowOf(price->Domain);
    if (land && land->GroupId != land::meadow && Get(*land) == eErrorId::Success)
        LayOn(slot, Half(land->Pkey));
    blocks::Lay();
    deeds::Did(Protocol::eQuestCondition::DomainBlockSpaceUnlock);
    return eErrorId::Success;
}

/// Also after a refusal, without a slot: the screen is locked.
void TellOpened(Twin&, eErrorId result, std::int32_t slot) {
    if (Granted(result)) {
        land::TellChanges();
        getting::TellEditors(slot);
    } else {
        slot = -1;
    }
    if (const Twin* world = FindTwin("World")) world->Call("A_DomainBlockUnlock", std::uint64_t{0}, slot);
}

TWIN_FUNCTIONS(DBSetManager, Getting) {
    twins.Request("BuyOrUpgrade", &BuyOrUpgrade, &TellGot);
    twins.Request("Q_DomainBlockUnlock", &Open, &TellOpened);
}
TWIN_FUNCTIONS(UIDomainblockSetC, Getting) {
    twins.Request("BuyOrUpgrade", &BuyOrUpgrade, &TellGot);
}

/// The window closes at once, and its twin with it: the answer doesn't wait for it.
struct UIConsume2C : Twin {
    void Q_DomainBlockUnlock(std::int32_t& slot) {
        const eErrorId result = Open(*this, slot);
        // Takes copies of the result and the slot, and not the twin, which may be gone when this
        // runs. World is looked up only then, for the same reason.
        library::Later([result, slot] {
            if (Twin* world = FindTwin("World")) TellOpened(*world, result, slot);
        });
    }
};
TWIN(UIConsume2C) {
    twins.Function("Q_DomainBlockUnlock", &UIConsume2C::Q_DomainBlockUnlock);
}

}  // namespace
