/*
 * Finds the row of GuildEmblem for a key and has IconManager put its icon on the picture.
 */
#include "guild/GuildEmblems.h"

#include "data/GameDataManager.h"
#include "data/rows/MapRows.h"
#include "ui/look/IconManager.h"

void ShowEmblem(Picture* into, std::int32_t emblemPKey) {
    const auto emblem = GameDataManager::GetData<GuildEmblem>(emblemPKey, Key::Full);
    if (emblem) IconManager::GetRawImageIcon(into, emblem->EmblemIcon._String());
}
