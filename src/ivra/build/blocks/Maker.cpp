// The block maker: six things go in, and something for the land comes out after a while.

#include <algorithm>

#include "data/rows/ItemsRows.h"
#include "data/rows/ProductionRows.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/core/Twin.h"
#include "ivra/farm/Refusals.h"
#include "ivra/farm/SpeedUp.h"
#include "ivra/player/things/Cost.h"
#include "ivra/player/things/Drops.h"
#include "ivra/player/things/Items.h"
#include "ivra/player/things/Money.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "protocol/records/BlockSetRecords.h"

namespace {

using BlockSetRecords::DoForgeData;
using BlockSetRecords::DoQueryForgeData;
using Protocol::eErrorId;

constexpr std::uint64_t duration = 10 * 60;  // seconds

// A pkey of 0 means that the maker is empty. The time is the end in seconds, and pkey and num are
// drawn at the start, so waiting or hurrying doesn't change what comes out.
DoQueryForgeData work;  // and what it will bring

const state::Kept keptBlockMaker("blockMaker", work, [] { servertime::MoveAlong(work.time); });

// Whole seconds, rounded down: 5'999 ms is 5. The end of the work is kept in the same unit.
std::uint64_t Now() {
    return servertime::Now() / 1000;
}

/// What so good things bring: the drop group of the highest step that they reach.
std::int32_t DropGroupFor(std::int32_t points) {
    constexpr std::int32_t first = 80;
    // Counts the steps that are reached, so the order of the rows doesn't matter. With steps at
    // 10, 20 and 30, 25 points reach two and give group 81. No step at all gives 80 as the first
    // does, and more than three stay at 82.
    std::int32_t step = 0;
    for (const ForgeTip& tip : tables::Rows<ForgeTip>())
        if (tip.ResourcePoint <= points) ++step;
    return first + std::clamp(step - 1, 0, 2);
}

eErrorId Make(Twin&, DoForgeData wanted) {
    // Finished work blocks the maker too, until Take has emptied it.
    if (work.pkey != 0)
        return Now() < work.time ? eErrorId::Forge_AlreadyProduce : eErrorId::Forge_ProduceDone;
    // Indexed by the kind itself, 1 to 3, so place 0 stays unused. The check of ResourceType below
    // keeps the index in range.
    std::array<std::int32_t, 4> ofKind{};
    std::int32_t points = 0;
    Cost cost;
    for (const std::int32_t key : wanted.items) {
        const auto* item = tables::Find<Itemlist>(key);
        if (!item || item->ResourceType < 1 || item->ResourceType > 3) return eErrorId::Forge_StuffPlace;
        ++ofKind[static_cast<std::size_t>(item->ResourceType)];
        points += item->ResourcePoint;
        cost.Add(key, 1);
    }
    constexpr std::int32_t placesOfFirstKind = 109;
    // Kinds 1, 2 and 3 are held against variables 109, 110 and 111. The numbers must match
    // exactly: too many of a kind is refused like too few.
    for (std::int32_t kind = 1; kind <= 3; ++kind)
        if (ofKind[static_cast<std::size_t>(kind)] != tables::Variable(placesOfFirstKind + kind - 1, 2))
            return eErrorId::Forge_StuffPlace;
    // Drawn before the payment, so that a group without a drop costs the player nothing.
    const DropList* drop = drops::Draw(DropGroupFor(points));
    if (!drop) return eErrorId::Forge_Data;
    if (const eErrorId paid = cost.Pay(eErrorId::Forge_StuffNotEnough); paid != eErrorId::Success)
        return paid;
    work = {Now() + duration, drop->DropItemId, drop->DropCount};
    state::Changed();
    return eErrorId::Success;
}

eErrorId Hurry(Twin&) {
    const std::uint64_t now = servertime::Now(), end = work.time * 1000;
    if (work.pkey == 0) return eErrorId::Forge_NoProduce;
    // Must come before the price: the times are unsigned, and end - now would wrap to a huge
    // number once the end has passed.
    if (end <= now) return eErrorId::Forge_ProduceDone;
    if (!money::Pay(Protocol::eCurrencyType::Cash, SpeedUpCost(end - now))) return eErrorId::Forge_NoMoney;
    // Rounded down, so that Take accepts it at once: hurried at 5'400 ms, the end becomes 5, and
    // Now() is 5 as well.
    work.time = now / 1000;
    state::Changed();
    return eErrorId::Success;
}

// What the last successful Take handed out. The answer needs it, because work is already empty by
// then.
DoQueryForgeData taken;

eErrorId Take(Twin&) {
    if (work.pkey == 0) return eErrorId::Forge_NoProduce;
    if (Now() < work.time) return eErrorId::Forge_TimeNotDone;
    // Added before work is emptied: with no room, the result stays in the maker and can be taken
    // later.
    if (!items::Add(work.pkey, work.num)) return eErrorId::PlayerItem_Full;
    taken = std::exchange(work, {});
    state::Changed();
    return eErrorId::Success;
}

TWIN_FUNCTIONS(DBSetManager, Maker) {
    twins.Request(
        "Q_QueryForge", +[](Twin&) { return eErrorId::Success; },
        [](Twin& manager, eErrorId) {
            // A copy, so that the adjusted time is only told and never kept. Work that ends at
            // 1600 is told as 1599 when it is 1600.
            DoQueryForgeData told = work;
            // Seconds are rounded down: what is over must not look as if it ran.
            if (told.time > 0 && Now() >= told.time) told.time = std::min(told.time, Now() - 1);
            manager.Call("A_QueryForgeCS", told);
        });
    twins.Request("Q_DoForge", &Make, [](Twin& manager, eErrorId result, auto) {
        manager.Call("A_DoForgeCS", std::int32_t{Granted(result)}, work.time);
    });
    twins.Request("Q_ForgeSpeed", &Hurry, [](Twin& manager, eErrorId result) {
        manager.Call("A_ForgeSpeedCS", std::int32_t{Granted(result)});
    });
    twins.Request("Q_GetForge", &Take, [](Twin& manager, eErrorId result) {
        manager.Call("A_GetForgeCS", std::int32_t{Granted(result)}, taken.pkey, taken.num);
    });
}

}  // namespace
