#pragma once

#include <vector>

#include "protocol/enums/GuildEnums.h"

// Founding, joining and leaving. The player's guild is up to date already.

struct OnSuccessCreateGuild {};
/// The name isn't allowed: the player is to choose another.
struct OnResetGuildName {};
/// A list of guilds has changed: those found, those that invite the player, or those they asked.
struct OnUpdateGuildCreateScrolls {};
/// The player is a member now, asked or invited.
struct OnJoinGuild {};
struct OnLeaveGuild {};
struct OnDisbandGuild {};
/// The server has told of the player's guild, at least its name and emblem. A new member knows no more than
/// its id before.
struct OnGetGuildMainData {};
/// The player is in no guild any longer, for whatever reason. It comes before the two above.
struct OnGuildGone {};

// Members, applicants, posts, rights

/// The list of members has come, without their names.
struct OnFinishBaseGuildMember {};
/// The list of members or applicants has changed.
struct OnUpdateUIGuildMember {};
/// The answer to a change of rank, whatever its result.
struct OnRefreshUIGuildMember {};
/// A member was dragged on a post.
struct OnSetOfficer {
    OfficerType setType{};
    std::uint32_t memberID = 0;
};
/// The posts are saved.
struct OnSavedOfficer {};
/// The player has changed what the ranks may do. The list is the row's own.
struct OnUISetAuthority {
    std::int32_t authorityPKey = 0;
    const std::vector<AuthorityStatus>& changeStatus;
};

// Settings and emblem

struct OnGuildSettingProcess {
    bool IsSuccess = false;
};
/// False when there wasn't enough money.
struct OnSuccessChangeEmblem {
    bool IsSuccess = false;
};

// Bonus boxes and the mile treasure

struct OnSetBonusUIInfo {};
struct OnGetBonusResult {
    std::int64_t LastGotBonusId = 0;
};
/// The next box isn't given: nobody goes on taking.
struct OnRefuseBonus {};
/// A box has run out and is gone.
struct OnResetBonusScroll {};
struct OnSetMileUIInfo {};
struct OnGetMileBonusResult {
    std::int64_t LastGotBonusId = 0;
};

// The guild quest

/// It is known whether there is a new quest: the window opens now.
struct OnOpenUIGuildQuest {};
struct OnUpdateGuildQuestInfo {};
/// The names of the best players are there.
struct OnUpdateGuildQuestTops {};
struct OnGetGuildQuestRewardResult {};

// Help among members

/// The player's request for help is out.
struct OnHelpDataCreate {};
struct OnHelpDataUpdate {
    std::uint32_t helpID = 0;
};
/// The player's own request is over.
struct OnHelpDataRemove {};
/// What the player got for giving.
struct OnDonateGuildHelp {
    std::uint32_t GetExp = 0;
    std::uint32_t GetCoin = 0;
    std::uint32_t GetGuildCoin = 0;
    std::int32_t GetGuildContribution = 0;
};
/// The player has taken what others gave.
struct OnTakeHelpItem {};
