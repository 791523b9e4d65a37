/*
 * Fills the guild window from the player's own guild record and opens further windows from its
 * buttons. Registering for events also draws the record once, so the window has its contents
 * before the first event comes. The handlers take nothing from the events and read the record
 * again, so a change has to be stored there before its event is raised. A new member count has a
 * shorter path than the full redraw, which ends up in the same method.
 */
#include "guild/UIGuild.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/MapRows.h"
#include "data/rows/SystemRows.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/GuildEvents.h"
#include "events/SocialEvents.h"
#include "guild/GuildEmblems.h"
#include "guild/GuildProgress.h"
#include "guild/UIGuild_Quest.h"
#include "guild/bonus/UIGuild_Bonus.h"
#include "guild/members/UIGuild_Member.h"
#include "guild/settings/UIGuild_Setting.h"
#include "player/PlayerData.h"
#include "player/guild/GuildData.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/widgets/UIGray.h"

COMPONENT(UIGuild);

void UIGuild::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, EmblemBackImg, EmblemFrontImg, NameText, GuildIDText, LevelText, ExpText, StyleText,
                MemberCountText, LanguageText, AnnouncementText, MoneyText, ExpSlider, RedPointMember,
                RedPointMission, RedPointBonus, ResourceBtn, TownBtn, MissionBtn, NoAnnouncementObj);
    BIND_HANDLERS(bind, BtnClick_Close, BtnClick_OpenMember, BtnClick_OpenBonus, BtnClick_OpenSetting,
                  BtnClick_OpenResource, BtnClick_GoGuildTown, BtnClick_OpenMission);
}

void UIGuild::Init() {
    for (const auto& door : {ResourceBtn, TownBtn, MissionBtn})
        UIGray::SetUIGray(door, false);
    RedPointGuildSub::Light(GuildSubType::GuildAnswerJoin, RedPointMember);
    RedPointGuildSub::Light(GuildSubType::MissionReward, RedPointMission);
    RedPointGuildSub::Light(GuildSubType::BonusReward, RedPointBonus);
}

void UIGuild::RegisterEvent() {
    // The quest window opens through this event, while the mission button itself leads to the
    // message in BtnClick_OpenResource.
    Listen<OnOpenUIGuildQuest>(&UIGuild::HandleOpenUIGuildQuest);
    Listen<OnGuildGone, OnEnterVilliageOtherProcess>(&UIGuild::BtnClick_Close);
    // It stays behind the windows that change these.
    Listen<OnGetGuildMainData, OnGuildSettingProcess, OnSuccessChangeEmblem>(&UIGuild::updateGuildInfo);
    Listen<OnUpdateUIGuildMember>(&UIGuild::ShowMemberCount);
    updateGuildInfo();
}

void UIGuild::updateGuildInfo() {
    constexpr std::int32_t code = 1810786;
    const Guild& guild = PlayerData::Of<GuildData>().PlayerGuild;
    NameText->SetText(guild.GuildName);
    GuildIDText->SetText(StringReader::GetString(code, guild.GetGuildString()));
    LevelText->SetText(StringReader::GetLevel(guild.GuildLevel));
    // The level's row holds the experience that fills the bar. Without a row for this level, bar
    // and text keep what they showed before.
    if (const auto row = GameDataManager::GetData<GuildLevel>(guild.GuildLevel, Key::Row))
        ShowProgress(*ExpSlider, *ExpText, guild.GuildExp, row->GuildExp);
    ShowMemberCount();
    // The names of the styles lie one after another in the string table, so the style's number is
    // the distance from the first: style 0 reads the first id itself, style 2 the id two above it.
    StyleText->SetText(
        StringReader::GetString(GuildData::FIRST_STYLE_LANGUAGE_ID + static_cast<std::int32_t>(guild.Style)));
    if (const auto row = GameDataManager::GetData<LanguageSetting>(guild.Language, Key::Any))
        LanguageText->SetText(StringReader::GetString(row->LanguageName));
    AnnouncementText->SetText(guild.Announcement);
    // An empty announcement leaves its text blank, and this node takes its place.
    NoAnnouncementObj->SetActive(guild.Announcement.empty());
    MoneyText->SetText(std::to_string(guild.GuildMoney));
    ShowEmblem(EmblemBackImg, guild.EmblemBack);
    ShowEmblem(EmblemFrontImg, guild.EmblemFront);
}

// The record gives the count and the level's row the limit, so a guild of 12 on a level with room
// for 30 shows 12 of 30. A level without a row leaves the old text.
void UIGuild::ShowMemberCount() {
    const Guild& guild = PlayerData::Of<GuildData>().PlayerGuild;
    if (const auto row = GameDataManager::GetData<GuildLevel>(guild.GuildLevel, Key::Row))
        MemberCountText->SetText(StringReader::GetSomeOfAll(guild.MemberCount, row->MemberMax));
}

// Its doors

void UIGuild::BtnClick_OpenMember() {
    UIManager::OpenUI<UIGuild_Member>();
}
void UIGuild::BtnClick_OpenBonus() {
    UIManager::OpenUI<UIGuild_Bonus>();
}
void UIGuild::BtnClick_OpenSetting() {
    UIManager::OpenUI<UIGuild_Setting>();
}
void UIGuild::BtnClick_OpenResource() {
    // The resource, town and mission buttons all end here, with the same message.
    constexpr std::int32_t notYet = 1900165;
    UIPromptMessage::CenterMsg(notYet);
}
void UIGuild::HandleOpenUIGuildQuest() {
    UIManager::OpenUI<UIGuild_Quest>();
}
