// The old keeper's galleon. It lies in the bay for a day and takes three rows of three things, sails, and
// comes back two hours later.

#include <algorithm>
#include <array>

#include "data/rows/ItemsRows.h"
#include "data/rows/MapRows.h"
#include "data/rows/ProductionRows.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/debug/Commands.h"
#include "ivra/farm/SpeedUp.h"
#include "ivra/player/Lessons.h"
#include "ivra/player/Mail.h"
#include "ivra/player/Profile.h"
#include "ivra/player/things/Drops.h"
#include "ivra/player/things/Items.h"
#include "ivra/player/things/Money.h"
#include "ivra/player/things/Rewards.h"
#include "ivra/quests/orders/Orders.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "protocol/records/bigmap/GalleonRecords.h"

namespace {

using Protocol::eCurrencyType;
using Protocol::eErrorId;
using namespace Protocol::Outer::GalleonOrder;

constexpr std::uint64_t hour = 60 * 60, stays = 24 * hour, isAway = 2 * hour;  // seconds
// The cargo lies row by row in one array: cells 0 to 2 are the first row, 3 to 5 the second.
constexpr std::size_t inRow = 3, rows = 3;

struct Galleon {
    eGalleonOrderState state{};
    // When the present state ends. It means nothing until the galleon has come for the first time.
    std::uint64_t changes = 0;                            // in seconds
    std::array<GalleonOrderMission, inRow * rows> cargo;  // while it is away, that of the next time
};
Galleon galleon;

const state::Kept keptGalleon("galleon", galleon, [] { servertime::MoveAlong(galleon.changes); });

// What it asks for

/// Whoever lives by the sea has enough of it, fried or not.
bool IsFish(std::int32_t thing) {
    // Looks at the default drops of every fishing water.
    for (const FishingDrop& water : tables::Rows<FishingDrop>())
        for (const DropList* fish : drops::Of(water.DefaultDropId))
            if (fish->DropItemId == thing) return true;
    return false;
}
bool IsOfFish(std::int32_t thing) {
    if (IsFish(thing)) return true;
    // Goes one step back only: a product made straight from fish is found, one made from such a
    // product isn't.
    for (const ProductList& made : tables::Rows<ProductList>())
        if (made.ProductId == thing && (IsFish(made.MaterialId1) || IsFish(made.MaterialId2))) return true;
    return false;
}

/// Nine things that the board asks for as well. A beginner's board hasn't so many.
void AskForCargo() {
    std::vector<ItemData> wishes;
    constexpr std::int32_t highest = 99;
    for (auto level = static_cast<std::int32_t>(TheProfile().data.Level);
         wishes.size() < galleon.cargo.size() && level <= highest; ++level) {
        // Each level's list replaces the one before; they aren't put together. If level 3 leaves
        // six things without fish and level 4 leaves nine, only those of level 4 are used.
        wishes = orders::AskedAt(level);
        std::erase_if(wishes, [](const ItemData& wish) { return IsOfFish(wish.PKeyItem); });
    }
    // If there are still fewer than nine wishes, the cells left over stay empty.
    galleon.cargo = {};
    for (std::size_t cell = 0; cell < std::min(wishes.size(), galleon.cargo.size()); ++cell) {
        // Swaps one of the wishes not yet used into this place, so none is picked twice. With 12
        // wishes, cell 2 chooses among the 10 that are left.
        std::swap(wishes[cell], wishes[cell + drops::Below(static_cast<std::int32_t>(wishes.size() - cell))]);
        // Each row asks for more than the one before: once, twice, three times the number. A wish
        // for 4 in cell 7 becomes 4 * (7 / 3 + 1) = 12.
        const std::size_t times = cell / inRow + 1;
        galleon.cargo[cell] = {0, wishes[cell].PKeyItem,
                               static_cast<std::uint16_t>(wishes[cell].Num * times)};
    }
}

// Its reward

std::span<const GalleonOrderMission> Row(std::size_t row) {
    // Counts rows from 0, while the client's requests count from 1.
    return std::span(galleon.cargo).subspan(row * inRow, inRow);
}
std::int32_t FullRows() {
    std::int32_t full = 0;
    // Only the number of full rows matters, not which they are: the first and the third make 2.
    for (std::size_t row = 0; row < rows; ++row)
        full += std::ranges::all_of(Row(row), [](const auto& cell) { return cell.IsDone != 0; });
    return full;
}

/// What one gets for so many full rows: money is a share of what the first row is worth.
std::vector<rewards::Entry> RewardOf(std::int32_t fullRows) {
    std::int64_t worth = 0;
    // The whole first row is valued, loaded or not.
    for (const GalleonOrderMission& cell : Row(0))
        if (const auto* item = tables::Find<Itemlist>(cell.PKeyItem))
            worth += std::int64_t{item->ItemPrice} * cell.ItemNum;
    std::vector<rewards::Entry> all;
    const auto add = [&](std::int32_t type, std::int32_t id, std::int32_t amount) {
        enum Type : std::int32_t { None, Item, Currency };
        if (type == None) return;
        constexpr std::int64_t whole = 10000;
        const rewards::Entry entry{type == Item ? eRewardType::Item : eRewardType::Currency, id,
                                   type == Item ? amount : static_cast<std::int32_t>(worth * amount / whole)};
        // The same thing from several levels becomes one entry, so a letter needs fewer places for
        // its presents.
        const auto same = std::ranges::find_if(all, [&](const rewards::Entry& other) {
            return other.type == entry.type && other.id == entry.id;
        });
        if (same != all.end())
            same->count += entry.count;
        else
            all.push_back(entry);
    };
    // Levels add up: two full rows bring the rewards of level 1 and of level 2.
    for (std::int32_t level = 1; level <= fullRows; ++level) {
        const auto* row = tables::Find<GalleonOrderReward>(level);
        if (!row) continue;
        add(row->Rewardtype01, row->Reward01Variable01, row->Reward01Variable02);
        add(row->Rewardtype02, row->Reward02Variable01, row->Reward02Variable02);
        add(row->Rewardtype03, row->Reward03Variable01, row->Reward03Variable02);
    }
    return all;
}

/// Nobody has sent it off: a letter brings what the player has earned.
void SendReward(std::uint64_t when) {
    const auto earned = RewardOf(FullRows());
    // Without a full row there is nothing to send, and no empty letter goes out.
    if (earned.empty()) return;
    mail::Letter letter{.title = 1757001, .words = 1757002};
    // A letter has a fixed number of places; entries beyond that are left out.
    for (std::size_t place = 0; place < std::min(earned.size(), letter.presents.size()); ++place)
        letter.presents[place] = {
            earned[place].type == eRewardType::Item ? Protocol::eMailAttachType::Item
                                                    : Protocol::eMailAttachType::Currency,
            static_cast<std::uint32_t>(earned[place].id), static_cast<std::uint32_t>(earned[place].count)};
    mail::Send(letter, when);
}

// Coming and going

void Come(std::uint64_t when) {
    galleon.state = eGalleonOrderState::Doing;
    // Counts from the given moment and not from now, so that `GoOn` can catch up on past times
    // exactly.
    galleon.changes = when + stays;
    state::Changed();
}
void Sail(std::uint64_t when) {
    // The next cargo is chosen on leaving, so its first row can be shown while the galleon is
    // away. This overwrites the old cargo: whatever depends on that must be worked out before.
    AskForCargo();
    galleon.state = eGalleonOrderState::Cooldown;
    galleon.changes = when + isAway;
    state::Changed();
}

/// Also what happened while the client was closed. It comes for the first time with its lesson.
void GoOn() {
    constexpr std::int32_t lesson = 170;
    if (galleon.state == eGalleonOrderState::None) {
        if (!lessons::Has(tables::Variable(lesson, 50))) return;
        AskForCargo();
        Come(servertime::Seconds());
    }
    // Goes through every change that was missed. If the stay ended 27 hours ago, it sails, comes
    // back 2 hours after that end, sails again at 26 and is due at 28. Each step moves `changes`
    // ahead, so the loop ends.
    while (servertime::Seconds() >= galleon.changes) {
        const std::uint64_t then = galleon.changes;
        if (galleon.state == eGalleonOrderState::Cooldown) {
            Come(then);
        } else {
            // Must come before `Sail`, which replaces the cargo that the reward is counted from.
            // The letter takes milliseconds.
            SendReward(then * 1000);
            Sail(then);
        }
    }
}

// Requests

void Tell(std::span<const GalleonOrderMission> cargo) {
    network::SendList(ePacketId::A_QuerySelf, cargo, galleon.state, galleon.changes);
}

const network::On querySelf(
    17601, "Q_QuerySelf",
    [](network::Request&, eErrorId) { network::Send(ePacketId::A_QuerySelf, A_QuerySelf()); },
    [](network::Request&) {
        // Brings the state up to date before it is told, as the other requests do too.
        GoOn();
        // While it is away, the client gets only the first row of the next cargo.
        Tell(galleon.state == eGalleonOrderState::Cooldown ? Row(0) : std::span(galleon.cargo));
    });

eErrorId Load(std::size_t row, std::size_t col) {
    GoOn();
    if (galleon.state != eGalleonOrderState::Doing) return eErrorId::GalleonOrder_State;
    // Tested before the index is made, since both numbers come from the client.
    if (row < 1 || row > rows || col < 1 || col > inRow) return eErrorId::GalleonOrder_RowCol;
    // Row 2, column 3 is cell (2 - 1) * 3 + 3 - 1 = 5.
    GalleonOrderMission& cell = galleon.cargo[(row - 1) * inRow + col - 1];
    const auto* item = tables::Find<Itemlist>(cell.PKeyItem);
    if (!item) return eErrorId::GalleonOrder_Data;
    if (cell.IsDone != 0) return eErrorId::GalleonOrder_Done;
    // The last check, because it already takes the things; from here on nothing can fail.
    if (!items::Take(cell.PKeyItem, cell.ItemNum)) return eErrorId::GalleonOrder_Item;
    cell.IsDone = 1;
    state::Changed();
    money::Add(eCurrencyType::Coin, std::int64_t{item->ItemPrice} * cell.ItemNum);
    AddPlayerExp(static_cast<std::uint32_t>(item->ItemExp * cell.ItemNum));
    return eErrorId::Success;
}

const network::On payOne(17603, "Q_PayOneMission", PackedSize<eErrorId>, [](network::Request& request) {
    // Read in a statement of its own: C++ doesn't fix the order in which arguments are evaluated,
    // and the row comes before the column.
    const auto row = request.Read<std::uint8_t>();
    network::Send(ePacketId::A_PayOneMission, Load(row, request.Read<std::uint8_t>()));
});

const network::On settle(17605, "Q_SettleStage", PackedSize<eErrorId> + PackedSize<std::uint8_t>,
                         [](network::Request&) {
                             GoOn();
                             // Worked out before `Sail` clears the cargo, as the answer still
                             // needs it.
                             const auto full = static_cast<std::uint8_t>(FullRows());
                             const auto earned = RewardOf(full);
                             eErrorId result = eErrorId::Success;
                             // Without a full row the reward is empty, and the galleon sails all
                             // the same.
                             if (galleon.state != eGalleonOrderState::Doing)
                                 result = eErrorId::GalleonOrder_State;
                             else if (!rewards::HaveRoom(earned))
                                 result = eErrorId::GalleonOrder_Space;
                             if (result == eErrorId::Success) {
                                 rewards::Give(earned);
                                 Sail(servertime::Seconds());
                             }
                             network::Send(ePacketId::A_SettleStage, result, full);
                         });

eErrorId Call(std::uint32_t price) {
    // Asked before paying: if `GoOn` has just brought the galleon back, the call is refused and
    // costs nothing.
    if (galleon.state != eGalleonOrderState::Cooldown) return eErrorId::GalleonOrder_State;
    if (!money::Pay(eCurrencyType::Cash, price)) return eErrorId::GalleonOrder_Cash;
    // The stay begins now, so it lasts its full 24 hours.
    Come(servertime::Seconds());
    return eErrorId::Success;
}

const network::On cancelCooldown(17607, "Q_CancelCooldown", PackedSize<eErrorId> + PackedSize<std::uint32_t>,
                                 [](network::Request&) {
                                     GoOn();
                                     // Worked out once, so that the price charged is also the one
                                     // in the answer.
                                     const std::uint32_t price =
                                         SpeedUpCost(galleon.changes * 1000 - servertime::Now());
                                     network::Send(ePacketId::A_CancelCooldown, Call(price), price);
                                 });

/// The player has what that row asks for.
const Command cargo("cargo", [](const Words& words) {
    // Comes first because it may replace the cargo that is read below.
    GoOn();
    const auto row = static_cast<std::size_t>(std::clamp(NumberAt(words, 1, 1), 1, 3));
    // Things that don't fit in the player's storage are left out.
    for (const GalleonOrderMission& cell : Row(row - 1))
        items::Add(cell.PKeyItem, cell.ItemNum);
});

}  // namespace
