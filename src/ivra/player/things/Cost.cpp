/*
 * Gathers a price in two maps, one of things and one of money, where repeated entries add up.
 * `Pay` first asks `WhyNotPay` about the whole sum and takes something only when nothing is
 * missing. Things are checked before money, so their code wins when both fall short.
 */
#include "ivra/player/things/Cost.h"

#include "data/rows/ItemsRows.h"
#include "ivra/player/things/Items.h"
#include "ivra/player/things/Money.h"
#include "ivra/tables/Tables.h"
#include "native/Read.h"

using Protocol::eErrorId;

Cost::Cost(std::initializer_list<NArray> things) {
    // Columns that are null or hold fewer than two numbers add nothing.
    for (const NArray& column : things)
        if (const auto pair = column.GetArray<std::int32_t>(); pair && pair->size() >= 2)
            Add((*pair)[0], (*pair)[1]);
}

Cost::Cost(std::span<const ItemData> things) {
    for (const ItemData& thing : things)
        Add(thing.PKeyItem, thing.Num);
}

void Cost::Add(std::int32_t item, std::int64_t count) {
    if (item == 0 || count < 1) return;
    const auto* row = tables::Find<Itemlist>(item);
    // The row's own key brings different spellings of one thing together; a key without a row
    // stays as given.
    _things[row ? row->Pkey : item] += count;
}

void Cost::Add(Protocol::eCurrencyType money, std::int64_t amount) {
    if (amount > 0) _money[money] += amount;
}

eErrorId Cost::WhyNotPay(eErrorId noThings) const {
    for (const auto& [item, count] : _things)
        if (items::Count(item) < count) return noThings;
    for (const auto& [type, amount] : _money)
        if (money::Has(type) < amount) return eErrorId::PlayerCurrency_NotEnough;
    return eErrorId::Success;
}

eErrorId Cost::Pay(eErrorId noThings) const {
    if (const eErrorId why = WhyNotPay(noThings); why != eErrorId::Success) return why;
    for (const auto& [item, count] : _things)
        items::Take(item, static_cast<std::int32_t>(count));
    for (const auto& [type, amount] : _money)
        money::Pay(type, amount);
    return eErrorId::Success;
}
