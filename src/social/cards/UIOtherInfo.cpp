/*
 * Shows another player's profile from two sources: the card that comes with RequestOtherInfo is
 * shown at once, while the three totals are asked for and filled in when OnGetTargetRankInfo
 * arrives. _playerId ties the two together, so Open sets it before AskForTotals.
 */
#include "social/cards/UIOtherInfo.h"

#include "data/StringReader.h"
#include "engine/system/Device.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "events/SocialEvents.h"
#include "player/cards/ProfilePicture.h"
#include "session/SysPluginNet.h"
#include "social/ranking/RankRequests.h"
#include "ui/UIManager.h"
#include "ui/look/IconManager.h"

COMPONENT(UIOtherInfo);

using Protocol::Outer::Meishi::MeishiGeneric;

// The plus turns the lambda into a plain function pointer.
static const RegEvent listeners[] = {
    +[](const RequestOtherInfo& request) { UIManager::OpenUI<UIOtherInfo>(request.Meishi); }};

void UIOtherInfo::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, PlayerName, PlayerLevel, GuildName, LikePushTotal, DecorativeTotal, ManageTotal,
                PlayerProfile, GuildCopyBtnObj);
    BIND_HANDLERS(bind, BtnClick_Close, BtnClick_CopyGuildName);
}

void UIOtherInfo::RegisterEvent() {
    Listen(&UIOtherInfo::HandleGetRankInfo);
    Listen<OnReadyGame>(&UIOtherInfo::AskForTotals);  // the old connection may have taken the answer along
}

void UIOtherInfo::Open(const MeishiGeneric& card) {
    _playerId = card.PlayerId;
    updateOtherInfo(card);
    // Blank until the answer comes, or the totals of the player shown before would stand under the
    // new name.
    for (Text* total : {LikePushTotal.Get(), DecorativeTotal.Get(), ManageTotal.Get()})
        total->SetText("");
    AskForTotals();
}

void UIOtherInfo::AskForTotals() {
    ZORProtocol::Request_Q_QueryRankInfo(_playerId);
}

void UIOtherInfo::updateOtherInfo(const MeishiGeneric& card) {
    constexpr std::int32_t noGuild = 1810961;
    const std::string guild = card.GuildName;
    PlayerName->SetText(card.RoleName);
    PlayerLevel->SetText(std::to_string(card.PlayerLevel));
    GuildName->SetText(guild.empty() ? StringReader::GetString(noGuild) : guild);
    // GuildName holds the text for no guild when there is none, and BtnClick_CopyGuildName copies
    // whatever it holds; hiding the button keeps that text off the clipboard.
    GuildCopyBtnObj->SetActive(!guild.empty());
    IconManager::GetRawImageIcon(PlayerProfile, AddressOfProfile(card.PKeyProfile));
}

void UIOtherInfo::HandleGetRankInfo(const OnGetTargetRankInfo& info) {
    // An answer about a player shown earlier is dropped by its TargetId.
    const auto& totals = info.RankInfoResult;
    // A refusal may name nobody.
    if (!SysPluginNet::CheckSuccess(totals.Result) || totals.TargetId != _playerId) return;
    LikePushTotal->SetText(std::to_string(totals.LikePushNum));
    DecorativeTotal->SetText(std::to_string(totals.DecorativePoint));
    ManageTotal->SetText(std::to_string(totals.PlayPoint));
}

void UIOtherInfo::BtnClick_CopyGuildName() {
    if (!GuildName->GetText().empty()) Device::SetClipboard(GuildName->GetText());
}
