// Members ask each other for things, and give them one by one. The others give the player one a minute, and
// always leave a request of theirs that the player can fill.

#include <algorithm>
#include <string>

#include "data/rows/ItemsRows.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/guild/Guilds.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/Mail.h"
#include "ivra/player/Profile.h"
#include "ivra/player/things/Items.h"
#include "ivra/player/things/Money.h"
#include "ivra/social/Chat.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"

namespace guilds {
namespace {

using enum eErrorId;
using namespace Protocol::Outer::Guild;

// Keeps the open requests of the guild in one list, `kept.open`, which both passing time and the
// player's packets change. GoOnWithHelp works out from the time gone by what the other members
// have given, removes what is over and lets somebody ask anew; the handlers below let the player
// list, ask, give and take. Both sides go through Ask, Give and Tell, so the client hears of a
// change whoever made it. Totals aren't stored but summed from each DonateList. The Share ties all
// this to membership: it starts with an empty list, and at the end mails what the player hasn't
// taken.
constexpr std::uint64_t minute = 60 * 1000, isOpen = 8 * 60 * minute;

struct Kept {
    std::vector<GuildHelpData> open;  // the oldest first
    // Goes on counting when a new guild empties the list, so ids aren't used again there. It also
    // serves as the changing number by which the next item and the next asker are picked.
    std::uint32_t lastId = 0;
    std::uint64_t nextOwn = 0;  // the player may ask again
};
Kept kept;

// Stored times have to pass through MoveAlong here: `nextOwn`, and the begin and end of each
// request. A new time in Kept needs the same.
const state::Kept keptGuildHelp("guildHelp", kept, [] {
    servertime::MoveAlong(kept.nextOwn);
    for (GuildHelpData& help : kept.open)
        servertime::MoveAlong(help.BeginTime, help.EndTime);
});

// A request

std::uint32_t PlayerId() {
    return TheProfile().data.PlayerId;
}
bool IsOwn(const GuildHelpData& help) {
    return help.OwnerId == PlayerId();
}
// Sums the whole list, not just the first DonateListCount places: Ask starts with an empty one, so
// places not yet used add 0.
std::int32_t Given(const GuildHelpData& help) {
    std::int32_t sum = 0;
    for (const GuildHelpDonateData& giver : help.DonateList)
        sum += giver.DonateCount;
    return sum;
}
// Given less taken. With 3 given and taken, and then 1 more given, it is 1.
std::int32_t NotTaken(const GuildHelpData& help) {
    std::int32_t sum = Given(help);
    for (const GuildHelpDonateData& giver : help.DonateList)
        sum -= giver.TakeCount;
    return sum;
}
bool IsFull(const GuildHelpData& help) {
    return Given(help) >= help.ItemCount;
}
// A request of another member ends with its time. The player's own stays, even when full or
// expired, until all that was given is taken; otherwise those things would be lost with it. While
// it stays, the player can't ask again.
bool IsOver(const GuildHelpData& help, std::uint64_t now) {
    if (!IsOwn(help)) return help.EndTime <= now;
    return (IsFull(help) || help.EndTime <= now) && NotTaken(help) == 0;
}

// To be called after the change, since the packet carries the whole request as it is now. It also
// marks the state as changed, so callers needn't.
void Tell(eGuildHelpUpdateType change, const GuildHelpData& help) {
    state::Changed();
    network::Send(ePacketId::N_HelpUpdate, N_HelpUpdate{change, help});
}

/// False when ten others have given already.
bool Give(GuildHelpData& help, std::uint32_t player) {
    // The search covers only the used places, so a new giver ends up at `used`, the first free
    // one. If that is the end of the list there is no room, and nothing has been changed yet.
    // Somebody who gave before is found earlier and can give again even when the list is full.
    const auto used = help.DonateList.begin() + help.DonateListCount;
    auto place = std::find_if(help.DonateList.begin(), used, [=](const GuildHelpDonateData& giver) {
        return giver.DonateMemberId == player;
    });
    if (place == help.DonateList.end()) return false;
    if (place == used) ++help.DonateListCount;
    place->DonateMemberId = player;
    ++place->DonateCount;
    constexpr std::uint64_t ownerComes = 5000;
    // A filled request of another member stays for 5 more seconds and is then removed by
    // GoOnWithHelp. The minimum keeps this from prolonging one that ends sooner.
    if (!IsOwn(help) && IsFull(help)) help.EndTime = std::min(help.EndTime, servertime::Now() + ownerComes);
    return true;
}

/// The line in the chat, where the client looks for the request: it must be there by then.
void Say(const GuildHelpData& help) {
    constexpr const char* request = "[Type]5[Msg]{}[Split]";
    // 12 is where the braces begin and 2 their length, so id 37 gives "[Type]5[Msg]37[Split]".
    // Both numbers depend on the text before and in the braces.
    chat::TellGuild(help.OwnerId, std::string(request).replace(12, 2, std::to_string(help.HelpId)));
}

// Appending keeps the list in order of time, on which GoOnWithHelp relies. The reference returned
// holds only until the list changes next.
GuildHelpData& Ask(std::uint32_t player, const Itemlist& item, std::uint64_t now) {
    GuildHelpData help{++kept.lastId, player, static_cast<std::uint32_t>(item.Pkey)};
    help.ItemCount = static_cast<std::uint16_t>(item.RequestCount);
    help.BeginTime = now;
    help.EndTime = now + isOpen;
    kept.open.push_back(help);
    Tell(eGuildHelpUpdateType::Add, help);
    return kept.open.back();
}

// The others

/// In turn; 0 when there is nobody else.
std::uint32_t OtherMember(const Record& guild, std::uint64_t turn) {
    const std::size_t count = guild.members.size();
    // Starts at the turn and goes round once, passing over the player. With 4 members, the player
    // at index 2 and turn 6, it starts at 6 % 4 = 2 and picks index 3. An empty guild never
    // reaches the division.
    for (std::size_t i = 0; i < count; ++i)
        if (const std::uint32_t player = guild.members[(turn + i) % count].Id; player != PlayerId())
            return player;
    return 0;
}

/// So many have come by then.
void GiveUpTo(GuildHelpData& help, std::uint64_t count, const Record& guild) {
    // The count is a total since the start, not an addition, so calling this twice within the same
    // minute gives nothing twice. Id and number given make up the turn: with id 7, 2 given and 5
    // members the search starts at index 9 % 5 = 4. However many gifts are caught up, one update
    // is sent.
    const std::uint64_t due = std::min<std::uint64_t>(count, help.ItemCount);
    bool isChanged = false;
    while (std::cmp_less(Given(help), due)) {
        const std::uint32_t giver = OtherMember(guild, help.HelpId + static_cast<std::uint64_t>(Given(help)));
        if (giver == 0 || !Give(help, giver)) break;
        isChanged = true;
    }
    if (isChanged) Tell(eGuildHelpUpdateType::Update, help);
}

/// What the player has, or at least knows.
const Itemlist* WhatToAskFor() {
    std::vector<const Itemlist*> there, known;
    for (const Itemlist& item : tables::Rows<Itemlist>()) {
        if (item.RequestCount < 1 || std::cmp_less(TheProfile().data.Level, item.LevelLimit)) continue;
        known.push_back(&item);
        if (items::Count(item.Pkey) >= item.RequestCount) there.push_back(&item);
    }
    const auto& choice = there.empty() ? known : there;
    // Items the player has enough of come first, so that the request can be filled. The pick stays
    // the same until somebody asks: with lastId 4 and 10 items it is index 28 % 10 = 8.
    return choice.empty() ? nullptr : choice[kept.lastId * 7 % choice.size()];
}

/// The newest request of the others is left to the player; they fill those before it.
void GoOnWithHelp(Record& guild, std::uint64_t now) {
    constexpr std::uint64_t betweenRequests = 20 * minute;
    std::uint64_t newest = 0;
    // Goes from the newest to the oldest, because the older ones are filled only from the moment
    // the newest one still open was made. With requests at 10:00 and 10:20, the first has 5 gifts
    // due at 10:25 and the second none. For the player's own, minutes count from its own
    // beginning.
    for (auto help = kept.open.rbegin(); help != kept.open.rend(); ++help) {
        const std::uint64_t until = std::min(now, help->EndTime);
        if (IsOwn(*help))
            GiveUpTo(*help, (until - help->BeginTime) / minute, guild);
        else if (newest != 0)
            GiveUpTo(*help, (std::max(until, newest) - newest) / minute, guild);
        if (!IsOwn(*help) && newest == 0 && !IsFull(*help) && !IsOver(*help, now)) newest = help->BeginTime;
    }
    // Comes after the loop, whose iterators it would invalidate. The client is told from within
    // the test, while the request is still whole.
    std::erase_if(kept.open, [=](const GuildHelpData& help) {
        if (!IsOver(help, now)) return false;
        Tell(eGuildHelpUpdateType::Delete, help);
        return true;
    });
    // With no open request of another member, the next comes at once; otherwise 20 minutes after
    // the newest. One call adds one at most, however long the player was away.
    if (newest != 0 && now < newest + betweenRequests) return;
    const Itemlist* item = WhatToAskFor();
    const std::uint32_t player = OtherMember(guild, kept.lastId * 3 + 1);
    if (item && player != 0) Say(Ask(player, *item, now));
}

/// What members have given stays given.
void SendWhatIsNotTaken() {
    const auto own = std::ranges::find_if(kept.open, &IsOwn);
    if (own == kept.open.end() || NotTaken(*own) == 0) return;
    const auto count = static_cast<std::uint32_t>(NotTaken(*own));
    mail::Send({.title = 1755147,
                .words = 1755148,
                .presents = {{{Protocol::eMailAttachType::Item, own->ItemPKey, count}}}});
}

// Going on right after the clearing gives a new member a request to fill at once, if there is an
// item and somebody to ask for it.
const Share share(
    [](Record& guild) {
        kept.open.clear();
        GoOnWithHelp(guild, servertime::Now());
    },
    &GoOnWithHelp, &SendWhatIsNotTaken);

// The player

const network::On all = Request(15075, "Q_GetAllHelpData", {PackedSize<A_GetAllHelpData>, 15077}, [](auto&) {
    if (Own()) network::SendList(ePacketId::N_HelpDataList, kept.open);
    network::Send(ePacketId::A_GetAllHelpData, A_GetAllHelpData{WhyNot(), kept.nextOwn});
    chat::GuildIsKnown();
});

// Gives the first reason that applies. The waiting time isn't reset by a new guild, so leaving
// doesn't shorten it.
eErrorId WhyNotAsk(const Itemlist* item) {
    if (!Own()) return WhyNot();
    if (!item || item->RequestCount < 1) return Guild_Manager_Help_CreateHelp_InvalidItemRequestCount;
    if (std::cmp_less(TheProfile().data.Level, item->LevelLimit))
        return Guild_Manager_Help_CreateHelp_PlayerLevelNotEnough;
    if (std::ranges::any_of(kept.open, &IsOwn)) return Guild_Manager_Help_CreateHelp_AlreadyHaveHelpData;
    return kept.nextOwn > servertime::Now() ? Guild_Manager_Help_CreateHelp_CooldownNotFinish : Success;
}
const network::On ask =
    Request(15079, "Q_CreateHelp", PackedSize<A_CreateHelp>, [](network::Request& request) {
        const auto* item = tables::Find<Itemlist>(request.Read<std::int32_t>());
        const eErrorId result = WhyNotAsk(item);
        if (result != Success)
            return network::Send(ePacketId::A_CreateHelp, A_CreateHelp{result, 0, kept.nextOwn});
        // A copy, because a reference into the list wouldn't outlast a change of it. RequestCd is
        // in seconds: 600 become 600,000 milliseconds.
        const GuildHelpData help = Ask(PlayerId(), *item, servertime::Now());
        kept.nextOwn = servertime::Now() + static_cast<std::uint64_t>(item->RequestCd) * 1000;
        network::Send(ePacketId::A_CreateHelp, A_CreateHelp{Success, help.HelpId, kept.nextOwn});
        Say(help);
    });

// The pointer is into the list, so it must not be kept beyond a change of its length.
GuildHelpData* Find(std::uint32_t id) {
    const auto found = std::ranges::find(kept.open, id, &GuildHelpData::HelpId);
    return found == kept.open.end() ? nullptr : &*found;
}

// Everything that can refuse comes before the item is taken. Give is the last of these because it
// already changes the request: after it, nothing may fail.
A_DonateHelp Donate(GuildHelpData* help) {
    constexpr std::uint32_t guildMoney = 10;
    constexpr std::int32_t guildExp = 1;
    if (!Own()) return {WhyNot()};
    if (!help) return {Guild_Manager_Help_AddDonate_HelpDataNotExist};
    if (IsOwn(*help)) return {Guild_Manager_Help_AddDonate_CantDonateToSelf};
    if (help->EndTime <= servertime::Now()) return {Guild_Manager_Help_AddDonate_HelpWasExpired};
    if (IsFull(*help)) return {Guild_Manager_Help_AddDonate_HelpWasFinished};
    const auto* item = tables::Find<Itemlist>(static_cast<std::int32_t>(help->ItemPKey));
    if (!item) return {Guild_Manager_Help_AddDonate_GetTDItemlistFail};
    if (items::Count(item->Pkey) < 1) return {PlayerItem_NotEnough};
    if (!Give(*help, PlayerId())) return {Guild_Manager_Help_AddDonate_DonateMemberCountReachMax};
    items::Take(item->Pkey, 1);
    money::Add(Protocol::eCurrencyType::Coin, item->HelpCoin);
    money::Add(Protocol::eCurrencyType::GuildCoin, item->GetGuildCoin);
    AddPlayerExp(static_cast<std::uint32_t>(item->ItemExp));
    Own()->data.Money += guildMoney;
    AddExp(guildExp);
    Self().Contribution += item->GetGuildCoin;
    Self().ContributionOfWeek += item->GetGuildCoin;
    deeds::Did(Protocol::eQuestCondition::GuildDonateHelp);
    return {Success, static_cast<std::uint32_t>(item->ItemExp), static_cast<std::uint32_t>(item->HelpCoin),
            guildMoney, item->GetGuildCoin};
}
const network::On donate =
    Request(15081, "Q_DonateHelp", PackedSize<A_DonateHelp>, [](network::Request& request) {
        GuildHelpData* help = Find(request.Read<std::uint32_t>());
        const A_DonateHelp answer = Donate(help);
        network::Send(ePacketId::A_DonateHelp, answer);
        if (answer.Result == Success) Tell(eGuildHelpUpdateType::Update, *help);
    });

// Takes all that is waiting at once. If the items can't be added, nothing is marked as taken and
// the player can try again.
eErrorId Take(GuildHelpData* help) {
    if (!Own()) return WhyNot();
    if (!help) return Guild_Manager_Help_TakeItem_HelpDataNotExist;
    if (!IsOwn(*help)) return Guild_Manager_Help_TakeItem_NotHelpOwner;
    if (NotTaken(*help) == 0) return Guild_Manager_Help_TakeItem_NoItemTake;
    if (!items::Add(static_cast<std::int32_t>(help->ItemPKey), NotTaken(*help))) return PlayerItem_Full;
    for (GuildHelpDonateData& giver : help->DonateList)
        giver.TakeCount = giver.DonateCount;
    return Success;
}
const network::On take =
    Request(15083, "Q_TakeHelpItem", PackedSize<A_TakeHelpItem>, [](network::Request& request) {
        GuildHelpData* help = Find(request.Read<std::uint32_t>());
        // Has to be read before Take, which brings it down to 0.
        const std::int32_t count = help ? NotTaken(*help) : 0;
        const eErrorId result = Take(help);
        if (result != Success) return network::Send(ePacketId::A_TakeHelpItem, A_TakeHelpItem{result});
        network::Send(ePacketId::A_TakeHelpItem,
                      A_TakeHelpItem{result, static_cast<std::int32_t>(help->ItemPKey),
                                     static_cast<std::uint16_t>(count)});
        Tell(eGuildHelpUpdateType::Update, *help);
    });

}  // namespace
}  // namespace guilds
