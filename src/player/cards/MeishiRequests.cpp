/*
 * Asks the server for name cards and hands the answers to whoever has entered for their purpose. A
 * question carries its purpose, and the answer's purpose picks the receiver: plain cards go
 * through a table that `MeishiReceiver` objects fill, social ones turn into events. Cards for
 * `GetMeishi` are taken here, put into the `MeishiManager` and announced, which is how `CardOf`
 * finds them on a later call.
 */
#include "player/cards/MeishiRequests.h"

#include <algorithm>
#include <functional>
#include <map>
#include <stdexcept>

#include "engine/core/Log.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "player/cards/MeishiManager.h"
#include "protocol/PacketIds.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"
#include "ui/dialog/UIPromptMessage.h"

using namespace Protocol::Outer::Meishi;
using Protocol::eErrorId;

// Questions

void ZORProtocol::Request_Q_Generic(const RequestSendMeishi& sendData) {
    Send(ePacketId::Q_Generic, sendData);
}
void ZORProtocol::Request_Q_Social(const RequestSendMeishi& sendData) {
    Send(ePacketId::Q_Social, sendData);
}

/// Ten players at a time.
template <class Purpose>
static void Ask(void (*request)(const RequestSendMeishi&), Purpose sendType,
                const std::vector<std::uint32_t>& playerIDs) {
    // Sends nothing, just as an empty list does.
    if (sendType == Purpose::None) return;
    for (auto from = playerIDs.begin(); from != playerIDs.end();) {
        // Made anew for each round, so a short last group carries no numbers of the one before: 23
        // players go out as 10, 10 and 3.
        RequestSendMeishi group{.SendServerType = static_cast<std::int32_t>(sendType)};
        const auto count = std::min(std::ssize(group.RequestPlayerIds), playerIDs.end() - from);
        std::copy_n(from, count, group.RequestPlayerIds.begin());
        from += count;
        request(group);
    }
}

void SendServerToGetGeneric(eMeishiGenericType sendType, std::vector<std::uint32_t> playerIDs) {
    Ask(&ZORProtocol::Request_Q_Generic, sendType, playerIDs);
}
void SendServerToGetSocial(eMeishiSocialType sendType, std::vector<std::uint32_t> playerIDs) {
    Ask(&ZORProtocol::Request_Q_Social, sendType, playerIDs);
}

std::optional<MeishiGeneric> CardOf(std::uint32_t playerID) {
    if (playerID == 0) return std::nullopt;
    const MeishiGeneric card = MeishiManager::Instance().GetMeishiInCache(playerID);
    // The manager gives an empty card for an unknown player, so the number shows whether it is the
    // right one. Each call that finds none sends another question, even while an answer is under
    // way.
    if (card.PlayerId == playerID) return card;
    SendServerToGetGeneric(eMeishiGenericType::GetMeishi, {playerID});
    return std::nullopt;
}

// Who takes the answers

namespace {

using Type = eMeishiGenericType;
using Receive = std::function<void(Type, const MeishiReceiver::Cards&)>;

// Receivers in other files enter themselves while the program's static objects are set up, in no
// fixed order. Creating the table at first use makes it ready for whichever comes first.
std::map<Type, Receive>& Receivers() {
    static auto& receivers = *new std::map<Type, Receive>;
    return receivers;
}

// Takes in both ends and steps through the numbers between them, so a range from 5 to 7 enters 5,
// 6 and 7. Purposes added within a range of the enum join it without further notice.
void Enter(Type first, Type last, const Receive& receive) {
    for (auto type = first; type <= last; type = Type{static_cast<std::int32_t>(type) + 1})
        if (!Receivers().emplace(type, receive).second)
            throw std::logic_error("cards for " + TextOf(type) + " have two receivers");
}

// Cards for a purpose without a receiver are logged and dropped.
void GetGenericFromServer(Type type, const MeishiReceiver::Cards& cards) {
    const auto found = Receivers().find(type);
    if (found == Receivers().end()) return Log::Error("例外的類型：{}", TextOf(type));
    found->second(type, cards);
}

void GetSocialFromServer(eMeishiSocialType type, const std::vector<MeishiSocial>& cards) {
    using enum eMeishiSocialType;
    // The events below need a first card. Its absence is logged for `OrderHelp` and passed over in
    // silence for the rest.
    if (cards.empty()) {
        if (type == OrderHelp) Log::Error("No help order player data");
        return;
    }
    if (type == SearchPlayer) ZOREvent::Raise(OnSearchMeishi{cards[0]});
    if (type == OrderHelp) ZOREvent::Raise(OnGetHelpPlayerMeishiSuccess{cards[0]});
    if (type == EnterOtherViliage) ZOREvent::Raise(OnEnterOtherViliage{cards[0]});
}

void Response_A_Generic(const A_Generic_Result& answer, const MeishiReceiver::Cards& cards) {
    if (SysPluginNet::CheckSuccess(answer.Result)) GetGenericFromServer(Type{answer.SendServerType}, cards);
}

void Response_A_Social(const A_Social_Result& answer, const std::vector<MeishiSocial>& cards) {
    constexpr std::int32_t nobody = 1810074;
    if (answer.Result == eErrorId::Meishi_NotFound) UIPromptMessage::CenterMsg(nobody);
    if (SysPluginNet::CheckSuccess(answer.Result))
        GetSocialFromServer(eMeishiSocialType{answer.SendServerType}, cards);
}

const RegProtocol handlers[] = {{ePacketId::A_Generic, &Response_A_Generic},
                                {ePacketId::A_Social, &Response_A_Social}};

void KeepCards(const MeishiReceiver::Cards& cards) {
    for (const MeishiGeneric& card : cards) {
        // Answers may hold empty cards, which would otherwise be stored under player 0.
        if (card.PlayerId == 0) continue;
        // Stored before the event, so a listener that calls `CardOf` gets the card instead of
        // asking again.
        MeishiManager::Instance().SetMeishiCache(card);
        ZOREvent::Raise(OnGetMeishi{card});
    }
}
// Takes `GetMeishi` for this file; a second receiver for it would throw.
const MeishiReceiver keeper(Type::GetMeishi, &KeepCards);

}  // namespace

MeishiReceiver::MeishiReceiver(Type type, void (*take)(const Cards& cards)) {
    Enter(type, type, [take](Type, const Cards& cards) { take(cards); });
}
MeishiReceiver::MeishiReceiver(Type first, Type last, void (*take)(Type type, const Cards& cards)) {
    Enter(first, last, take);
}
MeishiReceiver::MeishiReceiver(Type first, Type last, void (*take)(Type type, const Card& card)) {
    Enter(first, last, [take](Type type, const Cards& cards) {
        // An answer without cards doesn't reach `take`, which therefore can rely on having one.
        if (!cards.empty()) take(type, cards[0]);
    });
}
