#pragma once

#include <cstdint>
#include <string>

#include "protocol/records/social/MeishiRecords.h"

/// A player in a list of friends, guests or guild members: only a number until the name card has come.
class MeishiData {
public:
    /// The friend whom everybody has, and who isn't a player.
    static constexpr std::uint32_t NPC_FAKE_PLAYERID = 1;

    explicit MeishiData(std::uint32_t playerID) : PlayerId(playerID) {}

    void SettingNpcData();
    void UpdateMeishiData(const Protocol::Outer::Meishi::MeishiGeneric& card);
    /// The same for a guest, whose last visit counts.
    void UpdateVisitorData(const Protocol::Outer::Meishi::MeishiGeneric& card);
    void UpdateVisitorTime(std::uint64_t time) { LastOnline = time; }

    std::uint32_t PlayerId;
    std::uint32_t PlayerLevel = 1;
    std::string RoleName;
    std::string ProfileIcon;  // the picture's address
    std::string GuildName;    // empty without a guild
    /// Server time in milliseconds, 0 while online. Of a guest: when they came last.
    std::uint64_t LastOnline = 0;
    std::uint32_t PlayerVillageId = 0;
    std::uint32_t VipLevel = 0;
    bool IsNpc = false;
    bool DetailFlag = false;  // the card has come
};

/// Milliseconds since a player was there last; 0 for somebody who is online, never for anybody else: the
/// clocks may differ a little.
std::uint64_t TimeSinceOnline(std::uint64_t lastOnline);
