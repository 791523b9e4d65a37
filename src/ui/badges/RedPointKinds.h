#pragma once

#include "protocol/enums/AvatarType.h"
#include "protocol/enums/BuildMode.h"
#include "protocol/enums/PartnerType.h"
#include "protocol/enums/SocialEnums.h"
#include "protocol/enums/quests/QuestTabType.h"
#include "ui/badges/RedPointKind.h"
#include "ui/badges/RedPointTypes.h"

struct OnGetDailyCheckIn;
struct OnGetPersonalCheckIn;

// All kinds of badges, from the main buttons down. What lies below which is in RedPointLinks.cpp.

/// The groups of buttons on the main screens.
struct RedPointMainUI : RedPointKind<RedPointMainUI, RedPointRule::Sum, MainUIType> {
    /// Builds the whole tree.
    static void CreateLink() { LinkOnce(); }
    static void initRelation();
};

// Building

struct RedPointBuildMainType : RedPointKind<RedPointBuildMainType, RedPointRule::Sum, UIBuildMode> {
    static void initRelation();
};
/// Group pages 1 to 4, their tabs (group × 100 + sort), and the tab of all of a group (group × 100).
struct RedPointBuildPage : RedPointKind<RedPointBuildPage, RedPointRule::Sum, std::int32_t> {
    static constexpr std::int32_t MAX_PAGE_COUNT = 4;
    static void initRelation();
};
/// A building, by its key.
struct RedPointBuildUnit : RedPointKind<RedPointBuildUnit, RedPointRule::Any, std::int32_t> {
    static constexpr std::int32_t firstCount = 1;
};

// The drawer

struct RedPointDrawerSub : RedPointKind<RedPointDrawerSub, RedPointRule::Sum, DrawerSubType> {
    static void SetCountForCall(DrawerSubType subType, bool status) { Set(subType, status); }
    static void initRelation();
};
struct RedPointDomainBlock : RedPointKind<RedPointDomainBlock, RedPointRule::Count, DomainBlockTabType> {
    static void SetCountForCall(DomainBlockTabType tabType, std::int32_t count) { Set(tabType, count); }
};
struct RedPointWarehouse : RedPointKind<RedPointWarehouse, RedPointRule::Any, RedPointWarehouseType> {
    static void SetCountForCall(RedPointWarehouseType type, bool status) { Set(type, status); }
    static void initRelation();
};
/// An item of the backpack, by its key.
struct RedPointItem : RedPointKind<RedPointItem, RedPointRule::Any, std::int32_t> {};

/// Tells that something is to be shown anew.
struct RedPointUpdate : RedPointKind<RedPointUpdate, RedPointRule::Signal, RedPointUpdateID> {
    static void SetFlagOn(RedPointUpdateID id) { Get(id)->SetFlags(); }
    static void AddUpdateCallBack(RedPointUpdateID id, CBRedPointChanged callback, bool isInit) {
        AddItemCallBack(id, std::move(callback), isInit);
    }
    static void RemoveUpdateCallBack(RedPointUpdateID id, const CBRedPointChanged& callback) {
        RemoveItemCallBack(id, callback);
    }
};
struct RedPointSystem : RedPointKind<RedPointSystem, RedPointRule::Own, SystemID> {};

// Quests

struct RedPointQuestPage : RedPointKind<RedPointQuestPage, RedPointRule::Sum, eQuestTabType> {
    static void AddRefQuest(eQuestTabType pageType, std::int32_t questPKey);
    static void RemoveRefQuest(eQuestTabType pageType, std::int32_t questPKey);
};
struct RedPointQuest : RedPointKind<RedPointQuest, RedPointRule::Own, std::int32_t> {
    static constexpr std::int32_t firstCount = 1;
    /// Before the quest is put on its page, or taken off: the page tells of it.
    static void SetStatusForce(std::int32_t questPKey, bool status) {
        Get(questPKey)->SetStatusForce(status);
    }
};

// The shop, the guild and friends

/// A page of the shop, by its key.
struct RedPointIngameShopPage : RedPointKind<RedPointIngameShopPage, RedPointRule::Own, std::int32_t> {};
struct RedPointGuild : RedPointKind<RedPointGuild, RedPointRule::Any, GuildMainType> {
    static void initRelation();
};
struct RedPointGuildSub : RedPointKind<RedPointGuildSub, RedPointRule::Own, GuildSubType> {};
struct RedPointSocial : RedPointKind<RedPointSocial, RedPointRule::Own, eFriendPageType> {};

// The player's profile

struct RedPointInfo : RedPointKind<RedPointInfo, RedPointRule::Any, InfoType> {
    static void initRelation();
};
struct RedPointClothPage : RedPointKind<RedPointClothPage, RedPointRule::Any, eAvatarType> {
    static void initRelation();
};
/// Something to wear, by its key or row id.
struct RedPointClothUnit : RedPointKind<RedPointClothUnit, RedPointRule::Own, std::int32_t> {
    static RedPoint Get(std::int32_t avatarPKey);
};
/// The same when it is rented.
struct RedPointRentClothUnit : RedPointKind<RedPointRentClothUnit, RedPointRule::Own, std::int32_t> {
    static RedPoint Get(std::int32_t avatarPKey);
};
struct RedPointAchievement : RedPointKind<RedPointAchievement, RedPointRule::Own, std::int32_t> {};

// Activities, linked by their feature

struct RedPointActivityTab : RedPointKind<RedPointActivityTab, RedPointRule::Any, std::int32_t> {};
/// A condition of an activity, or its key for one that is new.
struct RedPointActivityUnit : RedPointKind<RedPointActivityUnit, RedPointRule::Own, std::int32_t> {};

// Chat

struct RedPointChatTab : RedPointKind<RedPointChatTab, RedPointRule::Any, ChannelType> {
    static void initRelation();
};
/// New messages of a channel.
struct RedPointChatItem : RedPointKind<RedPointChatItem, RedPointRule::Own, ChannelType> {};
/// Help that has come for the player, in the channel that tells of it.
struct RedPointChatHelp : RedPointKind<RedPointChatHelp, RedPointRule::Own, ChannelType> {};

// Partners

struct RedPointPartnerPage : RedPointKind<RedPointPartnerPage, RedPointRule::Sum, PartnerType> {
    static void initRelation();
};
struct RedPointPartner : RedPointKind<RedPointPartner, RedPointRule::Any, std::int32_t> {
    static constexpr std::int32_t firstCount = 1;
    static constexpr bool isToldAtOnce = true;
};

// Trees of their own

/// The button of the caravans.
struct RedPointMapTradePage : RedPointKind<RedPointMapTradePage, RedPointRule::Sum> {
    static void initRelation();
};
/// A caravan, by its place in the player's list. There are four.
struct RedPointMapTrade : RedPointKind<RedPointMapTrade, RedPointRule::Any, std::int32_t> {
    static constexpr std::int32_t firstCount = 1;
    static constexpr bool isToldAtOnce = true;
    static RedPoint Get(std::int32_t index);
};
/// The button of the check-ins.
struct RedPointMapInfoUIGroup : RedPointKind<RedPointMapInfoUIGroup, RedPointRule::Sum> {
    static void initRelation();
};
/// A check-in; it follows the check-in service.
struct RedPointMapInfoUI : RedPointKind<RedPointMapInfoUI, RedPointRule::Sum, MapUiBtnType> {
    static constexpr std::int32_t firstCount = 1;
    static void initRelation();
    static void OnLogout();
    static void onGetDailyCheckIn(const OnGetDailyCheckIn&);
    static void onGetPersonalCheckIn(const OnGetPersonalCheckIn&);
};

/// All of the above.
void ForgetRedPoints();
