#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/core/Binder.h"
#include "ui/UIBase.h"
#include "ui/lists/LongList.h"

class Control;
class GuildHelpItemData;
class Picture;
class Slider;
class Text;
struct OnHelpDataUpdate;

/// Who has given how many. Of a giver whose card isn't there only the number is known.
struct UIConfirmListData {
    bool take = false;  // the player has taken these
    std::int32_t donateCount = 0;
    std::uint32_t playerLv = 0;
    std::string playerProfileKey, playerName;
};

class UIConfirmListItem : public Component {
public:
    void SetInfo(const UIConfirmListData& data);
    void Bind(Binder& bind) override;

private:
    Ref<Text> TxtPlayerName, TxtDonateCount, TxtPlayerLv;
    Ref<Picture> ImgPlayerIcon;
    Ref<Object> GoTakeMask;
};

/// The player's own request to the guild: what has come, from whom, and the button that takes it.
class UIConfirmList : public UIBase {
public:
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;

private:
    void SetInfo();
    void SetAllTake();
    void SetTitleInfo(const GuildHelpItemData& help);
    void SetList(const GuildHelpItemData& help);
    void ProcessHelpData(const GuildHelpItemData& help);
    void AddDonateData(std::uint32_t player, std::int32_t count, bool isTaken);
    void Delegate_OnItemUpdated(UIConfirmListItem& row, const UIConfirmListData& data) { row.SetInfo(data); }

    void BtnClick_Get();
    void BtnClick_Close() { Close(); }

    void Event_OnFinishBaseGuildMember();
    void Event_OnUpdateUIGuildMember() { SetInfo(); }
    void Event_OnGetMeishi() { SetInfo(); }
    void Event_OnHelpDataUpdate(const OnHelpDataUpdate& update);
    void Event_OnTakeHelpItem();

    Ref<Picture> ImgItemIcon;
    Ref<::Slider> Slider;
    Ref<Text> TxtProgress, TxtEndTime;
    LongList<UIConfirmListItem, UIConfirmListData> Scroll;
    Ref<Object> RTItemPrototype, GoEmpty;
    Ref<Control> BtnGet;

    std::vector<UIConfirmListData> _donateDataList;
    std::uint32_t _helpId = 0;
    /// What is known of them since the window was opened. Each is asked for once.
    std::map<std::uint32_t, UIConfirmListData> _givers;
    std::vector<std::uint32_t> requestGuildPlayerIDs,
        requestPlayerIDs;  // whose names are missing: members, others
    struct {
        std::int32_t item = 0, count = 0;
    } _taking;  // since the button was pressed
};
