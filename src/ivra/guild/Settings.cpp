// What a guild shows of itself, and what its shop sells.

#include "ivra/guild/Settings.h"

#include <algorithm>

#include "data/rows/ItemsRows.h"
#include "data/rows/MapRows.h"
#include "data/rows/SystemRows.h"
#include "ivra/core/State.h"
#include "ivra/guild/GuildShop.h"
#include "ivra/player/things/Money.h"
#include "ivra/tables/Tables.h"

namespace guilds {

using enum eErrorId;
using namespace Protocol::Outer::Guild;

// Backs and fronts share one table and are told apart by their keys: below 97,020,000 is a back,
// from there on a front. Both are checked before either is written, so a refusal leaves the guild
// as it was.
eErrorId Put(const GuildEmblemPacket& emblem, GuildMainData& guild) {
    constexpr std::int32_t fronts = 97'020'000;
    if (emblem.EmblemBack >= fronts || !tables::Find<GuildEmblem>(emblem.EmblemBack))
        return Guild_Manager_EmblemVerify_InvalidEmblemBack;
    if (emblem.EmblemFront < fronts || !tables::Find<GuildEmblem>(emblem.EmblemFront))
        return Guild_Manager_EmblemVerify_InvalidEmblemFront;
    guild.EmblemBack = emblem.EmblemBack;
    guild.EmblemFront = emblem.EmblemFront;
    return Success;
}

eErrorId Put(const GuildSettingPacket& setting, GuildMainData& guild) {
    // The level has to be one of those in the table, not just any number within their range.
    const auto isLimit = [&](const GuildLevelLimit& row) { return row.LevelLimit == setting.JoinLevel; };
    // Max is the first value that is no longer a style. All checks come before the first write, so
    // a bad language doesn't leave half of the setting behind.
    if (setting.Style >= eGuildStyle::Max) return Guild_Manager_SettingVerify_InvalidStyle;
    if (setting.JoinRule >= eGuildJoinRule::Max) return Guild_Manager_SettingVerify_InvalidJoinRule;
    if (std::ranges::none_of(tables::Rows<GuildLevelLimit>(), isLimit))
        return Guild_Manager_SettingVerify_InvalidJoinLevel;
    if (!tables::Find<LanguageSetting>(setting.Language)) return Guild_Manager_SettingVerify_InvalidLanguage;
    guild.Announcement = setting.Announcement;
    guild.Style = setting.Style;
    guild.JoinRule = setting.JoinRule;
    guild.JoinLevel = setting.JoinLevel;
    guild.Language = setting.Language;
    return Success;
}

namespace {

const network::On mainData = Request(15010, "Q_GetMainData", 4 + PackedSize<GuildMainData>, [](auto&) {
    // Without a guild the answer still carries a block of default data, because the message has a
    // fixed size.
    network::Send(ePacketId::A_GetMainData, WhyNot(), Own() ? Own()->data : GuildMainData());
});

const network::On changes[] = {
    Request(
        15049, "Q_ChangeSetting",
        +[](network::Request& request) {
            if (const eErrorId why = WhyNot(AuthorityType::GuildSetting); why != Success) return why;
            const eErrorId result = Put(request.Read<GuildSettingPacket>(), Own()->data);
            state::Changed();
            return result;
        }),
    Request(
        15051, "Q_ChangeEmblem",
        +[](network::Request& request) {
            // The number of a variable that holds the price, not the price itself.
            constexpr std::int32_t price = 107;
            if (const eErrorId why = WhyNot(AuthorityType::GuildSetting); why != Success) return why;
            // The emblem goes into a copy first. That way a wrong emblem costs nothing, and a
            // player who can't pay keeps the old one.
            GuildMainData changed = Own()->data;
            if (const eErrorId why = Put(request.Read<GuildEmblemPacket>(), changed); why != Success)
                return why;
            if (!money::Pay(Protocol::eCurrencyType::Coin, tables::Variable(price, 0)))
                return PlayerCurrency_NotEnough;
            Own()->data = changed;
            state::Changed();
            return Success;
        }),
};

// The shop

bool IsUnlocked(std::int32_t goods) {
    // Uses Own() without a test, so callers make sure of a guild first.
    return std::ranges::find(Own()->unlocked, goods) != Own()->unlocked.end();
}

eErrorId Unlock(std::int32_t key) {
    if (const eErrorId why = WhyNot(AuthorityType::StoreSetting); why != Success) return why;
    // The key is that of the row for unlocking, not of the goods. What is remembered is
    // UnlockShopId, which WhyNotBuy compares with the key of the goods.
    const auto* row = tables::Find<GuildShopUnlock>(key);
    if (!row) return Guild_Manager_UnlockShopItemVerify_NoNeedToUnlock;
    GuildMainData& guild = Own()->data;
    if (IsUnlocked(row->UnlockShopId)) return Guild_Manager_UnlockShopItemVerify_AlreadyUnlock;
    if (guild.Lv < row->UnlockGuildLevel) return Guild_Manager_UnlockShopItemVerify_GuildLevelNotEnough;
    // The two have different signs, and cmp_less compares them by their true value. Passing it
    // also means that the subtraction below can't go under zero.
    if (std::cmp_less(guild.Money, row->Coincount))
        return Guild_Manager_UnlockShopItemVerify_GuildMoneyNotEnough;
    guild.Money -= static_cast<std::uint32_t>(row->Coincount);
    Own()->unlocked.push_back(row->UnlockShopId);
    state::Changed();
    return Success;
}

const network::On shop[] = {
    Request(15070, "Q_GetUnlockShopItem", {12, 15072},
            [](auto&) {
                // An empty record takes the place of a guild that isn't there, so the list and the
                // answer go out in either case. Binding by reference spares a copy.
                const Record none, &guild = Own() ? *Own() : none;
                network::SendList(ePacketId::N_UnlockShopItemList, guild.unlocked);
                network::Send(ePacketId::A_GetUnlockShopItem, WhyNot(), guild.data.Lv, guild.data.Money);
            }),
    Request(15068, "Q_UnlockShopItem", 8,
            [](network::Request& request) {
                // Unlock has to run before the money is read, so that the answer shows what is
                // left after paying.
                const eErrorId result = Unlock(request.Read<std::int32_t>());
                network::Send(ePacketId::A_UnlockShopItem, result, Own() ? Own()->data.Money : 0);
            }),
};

}  // namespace

eErrorId WhyNotBuy(const ShopList& goods) {
    constexpr std::int32_t ofGuilds = 3;
    const auto* shelf = tables::Find<ShopInfo>(goods.ShopId);
    // Other shops are none of the guild's business and pass at once, even for a player without a
    // guild.
    if (!shelf || shelf->ShopType != ofGuilds) return Success;
    if (!Own()) return WhyNot();
    const auto locks = [&](const GuildShopUnlock& row) { return row.UnlockShopId == goods.Pkey; };
    // Goods that no row mentions are open from the start. Those with a row can be bought only once
    // their key is among the unlocked.
    return std::ranges::any_of(tables::Rows<GuildShopUnlock>(), locks) && !IsUnlocked(goods.Pkey)
               ? Guild_Manager_BuyShopItemVerify_ShopItemNotUnlock
               : Success;
}

}  // namespace guilds
