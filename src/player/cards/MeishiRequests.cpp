#include "player/cards/MeishiRequests.h"

#include <algorithm>
#include <array>

#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "player/cards/MeishiManager.h"
#include "protocol/PacketIds.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"
#include "ui/dialog/UIPromptMessage.h"

using namespace Protocol::Outer;
using Protocol::PktVariableHeader;

/// Ten players at a time.
template <class Purpose>
static void Ask(Meishi::ePacketId message, Purpose sendType, const std::vector<std::uint32_t>& playerIDs) {
    if (sendType == Purpose::None) return;
    std::array<std::uint32_t, 10> group{};  // of one message; 0 for nobody
    for (std::size_t from = 0; from < playerIDs.size(); from += group.size()) {
        group = {};
        std::copy_n(playerIDs.begin() + static_cast<std::ptrdiff_t>(from),
                    std::min(group.size(), playerIDs.size() - from), group.begin());
        ZORProtocol::Send(message, sendType, group);
    }
}

void SendServerToGetGeneric(eMeishiGenericType sendType, std::vector<std::uint32_t> playerIDs) {
    Ask(Meishi::ePacketId::Q_Generic, sendType, playerIDs);
}
void SendServerToGetSocial(eMeishiSocialType sendType, std::vector<std::uint32_t> playerIDs) {
    Ask(Meishi::ePacketId::Q_Social, sendType, playerIDs);
}

static void A_Generic(Protocol::eErrorId result, eMeishiGenericType type, const PktVariableHeader&,
                      const std::vector<Meishi::MeishiGeneric>& cards) {
    if (!SysPluginNet::CheckSuccess(result) || type != eMeishiGenericType::GetMeishi) return;
    for (const Meishi::MeishiGeneric& card : cards) {
        MeishiManager::Instance().SetMeishiCache(card);
        ZOREvent::Raise(OnGetMeishi{card});
    }
}

static void A_Social(Protocol::eErrorId result, eMeishiSocialType type, const PktVariableHeader&,
                     const std::vector<Meishi::MeishiSocial>& cards) {
    constexpr std::int32_t nobody = 1810074;
    if (result == Protocol::eErrorId::Meishi_NotFound) UIPromptMessage::CenterMsg(nobody);
    if (!SysPluginNet::CheckSuccess(result) || cards.empty()) return;
    if (type == eMeishiSocialType::SearchPlayer) ZOREvent::Raise(OnSearchMeishi{cards[0]});
    if (type == eMeishiSocialType::OrderHelp) ZOREvent::Raise(OnGetHelpPlayerMeishiSuccess{cards[0]});
    if (type == eMeishiSocialType::EnterOtherViliage) ZOREvent::Raise(OnEnterOtherViliage{cards[0]});
}

static const RegProtocol handlers[] = {{Meishi::ePacketId::A_Generic, &A_Generic},
                                       {Meishi::ePacketId::A_Social, &A_Social}};
