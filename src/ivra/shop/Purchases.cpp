// What shops sell for the game's own money. The client says what the player saw: nobody pays another price.

#include "data/rows/Prices.h"
#include "ivra/avatar/Wardrobe.h"
#include "ivra/core/Network.h"
#include "ivra/guild/GuildShop.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/Profile.h"
#include "ivra/player/Progress.h"
#include "ivra/player/things/Items.h"
#include "ivra/player/things/Money.h"
#include "ivra/tables/Tables.h"
#include "native/Read.h"
#include "protocol/ErrorId.h"
#include "protocol/records/ShopRecords.h"

namespace {

using Protocol::eCurrencyType;
using Protocol::eErrorId;
using namespace Protocol::Outer;

/// As a request names the money: not in the order of `eCurrencyType`.
eCurrencyType CurrencyOf(std::uint32_t shopCurrency) {
    using enum eCurrencyType;
    // The client counts from 1: 1 is Cash, 2 is Coin, 7 is GuildCoin. 0 wraps around to the
    // greatest unsigned number and so, like 8 and above, becomes WhiteGem.
    constexpr std::array inOrder{Cash, Coin, Coupon, TradeGrass, TradeSand, TradeIce, GuildCoin};
    return shopCurrency - 1 < inOrder.size() ? inOrder[shopCurrency - 1] : WhiteGem;
}

/// Goods without a limit aren't sold.
eErrorId CheckLimit(const ShopList& goods) {
    enum Kind { playerLevel = 1, profession };
    // A pair: which one, and the level it needs. `playerLevel` uses only the second; `profession`
    // takes the first as the profession. A list that can't be read or is too short refuses the
    // sale.
    const auto limit = goods.LimitValue.GetArray<std::int32_t>();
    if (!limit || limit->size() < 2) return eErrorId::PlayerShop_CantBuy;
    const auto [type, level] = std::pair((*limit)[0], (*limit)[1]);
    switch (goods.LimitType) {
        case playerLevel:
            return std::int64_t{TheProfile().data.Level} < level ? eErrorId::PlayerShop_PlayerLVLimit
                                                                 : eErrorId::Success;
        case profession:
            return std::int64_t{professions::Level(type)} < level ? eErrorId::PlayerShop_LVError
                                                                  : eErrorId::Success;
        default:
            return eErrorId::PlayerShop_CantBuy;
    }
}

/// What one purchase costs; none for goods that have no price.
std::optional<std::uint32_t> PriceOf(const ShopList& goods, const Itemlist& item) {
    const auto* row = tables::Find<ItemPrice>(item.ItemBuyPriceId);
    const auto price = row ? Prices::BuyPrice(*row, eCurrencyType(goods.MoneyType)) : std::nullopt;
    // A price of 0 or less counts as none, so such goods are refused instead of given away. The
    // discount is taken from the price of the whole stack, not of a single thing.
    if (!price || *price <= 0) return std::nullopt;
    return Prices::Discounted(Prices::OfStack(*price, goods.ItemStack), Prices::PercentOf(goods));
}

/// Clothes are bought once: one more would lie in the backpack for nothing.
bool HasCloth(const Itemlist& item) {
    // A garment can be owned in two ways: already in the wardrobe, or still lying unused as an
    // item.
    return Protocol::eTransformType{item.TransformType} == Protocol::eTransformType::Wardrobe &&
           (wardrobe::Owns(item.Variable01) || items::Count(item.Pkey) > 0);
}

// What the client showed. `price` is for the whole purchase, since `Buy` compares it with the cost
// of all `count` pieces.
struct Seen {
    eCurrencyType currency;
    std::uint32_t price;
};

/// `seen` is missing where the request doesn't tell it.
eErrorId Buy(std::int32_t key, std::uint32_t count, std::optional<Seen> seen) {
    // All refusals come before the first change, so a failed purchase leaves things and money as
    // they were. Missing goods leave `item` null too, which makes one test enough for both.
    const auto* goods = tables::Find<ShopList>(key);
    const auto* item = goods ? tables::Find<Itemlist>(goods->ItemId) : nullptr;
    if (!item) return eErrorId::PlayerShop_BuyGoodsId;
    // In 64 bits, so that a huge count can't wrap around to a small number. 3 pieces of a stack of
    // 10 are 30 things; none at all, or more than 65535, are refused.
    const std::int64_t things = std::int64_t{count} * goods->ItemStack;
    if (things < 1 || things > UINT16_MAX) return eErrorId::PlayerShop_BuyGoodsNum;
    if (const eErrorId limit = CheckLimit(*goods); limit != eErrorId::Success) return limit;
    if (HasCloth(*item)) return eErrorId::PlayerWardrobe_Owned;
    if (const eErrorId why = guilds::WhyNotBuy(*goods); why != eErrorId::Success) return why;

    const auto currency = eCurrencyType(goods->MoneyType);
    const auto price = PriceOf(*goods, *item);
    if (!price || (seen && seen->currency != currency)) return eErrorId::PlayerShop_Currency;
    const std::int64_t cost = std::int64_t{*price} * count;
    // The price has changed since the player saw it: the code for that is another than for the
    // wrong money.
    if (seen && seen->price != cost) return eErrorId::PlayerShop_Refresh;
    if (money::Has(currency) < cost) return eErrorId::PlayerCurrency_NotEnough;
    // Adding can still fail for want of room, so it comes before paying. The money is known to
    // suffice from the line above.
    if (!items::Add(item->Pkey, static_cast<std::int32_t>(things))) return eErrorId::PlayerShop_NoSpace;
    money::Pay(currency, cost);
    deeds::Did(Protocol::eQuestCondition::Shop, 0, count);
    return eErrorId::Success;
}

// Each read goes on where the one before ended: goods, count, money, price. Keep this order.
const network::On buy(10003, "Q_Buy", PackedSize<Shop::ShopBuyResult>, [](network::Request& request) {
    const auto goods = request.Read<std::int32_t>();
    const auto count = request.Read<std::uint32_t>();
    const eCurrencyType currency = CurrencyOf(request.Read<std::uint32_t>());
    const Seen seen{currency, request.Read<std::uint32_t>()};
    network::Send(Shop::ePacketId::A_Buy, Shop::ShopBuyResult{Buy(goods, count, seen), goods, count});
});

/// The guild's way to buy also leads to what is missing for a favour.
const network::On buyShopItem(15073, "Q_BuyShopItem", 4, [](network::Request& request) {
    const auto goods = request.Read<std::int32_t>();
    // Without `Seen`, the comparisons of money and price fall away; the cost comes from the tables
    // alone.
    network::Send(Guild::ePacketId::A_BuyShopItem, Buy(goods, request.Read<std::uint32_t>(), std::nullopt));
});

}  // namespace
