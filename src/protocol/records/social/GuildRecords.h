/*
 * Lays out what is told of guilds in the game's messages: founding and joining, bonus boxes, the
 * quest, help among members and the shop. Smaller records such as `GuildMainData` and
 * `GuildHelpData` are embedded in messages, so a change to one moves whatever comes after it
 * there. The asserted sizes are plain sums of the fields without padding, and they stop the build
 * when a total changes. Swapping two fields keeps the sum, so no assertion notices a changed
 * order.
 */
#pragma once

#include "native/Packed.h"
#include "protocol/ErrorId.h"
#include "protocol/PktVariableHeader.h"
#include "protocol/enums/GuildEnums.h"
#include "protocol/enums/SocialEnums.h"

// Guilds in the game's messages. Boxes and treasures expire at server time in seconds, all else is in
// milliseconds.

namespace Protocol::Outer::Guild {

// Guilds and members

struct GuildMainData {
    std::uint64_t Id = 0;
    std::int32_t EmblemBack = 0;  // full keys of `GuildEmblem`
    std::int32_t EmblemFront = 0;
    FixedText<25> Name;
    std::int32_t Lv = 0;
    std::uint32_t Exp = 0;
    std::int32_t MemberCount = 0;
    eGuildStyle Style{};
    std::int32_t Language = 0;  // full key of `LanguageSetting`
    FixedText<145> Announcement;
    eGuildJoinRule JoinRule{};
    std::int32_t JoinLevel = 0;  // a player's lowest
    std::uint32_t Money = 0;
    std::uint32_t PresidentId = 0;
};
// `Style` and `JoinRule` take one byte each, the texts 25 and 145. `A_CreateGuild_Result` holds
// this record whole, so its size (4 + 216 + 8 = 228) changes along with it.
static_assert(PackedSize<GuildMainData> == 216);

/// A guild in a list.
struct GuildSimpleDataPacket {
    std::uint64_t Id = 0;
    std::int32_t EmblemBack = 0;
    std::int32_t EmblemFront = 0;
    FixedText<25> Name;
    std::int32_t Lv = 0;
    // The first 45 bytes, up to `Lv`, are laid out as in `GuildMainData`; from here on the order
    // differs. Copy between the two field by field, not as a block.
    std::uint32_t PresidentId = 0;
    std::int32_t MemberCount = 0;
    std::int32_t Language = 0;
    eGuildJoinRule JoinRule{};
    std::int32_t JoinLevel = 0;
};
static_assert(PackedSize<GuildSimpleDataPacket> == 62);

struct GuildMemberData {
    std::uint32_t Id = 0;  // player id
    eGuildRank Rank{};
    std::int32_t Contribution = 0;
    std::int32_t ContributionOfWeek = 0;
};
static_assert(PackedSize<GuildMemberData> == 16);

struct GuildEmblemPacket {
    std::int32_t EmblemBack = 0;
    std::int32_t EmblemFront = 0;
};

struct GuildSettingPacket {
    FixedText<145> Announcement;
    eGuildStyle Style{};
    eGuildJoinRule JoinRule{};
    std::int32_t JoinLevel = 0;
    std::int32_t Language = 0;
};
static_assert(PackedSize<GuildSettingPacket> == 155);

struct Q_NameSearch {
    FixedText<25> SearchName;
};

// Founding, joining, inviting. A join lock is what remains of it.

struct Q_CreateGuild {
    FixedText<25> Name;
    GuildEmblemPacket GuildEmblem;
    GuildSettingPacket GuildSetting;
};
// 25 + 8 + 155. `GuildEmblemPacket` has no assertion of its own, so this sum is what notices a
// change of its size.
static_assert(PackedSize<Q_CreateGuild> == 188);

struct A_CreateGuild_Result {
    eErrorId Result{};
    GuildMainData MainData;
    std::uint64_t JoinLockTimeLength = 0;
};
static_assert(PackedSize<A_CreateGuild_Result> == 228);

struct A_JoinRequest {
    eErrorId Result{};
    std::uint64_t TargetGuildId = 0;
    Bool8 BecomeMember;  // else the guild decides
    std::uint64_t JoinLockTimeLength = 0;
};
// 4 + 8 + 1 + 8: nothing pads the one-byte flag, so `JoinLockTimeLength` begins at byte 13.
static_assert(PackedSize<A_JoinRequest> == 21);

struct A_InvitePlayer {
    eErrorId Result{};
    std::uint32_t TargetPlayerId = 0;
    Bool8 BecomeMember;
    std::uint64_t JoinLockTimeLength = 0;
};
static_assert(PackedSize<A_InvitePlayer> == 17);

struct Q_GuildAnswerJoin {
    std::uint32_t JoinPlayerId = 0;
    Bool8 Accept;
};
struct A_GuildAnswerJoin {
    std::uint32_t JoinPlayerId = 0;
    Bool8 Accept;
    // Comes last, at byte 5, behind the fields of the request. Code that expects the result at the
    // front, as in `A_JoinRequest`, would read the player id instead.
    eErrorId Result{};
};
static_assert(PackedSize<A_GuildAnswerJoin> == 9);

struct Q_PlayerAnswerInvite {
    std::uint64_t InviteGuildId = 0;
    Bool8 Accept;
};
struct A_PlayerAnswerInvite {
    std::uint64_t InviteGuildId = 0;
    Bool8 Accept;
    eErrorId Result{};
};
static_assert(PackedSize<A_PlayerAnswerInvite> == 13);

/// What is told at game entry.
struct A_GuildInfoData {
    std::uint64_t Guild = 0;  // 0: in no guild
    eGuildRank Rank{};
    Bool8 HaveJoinRequestToGuild;
    Bool8 HaveInviteToPlayer;
    FixedText<25> Name;
};
struct A_Guild {
    eErrorId Result{};
    A_GuildInfoData GuildInfoData;
};
static_assert(PackedSize<A_Guild> == 43);

// Bonus boxes and the mile treasure

struct GuildBonusData {
    std::int64_t Id = 0;
    std::int32_t PKey = 0;  // `GuildBonusReward`
    std::uint64_t ExpiredTime = 0;
};
static_assert(PackedSize<GuildBonusData> == 20);

struct GuildMileData {
    std::int32_t Index = 0;  // 0: none is open
    std::uint64_t ExpiredTime = 0;
};

struct A_BonusList_Result {
    eErrorId Result{};
    std::int64_t LastGotGuildBonusId = 0;
    std::int32_t GuildBonusVer = 0;
    std::int32_t GuildBonusLv = 0;
    std::int32_t GuildBonusExp = 0;
};
// 4 + 8 + 3 * 4: totals only, the boxes themselves (`GuildBonusData`) aren't in this record.
static_assert(PackedSize<A_BonusList_Result> == 24);

struct A_MileList_Result {
    eErrorId Result{};
    std::int32_t LastGotGuildMileIndex = 0;
    std::int32_t GuildMileExp = 0;
    // The one place is there even when no treasure is open, so test its `Index` for 0, not the
    // array for emptiness.
    std::array<GuildMileData, 1> GuildMileDatas{};
};
static_assert(PackedSize<A_MileList_Result> == 24);

// The guild's quest

struct A_ResetQuestCheck_Result {
    eErrorId Result{};
    Bool8 StartNewQuest;
    Bool8 NextDayReset;
};
static_assert(PackedSize<A_ResetQuestCheck_Result> == 6);

struct sGuildQuestFinishCountData {
    std::uint32_t MemberId = 0;  // player id
    std::int32_t Count = 0;
};

struct A_GetQuest_Result {
    eErrorId Result{};
    std::int32_t GuildQuestPKey = 0;
    std::int32_t QuestPKey = 0;
    std::int32_t NeedCount = 0;
    std::int32_t FinishCount = 0;
    std::uint64_t ResetTime = 0;
    std::uint64_t ResetTimeNext = 0;
    std::int32_t QuestReward = 0;              // `RewardList`
    std::uint8_t FinishCountTopListCount = 0;  // of the places in use
    // Three places cross however few are filled. With a `FinishCountTopListCount` of 2, only
    // indices 0 and 1 are entries.
    std::array<sGuildQuestFinishCountData, 3> FinishCountTopList{};
    sGuildQuestFinishCountData FinishSelf;
    Bool8 RewardTaked;
};
static_assert(PackedSize<A_GetQuest_Result> == 74);

// Help among members

struct GuildHelpDonateData {
    std::uint32_t DonateMemberId = 0;  // player id
    std::uint8_t DonateCount = 0;
    // What still waits for the asker is the difference: 3 given and 1 taken leave 2.
    std::uint8_t TakeCount = 0;  // of those, by the one who asked
};

struct GuildHelpData {
    std::uint32_t HelpId = 0;
    std::uint32_t OwnerId = 0;  // player id of whoever asks
    // Unsigned here, but signed in `Q_CreateHelp` and `A_TakeHelpItem`, so comparing them mixes
    // signs.
    std::uint32_t ItemPKey = 0;
    std::uint16_t ItemCount = 0;
    std::uint64_t BeginTime = 0;
    std::uint64_t EndTime = 0;
    // Ten places of 6 bytes each, used or not. A byte more in `GuildHelpDonateData` makes this
    // record ten bytes longer, and `N_HelpUpdate` too.
    std::array<GuildHelpDonateData, 10> DonateList{};
    std::uint8_t DonateListCount = 0;  // of the places in use
};
static_assert(PackedSize<GuildHelpData> == 91);

struct A_GetAllHelpData {
    eErrorId Result{};
    std::uint64_t HelpCooldownEndTime = 0;
};
struct N_HelpUpdate {
    eGuildHelpUpdateType UpdateType{};
    // The whole help, not just what changed; its `HelpId` tells which one is meant.
    GuildHelpData HelpData;
};
static_assert(PackedSize<N_HelpUpdate> == 92);

struct Q_CreateHelp {
    std::int32_t HelpItemPKey = 0;
};
struct A_CreateHelp {
    eErrorId Result{};
    std::uint32_t HelpId = 0;
    std::uint64_t HelpCooldownEndTime = 0;
};
static_assert(PackedSize<A_CreateHelp> == 16);

struct Q_DonateHelp {
    std::uint32_t HelpId = 0;
};
struct A_DonateHelp {
    eErrorId Result{};
    std::uint32_t GetExp = 0;
    std::uint32_t GetCoin = 0;
    std::uint32_t GetGuildCoin = 0;
    std::int32_t GetGuildContribution = 0;
};
static_assert(PackedSize<A_DonateHelp> == 20);

struct Q_TakeHelpItem {
    std::uint32_t HelpId = 0;
};
struct A_TakeHelpItem {
    eErrorId Result{};
    std::int32_t TakeItemPKey = 0;
    std::uint16_t TakeItemCount = 0;
};
static_assert(PackedSize<A_TakeHelpItem> == 10);

// The guild's shop

/// Keys of `ShopList` follow.
struct N_GetUnlockShopItem {
    // Has to stay the last field: the keys come right behind it, and a field added below would be
    // taken for the first of them.
    PktVariableHeader UnlockShopListPkeys;
};

}  // namespace Protocol::Outer::Guild
