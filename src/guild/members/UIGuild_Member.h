#pragma once

#include <array>
#include <vector>

#include "player/cards/MeishiData.h"
#include "player/guild/GuildData.h"
#include "ui/UIBase.h"
#include "ui/lists/LongList.h"

class GuildApplyScrollItem;
class GuildMemberInteractionEvent;
class GuildMemberScrollItem;
class Text;
class Toggle;
struct OnGetMeishi;

/// The people of the player's guild, who wants to join it, and whom it wants. A row that is tapped opens the
/// buttons for what can be done with that person.
class UIGuild_Member : public UIBase {
public:
    /// Begins with a page other than the members, for those who may answer requests.
    void Open(MemberPageType page = MemberPageType::Member);
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;

private:
    /// What can be done with somebody, in the order of the buttons.
    enum Action { NameCard, Visit, ChangePresident, Kick, Leave };
    using Offered = std::array<bool, 5>;  // by `Action`

    // Pages
    void OnToggleMember(bool isOn) { ShowPage(MemberPageType::Member, isOn); }
    void OnToggleReview(bool isOn) { ShowPage(MemberPageType::Join, isOn); }
    void OnToggleInvite(bool isOn) { ShowPage(MemberPageType::Invite, isOn); }
    void ShowPage(MemberPageType page, bool isOn);
    void ShowTabs();
    void initShowMember(MemberPageType page);
    void ChangeToggle(MemberPageType page);
    void AskForList();
    void memberDetailProcess();
    void applyDetailProcess();
    void updatePageInfo();
    void ShowMember(GuildMemberScrollItem& row, const GuildMember& member);
    void ShowApply(GuildApplyScrollItem& row, const MeishiData& player);

    // The buttons for a person
    void OnMemberClicked(std::uint32_t playerID, Object& row);
    void OnApplyClicked(std::uint32_t playerID, Object& row);
    void ShowActionDataObj(const Object& row, const Offered& offered);
    void initMemberSocial();
    void HideActions();
    void BtnClick_GuildSocial(int actionType);
    void AskForCard();
    void VisitSelected() const;
    void AskFirst(std::int32_t question, Callback<void()> doIt) const;

    // What happens meanwhile
    void HandleFinishMemberBaseData();
    void HandleUpdateScroll() { updatePageInfo(); }
    void HandleRefreshScroll();
    void HandleLeaveGuild() { Close(); }
    void HandleCloseAction() { initMemberSocial(); }
    void HandleEnterVilliageOtherProcess() { Close(); }
    void HandleGetMeishi(const OnGetMeishi& event);
    void BtnClick_Close() { Close(); }

    Ref<Text> UIMemberTitle;
    // By page
    std::vector<Ref<Toggle>> MemberTabs;
    std::vector<Ref<Object>> PageObjs;

    LongList<GuildMemberScrollItem, GuildMember> MemberScroll;
    std::vector<LongList<GuildApplyScrollItem, MeishiData>> ApplyScrolls;  // who has asked, whom it wants
    std::vector<Ref<Object>> NoApplyObjs;                   // in place of each, when it is empty
    Ref<Object> DefaultMemberItemObj, DefaultOtherItemObj;  // samples of the rows
    Ref<Object> RedPointJoin, ActionTransform;
    Ref<GuildMemberInteractionEvent> InteractionBG;
    std::vector<Ref<Object>> ActionBtns;  // by `Action`

    MemberPageType _nowPage = MemberPageType::Member;
    std::uint32_t _selectPlayerID = 0;  // 0: nobody
    std::uint32_t _cardOf = 0;          // whose profile opens when their card comes
};
