/*
 * Declares the guild window, whose toggles, buttons and events all end in private methods. The
 * three toggle handlers share ShowPage, and the list callbacks fill single rows from the working
 * copies kept at the bottom. Those copies belong to the window, while the guild itself and its
 * members are read from GuildData.
 */
#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "player/guild/GuildData.h"
#include "protocol/enums/GuildEnums.h"
#include "ui/UIBase.h"
#include "ui/lists/LongList.h"

class AuthorityItem;
class GuildSetting;
class OfficerItem;
class OfficerScrollItem;
class Text;
class Toggle;
struct OnGuildSettingProcess;
struct OnSetOfficer;
struct OnSuccessChangeEmblem;
struct OnUISetAuthority;

/// What the guild shows of itself, what its ranks may do, and who holds which post. Only the first is kept:
/// the server knows nothing of the other two, which begin anew with each visit to their page.
class UIGuild_Setting : public UIBase {
public:
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;

private:
    // The values serve as indexes into PageObjs and into the titles, so a new page has to take the
    // same place in all of them.
    enum class SettingPage { Setting, Authority, Officer };

    // The toggles report going off too; isOn tells ShowPage whether to fill the page or merely
    // hide it.
    void OnToggleSetting(bool isOn) { ShowPage(SettingPage::Setting, isOn); }
    void OnToggleAuthority(bool isOn) { ShowPage(SettingPage::Authority, isOn); }
    void OnToggleOfficer(bool isOn) { ShowPage(SettingPage::Officer, isOn); }
    void ShowPage(SettingPage page, bool isOn);
    void ShowRights();

    // Settings
    void BtnClick_OpenUIEmblem();
    void BtnClick_SaveGuildSetting();
    void BtnClick_DisbandGuild();
    void BtnClick_LeaveGuild();
    void HandleGuildSettingProcess(const OnGuildSettingProcess& event);
    void HandleSuccessChangeEmblem(const OnSuccessChangeEmblem& event);
    void UpdateChangeEmblem();

    // Rights
    void ResetAuthorities();
    void OnAuthorityUpdated(AuthorityItem& row, const std::int32_t& key);
    void HandleSetAuthority(const OnUISetAuthority& event);
    void BtnClick_SaveAuthoritySetting();

    // Posts
    void ResetOfficers();
    void ShowOfficer(OfficerType type);
    void ShowCandidates();
    void OnGuildMemberUpdate(OfficerScrollItem& entry, const GuildMember& member);
    void HandleFinishMemberBaseData();
    void HandleUpdateMembers();
    void HandleSetOfficer(const OnSetOfficer& event);
    // Reads the posts afresh, so choices not yet taken over by GuildData give way to what it
    // holds.
    void HandleSavedOfficer() { ResetOfficers(); }
    void BtnClick_SaveOfficerSetting() { BtnClick_SaveAuthoritySetting(); }

    void HandleLeaveGuild() { Close(); }
    void BtnClick_Close() { Close(); }

    Ref<Text> Title;
    // By page
    std::vector<Ref<Toggle>> SettingTabs;
    // Runs parallel to SettingTabs, in the order of SettingPage.
    std::vector<Ref<Object>> PageObjs;

    Ref<GuildSetting> NormalGuildSetting;
    Ref<Object> EmblemObj, SaveSettingObj, DisbandObj, LeaveGuildObj;

    LongList<AuthorityItem, std::int32_t> AuthorityScroll;
    Ref<Object> DefaultAuthorityObj, SaveAuthorityObj;

    // The first entry is for OfficerType::Farm, the next for the type one higher; ShowOfficer
    // counts from there.
    std::vector<Ref<OfficerItem>> Officers;  // by post
    LongList<OfficerScrollItem, GuildMember> OfficerScroll;
    Ref<Object> DefaultOfficerObj, SaveOfficerObj;

    // Changes only when a page comes up. Handlers ask it before they refresh the list of rights.
    SettingPage _nowPage = SettingPage::Setting;
    // Set by ShowRights and passed to each row as it is filled.
    bool _hasAuthority = false;  // the player may change the settings
    // Filled by ResetAuthorities whenever that page comes up.
    std::map<AuthorityType, std::vector<AuthorityStatus>> _tempAuthorityDict;
    std::map<OfficerType, std::uint32_t> _tempOfficers;  // 0: nobody
};
