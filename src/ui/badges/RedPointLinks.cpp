// The tree of badges. Quests and activities are linked by their features, as the player gets them.

#include <initializer_list>

#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/CreaturesRows.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/QuestsRows.h"
#include "protocol/enums/InGameShopType.h"
#include "ui/badges/RedPointKinds.h"

namespace {

/// Puts badges below another one, each under its own key.
template <class Child, class Key>
void Link(const RedPoint& parent, std::initializer_list<Key> children) {
    // A child hangs under its key as a 32-bit number, while Child::Get receives the key in its own
    // type. Taking a child off again needs the same number, as RemoveRefQuest shows.
    for (const Key key : children)
        parent->AddRefRedPoint(static_cast<std::int32_t>(key), Child::Get(key));
}

/// A partner has one row for each level; its id is in the key of each.
template <class Table>
void LinkPartners(PartnerType type) {
    const RedPoint page = RedPointPartnerPage::Get(type);
    // Dividing by 100 drops the level: rows 1201 and 1202 both give partner 12. The same link is
    // therefore asked for once for each level, with the same key and the same badge.
    GameDataManager::LoopTable<Table>(
        [&](const Table& row) { Link<RedPointPartner>(page, {row.Pkey / 100}); });
}

}  // namespace

// Order, Vip and Activity get no children here.
void RedPointMainUI::initRelation() {
    using enum DrawerSubType;
    Link<RedPointBuildMainType>(Get(MainUIType::Build), {UIBuildMode::Shop, UIBuildMode::Storage});
    Link<RedPointDrawerSub>(Get(MainUIType::Drawer), {DomainBlock, Bag, Partner, Guild, Friend, Mail});
    Link<RedPointQuestPage>(Get(MainUIType::Quest),
                            {eQuestTabType::Story, eQuestTabType::Season, eQuestTabType::Daily});
    // Shop pages with another ShopIndex get no link, so their badges don't reach the shop button
    // from here.
    GameDataManager::LoopTable<IngameshopInfo>([](const IngameshopInfo& page) {
        if (page.ShopIndex == static_cast<std::int32_t>(eInGameShopType::CycleGiftPack))
            Link<RedPointIngameShopPage>(Get(MainUIType::IngameShop), {page.Pkey});
    });
    Link<RedPointInfo>(Get(MainUIType::Info), {InfoType::Avatar, InfoType::Achivement});
}

// Building

void RedPointBuildMainType::initRelation() {
    // These page numbers are building groups. RedPointBuildPage::initRelation uses the same
    // numbers as parents, so both places must agree.
    Link<RedPointBuildPage>(Get(UIBuildMode::Shop), {1, 2, 3});
    Link<RedPointBuildPage>(Get(UIBuildMode::Storage), {4});
}

// One kind serves two levels of pages: the groups 1 to 4, and below groups 1 to 3 the pages
// numbered group * 100 + sort. Sort 3 of group 2 is page 203. The numbers of two groups stay apart
// as long as MAX_PAGE_COUNT is below 100.
void RedPointBuildPage::initRelation() {
    for (const std::int32_t group : {1, 2, 3})
        for (std::int32_t sort = 1; sort <= MAX_PAGE_COUNT; ++sort)
            Link<RedPointBuildPage>(Get(group), {group * 100 + sort});
    // A building of group 2 and sort 3 hangs under pages 203 and 200. Page 200 is no child of
    // group 2, because the loop above starts at sort 1, so the group gets the building through
    // 203.
    GameDataManager::LoopTable<BuildingListList>([](const BuildingListList& row) {
        const auto show = [&](std::int32_t page) { Link<RedPointBuildUnit>(Get(page), {row.Pkey}); };
        if (row.BuildingGroup >= 1 && row.BuildingGroupSort >= 1) {
            show(row.BuildingGroup * 100 + row.BuildingGroupSort);
            show(row.BuildingGroup * 100);
        }
        constexpr std::int32_t storage = 4;
        // Sort 0 keeps these rows apart from the branch above, which needs at least 1. Group 4 has
        // no sort pages, so its buildings hang directly under 4, and also under 400.
        if (row.WarehouseGroup == storage && row.BuildingGroupSort == 0) {
            show(storage);
            show(storage * 100);
        }
    });
}

// The drawer

void RedPointDrawerSub::initRelation() {
    using enum DrawerSubType;
    Link<RedPointDomainBlock>(Get(DomainBlock), {DomainBlockTabType::DomainBlock_LevelUp,
                                                 DomainBlockTabType::DomainBlock_NewDomain});
    Link<RedPointWarehouse>(Get(Bag), {RedPointWarehouseType::Bag});
    // Link doesn't fit here, since it uses one value both as the key and to find the child. These
    // pages are found by PartnerType but hang under an id made from their table.
    const auto linkPartners = [](PartnerType type, std::int32_t id) {
        Get(Partner)->AddRefRedPoint(id, RedPointPartnerPage::Get(type));
    };
    linkPartners(PartnerType::Ride, TableTool<RideList>::MakeFullID(0));
    linkPartners(PartnerType::Npc, TableTool<NpcList>::MakeFullID(0));
    linkPartners(PartnerType::Pet, TableTool<PetList>::MakeFullID(0));
    Link<RedPointGuild>(Get(Guild), {GuildMainType::CreateGuild, GuildMainType::Guild});
    Link<RedPointSocial>(Get(Friend), {eFriendPageType::Friend, eFriendPageType::InviteRecv});
}

void RedPointWarehouse::initRelation() {
    const RedPoint bag = Get(RedPointWarehouseType::Bag);
    GameDataManager::LoopTable<Itemlist>([&](const Itemlist& item) {
        // Items of another deposit type, and those with AutoUse set, get no place below the bag.
        if (item.ItemDepositType == 1 && item.AutoUse == 0) Link<RedPointItem>(bag, {item.Pkey});
    });
}

// Table and type are paired by hand. LinkPartners can't tell when they don't belong together.
void RedPointPartnerPage::initRelation() {
    LinkPartners<NpcList>(PartnerType::Npc);
    LinkPartners<RideList>(PartnerType::Ride);
    LinkPartners<PetList>(PartnerType::Pet);
}

void RedPointGuild::initRelation() {
    using enum GuildSubType;
    Link<RedPointGuildSub>(Get(GuildMainType::CreateGuild), {PlayerAnswerInvite});
    Link<RedPointGuildSub>(Get(GuildMainType::Guild), {GuildAnswerJoin, MissionReward, BonusReward});
}

// The player's profile

void RedPointInfo::initRelation() {
    using enum eAvatarType;
    // Face is left out here and skipped again in RedPointClothPage::initRelation; the two must
    // stay in step.
    Link<RedPointClothPage>(Get(InfoType::Avatar), {Body, Hair, Hat, Mask, Back, Waist});
    GameDataManager::LoopTable<AchievementList>(
        [](const AchievementList& row) { Link<RedPointAchievement>(Get(InfoType::Achivement), {row.Pkey}); });
}

void RedPointClothPage::initRelation() {
    GameDataManager::LoopTable<AvatarList>([](const AvatarList& row) {
        const auto type = static_cast<eAvatarType>(row.AvatarType);
        // The second test relies on the order of eAvatarType: a type placed after Waist gets no
        // badges until this bound moves.
        if (type == eAvatarType::Face || type > eAvatarType::Waist) return;
        // Each row hangs two badges under the same page. The full id and the half key serve as
        // different keys, so that neither takes the other's place.
        Link<RedPointClothUnit>(Get(type), {TableTool<AvatarList>::MakeFullID(row.Pkey)});
        Link<RedPointRentClothUnit>(Get(type), {GameDataManager::HalfKey(row.Pkey)});
    });
}

// Converts the key before the lookup. initRelation already passes a full id, so the result depends
// on MakeFullID leaving such an id unchanged.
RedPoint RedPointClothUnit::Get(std::int32_t avatarPKey) {
    return RedPointKind::Get(TableTool<AvatarList>::MakeFullID(avatarPKey));
}

// Cuts the key down in the same way, although initRelation has already halved it; halving twice
// must give the same key.
RedPoint RedPointRentClothUnit::Get(std::int32_t avatarPKey) {
    return RedPointKind::Get(GameDataManager::HalfKey(avatarPKey));
}

// Quests and chat

void RedPointQuestPage::AddRefQuest(eQuestTabType pageType, std::int32_t questPKey) {
    Link<RedPointQuest>(Get(pageType), {questPKey});
}

// Must be given the page type that AddRefQuest got, since the quest is looked for under that page
// alone.
void RedPointQuestPage::RemoveRefQuest(eQuestTabType pageType, std::int32_t questPKey) {
    Get(pageType)->RemoveRefRedPoint(questPKey);
}

void RedPointChatTab::initRelation() {
    for (const ChannelType channel : {ChannelType::Guild, ChannelType::Villiage})
        Link<RedPointChatItem>(Get(channel), {channel});
    constexpr std::int32_t helpId = 100;  // apart from those of the channels
    // Link would use ChannelType::Guild as the key, which the chat item hung above already holds.
    Get(ChannelType::Guild)->AddRefRedPoint(helpId, RedPointChatHelp::Get(ChannelType::Guild));
}

// Trees of their own

void RedPointMapTradePage::initRelation() {
    // These indexes must stay within the range that RedPointMapTrade::Get accepts; a 4 here would
    // hand AddRefRedPoint a null badge.
    Link<RedPointMapTrade>(Get(), {0, 1, 2, 3});
}

// Indexes such as -1 or 4 give null, so callers with an unchecked index must test the result.
RedPoint RedPointMapTrade::Get(std::int32_t index) {
    constexpr std::int32_t caravans = 4;
    return index >= 0 && index < caravans ? RedPointKind::Get(index) : nullptr;
}

void RedPointMapInfoUIGroup::initRelation() {
    Link<RedPointMapInfoUI>(Get(), {MapUiBtnType::DailyCheckIn, MapUiBtnType::PersonalCheckIn});
}

namespace {

// The fold over the comma operator calls OnLogout kind by kind, in the order of the list.
template <class... Kinds>
void Forget() {
    (Kinds::OnLogout(), ...);
}

}  // namespace

// RedPointManager::Reset calls this last. The list is kept by hand: a new kind has to be added, or
// its OnLogout isn't called from here.
void ForgetRedPoints() {
    Forget<RedPointMainUI, RedPointBuildMainType, RedPointBuildPage, RedPointBuildUnit, RedPointDrawerSub,
           RedPointDomainBlock, RedPointWarehouse, RedPointItem, RedPointUpdate, RedPointSystem,
           RedPointQuestPage, RedPointQuest, RedPointIngameShopPage, RedPointGuild, RedPointGuildSub,
           RedPointSocial, RedPointInfo, RedPointClothPage, RedPointClothUnit, RedPointRentClothUnit,
           RedPointAchievement, RedPointActivityTab, RedPointActivityUnit, RedPointChatTab, RedPointChatItem,
           RedPointChatHelp, RedPointPartnerPage, RedPointPartner, RedPointMapTradePage, RedPointMapTrade,
           RedPointMapInfoUIGroup, RedPointMapInfoUI>();
}
