#pragma once

#include <cstdint>

// What badges are found by, apart from the keys of tables and the enumerations of other features.

/// The groups of buttons on the main screens.
enum class MainUIType : std::int32_t { None, Build, Drawer, Quest, Order, IngameShop, Vip, Info, Activity };

/// The entries of the drawer.
enum class DrawerSubType : std::int32_t { Guild, Friend, Partner, Talent, DomainBlock, Bag, Mail, All };

/// The tabs of the land block list.
enum class DomainBlockTabType : std::int32_t {
    DomainBlock_LevelUp = 100,
    DomainBlock_Type2,
    DomainBlock_Type3,
    DomainBlock_NewDomain
};

enum class GuildMainType : std::int32_t { CreateGuild, Guild };
enum class GuildSubType : std::int32_t { PlayerAnswerInvite, GuildAnswerJoin, MissionReward, BonusReward };

/// The pages of the player's profile.
enum class InfoType : std::int32_t { Avatar, Achivement };

/// The check-ins.
enum class MapUiBtnType : std::int32_t { PersonalCheckIn, DailyCheckIn };

enum class SystemID : std::int32_t { CaravanData, All };
enum class RedPointUpdateID : std::int32_t { None, Refresh_WarehouseItem };
enum class RedPointWarehouseType : std::int32_t { Warehouse_0, Warehouse_1, Warehouse_2, Warehouse_3, Bag };
