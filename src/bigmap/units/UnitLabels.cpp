// What the labels and the icon of a unit on the big map show.

#include "bigmap/units/BigMapEntity.h"
#include "data/AddressReader.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/ui/graphics/RichText.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/PlayerUnit.h"
#include "player/caravans/PlayerCaravans.h"
#include "player/cards/PlayerHints.h"
#include "player/cards/ProfilePicture.h"
#include "player/guild/GuildData.h"
#include "protocol/BigMapGrid.h"
#include "session/TimeComponent.h"
#include "ui/look/AutoSpriteRenderer.h"

namespace {

/// The part itself says only where the sprite is.
AutoSpriteRenderer* SpriteOn(Object* part) {
    // A second call on the same part finds the renderer made by the first. A new one starts with
    // an empty sprite and shows nothing until `Show` gives it an address.
    if (!part) return nullptr;
    if (auto* sprite = part->Get<AutoSpriteRenderer>()) return sprite;
    return static_cast<AutoSpriteRenderer*>(
        part->Add(ComponentKindOf<AutoSpriteRenderer>(), [](Component& made) {
            static_cast<AutoSpriteRenderer&>(made).Reload(std::shared_ptr<const Sprite>());
        }));
}

void Show(AutoSpriteRenderer* sprite, const std::string& address) {
    // Models have different parts, so a missing one is passed over. An address that isn't valid
    // hides the sprite, or a reused unit would go on showing its last one.
    if (!sprite) return;
    if (AddressReader::IsValid(address))
        sprite->Reload(address);
    else
        sprite->Hide();
}

void Write(Text* label, std::string text) {
    if (label && label->GetText() != text) label->SetText(std::move(text));
}

}  // namespace

void BigMapEntity::FindParts() {
    // The sprites may belong to a new model that shows nothing yet. With the old address kept,
    // `UpdateInfoIcon` would take the icon for shown already and skip it.
    _infoIcon.clear();
    infoIcon = SpriteOn(FindBone(entityObj, "weather"));
    infoText = FindBoneComponent<Text>(entityObj, "text");
    infoLevel = FindBoneComponent<Text>(entityObj, "text_Level");
    infoGuild = FindBoneComponent<Text>(entityObj, "text_GuildName");
    infoPlace = FindBoneComponent<Text>(entityObj, "text_Place");
    textTrade = FindBoneComponent<Text>(entityObj, "text_Trade");
    tradeBg = FindBoneComponent<Graphic>(entityObj, "TradeBg");
    guildLogoFg = SpriteOn(FindBone(entityObj, "GuildLogoFg"));
    guildLogoBg = SpriteOn(FindBone(entityObj, "GuildLogoBg"));
}

void BigMapEntity::UpdateInfoIcon() {
    constexpr std::int32_t needsHelp = 89000024;
    if (!isUsed || !infoIcon) return;
    std::string icon;
    const auto orders =
        PlayerData::Of<PlayerHints>().GetPlayerHintNumByType(OwnerId(), Protocol::ePlayerHintType::HelpOrder);
    // A call for help goes before the weather. Weather whose map effect has no valid address gives
    // no icon, so the address stays empty and the sprite is hidden.
    if (orders != 0) {
        icon = AddressReader::GetAddress(needsHelp);
    } else if (const auto weather = TimeComponent::GetNowWeatherDate(BigMapGrid::AreaOfGrid(SelfUnit.Grid))) {
        if (AddressReader::IsValid(weather->BigMapWeatherFx._String())) icon = weather->WeatherIcon._String();
    }
    // The sprite is touched only when the address differs from the last one, as this runs for all
    // units at each change of weather.
    if (std::exchange(_infoIcon, icon) != icon) Show(infoIcon, icon);
}

void BigMapEntity::UpdateInfoText() {
    // Cleared before the checks, so a hidden unit or one reused for another type doesn't keep an
    // owner's picture. `ShowOwner` sets it again.
    iconPath.clear();
    if (!isUsed) return;
    if (SelfUnit.Type == eBigMapUnitType::Village)
        ShowOwner();
    else if (IsTrade())
        ShowTrade();
    else if (SelfUnit.Type == eBigMapUnitType::Dungeon)
        ShowDungeon();
    infoChanged(*this);
}

void BigMapEntity::ShowOwner() {
    constexpr std::int32_t ownName = 1800125, mateName = 1800126;
    // All begin empty and are written in any case, which wipes what a reused unit showed of its
    // last owner.
    std::string name, guildName, level;
    std::int32_t front = 0, back = 0;
    // An owner of 0 and an empty card with id 0 also count as equal, so the id is checked on its
    // own.
    if (IsOwnerKnown() && meishi.PlayerId != 0) {
        iconPath = AddressOfProfile(meishi.PKeyProfile);
        name = RichText::Quote(meishi.RoleName);
        guildName = RichText::Quote(meishi.GuildName);
        level = std::to_string(meishi.PlayerLevel);
        front = meishi.GuildEmblemFront;
        back = meishi.GuildEmblemBack;
        const auto& guild = PlayerData::Of<GuildData>();
        const bool isMate = guild.GetGuildMemberByPID(meishi.PlayerId);
        if (this == mainPlayer() || isMate) {
            // The own village takes its own form even if the player is found among the guild's
            // members.
            const std::int32_t form = this == mainPlayer() ? ownName : mateName;
            name = StringReader::GetString(form, name);
            guildName = StringReader::GetString(form, guildName);
        }
        // A mate's emblem comes from the guild's data, as a cached card may still have an older
        // one.
        if (isMate) {
            front = guild.PlayerGuild.EmblemFront;
            back = guild.PlayerGuild.EmblemBack;
        }
    }
    Write(infoText, name);
    Write(infoGuild, guildName);
    Write(infoLevel, level);
    Show(guildLogoFg, EmblemIconOf(front));
    Show(guildLogoBg, EmblemIconOf(back));
}

void BigMapEntity::ShowTrade() {
    // `Param_1` is a row here but a full key in `ShowDungeon`. If no such row exists, the texts
    // are emptied and the count stays 0.
    const auto trade = GameDataManager::GetData<TradeBaseList>(SelfUnit.Param_1, Key::Row, false);
    Write(infoText, trade ? std::to_string(trade->EnterLevel) : "");
    Write(infoPlace, trade ? StringReader::GetString(trade->Tradebasetitle) : "");
    std::uint32_t count = 0;
    // Caravans are counted by cell alone, and cell numbers repeat in other regions. With three
    // caravans in cell 120 at home, a trade point in cell 120 elsewhere would otherwise show 3 as
    // well.
    if (trade && MapId == PlayerData::Of<PlayerUnit>().MapId) {
        const auto& resting = PlayerData::Of<PlayerCaravans>().gridUnitCount();
        if (const auto here = resting.find(SelfUnit.Grid); here != resting.end()) count = here->second;
    }
    Write(textTrade, std::to_string(count));
    // At 0 both the number and its background are switched off.
    if (textTrade) textTrade->SetOn(count != 0);
    if (tradeBg) tradeBg->SetOn(count != 0);
}

void BigMapEntity::ShowDungeon() {
    // Only the place is written; without an entry in the table it becomes empty.
    const auto dungeon = GameDataManager::GetData<DungeonList>(SelfUnit.Param_1, Key::Full, false);
    Write(infoPlace, dungeon ? StringReader::GetString(dungeon->SceneDescId) : "");
}
