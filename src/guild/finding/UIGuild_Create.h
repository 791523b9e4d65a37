#pragma once

#include <vector>

#include "player/guild/Guild.h"
#include "protocol/enums/GuildEnums.h"
#include "ui/UIBase.h"
#include "ui/lists/LongList.h"

class Control;
class GuildCreateScrollItem;
class GuildSetting;
class Text;
class TextField;
class Toggle;

/// For a player without a guild: finds one, founds one, answers invitations, and takes back what was asked.
/// It closes when the player is in a guild.
class UIGuild_Create : public UIBase {
public:
    /// The player has chosen it for the new guild: full keys of `GuildEmblem`.
    void UpdateEmblemFromUI(int backID, int frontID);

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;

private:
    using List = LongList<GuildCreateScrollItem, Guild>;

    // Pages
    void OnToggleSearch(bool isOn) { ShowPage(CreatePage::Search, isOn); }
    void OnToggleCreate(bool isOn) { ShowPage(CreatePage::Create, isOn); }
    void OnToggleInvited(bool isOn) { ShowPage(CreatePage::Invited, isOn); }
    void OnToggleSendJoin(bool isOn) { ShowPage(CreatePage::SendJoin, isOn); }
    void ShowPage(CreatePage page, bool isOn);
    void initShowData(CreatePage page);
    void initShowCreateGuildPage();
    void updateChangePage(CreatePage page);
    void initWhenChangePage();
    void GetDataFromServer();

    // The lists. The page for founding has none.
    List* NowList();
    void updateScrollData();
    void ShowGuild(GuildCreateScrollItem& item, const Guild& guild);
    void OnGuildClicked(std::uint64_t guildID);
    void SetSelected(std::uint64_t guildID);

    // What the player does
    void BtnClick_Close() { Close(); }
    void BtnClick_SearchGuild();
    void CallSearchData() const;
    void BtnClick_ApplyGuild();
    void BtnClick_AgreeJoinGuild() { AnswerInvitation(true); }
    void BtnClick_RefuseJoinGuild() { AnswerInvitation(false); }
    void AnswerInvitation(bool isAccepted) const;
    void BtnClick_CancelApplyGuild();
    void BtnClick_CreateGuild();
    void LockCreateButton();
    void BtnClick_OpenUIEmblem();

    // What happens meanwhile
    void HandleUpdateScroll() { updateScrollData(); }
    void HandleSuccessCreateGuild();
    void HandleJoinGuild();
    void HandleResetGuildName();

    Ref<Text> TitleText, NeedCashText;
    // By page
    std::vector<Ref<Toggle>> GuildTabs;
    std::vector<Ref<Object>> PageObjs;

    std::vector<List> GuildPageScrolls;                               // found, inviting, asked
    std::vector<Ref<Object>> NoGuildObjs;                             // in place of each, when it is empty
    Ref<Object> DefaultScrollItemObj;                                 // the sample of them all
    Ref<Object> BtnJoinObj, BtnAgreeObj, BtnRefuseObj, BtnCancelObj;  // for the chosen guild
    Ref<TextField> SearchGuildInput;
    Ref<GuildSetting> CreateGuildSetting;
    Ref<Control> CreateGuildBtn;
    Ref<Object> RedPointInvited;

    CreatePage _nowPage = CreatePage::Create;
    std::uint64_t _selectGuild = 0;            // 0: none
    bool _isSearching = false;                 // the player has, and the answer is still to come
    std::uint64_t _keepSearchUpdatedTime = 0;  // server time of the last search that came by itself
    std::int32_t _createNeedLevel = -1, _createNeedCash = -1;
};
