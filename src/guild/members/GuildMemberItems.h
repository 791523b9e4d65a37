#pragma once

#include <cstdint>

#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"
#include "protocol/enums/GuildEnums.h"

class DropDownItem;
class GuildMember;
class MeishiData;
class Picture;
class Text;

// The rows of the members' window.

/// A person: picture, level, name, when they were there last, VIP. A tap opens the buttons for them.
class GuildPersonItem : public Component, public TakesClick {
public:
    void SetClickEvent(Callback<void(std::uint32_t playerId, Object& row)> clicked) {
        _clickAction = std::move(clicked);
    }
    void Click(PointerEvent&) override { _clickAction(_playerId, *object); }
    void Bind(Binder& bind) override;

protected:
    template <class Person>
    void ShowPerson(const Person& person, const std::string& picture);
    std::uint32_t _playerId = 0;

private:
    Ref<Picture> PlayerIcon;
    Ref<Text> PlayerLevel, PlayerName, LastOnline, VipLevelText;
    Ref<Object> VipObj;
    Callback<void(std::uint32_t, Object&)> _clickAction;
};

/// A member, with rank and contribution. Whoever may give ranks can choose another one.
class GuildMemberScrollItem : public GuildPersonItem {
public:
    void UpdateItem(const GuildMember& member);
    void Bind(Binder& bind) override;

private:
    void ShowRank(const GuildMember& member);
    void changeNewRank(int newValue);

    Ref<Picture> RankImg;
    Ref<Text> RankName, TotalContribtionText, WeekContribtionText;
    Ref<Object> SelfBackImg;
    Ref<DropDownItem> RankDropDown;
};

/// Somebody who has asked the guild, or whom it wants.
class GuildApplyScrollItem : public GuildPersonItem {
public:
    void UpdateItem(MemberPageType page, const MeishiData& player);
    void Bind(Binder& bind) override;

private:
    void BtnClick_ReviewYes() { Answer(true); }
    void BtnClick_ReviewNo() { Answer(false); }
    void Answer(bool isAccepted);
    void BtnClick_InviteCancel();

    Ref<Object> ReviewYesObj, ReviewNoObj, InviteCancelObj;
};
