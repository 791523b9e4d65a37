/*
 * Keeps the player's land and works out what lies in the farm's sixteen slots, four to a row.
 * TheState gives the one state, read from what was kept or made new when there is none. Farm and
 * Here add bare or wild land where no block lies, and Lay has the live domains show the farm
 * again. The other functions answer what may be laid, bought or opened, and change nothing that is
 * owned.
 */
#include "ivra/world/Blocks.h"

#include <algorithm>
#include <array>

#include "data/rows/BuildingsRows.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/core/Twins.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/things/Cost.h"
#include "ivra/player/things/Rents.h"
#include "ivra/session/Village.h"
#include "ivra/tables/Tables.h"
#include "ivra/world/Domain.h"
#include "ivra/world/others/OthersVillages.h"

namespace blocks {
namespace {

using Protocol::eTransformType;

/// So that bare land doesn't look the same everywhere.
constexpr std::array meadowTurns{0, 0, 1, 0, 0, 2, 0, 0, 0, 0, 0, 0, 3, 2, 0, 0};

/// A newcomer has a field, pond, hamlet and grove. A ready player has an orchard and all slots, too.
State Begin(bool isNewcomer) {
    State state;
    for (const land::Block& block : land::first) {
        const bool isExtra = block.pkey == land::orchard;
        if (isNewcomer && isExtra) continue;
        state.owned.push_back(block.pkey);
        state.laid.push_back(block);
        // A block opens the slots that it covers, so that what lies there from the beginning is in
        // open land.
        state.open |= land::SlotsOf(block);
    }
    if (!isNewcomer) state.open.set();
    return state;
}

/// Made at its first use: the tables are there by then.
std::optional<State> kept;

const state::Part keptLand(
    "land",
    [] {
        // Through TheState, so that saving before the first use writes a proper beginning.
        const State& state = TheState();
        return Json{{"owned", state.owned}, {"open", state.open.to_ulong()}, {"laid", ToJson(state.laid)}};
    },
    [](const Json& json) {
        // Without kept land it stays empty, and TheState makes a new beginning when next asked.
        kept.reset();
        if (!json.is_object()) return;
        State state;
        std::uint32_t open = 0;
        FromJson(json, "owned", state.owned);
        FromJson(json, "open", open);
        FromJson(json, "laid", state.laid);
        // One bit for each slot: 5 means that slots 0 and 2 are open.
        state.open = open;
        kept = std::move(state);
    });

bool IsCovered(const std::vector<land::Block>& laid, std::int32_t slot) {
    return std::ranges::any_of(laid, [&](const land::Block& block) {
        return land::SlotsOf(block).test(static_cast<std::size_t>(slot));
    });
}

/// The farm is a newcomer's again, with nine slots still closed.
const Command closes("closeland", [](const Words&) {
    kept = Begin(true);
    Lay();
});

}  // namespace

State& TheState() {
    if (!kept) kept = Begin(state::IsNewcomer());
    return *kept;
}

const DomainBlockList* RowOf(std::int32_t pkey) {
    return tables::Find<DomainBlockList>(pkey);
}

std::vector<land::Block> Farm() {
    const State& state = TheState();
    std::vector<land::Block> all = state.laid;
    for (std::int32_t slot = 0; slot < 16; ++slot) {
        // A block that covers several slots is in the list once already; none of them may get bare
        // land as well.
        if (IsCovered(state.laid, slot)) continue;
        const bool isOpen = state.open[static_cast<std::size_t>(slot)];
        // Each closed slot has a wild block of its own: slot 5 gets `firstWild` + 5.
        all.push_back({slot, isOpen ? land::meadow : land::firstWild + slot, meadowTurns[slot]});
    }
    return all;
}

std::vector<land::Block> Here() {
    if (village::IsHome()) return Farm();
    if (!village::IsGuest()) return {};
    std::vector<land::Block> all = others::LandOf(village::Host());
    // Which slots the host has opened isn't asked here: whatever isn't covered is meadow.
    for (std::int32_t slot = 0; slot < 16; ++slot)
        if (!IsCovered(all, slot)) all.push_back({slot, land::meadow, meadowTurns[slot]});
    return all;
}

void Lay() {
    state::Changed();
    for (const auto& twin : twins::Live())
        if (auto* domain = dynamic_cast<Domain*>(twin.get())) domain->LayFarm();
}

// Only row ids are kept, so the group is looked up in each one's row. Ids without a row are passed
// over.
const DomainBlockList* OwnedOf(std::int32_t group) {
    for (const std::int32_t owned : TheState().owned)
        if (const auto* row = RowOf(owned); row && row->GroupId == group) return row;
    return nullptr;
}

std::optional<Cost> CostOfNext(const DomainBlockList& row) {
    Cost cost;
    cost.Add(row.DomainFragments2, row.LevelCost);
    switch (eTransformType{row.TransformType01}) {
        case eTransformType::Item:
            cost.Add(row.CostId01, row.CostNum01);
            return cost;
        case eTransformType::Currency:
            cost.Add(Protocol::eCurrencyType::Coin, row.CostNum01);
            return cost;
        // Any other type can't be paid here. With a number above 0 the level isn't for sale; with
        // none, the fragments are the whole price.
        default:
            return row.CostNum01 > 0 ? std::nullopt : std::optional(cost);
    }
}

bool MayLay(std::int32_t pkey) {
    const auto* row = RowOf(pkey);
    // Both pointers come from the same table, so equal pointers mean the same row. Owning one
    // level of a group doesn't allow another level of it, unless that is rented.
    return row && (OwnedOf(row->GroupId) == row || rents::Runs(Protocol::eRentType::DomainBlock, pkey));
}

bool Fits(const land::Block& block) {
    const auto* row = RowOf(block.pkey);
    if (!row || block.index < 0 || block.index > 15) return false;
    const auto slots = land::SlotsOf(block);
    // The block must cover as many slots as its size says, four for 2 by 2, and none that is
    // closed: over slots 0 and 1 with only 0 open, bit 1 is left and it doesn't fit. Whether other
    // land lies there already isn't asked.
    return static_cast<std::int32_t>(slots.count()) == row->SizeX * row->SizeY &&
           (slots & ~TheState().open).none();
}

// Measured against a new beginning, so a newcomer has 0, whatever land they start with.
std::int64_t Opened() {
    return static_cast<std::int64_t>(TheState().open.count() - Begin(true).open.count());
}

bool CanOpen(std::int32_t slot) {
    const auto& open = TheState().open;
    if (slot < 0 || slot > 15 || open[static_cast<std::size_t>(slot)]) return false;
    // The rows count from 1, the slots from 0.
    const auto* space = tables::Find<DomainBlockSpaceNum>(slot + 1);
    if (!space || space->SpaceOpen == 0) return false;
    const auto isOpen = [&](std::int32_t beside) { return open[static_cast<std::size_t>(beside)]; };
    // Left and right must stay in the same row of four: slot 5 has 4, 6, 1 and 9 beside it, but
    // slot 3 has only 2 and 7, for 4 begins the next row.
    return (slot % 4 > 0 && isOpen(slot - 1)) || (slot % 4 < 3 && isOpen(slot + 1)) ||
           (slot > 3 && isOpen(slot - 4)) || (slot < 12 && isOpen(slot + 4));
}

}  // namespace blocks
