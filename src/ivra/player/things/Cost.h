#pragma once

#include <cstdint>
#include <initializer_list>
#include <map>
#include <span>

#include "native/Views.h"
#include "protocol/ErrorId.h"
#include "protocol/enums/PlayerEnums.h"

struct ItemData;

/// Things and money that something costs. All of it is paid, or nothing:
///
///     Cost cost{row->Item01, row->Item02};
///     cost.Add(eCurrencyType::Coin, row->Coin);
///     if (const eErrorId paid = cost.Pay(); paid != eErrorId::Success) return paid;
///
/// The same thing twice counts twice. What has no key, or a number below 1, costs nothing.
class Cost {
public:
    using eErrorId = Protocol::eErrorId;

    Cost() = default;
    /// Columns with a key and a count each.
    Cost(std::initializer_list<NArray> things);
    explicit Cost(std::span<const ItemData> things);

    void Add(std::int32_t item, std::int64_t count);
    void Add(Protocol::eCurrencyType money, std::int64_t amount);

    /// Success when all of it is there. A feature may have a code of its own for things that are missing.
    eErrorId WhyNotPay(eErrorId noThings = eErrorId::PlayerItem_NotEnough) const;
    /// Takes all of it, or says why not.
    eErrorId Pay(eErrorId noThings = eErrorId::PlayerItem_NotEnough) const;

private:
    std::map<std::int32_t, std::int64_t> _things;  // by full key
    std::map<Protocol::eCurrencyType, std::int64_t> _money;
};
