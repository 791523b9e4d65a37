/*
 * Gives the messages between client and server their fixed numbers, each built from a section's
 * first number and the message's place in an enum. The constants in Section come first; each enum
 * below sets its START to one of them and lets the compiler count on by one, so the order of the
 * members is part of the protocol. The static_assert after each enum pins its last number, which
 * stops the build when a member is inserted or dropped before it. All enums share one name, so the
 * enclosing namespace tells them apart.
 */
#pragma once

#include <cstdint>

// The numbers of all messages. They are shared with the game servers and the game library: none may change.

namespace Protocol {

/// First number of each section.
namespace Section {
// This section is 1000 wide. DebugCommand uses 4000 to 4199, which would fill one of the 200-wide
// sections further down to its last number.
inline constexpr std::uint16_t cDebug = 4000;
inline constexpr std::uint16_t cSystem = 5000;
// Equal to cSystem, so an enum that counted from cSystem would repeat the numbers of Refresh: 5001
// is already N_RefreshPlayerLevel.
inline constexpr std::uint16_t cRefresh = 5000;
inline constexpr std::uint16_t cInformation = 6000;
// From here on, sections start at multiples of 200. That leaves 199 messages after START: here
// 7001 to 7199, since 7200 is already the START of the next section. Nothing checks for an
// overrun, so count before adding to a long section.
inline constexpr std::uint16_t cCommon = 7000;
inline constexpr std::uint16_t cStartup = 7200;
inline constexpr std::uint16_t cMaintain = 7400;
inline constexpr std::uint16_t cUser = 7600;
inline constexpr std::uint16_t cLogin = 7800;
inline constexpr std::uint16_t cCharacter = 8000;
inline constexpr std::uint16_t cItem = 8200;
inline constexpr std::uint16_t cAction = 8400;
inline constexpr std::uint16_t cVillage = 8600;
inline constexpr std::uint16_t cVillageBuilding = 8800;
inline constexpr std::uint16_t cVillagePlanting = 9000;
inline constexpr std::uint16_t cPartner = 9200;
inline constexpr std::uint16_t cProduceBuilding = 9400;
inline constexpr std::uint16_t cMeishi = 9600;
inline constexpr std::uint16_t cEra = 9800;
inline constexpr std::uint16_t cShop = 10000;
inline constexpr std::uint16_t cOrder = 10200;
inline constexpr std::uint16_t cModify = 10400;
inline constexpr std::uint16_t cSocial = 10600;
inline constexpr std::uint16_t cBigMap = 10800;
inline constexpr std::uint16_t cUnlock = 11000;
inline constexpr std::uint16_t cLocate = 11200;
inline constexpr std::uint16_t cAnimalProduce = 11400;
inline constexpr std::uint16_t cDungeon = 11600;
inline constexpr std::uint16_t cAOI = 11800;
inline constexpr std::uint16_t cRide = 12000;
inline constexpr std::uint16_t cTransform = 12200;
inline constexpr std::uint16_t cWardrobe = 12400;
inline constexpr std::uint16_t cVillageCollect = 12600;
inline constexpr std::uint16_t cTreasure = 12800;
inline constexpr std::uint16_t cFriendship = 13000;
inline constexpr std::uint16_t cProfession = 13200;
inline constexpr std::uint16_t cMail = 13400;
inline constexpr std::uint16_t cFishing = 13600;
inline constexpr std::uint16_t cQuest = 13800;
inline constexpr std::uint16_t cHint = 14000;
inline constexpr std::uint16_t cRank = 14200;
inline constexpr std::uint16_t cForge = 14400;
inline constexpr std::uint16_t cFixedEvent = 14600;
inline constexpr std::uint16_t cDailyReward = 14800;
inline constexpr std::uint16_t cGuild = 15000;
inline constexpr std::uint16_t cGM = 15200;
inline constexpr std::uint16_t cVillageSkin = 15400;
inline constexpr std::uint16_t cNewbieTeach = 15600;
inline constexpr std::uint16_t cExchange = 15800;
inline constexpr std::uint16_t cChat = 16000;
inline constexpr std::uint16_t cInGameShop = 16200;
inline constexpr std::uint16_t cVipInfo = 16400;
// No section starts at 16800, so this one has 399 numbers after START before cCheckIn at 17000.
inline constexpr std::uint16_t cBuffInfo = 16600;
inline constexpr std::uint16_t cCheckIn = 17000;
inline constexpr std::uint16_t cAchievement = 17200;
inline constexpr std::uint16_t cActivity = 17400;
inline constexpr std::uint16_t cGalleonOrder = 17600;
// The highest start. Only the type bounds it from above, at 65535.
inline constexpr std::uint16_t cThemeBuilding = 18000;
}  // namespace Section

/// `Q_` is a request of the client, `A_` the answer, `N_` a notice that the server sends unasked.
namespace Outer {

namespace DebugCommand {
// An answer usually follows its request, as with 4001 and 4002 for Q_GetPlayerExp and
// A_GetPlayerExp. Do not compute an answer as request plus one, though: lone notices, list answers
// and requests without an answer break the pattern here and in other sections.
enum class ePacketId : std::int32_t {
    // Takes the section's own number and carries none of the three prefixes, so the first message
    // is 4001 and not 4000. The 16-bit constant widens to the enum's 32-bit type without loss.
    START = Section::cDebug,
    Q_GetPlayerExp,
    A_GetPlayerExp,
    Q_SetPlayerExp,
    A_SetPlayerExp,
    Q_AddPlayerExp,
    A_AddPlayerExp,
    Q_GetPlayerLevel,
    A_GetPlayerLevel,
    Q_SetPlayerLevel,
    A_SetPlayerLevel,
    Q_AddPlayerLevel,
    A_AddPlayerLevel,
    Q_GetCurrency,
    A_GetCurrency,
    Q_SetCurrency,
    A_SetCurrency,
    Q_AddCurrency,
    A_AddCurrency,
    Q_DelCurrency,
    A_DelCurrency,
    Q_ClearCurrency,
    A_ClearCurrency,
    Q_GetMaxGrid,
    A_GetMaxGrid,
    Q_SetMaxGrid,
    A_SetMaxGrid,
    Q_AddMaxGrid,
    A_AddMaxGrid,
    Q_GetItem,
    A_GetItem,
    Q_AddItem,
    A_AddItem,
    Q_DelItem,
    A_DelItem,
    Q_ClearItem,
    A_ClearItem,
    Q_StartQuest,
    A_StartQuest,
    Q_AbortQuest,
    A_AbortQuest,
    Q_SetQuest,
    A_SetQuest,
    Q_SetQuestProgress,
    A_SetQuestProgress,
    Q_Modify,
    A_Modify,
    Q_ResetDungeonEnterTimes,
    A_ResetDungeonEnterTimes,
    Q_EnterDungeonEnterTimes,
    A_EnterDungeonEnterTimes,
    Q_RestoreDungeonEnterTimes,
    A_RestoreDungeonEnterTimes,
    Q_ReleasePlayerVillage,
    A_ReleasePlayerVillage,
    Q_Transform,
    A_Transform,
    Q_DomainBlockUnlock,
    A_DomainBlockUnlock,
    Q_AddDomainBlock,
    A_AddDomainBlock,
    Q_GetUnlock,
    A_GetUnlock,
    Q_SetUnlock,
    A_SetUnlock,
    Q_AddClothes,
    A_AddClothes,
    Q_DecClothes,
    A_DecClothes,
    Q_ClearFriendshipPtPerDay,
    A_ClearFriendshipPtPerDay,
    Q_AddFriendshipPt,
    A_AddFriendshipPt,
    Q_AddActionPt,
    A_AddActionPt,
    Q_AddHelpActionNum,
    A_AddHelpActionNum,
    // Here the answer comes first: 4077 is the answer and 4078 the request. Sorting them into the
    // usual order would exchange the two numbers.
    A_AddLikePushNum,
    Q_AddLikePushNum,
    Q_GetPlayerToolLevel,
    A_GetPlayerToolLevel,
    Q_SetPlayerToolLevel,
    A_SetPlayerToolLevel,
    Q_AddPlayerToolLevel,
    A_AddPlayerToolLevel,
    Q_DelPlayerToolLevel,
    A_DelPlayerToolLevel,
    Q_CloseDungeonRoom,
    A_CloseDungeonRoom,
    Q_OpenDungeonRoom,
    A_OpenDungeonRoom,
    // A notice joins its pair, so this subject takes three numbers, 4089 to 4091, and the next
    // request is even, 4092.
    N_OpenDungeonRoom,
    Q_VillageCollectRefresh,
    A_VillageCollectRefresh,
    N_VillageCollectRefresh,
    Q_AddProfessionExp,
    A_AddProfessionExp,
    Q_SendPlayerMail,
    A_SendPlayerMail,
    Q_SendPublicMail,
    A_SendPublicMail,
    Q_SendGMail,
    A_SendGMail,
    Q_GetReward,
    A_GetReward,
    Q_AddBuildingAvatar,
    A_AddBuildingAvatar,
    Q_QueryAreaIdle,
    A_QueryAreaIdle,
    Q_SendCaravanTradeNeed,
    A_SendCaravanTradeNeed,
    Q_SendCaravanStayNeed,
    A_SendCaravanStayNeed,
    Q_UseInfoNeed,
    A_UseInfoNeed,
    Q_AddTransNum,
    A_AddTransNum,
    Q_AddInfoNum,
    A_AddInfoNum,
    // Has no A_ partner, so it takes 4119 alone and Q_AddPartner follows directly at 4120.
    Q_BigMapCreateVillage,
    Q_AddPartner,
    A_AddPartner,
    Q_AddPartnerLevel,
    A_AddPartnerLevel,
    Q_AddPartnerExp,
    A_AddPartnerExp,
    Q_AddPartnerWardrobe,
    A_AddPartnerWardrobe,
    Q_ResetFixedEvent,
    A_ResetFixedEvent,
    Q_AddGuildBonusExp,
    A_AddGuildBonusExp,
    Q_GenerateGuildBonus,
    A_GenerateGuildBonus,
    Q_AddGuildMileExp,
    A_AddGuildMileExp,
    Q_GenerateGuildMile,
    A_GenerateGuildMile,
    Q_KickPlayer,
    A_KickPlayer,
    Q_DelActionPt,
    A_DelActionPt,
    Q_GuildEnableResetQuest,
    A_GuildEnableResetQuest,
    // A lone notice at 4144. Requests are even before it, from 4120 on, and odd after it, from
    // 4145 on.
    N_NewbieTeachSkip,
    Q_GuildAddMoney,
    A_GuildAddMoney,
    Q_GuildSetLevel,
    A_GuildSetLevel,
    Q_ResetExchangeFlags,
    A_ResetExchangeFlags,
    Q_TurnOnFeatureFlag,
    A_TurnOnFeatureFlag,
    Q_SetPersonalCheckInBeginTime,
    A_SetPersonalCheckInBeginTime,
    Q_ResetPersonal,
    A_ResetPersonal,
    Q_SetDailyCheckInNextTime,
    A_SetDailyCheckInNextTime,
    Q_ResetDaily,
    A_ResetDaily,
    Q_FishingPointReset,
    A_FishingPointReset,
    Q_AddPlayPoint,
    A_AddPlayPoint,
    Q_DelPlayPoint,
    A_DelPlayPoint,
    Q_SetPlayPoint,
    A_SetPlayPoint,
    Q_Buy,
    A_Buy,
    Q_SetPlayerVip,
    A_SetPlayerVip,
    Q_AddPlayerVipPoint,
    A_AddPlayerVipPoint,
    Q_GetPlayerVip,
    A_GetPlayerVip,
    Q_ActivityEnableSwitch,
    A_ActivityEnableSwitch,
    Q_ActivityHotfix,
    A_ActivityHotfix,
    Q_ActivitySetFakeStageLength,
    A_ActivitySetFakeStageLength,
    Q_ActivitySetUpdateInterval,
    A_ActivitySetUpdateInterval,
    Q_AddActivityScore,
    A_AddActivityScore,
    Q_SetActivityScore,
    A_SetActivityScore,
    Q_ClearActivityCondition,
    A_ClearActivityCondition,
    Q_SendMailQueueInterval,
    A_SendMailQueueInterval,
    Q_BuffValue,
    A_BuffValue,
    Q_StartRent,
    A_StartRent,
    Q_StopRent,
    A_StopRent,
    Q_SetAchievement,
};
// Checks the count: 199 members follow START, so one more above would make this 4200 and one fewer
// 4198, and either stops the build. It does not notice two members that change places, because the
// last number stays the same.
static_assert(static_cast<int>(ePacketId::Q_SetAchievement) == 4199);
}  // namespace DebugCommand

namespace Refresh {
// Holds notices only, 5001 to 5030, so nothing in this section is sent by the client.
enum class ePacketId : std::int32_t {
    START = Section::cRefresh,
    N_RefreshPlayerLevel,
    N_RefreshPlayerExp,
    N_RefreshCurrency,
    N_RefreshItem,
    N_RefreshUnlockFlag,
    N_RefreshQuestFlag,
    N_RefreshQuestProgress,
    N_RefreshDungeonTimes,
    N_RefreshItemMaxGrid,
    N_RefreshProfession,
    N_RefreshPlayerTool,
    N_RefreshDailyReward,
    N_RefreshPartner,
    N_RefreshPartnerCare,
    N_RefreshPartnerWardrobe,
    N_RefreshRoleName,
    N_RefreshGender,
    N_RefreshFaceData,
    N_RefreshStyleData,
    N_RefreshColorData,
    N_RefreshRide,
    // DebugCommand has a request and an answer with the same stem at 4151 and 4152. This notice is
    // a message of its own, 5022.
    N_TurnOnFeatureFlag,
    N_RefreshPlayPoint,
    N_RefreshPlayerVip,
    N_RefreshPlayerVipPoint,
    N_RefreshFishingRod,
    N_RefreshAd,
    N_RefreshRent,
    N_RefreshGuestTimes,
    N_RefreshWardrobe,
};
// Appending a notice does not trip this line, because N_RefreshWardrobe keeps 5030. The assert
// covers a new last member only once it names that one.
static_assert(static_cast<int>(ePacketId::N_RefreshWardrobe) == 5030);
}  // namespace Refresh

namespace Information {
// Mixes two shapes: plain pairs, as up to A_Village, and groups of three, where a request has both
// a list answer and a single one. Order, Guild and DailyReward are pairs in the midst of such
// groups.
enum class ePacketId : std::int32_t {
    START = Section::cInformation,
    Q_Enquire,
    A_Enquire,
    Q_PlayerData,
    A_PlayerData,
    Q_Locate,
    A_Locate,
    Q_Currency,
    A_Currency,
    Q_Looks,
    A_Looks,
    Q_Resume,
    A_Resume,
    Q_Village,
    A_Village,
    Q_Unlock,
    // In a group of three the list answer comes first: Q_Unlock is 6015, A_UnlockList 6016 and
    // A_Unlock 6017. Whoever waits for the reply has to know both numbers.
    A_UnlockList,
    A_Unlock,
    Q_Quest,
    A_QuestList,
    A_Quest,
    Q_QuestProgress,
    A_QuestProgressList,
    A_QuestProgress,
    Q_Tool,
    A_ToolList,
    A_Tool,
    Q_Item,
    A_ItemList,
    A_Item,
    Q_Order,
    A_Order,
    Q_Wardrobe,
    A_WardrobeList,
    A_Wardrobe,
    Q_MailHead,
    A_MailHeadList,
    A_MailHead,
    Q_Guild,
    A_Guild,
    // Not the message of the same name in the DailyReward section. This one is 6040, the other
    // 14801, and only the namespace shows which is meant.
    Q_DailyReward,
    A_DailyReward,
    Q_Partner,
    A_PartnerList,
    A_Partner,
    Q_PartnerCare,
    A_PartnerCareList,
    A_PartnerCare,
    Q_PartnerWardrobe,
    A_PartnerWardrobeList,
    A_PartnerWardrobe,
    Q_Ad,
    A_AdList,
    A_Ad,
    Q_Rent,
    A_RentList,
    A_Rent,
    Q_Guest,
    A_GuestList,
    A_Guest,
};
static_assert(static_cast<int>(ePacketId::A_Guest) == 6059);
}  // namespace Information

namespace Common {
enum class ePacketId : std::int32_t {
    START = Section::cCommon,
    Q_Ping,
    A_Ping,
    Q_PacketQueueBlock,
    A_PacketQueueBlock,
    Q_TimeSync,
    A_TimeSync,
    // The one request in this enum without an A_ partner, so there is no answer number to wait
    // for. It takes 7007 alone, which puts Q_AdReward at 7008.
    Q_Heartbeat,
    Q_AdReward,
    A_AdReward,
};
static_assert(static_cast<int>(ePacketId::A_AdReward) == 7009);
}  // namespace Common

namespace Maintain {
// A single notice, 7401. The request and answer named KickPlayer in DebugCommand are 4138 and
// 4139.
enum class ePacketId : std::int32_t {
    START = Section::cMaintain,
    N_KickPlayer,
};
static_assert(static_cast<int>(ePacketId::N_KickPlayer) == 7401);
}  // namespace Maintain

namespace Login {
// Six pairs, 7801 to 7812, and then Q_SetLanguage, which has no answer. The numbers only name the
// messages; nothing here enforces the order in which they are sent.
enum class ePacketId : std::int32_t {
    START = Section::cLogin,
    Q_LoginFirst,
    A_LoginFirst,
    Q_LoginSecond,
    A_LoginSecond,
    Q_EnterGame,
    A_EnterGame,
    Q_CreateRole,
    A_CreateRole,
    Q_CreateVillage,
    A_CreateVillage,
    Q_ReadyGame,
    A_ReadyGame,
    Q_SetLanguage,
};
static_assert(static_cast<int>(ePacketId::Q_SetLanguage) == 7813);
}  // namespace Login

namespace Character {
// Four pairs, 8001 to 8008. Partner has a Q_Avatar too, at 9205, so code that handles both needs
// the qualified names.
enum class ePacketId : std::int32_t {
    START = Section::cCharacter,
    Q_Avatar,
    A_Avatar,
    Q_AlterAvatar,
    A_AlterAvatar,
    Q_AlterRoleName,
    A_AlterRoleName,
    Q_AlterProfile,
    A_AlterProfile,
};
static_assert(static_cast<int>(ePacketId::A_AlterProfile) == 8008);
}  // namespace Character

namespace Item {
// Three pairs in strict turn: requests are odd, from 8201 to 8205, and each answer is one higher.
enum class ePacketId : std::int32_t {
    START = Section::cItem,
    Q_Drop,
    A_Drop,
    Q_Sell,
    A_Sell,
    Q_Use,
    A_Use,
};
static_assert(static_cast<int>(ePacketId::A_Use) == 8206);
}  // namespace Item

namespace Action {
enum class ePacketId : std::int32_t {
    START = Section::cAction,
    Q_PlayerMove,
    A_PlayerMove,
    // Followed by a notice and not by an answer: 8403 is the request and 8404 is N_PlayerAction.
    // There is no A_PlayerAction to wait for.
    Q_PlayerAction,
    N_PlayerAction,
};
static_assert(static_cast<int>(ePacketId::N_PlayerAction) == 8404);
}  // namespace Action

namespace Village {
enum class ePacketId : std::int32_t {
    START = Section::cVillage,
    Q_EnterVillage,
    A_EnterVillage,
    Q_EnterDomain,
    A_EnterDomain,
    // Five notices stand here between the pairs, 8605 to 8609, so the next request,
    // Q_ModifyDomainBlock, is 8610.
    N_EcoEffectAll,
    N_EcoEffectUpdate,
    N_UpdateDomainBuilding,
    N_UpdateDomainPlant,
    N_UpdateDomainBlock,
    Q_ModifyDomainBlock,
    A_ModifyDomainBlock,
    Q_BuyDomainBlock,
    A_BuyDomainBlock,
    Q_DomainBlockStorage,
    // A list answer at 8615 precedes the single answer at 8616, the same shape as the groups of
    // three in Information.
    A_DomainBlockStorageList,
    A_DomainBlockStorage,
    Q_DomainBlockLevelUp,
    A_DomainBlockLevelUp,
    // This is 8619; the debug command of the same name is 4057 and has its own answer.
    Q_DomainBlockUnlock,
    A_DomainBlockUnlock,
    N_AddDomainBlock,
    Q_VillageVisitorList,
    A_VillageVisitorList,
    Q_GetDecorativePoint,
    A_GetDecorativePoint,
};
static_assert(static_cast<int>(ePacketId::A_GetDecorativePoint) == 8625);
}  // namespace Village

namespace VillageBuilding {
// Five pairs fill 8801 to 8810. The notice stands behind them at 8811 and so shifts none of them.
enum class ePacketId : std::int32_t {
    START = Section::cVillageBuilding,
    Q_Building,
    A_Building,
    Q_Finish,
    A_Finish,
    Q_Move,
    A_Move,
    Q_Remove,
    A_Remove,
    Q_Storage,
    A_Storage,
    N_UpdateBuilding,
};
static_assert(static_cast<int>(ePacketId::N_UpdateBuilding) == 8811);
}  // namespace VillageBuilding

namespace VillagePlanting {
// Three pairs, 9001 to 9006, with one notice behind them at 9007.
enum class ePacketId : std::int32_t {
    START = Section::cVillagePlanting,
    Q_Format,
    A_Format,
    Q_Planting,
    A_Planting,
    Q_Harvest,
    A_Harvest,
    N_UpdatePlant,
};
static_assert(static_cast<int>(ePacketId::N_UpdatePlant) == 9007);
}  // namespace VillagePlanting

namespace Partner {
enum class ePacketId : std::int32_t {
    START = Section::cPartner,
    Q_Stroke,
    A_Stroke,
    Q_Gift,
    A_Gift,
    Q_Avatar,
    A_Avatar,
    Q_Settled,
    A_Settled,
    // Three numbers follow this request, 9209: the list answer 9210, the single answer 9211 and a
    // notice 9212 with the same stem.
    Q_Colonizer,
    A_ColonizerList,
    A_Colonizer,
    N_Colonizer,
};
static_assert(static_cast<int>(ePacketId::N_Colonizer) == 9212);
}  // namespace Partner

namespace Meishi {
// Two pairs, 9601 to 9604, so 195 numbers are left before the next section at 9800.
enum class ePacketId : std::int32_t {
    START = Section::cMeishi,
    Q_Generic,
    A_Generic,
    Q_Social,
    A_Social,
};
static_assert(static_cast<int>(ePacketId::A_Social) == 9604);
}  // namespace Meishi

namespace Shop {
enum class ePacketId : std::int32_t {
    START = Section::cShop,
    Q_Information,
    A_Information,
    Q_Buy,
    A_Buy,
    Q_ADBuySeed,
    // Belongs to Q_ADBuySeed at 10005 in spite of the different capitals. A search for one
    // spelling does not find the other.
    A_ADBUYSeed,
};
static_assert(static_cast<int>(ePacketId::A_ADBUYSeed) == 10006);
}  // namespace Shop

namespace Order {
enum class ePacketId : std::int32_t {
    START = Section::cOrder,
    Q_RequestOrder,
    A_RequestOrder,
    Q_AbortOrder,
    A_AbortOrder,
    Q_CompleteOrder,
    A_CompleteOrder,
    Q_PassCooldown,
    A_PassCooldown,
    Q_HelpOrderAdd,
    A_HelpOrderAdd,
    Q_HelpOrderRemove,
    A_HelpOrderRemove,
    Q_HelpOrderAssist,
    A_HelpOrderAssist,
    Q_HelpOrderClose,
    A_HelpOrderClose,
    Q_HelpOrderGetList,
    A_HelpOrderGetList,
    // The notices are gathered behind the nine pairs, at 10219 to 10221, so in the pairs each
    // answer is its request plus one.
    N_HelpOrderNotifyAssist,
    N_HelpOrderNotifyAdd,
    N_HelpOrderNotifyRemove,
};
static_assert(static_cast<int>(ePacketId::N_HelpOrderNotifyRemove) == 10221);
}  // namespace Order

namespace Social {
enum class ePacketId : std::int32_t {
    START = Section::cSocial,
    Q_SocialSubscribe,
    A_SocialSubscribe,
    Q_SocialUnsubscribe,
    A_SocialUnsubscribe,
    // Four answers, 10605 to 10608, for which no request has the same stem. Replacing the prefix
    // therefore does not lead from them to a request.
    A_Friend,
    A_Black,
    A_InviteSend,
    A_InviteRecv,
    Q_Invite,
    A_Invite,
    Q_InviteAgree,
    A_InviteAgree,
    Q_InviteRefuse,
    A_InviteRefuse,
    Q_InviteCancel,
    A_InviteCancel,
    Q_FriendDel,
    A_FriendDel,
    Q_BlackAdd,
    A_BlackAdd,
    Q_BlackDel,
    A_BlackDel,
    // The four notices repeat the subjects of A_Friend to A_InviteRecv in the same order, each 18
    // higher: A_Friend is 10605 and N_UpdateFriend 10623. Keep both runs in step when reading them
    // side by side.
    N_UpdateFriend,
    N_UpdateBlack,
    N_UpdateInviteSend,
    N_UpdateInviteRecv,
    Q_CheckBlack,
    A_CheckBlack,
};
static_assert(static_cast<int>(ePacketId::A_CheckBlack) == 10628);
}  // namespace Social

namespace BigMap {
enum class ePacketId : std::int32_t {
    START = Section::cBigMap,
    Q_QuerySelf,
    A_QuerySelf,
    Q_QueryView,
    A_QueryView,
    Q_MoveTo,
    A_MoveTo,
    Q_QueryCaravan,
    A_QueryCaravan,
    Q_QueryTradeMission,
    A_QueryTradeMission,
    Q_SendCaravanTrade,
    A_SendCaravanTrade,
    // Two notices together, 10813 and 10814, so the requests after them stay odd, from
    // Q_CaravanPluck at 10815.
    N_CaravanState,
    N_ViewCaravan,
    Q_CaravanPluck,
    A_CaravanPluck,
    Q_SendCaravanStay,
    A_SendCaravanStay,
    Q_FlashCaravanStay,
    A_FlashCaravanStay,
    Q_AddBookMark,
    A_AddBookMark,
    Q_RemoveBookMark,
    A_RemoveBookMark,
    Q_ModifyBookMark,
    A_ModifyBookMark,
    Q_QueryBookMark,
    A_QueryBookMark,
    // One notice alone, 10829, turns the requests even: Q_QueryLockArea is 10830.
    N_UnlockArea,
    Q_QueryLockArea,
    A_QueryLockArea,
    Q_UseInfo,
    A_UseInfo,
    Q_QueryLimit,
    A_QueryLimit,
    Q_QueryStayUnit,
    A_QueryStayUnit,
    Q_CancelStayUnit,
    A_CancelStayUnit,
    // Takes 10840 and turns the requests odd again, so Q_Search is 10841.
    N_BigMapOpen,
    Q_Search,
    A_Search,
    Q_QueryWorldList,
    A_QueryWorldList,
};
static_assert(static_cast<int>(ePacketId::A_QueryWorldList) == 10844);
}  // namespace BigMap

namespace Unlock {
// Unlike Q_Unlock of Information at 6015, which has two answers, this request at 11001 has one,
// 11002.
enum class ePacketId : std::int32_t {
    START = Section::cUnlock,
    Q_Unlock,
    A_Unlock,
};
static_assert(static_cast<int>(ePacketId::A_Unlock) == 11002);
}  // namespace Unlock

namespace Dungeon {
enum class ePacketId : std::int32_t {
    START = Section::cDungeon,
    Q_EnterDungeon,
    A_EnterDungeon,
    Q_GetDungeonRoom,
    A_GetDungeonRoom,
    // A notice between the pairs, 11605, so Q_SwitchDungeon is 11606.
    N_GetDungeonRoomList,
    Q_SwitchDungeon,
    A_SwitchDungeon,
    Q_QueryDungeonTimes,
    A_QueryDungeonTimes,
    N_DungeonClose,
    N_CollectList,
    Q_CollectItem,
    // Q_CollectItem at 11612 has two answers with its stem, 11613 with Get and 11614 without. A
    // switch needs a case for each; VillageCollect repeats the shape.
    A_CollectItemGet,
    A_CollectItem,
    N_CollectUpdate,
};
static_assert(static_cast<int>(ePacketId::N_CollectUpdate) == 11615);
}  // namespace Dungeon

namespace AOI {
// One notice, 11801; the client has no request in this section.
enum class ePacketId : std::int32_t {
    START = Section::cAOI,
    N_AOIUpdate,
};
static_assert(static_cast<int>(ePacketId::N_AOIUpdate) == 11801);
}  // namespace AOI

namespace Ride {
// Equip and Ride are separate pairs, each with its own undoing pair: Q_Equip is 12001, Q_UnEquip
// 12003, Q_Ride 12005 and Q_UnRide 12007.
enum class ePacketId : std::int32_t {
    START = Section::cRide,
    Q_Equip,
    A_Equip,
    Q_UnEquip,
    A_UnEquip,
    Q_Ride,
    A_Ride,
    Q_UnRide,
    A_UnRide,
};
static_assert(static_cast<int>(ePacketId::A_UnRide) == 12008);
}  // namespace Ride

namespace Wardrobe {
// Two pairs, 12401 to 12404. Ride names its first two pairs alike, but without Clothes.
enum class ePacketId : std::int32_t {
    START = Section::cWardrobe,
    Q_EquipClothes,
    A_EquipClothes,
    Q_UnEquipClothes,
    A_UnEquipClothes,
};
static_assert(static_cast<int>(ePacketId::A_UnEquipClothes) == 12404);
}  // namespace Wardrobe

namespace VillageCollect {
// Two halves of eight messages in the same order. A Guest message is its counterpart plus 8:
// Q_CollectItem is 12603 and Q_GuestCollectItem 12611.
enum class ePacketId : std::int32_t {
    START = Section::cVillageCollect,
    Q_GetCollectList,
    A_GetCollectList,
    Q_CollectItem,
    A_CollectItemGet,
    A_CollectItem,
    N_CollectList,
    N_CollectRefresh,
    N_CollectUpdate,
    // The second half starts here at 12609. A message added to the first half would shift all of
    // these, so new ones belong at the end, even if that breaks the symmetry.
    Q_GuestGetCollectList,
    A_GuestGetCollectList,
    Q_GuestCollectItem,
    A_GuestCollectItemGet,
    A_GuestCollectItem,
    N_GuestCollectList,
    N_GuestCollectRefresh,
    N_GuestCollectUpdate,
};
static_assert(static_cast<int>(ePacketId::N_GuestCollectUpdate) == 12616);
}  // namespace VillageCollect

namespace Treasure {
enum class ePacketId : std::int32_t {
    START = Section::cTreasure,
    // The section opens with a notice, 12801, so the request is even, 12802, and its answer 12803.
    N_Random,
    Q_Decide,
    A_Decide,
};
static_assert(static_cast<int>(ePacketId::A_Decide) == 12803);
}  // namespace Treasure

namespace Friendship {
enum class ePacketId : std::int32_t {
    START = Section::cFriendship,
    Q_QueryLikePush,
    A_QueryLikePush,
    Q_LikePushPlayer,
    A_LikePushPlayer,
    Q_QueryHelpActionNum,
    A_QueryHelpActionNum,
    Q_QueryTotalLikePushNum,
    A_QueryTotalLikePushNum,
    Q_QueryFriendShipPt,
    A_QueryFriendShipPt,
    Q_QueryActionPt,
    A_QueryActionPt,
    // Two notices, 13013 and 13014, separate the queries from the gift messages, which start at
    // 13015.
    N_HelpActionNum,
    N_ActionPt,
    Q_ActionPtGiftInfo,
    A_ActionPtGiftInfo,
    Q_ActionPtGiftSend,
    A_ActionPtGiftSend,
    Q_ActionPtGiftTake,
    A_ActionPtGiftTake,
};
static_assert(static_cast<int>(ePacketId::A_ActionPtGiftTake) == 13020);
}  // namespace Friendship

namespace Mail {
enum class ePacketId : std::int32_t {
    START = Section::cMail,
    // A notice comes first, so the pairs start on even numbers: Q_GetMailBody is 13402 and its
    // answer 13403.
    N_NewMailHead,
    Q_GetMailBody,
    A_GetMailBody,
    Q_DeleteMail,
    A_DeleteMail,
    // Has no A_ partner. It takes 13406 alone, so Q_ReceiveMailAttach after it is odd, 13407.
    Q_ReadMail,
    Q_ReceiveMailAttach,
    A_ReceiveMailAttach,
};
static_assert(static_cast<int>(ePacketId::A_ReceiveMailAttach) == 13408);
}  // namespace Mail

namespace Quest {
enum class ePacketId : std::int32_t {
    START = Section::cQuest,
    Q_Start,
    A_Start,
    Q_Report,
    A_Report,
    Q_Abort,
    A_Abort,
    // The only request here without an answer, 13807. The three pairs before it end at 13806.
    Q_Progress,
};
static_assert(static_cast<int>(ePacketId::Q_Progress) == 13807);
}  // namespace Quest

namespace Hint {
enum class ePacketId : std::int32_t {
    START = Section::cHint,
    Q_PlayerHint,
    A_PlayerHint,
};
static_assert(static_cast<int>(ePacketId::A_PlayerHint) == 14002);
}  // namespace Hint

namespace Rank {
// Three pairs, 14201 to 14206. Q_QueryRank and Q_QueryRankInfo differ only in their ending and are
// 14201 and 14203.
enum class ePacketId : std::int32_t {
    START = Section::cRank,
    Q_QueryRank,
    A_QueryRank,
    Q_QueryRankInfo,
    A_QueryRankInfo,
    Q_QuerySelfRank,
    A_QuerySelfRank,
};
static_assert(static_cast<int>(ePacketId::A_QuerySelfRank) == 14206);
}  // namespace Rank

namespace FixedEvent {
enum class ePacketId : std::int32_t {
    START = Section::cFixedEvent,
    Q_FixedEvent,
    A_FixedEvent,
};
static_assert(static_cast<int>(ePacketId::A_FixedEvent) == 14602);
}  // namespace FixedEvent

namespace DailyReward {
// One pair, 14801 and 14802, apart from the pair of the same name in Information.
enum class ePacketId : std::int32_t {
    START = Section::cDailyReward,
    Q_DailyReward,
    A_DailyReward,
};
static_assert(static_cast<int>(ePacketId::A_DailyReward) == 14802);
}  // namespace DailyReward

namespace Guild {
// The longest enum after DebugCommand and Information aside from none in the 200-wide sections: 85
// messages, so 114 numbers remain before 15200.
enum class ePacketId : std::int32_t {
    START = Section::cGuild,
    Q_CreateGuild,
    A_CreateGuild,
    Q_NameSearch,
    A_NameSearch,
    Q_IdSearch,
    A_IdSearch,
    Q_RecommendSearch,
    A_RecommendSearch,
    N_SearchResult,
    Q_GetMainData,
    A_GetMainData,
    Q_GetMemberList,
    // Some requests have a notice between them and their answer: Q_GetMemberList is 15012, this
    // 15013 and A_GetMemberList 15014. Here request plus one gives the notice.
    N_MemberList,
    A_GetMemberList,
    Q_JoinRequest,
    A_JoinRequest,
    Q_GetPlayerJoinList,
    N_PlayerJoinList,
    A_GetPlayerJoinList,
    Q_GetPlayerInviteList,
    N_PlayerInviteList,
    A_GetPlayerInviteList,
    Q_CancelJoinRequest,
    A_CancelJoinRequest,
    Q_InvitePlayer,
    A_InvitePlayer,
    Q_GetGuildJoinList,
    N_GuildJoinList,
    A_GetGuildJoinList,
    Q_GetGuildInviteList,
    N_GuildInviteList,
    A_GetGuildInviteList,
    Q_CancelInvitePlayer,
    A_CancelInvitePlayer,
    Q_GuildAnswerJoin,
    A_GuildAnswerJoin,
    Q_PlayerAnswerInvite,
    A_PlayerAnswerInvite,
    Q_ChangePresident,
    A_ChangePresident,
    Q_DisbandGuild,
    A_DisbandGuild,
    Q_KickMember,
    A_KickMember,
    Q_MemberLeave,
    A_MemberLeave,
    Q_SetRank,
    A_SetRank,
    Q_ChangeSetting,
    A_ChangeSetting,
    Q_ChangeEmblem,
    A_ChangeEmblem,
    Q_BonusList,
    N_BonusList,
    A_BonusList,
    Q_GetBonus,
    A_GetBonus,
    Q_MileList,
    A_MileList,
    Q_GetMile,
    A_GetMile,
    Q_ResetQuestCheck,
    A_ResetQuestCheck,
    Q_GetQuest,
    A_GetQuest,
    Q_GetQuestReward,
    A_GetQuestReward,
    Q_UnlockShopItem,
    A_UnlockShopItem,
    Q_GetUnlockShopItem,
    N_UnlockShopItemList,
    A_GetUnlockShopItem,
    Q_BuyShopItem,
    A_BuyShopItem,
    Q_GetAllHelpData,
    N_HelpDataList,
    A_GetAllHelpData,
    // Stands alone at 15078, between the answer to Q_GetAllHelpData and Q_CreateHelp.
    N_HelpUpdate,
    Q_CreateHelp,
    A_CreateHelp,
    Q_DonateHelp,
    A_DonateHelp,
    Q_TakeHelpItem,
    A_TakeHelpItem,
    N_NotifyJoinGuild,
};
static_assert(static_cast<int>(ePacketId::N_NotifyJoinGuild) == 15085);
}  // namespace Guild

namespace VillageSkin {
// Q_QuerySelf is also a name in BigMap, NewbieTeach and GalleonOrder. Here it is 15401, there
// 10801, 15601 and 17601.
enum class ePacketId : std::int32_t {
    START = Section::cVillageSkin,
    Q_QuerySelf,
    A_QuerySelf,
    Q_BuySkin,
    A_BuySkin,
    Q_ChangeSkin,
    A_ChangeSkin,
};
static_assert(static_cast<int>(ePacketId::A_ChangeSkin) == 15406);
}  // namespace VillageSkin

namespace NewbieTeach {
enum class ePacketId : std::int32_t {
    START = Section::cNewbieTeach,
    Q_QuerySelf,
    A_QuerySelf,
    Q_Change,
    A_Change,
};
static_assert(static_cast<int>(ePacketId::A_Change) == 15604);
}  // namespace NewbieTeach

namespace Exchange {
// Two pairs, 15801 to 15804. The debug command Q_ResetExchangeFlags is in the debug section, at
// 4149.
enum class ePacketId : std::int32_t {
    START = Section::cExchange,
    Q_GetFlags,
    A_GetFlags,
    Q_Exchange,
    A_Exchange,
};
static_assert(static_cast<int>(ePacketId::A_Exchange) == 15804);
}  // namespace Exchange

namespace Chat {
enum class ePacketId : std::int32_t {
    START = Section::cChat,
    N_SendChat,
    N_SendChatToGate,
    Q_SendChat,
    // The neighbour of Q_SendChat, 16003, is named for an error, and no plain A_SendChat exists.
    // Do not wait for an answer by that name.
    A_SendChatError,
    Q_ChangeLanguage,
    N_SendChatRecordInfo,
    Q_GetChatRecord,
    // Follows Q_GetChatRecord at 16007 but does not share its stem, so the position alone does not
    // make them a pair.
    A_OperateBan,
};
static_assert(static_cast<int>(ePacketId::A_OperateBan) == 16008);
}  // namespace Chat

namespace InGameShop {
enum class ePacketId : std::int32_t {
    START = Section::cInGameShop,
    Q_InGameShopInfo,
    A_InGameShopInfo,
    // Written Ingameshop here and in its answer, but InGameShop in the other members. Names must
    // be used exactly as they stand.
    Q_GetIngameshopReward,
    A_GetIngameshopReward,
    Q_InGameShopCheckCanBuy,
    A_InGameShopCheckCanBuy,
};
static_assert(static_cast<int>(ePacketId::A_InGameShopCheckCanBuy) == 16206);
}  // namespace InGameShop

namespace VipInfo {
enum class ePacketId : std::int32_t {
    START = Section::cVipInfo,
    Q_Information,
    A_Information,
    Q_RewardVipPoint,
    A_RewardVipPoint,
    Q_RewardDaily,
    A_RewardDaily,
    // A notice with the stem of the first pair: the request is 16401, the answer 16402 and this
    // 16407.
    N_Information,
};
static_assert(static_cast<int>(ePacketId::N_Information) == 16407);
}  // namespace VipInfo

namespace Buff {
// The namespace is Buff while its section constant is cBuffInfo, so a search for one name can miss
// the other.
enum class ePacketId : std::int32_t {
    START = Section::cBuffInfo,
    Q_BuffInfo,
    A_BuffInfo,
};
static_assert(static_cast<int>(ePacketId::A_BuffInfo) == 16602);
}  // namespace Buff

namespace CheckIn {
// Personal messages take 17001 to 17006 and daily ones 17007 to 17010. The daily run is shorter
// because it has no MakeUp pair.
enum class ePacketId : std::int32_t {
    START = Section::cCheckIn,
    Q_PersonalData,
    A_PersonalData,
    Q_PersonalCheckIn,
    A_PersonalCheckIn,
    Q_PersonalMakeUp,
    A_PersonalMakeUp,
    Q_DailyData,
    A_DailyData,
    Q_DailyCheckIn,
    A_DailyCheckIn,
};
static_assert(static_cast<int>(ePacketId::A_DailyCheckIn) == 17010);
}  // namespace CheckIn

namespace Achievement {
// Both requests come first, 17201 and 17202, and then three answers, 17203 to 17205.
// Q_GetAchievement plus one is thus another request.
enum class ePacketId : std::int32_t {
    START = Section::cAchievement,
    Q_GetAchievement,
    Q_GetAchievementReward,
    A_GetAchievementInfo,
    A_GetOneAchievementInfo,
    A_SendAchievementError,
};
static_assert(static_cast<int>(ePacketId::A_SendAchievementError) == 17205);
}  // namespace Achievement

namespace Activity {
// Three pairs, 17401 to 17406, then a notice at 17407.
enum class ePacketId : std::int32_t {
    START = Section::cActivity,
    Q_QueryActivity,
    A_QueryActivity,
    Q_PlayerActivityData,
    A_PlayerActivityData,
    Q_FinishCondition,
    A_FinishCondition,
    N_PlayerActivityScore,
};
static_assert(static_cast<int>(ePacketId::N_PlayerActivityScore) == 17407);
}  // namespace Activity

namespace GalleonOrder {
// Four pairs, 17601 to 17608. The next section starts at 18000, so this one has room up to 17999.
enum class ePacketId : std::int32_t {
    START = Section::cGalleonOrder,
    Q_QuerySelf,
    A_QuerySelf,
    Q_PayOneMission,
    A_PayOneMission,
    Q_SettleStage,
    A_SettleStage,
    Q_CancelCooldown,
    A_CancelCooldown,
};
static_assert(static_cast<int>(ePacketId::A_CancelCooldown) == 17608);
}  // namespace GalleonOrder

}  // namespace Outer
}  // namespace Protocol
