#pragma once

#include "ui/UIBase.h"

class Graphic;
class Picture;
class Slider;
class Text;

/// What the player's guild is and has, and the doors to its members, boxes and settings. The answer to
/// `Request_Q_GetMainData` opens it.
class UIGuild : public UIBase {
public:
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;

private:
    void updateGuildInfo();
    void ShowMemberCount();

    void BtnClick_Close() { Close(); }
    void BtnClick_OpenMember();
    void BtnClick_OpenBonus();
    void BtnClick_OpenSetting();
    // Doors that are still shut
    void BtnClick_OpenResource();
    void BtnClick_GoGuildTown() { BtnClick_OpenResource(); }
    void BtnClick_OpenMission() { BtnClick_OpenResource(); }
    void HandleOpenUIGuildQuest();

    Ref<Picture> EmblemBackImg, EmblemFrontImg;
    Ref<Text> NameText, GuildIDText, LevelText, ExpText, StyleText, MemberCountText, LanguageText,
        AnnouncementText, MoneyText;
    Ref<Slider> ExpSlider;
    Ref<Object> NoAnnouncementObj, RedPointMember, RedPointMission, RedPointBonus;
    Ref<Graphic> ResourceBtn, TownBtn, MissionBtn;
};
