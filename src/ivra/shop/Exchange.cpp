// Things for things: somebody asks for up to four, one after the other, and gives another when they have them
// all. Each exchange is made once.

#include "data/rows/ItemsRows.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/core/Twin.h"
#include "ivra/player/Profile.h"
#include "ivra/player/things/Items.h"
#include "ivra/player/things/Money.h"
#include "ivra/tables/Table.h"
#include "ivra/tables/Tables.h"
#include "protocol/records/ExchangeRecords.h"

namespace {

using Protocol::eCurrencyType;
using Protocol::eErrorId;
using namespace Protocol::Outer::Exchange;

/// Of each exchange five bits: what was handed in, and whether its thing was taken.
FlagWords flags{};

const state::Kept keptExchange("exchange", flags);

/// Beyond the last one for what there isn't.
std::size_t BitOf(std::int32_t pkey, std::int32_t position) {
    // Bits lie row after row, five to each, from row 1, position 1 at bit 0. Row 3, position 2 is
    // 2 * 5 + 2 - 1 = bit 11. A key with remainder 0 gives row -1 and so isn't there. A row too
    // great yields a bit past the end by itself, so callers need just one comparison for both
    // cases.
    constexpr std::int32_t positions = 5;
    const std::int32_t row = pkey % tables::rowsPerTable - 1;
    const bool isThere = row >= 0 && position >= 1 && position <= positions;
    return isThere ? static_cast<std::size_t>(row * positions + position - 1) : flags.size() * 32;
}

bool IsDone(std::int32_t pkey, std::int32_t position) {
    const std::size_t bit = BitOf(pkey, position);
    // The bound is tested first, so nothing is read past the array. The word is made unsigned
    // before it is shifted; bit 37 is bit 5 of word 1.
    return bit < flags.size() * 32 && (static_cast<std::uint32_t>(flags[bit / 32]) >> bit % 32 & 1);
}

void Set(std::int32_t pkey, std::int32_t position, bool isDone) {
    const std::size_t bit = BitOf(pkey, position);
    // Nothing is stored or saved for an exchange that there isn't, and the caller isn't told.
    if (bit >= flags.size() * 32) return;
    const std::uint32_t mask = 1u << bit % 32;
    const auto word = static_cast<std::uint32_t>(flags[bit / 32]);
    flags[bit / 32] = static_cast<std::int32_t>(isDone ? word | mask : word & ~mask);
    state::Changed();
}

// Reads and writes the same bits as the requests below. The answer goes out through the reference
// `flag`: 1 or 0, and 0 for what there isn't.
struct ExchangeManager : Twin {
    void GetFlagC(std::int32_t pkey, std::int32_t position, std::int32_t& flag) {
        flag = IsDone(pkey, position);
    }
    void SetFlagC(std::int32_t pkey, std::int32_t position, std::int32_t flag) {
        Set(pkey, position, flag != 0);
    }
};
TWIN(ExchangeManager) {
    twins.Function("GetFlagC", &ExchangeManager::GetFlagC);
    twins.Function("SetFlagC", &ExchangeManager::SetFlagC);
}

const network::On question(15801, "Q_GetFlags", PackedSize<A_GetFlags>, [](auto&) {
    network::Send(ePacketId::A_GetFlags, A_GetFlags{eErrorId::Success, flags});
});

struct Wanted {
    std::int32_t pkey, count;
};
// In the order of the positions: index 0 is what position 1 asks for. `Exchange` counts on this in
// both branches.
std::array<Wanted, 4> WantedBy(const ExchangeList& row) {
    return {{{row.RequireItem01, row.RequireItemCount01},
             {row.RequireItem02, row.RequireItemCount02},
             {row.RequireItem03, row.RequireItemCount03},
             {row.RequireItem04, row.RequireItemCount04}}};
}

/// The player is paid for each.
eErrorId HandIn(const Wanted& wanted) {
    // The row is looked up before anything is taken, so an unknown item costs the player nothing.
    const auto* item = tables::Find<Itemlist>(wanted.pkey);
    if (!item) return eErrorId::PlayerExchange_ErrPKeyItem;
    if (!items::Take(wanted.pkey, wanted.count)) return eErrorId::PlayerExchange_ExchangeFail;
    // Multiplied in 64 bits, as price times count can exceed 32.
    money::Add(eCurrencyType::Coin, std::int64_t{item->ItemPrice} * wanted.count);
    AddPlayerExp(static_cast<std::uint32_t>(std::max(item->ItemExp * wanted.count, 0)));
    return eErrorId::Success;
}

eErrorId Exchange(std::int32_t pkey, eExchangePosition position) {
    const auto place = static_cast<std::int32_t>(position);
    const auto* row = tables::Find<ExchangeList>(pkey);
    // A row whose bits begin beyond the flags is refused: `Set` would keep nothing of it, and it
    // could be made again and again.
    if (!row || BitOf(row->Pkey, 1) >= flags.size() * 32) return eErrorId::PlayerExchange_ErrPKeyExchange;
    // This must come before `place - 1` is used as an index below, where None would lead outside
    // the array.
    if (position == eExchangePosition::None || position >= eExchangePosition::Max)
        return eErrorId::PlayerExchange_ErrPosition;
    if (IsDone(pkey, place)) return eErrorId::PlayerExchange_AlreadyExchange;

    const auto wanted = WantedBy(*row);
    eErrorId result = eErrorId::Success;
    if (position != eExchangePosition::ExchangeItem) {
        result = HandIn(wanted[place - 1]);
    } else {
        // The last position asks that every other one be done. Places without an item (key 0) are
        // passed over, so an exchange may ask for fewer than four.
        for (std::size_t i = 0; i < wanted.size(); ++i)
            if (wanted[i].pkey != 0 && !IsDone(pkey, static_cast<std::int32_t>(i) + 1))
                return eErrorId::PlayerExchange_RequireNotFinish;
        if (!items::Add(row->ExchangeItem, 1)) result = eErrorId::PlayerItem_Full;
    }
    // Marked only after success: who lacked the things or the room can try again.
    if (result == eErrorId::Success) Set(pkey, place, true);
    return result;
}

const network::On exchange(15803, "Q_Exchange", PackedSize<A_Exchange>, [](network::Request& request) {
    const auto pkey = request.Read<std::int32_t>();
    const auto position = request.Read<eExchangePosition>();
    const eErrorId result = Exchange(pkey, position);
    // The flags go along after a failure too, so the client's view agrees with what is kept.
    network::Send(ePacketId::A_Exchange, A_Exchange{result, pkey, position, flags});
});

}  // namespace
