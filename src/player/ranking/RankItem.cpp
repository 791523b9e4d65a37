/*
 * Writes a RankData into the widgets of a ranking row. The base class sets medal, place and score;
 * the player's and the guild's row run it first, in Bind as in UpdateRankData, and then add their
 * own pictures and texts. Both end in ShowName, which marks the row whose id is the player's own
 * or that of the player's guild.
 */
#include "player/ranking/RankItem.h"

#include <string>

#include "engine/core/Binder.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/guild/GuildData.h"
#include "player/ranking/RankData.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(RankPlayerItem);
COMPONENT(RankGuildItem);

/// White letters lie on a medal or on the own row's mark, brown ones on the row.
static void Show(Text& text, const std::string& value, bool isWhite) {
    // Channels run from 0 to 1, so 0x81 becomes 129 / 255, about 0.51.
    constexpr Color white{1, 1, 1, 1}, brown{0x81 / 255.f, 0x43 / 255.f, 0x0c / 255.f, 1};
    text.SetText(value);
    text.SetColor(isWhite ? white : brown);
}

void RankItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, TopRankImgs, RankText, Score, SelfImgObj);
}

void RankItem::UpdateRankData(int rankIndex, const RankData& row) {
    constexpr int TOP_THREE = 3;
    // The counter climbs with the images: rankIndex 1 lights only the second, and an index past
    // the last one lights none.
    for (int medal = 0; const auto& image : TopRankImgs)
        image->SetActive(medal++ == rankIndex);
    // Index 2 reads "3" in white, index 3 reads "4" in brown.
    Show(*RankText, std::to_string(rankIndex + 1), rankIndex < TOP_THREE);
    Score->SetText(std::to_string(row.RankScore));
}

void RankItem::ShowName(Text& name, const std::string& value, bool isOwn) {
    SelfImgObj->SetActive(isOwn);
    Show(name, value, isOwn);
}

void RankPlayerItem::Bind(Binder& bind) {
    RankItem::Bind(bind);
    BIND_FIELDS(bind, Profile, Level, PlayerName, GuildName);
}

void RankPlayerItem::UpdateRankData(int rankIndex, const RankData& row) {
    RankItem::UpdateRankData(rankIndex, row);
    Level->SetText(std::to_string(row.Level));
    if (GuildName) {
        GuildName->object->SetActive(!row.GuildName.empty());
        GuildName->SetText(row.GuildName);
    }
    Profile->Reload(row.MainIconString);
    ShowName(*PlayerName, row.PlayerName, row.ID == OwnId());
}

void RankGuildItem::Bind(Binder& bind) {
    RankItem::Bind(bind);
    BIND_FIELDS(bind, EmblemFront, EmblemBack, GuildName);
}

void RankGuildItem::UpdateRankData(int rankIndex, const RankData& row) {
    RankItem::UpdateRankData(rankIndex, row);
    EmblemFront->Reload(row.MainIconString);
    EmblemBack->Reload(row.SubIconString);
    ShowName(*GuildName, row.GuildName, row.ID == PlayerData::Of<GuildData>().PlayerGuild.GuildID);
}
