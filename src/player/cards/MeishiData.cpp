/*
 * Fills a list entry from a name card, or with fixed values for the friend who isn't a player.
 */
#include "player/cards/MeishiData.h"

#include <algorithm>

#include "data/AddressReader.h"
#include "data/StringReader.h"
#include "player/cards/ProfilePicture.h"
#include "session/TimeComponent.h"

// Starts again from a blank entry with the same number, so nothing of an earlier card remains.
void MeishiData::SettingNpcData() {
    constexpr std::int32_t name = 1600101, picture = 89000050;
    *this = MeishiData(PlayerId);
    PlayerLevel = 99;
    RoleName = StringReader::GetString(name);
    ProfileIcon = AddressReader::GetAddress(picture);
    IsNpc = DetailFlag = true;
}

void MeishiData::UpdateMeishiData(const Protocol::Outer::Meishi::MeishiGeneric& card) {
    UpdateVisitorData(card);
    LastOnline = card.LastOnline;
}

// Leaves `LastOnline` alone, which for a guest holds the visit.
void MeishiData::UpdateVisitorData(const Protocol::Outer::Meishi::MeishiGeneric& card) {
    PlayerLevel = card.PlayerLevel;
    RoleName = card.RoleName;
    GuildName = card.GuildName;
    PlayerVillageId = card.VillageId;
    VipLevel = card.VIPLevel;
    ProfileIcon = AddressOfProfile(card.PKeyProfile);
    DetailFlag = true;
}

std::uint64_t TimeSinceOnline(std::uint64_t lastOnline) {
    // The result is at least 1, and the unsigned subtraction can't wrap: last seen at 5000 with a
    // clock of 4990 gives 5001 - 5000 = 1.
    return lastOnline == 0 ? 0 : std::max(TimeComponent::GetServerTime(), lastOnline + 1) - lastOnline;
}
