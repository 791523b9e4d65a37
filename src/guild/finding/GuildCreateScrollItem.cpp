#include "guild/finding/GuildCreateScrollItem.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/MapRows.h"
#include "data/rows/SystemRows.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "guild/GuildEmblems.h"
#include "player/guild/GuildData.h"

COMPONENT(GuildCreateScrollItem);

void GuildCreateScrollItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, EmblemBack, EmblemFront, GuildName, GuildPresidentName, GuildLevel, GuildMemberCount,
                GuildLanguage, LevelLimit, JoinRule, IsSelectObj);
}

void GuildCreateScrollItem::UpdateItem(const Guild& guild, std::uint64_t selectedGuild) {
    constexpr std::int32_t anyLevel = 1810826, fromLevel = 1810827;
    _guildID = guild.GuildID;
    ShowEmblem(EmblemBack, guild.EmblemBack);
    ShowEmblem(EmblemFront, guild.EmblemFront);
    GuildName->SetText(guild.GuildName);
    GuildPresidentName->SetText(guild.PresidentName);
    GuildLevel->SetText(std::to_string(guild.GuildLevel));
    if (const auto row = GameDataManager::GetData<::GuildLevel>(guild.GuildLevel, Key::Row))
        GuildMemberCount->SetText(StringReader::GetSomeOfAll(guild.MemberCount, row->MemberMax));
    if (const auto row = GameDataManager::GetData<LanguageSetting>(guild.Language, Key::Full))
        GuildLanguage->SetText(StringReader::GetString(row->LanguageName));
    LevelLimit->SetText(guild.JoinLevel == 0 ? StringReader::GetString(anyLevel)
                                             : StringReader::GetString(fromLevel, guild.JoinLevel));
    JoinRule->SetText(StringReader::GetString(GuildData::FIRST_JOIN_LANGUAGE_ID +
                                              static_cast<std::int32_t>(guild.JoinRule)));
    IsSelectObj->SetActive(guild.GuildID == selectedGuild);
}
