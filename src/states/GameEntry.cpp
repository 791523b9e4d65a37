/*
 * Leads a client that has logged in through a chain of questions into the game: `Q_EnterGame`,
 * then the enquiry about the player, then `Q_ReadyGame`, whose answer raises `OnReadyGame`. A
 * player without a village or a role takes a detour and comes back through `A_EnterGame`. These
 * questions start the timer of `SysPluginNet::ExpectAnswer`, and the answers stop it or let the
 * next question start it anew. The server's notice that it ends the session is handled here too.
 */
#include "states/GameEntry.h"

#include "account/sdk/BraskData.h"
#include "account/sdk/ViewUtil.h"
#include "activities/achievements/AchievementRequests.h"
#include "avatar/UIAvatarSet.h"
#include "common/AutoBuildVersion.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/system/Device.h"
#include "engine/system/NumberIn.h"
#include "engine/system/Settings.h"
#include "engine/ui/controls/Button.h"
#include "events/SessionEvents.h"
#include "events/ZOREvent.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/PlayerRequests.h"
#include "player/PlayerUnit.h"
#include "protocol/PacketIds.h"
#include "protocol/records/SessionRecords.h"
#include "session/RefusalText.h"
#include "session/StateManager.h"
#include "session/SysPlugin.h"
#include "session/SysPluginNet.h"
#include "session/UISessionOver.h"
#include "session/ZORProtocol.h"
#include "shop/store/DepositactiveData.h"
#include "social/friends/FriendRequests.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/window/ClosesOnReconnect.h"

using namespace Protocol;
using namespace Protocol::Outer;

// Gives 0 when the setting holds no number.
std::uint64_t ZORProtocol::StoredId(std::string_view setting) {
    return NumberIn<std::uint64_t>(Settings::GetText(setting)).value_or(0);
}

// Requests

void ZORProtocol::Q_EnterGame() {
    // Comes before the question, so that `PlayerData` is set to this player when the answers
    // arrive.
    PlayerData::EnterGame(StoredId("juxID"));
    Log::Info("Q_EnterGame");
    Send(Login::ePacketId::Q_EnterGame);
    SysPluginNet::ExpectAnswer(true);
}

// The answer goes to `A_EnterGame` again, which on success carries on with the enquiry.
void ZORProtocol::Q_CreateVillage() {
    Log::Info("Q_CreateVillage");
    Send(Login::ePacketId::Q_CreateVillage);
    SysPluginNet::ExpectAnswer(true);
}

void ZORProtocol::EnterGame_Enquire() {
    using enum Information::ePacketId;
    struct Question {
        Information::ePacketId type;
        std::int32_t param = 0;
    };
    // `Q_Item` is asked twice, and the parameter tells which store is meant; the other questions
    // send 0.
    constexpr std::int32_t backpack = 1, warehouse = 0;
    // In this order: some answers build on others.
    constexpr Question questions[] = {
        {Q_PlayerData},     {Q_Locate},          {Q_Currency},
        {Q_Looks},          {Q_Resume},          {Q_Village},
        {Q_MailHead},       {Q_Guild},           {Q_Unlock},
        {Q_Quest},          {Q_QuestProgress},   {Q_DailyReward},
        {Q_Item, backpack}, {Q_Item, warehouse}, {Q_Order},
        {Q_Partner},        {Q_Wardrobe},        {Q_Ad},
        {Q_Rent},           {Q_Guest},           {Q_Tool},
    };
    Log::Info("EnterGame_Enquire");
    Information::Q_Enquire enquire;
    std::size_t place = 0;
    // Fills `Data` from place 0 on in the order of the table, so a further question needs room
    // there.
    for (const Question& question : questions)
        enquire.Data[place++] = {static_cast<std::uint16_t>(question.type), question.param};
    Send(Q_Enquire, enquire);
    // One timer covers the whole enquiry, as `A_Enquire` comes once for all of it.
    SysPluginNet::ExpectAnswer(true);
}

void ZORProtocol::Q_ReadyGame() {
    Log::Info("Q_ReadyGame");
    const std::string mac = SysPluginNet::GetMacAddress();
    Log::Info("{}", mac);
    Send(Login::ePacketId::Q_ReadyGame,
         Login::Q_ReadyGame{StoredId("juxID"), StoredId("current_gameid"), mac,
                            fmt::format("{}.{}", Device::AppVersion(), AutoBuildVersion::_VersionBuildNum)});
    SysPluginNet::ExpectAnswer(true);
}

// Tells whether a message may go out. Types from 10800 to 10850, both included, need a map: 10799
// passes regardless, while 10850 is refused and logged as long as `MapId` is 0.
bool ZORProtocol::SendCheck(std::int32_t type) {
    constexpr std::int32_t first = 10800, last = 10850;
    if (type < first || type > last || PlayerData::Of<PlayerUnit>().MapId != 0) return true;
    Log::Error("呼叫 Api 正常失敗！大地圖資料尚未準備好... {}", type);
    return false;
}

// Answers

namespace {

// Answers to entering, to creating a role and to creating a village all come here, since they
// share their results. The first two cases return with a new question under way; the others end at
// the play button.
void A_EnterGame(const Login::A_EnterGame& answer) {
    using namespace ZORProtocol;
    const eErrorId result = answer.Result;
    Log::Info("A_EnterGame");
    // Stopped before the switch, because the questions asked there start it again.
    SysPluginNet::ExpectAnswer(false);
    switch (result) {
        case eErrorId::Success:
            EnterGame_Enquire();
            Q_SetLanguage();
            Achievement_Q_GetAchievement();
            return;
        case eErrorId::EnterGame_CreateVillage:
            Q_CreateVillage();
            return;
        case eErrorId::EnterGame_CreateRole:
            StateManager::ChangeState<StateAvatar>(true);
            break;
        case eErrorId::EnterGame_SensitiveRoleName:
            // With the window open the connection stays, and the player can try another name.
            if (UIManager::GetUI<UIAvatarSet>()) {
                UIPromptMessage::Refuse(RefusalText::Of(result));
                break;
            }
            [[fallthrough]];  // there is nowhere to change the name
        default:
            SysPluginNet::CheckSuccess(result);
            // Closing stops the login routine and its timer first; then the player is asked
            // whether to connect again.
            SysPluginNet::Sys_CloseConnect();
            SysPluginNet::OnRespDisconnect(static_cast<std::int32_t>(result));
    }
    // After a refusal the player must be able to press it again.
    if (auto* window = UIManager::GetUI<UIAvatarSet>()) window->playButton->SetUsable(true);
}

/// All questions about the player are answered: on to where they are. After a reconnect the place is still
/// there and only begins anew.
void A_Enquire() {
    Log::Info("EnterGame_Enquire");
    // Replaces the timer of the enquiry, which this handler doesn't stop itself.
    ZORProtocol::Q_ReadyGame();
    ZORProtocol::Q_QueryActionPt();

    const auto& player = PlayerData::Of<PlayerProfile>();
    const bool inDungeon = player.locate.Type == eLocateType::Dungeon;
    const bool inVillage = player.locate.Type == eLocateType::Village;
    // Must be read before the id is set below, or a first entry into a dungeon would look like a
    // return to one.
    const bool staysInDungeon = inDungeon && CacheLoginData::has_dungeon_id();
    const bool staysInVillage =
        inVillage && (CacheLoginData::has_village_id() || StateManager::IsState<StateBigMap>());
    // The village's state tells by the id's being there that it builds a dungeon: 0, not none.
    if (inDungeon) CacheLoginData::set_dungeon_id(0);
    if (staysInDungeon || staysInVillage) {
        ClosesOnReconnect::CloseAll();
        // The state is kept and begins anew instead of being changed for another.
        if (StateBase* state = StateManager::state()) state->Reset();
        return;
    }
    // A new entry takes the village from the server's answer. In a dungeon the cached village id
    // is left alone, and the dungeon id of 0 goes along instead.
    if (!inDungeon) CacheLoginData::set_village_id(static_cast<std::int32_t>(player.village.VillageId));
    StateManager::ChangeState<StateBasicControl>();
}

void A_ReadyGame() {
    Log::Info("A_ReadyGame");
    SysPluginNet::ExpectAnswer(false);
    UISessionOver::Reconnected();  // an answer may come late, but it came
    DepositactiveData::SetLoginDepositactiveFlag(true);
    DepositactiveData::GetDepositactiveDataToServer(eInGameShopType::None, 0);
    ZORProtocol::Request_Q_Subscribe();
    // Comes last, when the entry is complete: listeners such as `UIRank` send their own questions
    // on it.
    ZOREvent::Raise(OnReadyGame{});
}

// The server ends the session

void LoginAgain() {
    // Both marks are set before the change, so that the loading state finds them.
    BraskData::Instance().UpdateSessionExpiredStatus(true);
    BraskData::Instance().UpdateSessionKickExpiredStatus(true);
    StateManager::ChangeState<StateLoadGameData>();
}
void BeginAgain() {
    StateManager::ChangeState<StateLoadGameData>();
}

void N_KickPlayer(eKickPlayerType reason) {
    // Closing first also stops the timer, so the end isn't reported as a lost connection on top.
    SysPluginNet::Sys_CloseConnect();
    Log::Info("N_KickPlayer");
    // Text and action for a reason not named below: the game quits once the player has confirmed.
    std::int32_t text = 1900179;
    Callback<void()> confirmed = &SysPlugin::Quit;
    if (reason == eKickPlayerType::RepeatedLogin) {
        text = 1900180;
        confirmed = &LoginAgain;
    } else if (reason == eKickPlayerType::ServerMaintain) {
        text = 1900181;
        confirmed = &BeginAgain;
    }
    // If the question isn't taken up, the player still gets the text as a toast, and `confirmed`
    // isn't run from here.
    if (!UISessionOver::Ask(SessionEnd::Kicked, StringReader::GetString(text), confirmed))
        ViewUtil::ShowToast(StringReader::GetString(text));
}

// Three packets share `A_EnterGame`, so a change to its cases affects the creation of roles and
// villages as well.
const RegProtocol handlers[] = {
    {Login::ePacketId::A_EnterGame, &A_EnterGame},     {Login::ePacketId::A_CreateRole, &A_EnterGame},
    {Login::ePacketId::A_CreateVillage, &A_EnterGame}, {Information::ePacketId::A_Enquire, &A_Enquire},
    {Login::ePacketId::A_ReadyGame, &A_ReadyGame},     {Maintain::ePacketId::N_KickPlayer, &N_KickPlayer},
};

}  // namespace
