// How the player's village looks on the big map.

#include <array>

#include "data/rows/BuildingsRows.h"
#include "data/rows/Prices.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/OwnVillage.h"
#include "ivra/player/Profile.h"
#include "ivra/player/things/Effects.h"
#include "ivra/player/things/Money.h"
#include "ivra/tables/Tables.h"

using Protocol::eCurrencyType;
using Protocol::eErrorId;
using Protocol::Outer::VillageSkin::ePacketId;

namespace {

// A single 64-bit word, so row ids from 0 to 63 fit; kept as an array because the list answer in
// `TellOwned` sends it as one.
std::array<std::uint64_t, 1> owned;  // bits by row id: the first look is everybody's

const state::Part keptVillageSkins(
    "villageSkins", [] { return ToJson(owned); },
    [](const Json& json) {
        // The starting looks are set before the saved ones are read over them: row 0 alone for a
        // newcomer, rows 0 and 1 for everybody else.
        owned = {state::IsNewcomer() ? 0b01u : 0b11u};
        FromJson(json, owned);
    });

/// By row id or full key.
std::uint64_t BitOf(const PlayerFarmVillageSkin& skin) {
    // `%` binds tighter than `<<`: a key of 15000003 gives row id 3 and so the bit of value 8. The
    // row id has to stay below 64.
    return std::uint64_t{1} << skin.Pkey % 1'000'000;
}
bool Has(const PlayerFarmVillageSkin& skin) {
    return (owned[0] & BitOf(skin)) != 0;
}
void Add(const PlayerFarmVillageSkin& skin) {
    owned[0] |= BitOf(skin);
    state::Changed();
}

// Paying is the last step that can refuse, so a player who is turned down has lost nothing, and
// the look is added only once it is paid for.
eErrorId Buy(std::int32_t key) {
    const auto* skin = tables::Find<PlayerFarmVillageSkin>(key);
    if (!skin) return eErrorId::VillageSkin_PKey;
    if (Has(*skin)) return eErrorId::VillageSkin_AlreadyHave;
    const auto* item = tables::Find<Itemlist>(skin->ItemId);
    if (!item || std::int64_t{TheProfile().data.Level} < item->ItemMinLevel)
        return eErrorId::VillageSkin_Item;
    const auto currency = eCurrencyType(skin->MoneyType);
    const auto* prices = tables::Find<ItemPrice>(item->ItemBuyPriceId);
    const auto price = prices ? Prices::BuyPrice(*prices, currency) : std::nullopt;
    // No price row, no price in this currency and a price of 0 or less all end here, so a look
    // without a price can't be had for free.
    if (!price || *price <= 0) return eErrorId::VillageSkin_ItemPrice;
    if (!money::Pay(currency, *price)) return eErrorId::VillageSkin_Money;
    Add(*skin);
    return eErrorId::Success;
}

eErrorId Change(std::int32_t key) {
    const auto* skin = tables::Find<PlayerFarmVillageSkin>(key);
    if (!skin) return eErrorId::VillageSkin_PKey;
    if (!Has(*skin)) return eErrorId::VillageSkin_DontHave;
    ownvillage::Wear(skin->Pkey);
    return eErrorId::Success;
}

void TellOwned() {
    network::SendList(ePacketId::A_QuerySelf, owned);
}

const network::On question(15401, "Q_QuerySelf", 0, [](auto&) { TellOwned(); });
const network::On buy(15403, "Q_BuySkin", 8, [](network::Request& request) {
    const auto key = request.Read<std::int32_t>();
    network::Send(ePacketId::A_BuySkin, Buy(key), key);
});
const network::On change(15405, "Q_ChangeSkin", PackedSize<eErrorId>, [](network::Request& request) {
    network::Send(ePacketId::A_ChangeSkin, Change(request.Read<std::int32_t>()));
});

/// One that comes as a present.
const Effect given(Protocol::eTransformType::VillageSkin, [](std::int32_t key, std::int32_t) {
    const auto* skin = tables::Find<PlayerFarmVillageSkin>(key);
    if (!skin) return eErrorId::VillageSkin_PKey;
    // Setting a bit twice changes nothing, so a present the player already owns does no harm. The
    // whole list goes out afterwards, since the client hasn't asked for it.
    Add(*skin);
    TellOwned();
    return eErrorId::Success;
});

}  // namespace
