/*
 * Looks up profile pictures and guild emblems in the game tables and returns their icon addresses.
 * A key without a row gives an empty string, which AddressOfProfile replaces with the address of
 * one fixed picture.
 */
#include "player/cards/ProfilePicture.h"

#include "data/AddressReader.h"
#include "data/GameDataManager.h"
#include "data/rows/MapRows.h"
#include "data/rows/SystemRows.h"

std::string ProfileIconOf(std::int32_t profileKey) {
    const auto row = GameDataManager::GetData<ProfileList>(profileKey, Key::Any, false);
    return row ? row->ProfileIcon._String() : "";
}

std::string AddressOfProfile(std::int32_t profileKey) {
    constexpr std::int32_t usualPicture = 89000019;
    const std::string own = ProfileIconOf(profileKey);
    // This also covers a row whose ProfileIcon is blank.
    return own.empty() ? AddressReader::GetAddress(usualPicture) : own;
}

std::string EmblemIconOf(std::int32_t emblemKey) {
    const auto row = GameDataManager::GetData<GuildEmblem>(emblemKey, Key::Any, false);
    return row ? row->EmblemIcon._String() : "";
}
