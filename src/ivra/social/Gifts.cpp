// Energy that friends give each other: one each a day, up to five given and five received. Whoever gets some
// gives some back; two friends a day begin.

#include <algorithm>
#include <map>
#include <vector>

#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/Profile.h"
#include "ivra/player/Progress.h"
#include "ivra/player/people/People.h"
#include "ivra/time/ServerTime.h"
#include "protocol/records/social/FriendshipRecords.h"

namespace {

using Protocol::eErrorId;
using namespace Protocol::Outer::Friendship;
using Five = std::array<std::uint32_t, 5>;

constexpr std::uint32_t bigTree = 900107;  // has had all gifts of the day
constexpr std::uint32_t wilma = 900109;    // is away; five gifts wait at her door
constexpr std::int32_t energy = 5;

struct Gifts {
    std::uint64_t day = 0;
    // Numbers of the givers, 0 for a free place. One friend can be here twice, with a gift from
    // yesterday and one from today.
    Five waiting{};                                  // until they are taken, also tomorrow
    Five given{};                                    // by the player today
    // Taking a gift doesn't remove its giver from here, so freed places don't allow more than five
    // gifts a day.
    std::vector<std::uint32_t> givers;               // to the player today
    std::map<std::uint32_t, std::uint64_t> returns;  // who gives back, and when
};
Gifts gifts;

const state::Kept keptGifts("gifts", gifts, [] {
    for (auto& [player, when] : gifts.returns)
        servertime::MoveAlong(when);
});

bool Has(const Five& five, std::uint32_t player) {
    return std::ranges::count(five, player) != 0;
}

/// A gift of somebody who is no friend any more is gone.
Gifts& Today() {
    // Everything here reaches the gifts through this function first, so that yesterday's limits
    // don't count today. There is no timer for the new day; the first call after it does the work.
    const std::uint64_t today = servertime::Today();
    if (gifts.day != today) {
        // What isn't named starts empty: given and givers. Gifts still waiting and those still to
        // be returned go over into the new day.
        gifts = {.day = today, .waiting = gifts.waiting, .returns = gifts.returns};
        state::Changed();
    }
    std::ranges::replace_if(
        gifts.waiting, [](std::uint32_t player) { return !people::IsFriend(player); }, 0);
    return gifts;
}

bool Receive(std::uint32_t player) {
    // The names follow the order of the members of Gifts and refer to them, so a change of that
    // order must be made here too.
    auto& [day, waiting, given, givers, returns] = Today();
    const auto free = std::ranges::find(waiting, 0u);
    // Two limits apply: places and gifts of the day. With five gifts left from yesterday nothing
    // more comes until one is taken, even though nobody has given today.
    if (free == waiting.end() || givers.size() >= waiting.size() || !people::IsFriend(player) ||
        std::ranges::count(givers, player) != 0)
        return false;
    *free = player;
    givers.push_back(player);
    state::Changed();
    return true;
}

const network::On info(13015, "Q_ActionPtGiftInfo", PackedSize<A_ActionPtGiftInfo_Result>, [](auto&) {
    const Gifts& now = Today();
    network::Send(ePacketId::A_ActionPtGiftInfo,
                  A_ActionPtGiftInfo_Result{eErrorId::Success, now.day, now.waiting,
                                            static_cast<std::int32_t>(now.givers.size()), now.given});
});

eErrorId Give(std::uint32_t player) {
    using enum eErrorId;
    Five& given = Today().given;
    const auto free = std::ranges::find(given, 0u);
    if (people::Of(player).id == 0) return Friendship_NoPlayerId;
    // greta passes as a friend elsewhere, but can't be given anything.
    if (!people::IsFriend(player) || player == people::greta) return Friendship_NotFriend;
    // This comes before the limit: with all five given, a second gift to one of the five is still
    // answered with AlreadyGift.
    if (Has(given, player)) return Friendship_AlreadyGift;
    if (free == given.end()) return Friendship_AtkGiftTimeLimit;
    // These two refuse before anything is written, so the attempt uses up none of the five.
    if (player == bigTree) return Friendship_DefGiftTimeLimit;
    if (player == wilma) return Friendship_ReceiveGiftSize;
    constexpr std::uint64_t soon = 20'000;
    *free = player;
    // They give back 20 seconds later, through LiveOn. If they have already given today, Receive
    // turns the return down.
    gifts.returns[player] = servertime::Now() + soon;
    state::Changed();
    AddPlayPoints(1);
    deeds::Did(Protocol::eQuestCondition::ActionPtGift);
    return Success;
}

eErrorId Take(std::uint32_t player) {
    Five& waiting = Today().waiting;
    const auto gift = std::ranges::find(waiting, player);
    // A 0 would be found at any free place, so it is ruled out. If a friend has two gifts waiting,
    // this takes one and the other stays.
    if (player == 0 || gift == waiting.end()) return eErrorId::Friendship_NotFriend;
    *gift = 0;
    actionpoints::Add(energy);
    return eErrorId::Success;
}

network::On Request(std::int32_t number, const char* name, eErrorId (*act)(std::uint32_t player)) {
    return {number, name, 8, [=](network::Request& request) {
                const auto player = request.Read<std::uint32_t>();
                const eErrorId result = act(player);
                network::Send(number + 1, result, player);
            }};
}
const network::On requests[] = {
    Request(13017, "Q_ActionPtGiftSend", &Give),
    Request(13019, "Q_ActionPtGiftTake", &Take),
};

void LiveOn() {
    const auto isDue = [](const auto& gift) { return gift.second <= servertime::Now(); };
    auto& returns = Today().returns;
    if (const auto due = std::ranges::find_if(returns, isDue); due != returns.end()) {
        Receive(due->first);
        // The return is struck off whether or not Receive had room for it; a return that finds no
        // room isn't tried again.
        returns.erase(due);
    }
    constexpr std::size_t beginners = 2;
    // Returned gifts count too: if two friends have given back today, nobody else begins.
    if (gifts.givers.size() >= beginners) return;
    const auto today = static_cast<std::uint32_t>(gifts.day / servertime::day);
    const auto friends = people::Friends();
    // The start moves on by one friend a day. With 4 friends on day 10 the order is 2, 3, 0, 1,
    // and whoever can't give is passed over for the next. Without friends the loop ends before the
    // division by their number.
    for (std::size_t i = 0; i < friends.size() && gifts.givers.size() < beginners; ++i)
        Receive(friends[(today + i) % friends.size()]);
}

const network::EachUpdate giftsCome(&LiveOn);

}  // namespace
