#pragma once

#include <optional>
#include <string>
#include <vector>

#include "protocol/enums/InGameShopType.h"
#include "ui/UIBase.h"
#include "ui/dialog/ScreenLock.h"

class GridLayout;
class Picture;
class Text;
class UIMiniMap;
struct RequestUIMapDisplayIcon;
namespace JUX {
class JUXError;
}

/// The panel beside the small map, on show wherever the player walks: the maps, what the shop offers now, the
/// check-ins and events, news.
class UIMapInfo : public UIBase {
public:
    /// None outside of villages and dungeons.
    static UIMapInfo* Instance() { return _instance; }

    Ref<::UIMiniMap> UIMiniMap;
    /// The player enters a place.
    void InitMiniMap();
    /// The place is there: asks all who stand on the small map to say so.
    void SettingMiniMapUseData();

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void Enabled() override;

private:
    void HandleUpdateQuestIcon(const RequestUIMapDisplayIcon& event);

    // Check-ins and events

    void ShowCheckIns();
    void Event_OnGetPersonalCheckIn();
    void Event_OnGetDailyCheckIn() { Event_OnGetPersonalCheckIn(); }
    void Event_OnGetActivityData();
    void updateEventObjStatus(bool open);
    void ListenToBadges();

    // The shop

    struct Offer {
        eInGameShopType type = eInGameShopType::None;
        std::int32_t shopInfoPKey = 0;
        std::uint64_t endTime = 0;  // in server milliseconds; 0: it stays
        std::string name;           // of one that stays
        std::string icon;
    };
    static std::optional<Offer> FeaturedOffer();
    static std::optional<Offer> FirstPurchase();
    void HandleUpdateIngameShop();
    void HandleGotFirstBuyReward() { updateShowMallUI(); }
    void HandleIngameshopClose() { HandleUpdateIngameShop(); }
    void updateShowMallUI();
    void updateSpIngameShopTime(const Offer& offer);
    void defaultIngameShopIcon();
    void updateShowTriggerPackUI();
    void updateTriggerPackTime(std::uint64_t endTime);
    void EndTriggerPack();

    // Buttons

    void BtnClick_OpenInGameShop();
    void BtnClick_OpenSpIngameShop();
    void BtnClick_OpenTriggerIngameShop();
    void BtnClick_OpenPersonalCheckIn();
    void BtnClick_OpenDailyCheckIn();
    void BtnClick_OpenUIEvent();
    void BtnClick_OpenNews();
    void getSSOTokenComplete(const JUX::JUXError&, const std::string& token);
    void FeedBack();
    void click_WorldMapSwitch();
    void BtnClick_OpenMap();
    void BtnClick_EventGroupSwitch() { updateEventObjStatus(!_eventGroupFlag); }

    static inline Ref<UIMapInfo> _instance;

    std::vector<Ref<Object>> _hideInOtherFarm;
    std::string feedBackAddress;
    std::optional<ScreenLock> _news;  // until the page's address is there

    Ref<Object> EventGroup, EventGroupBtnRedPointObj;
    Ref<GridLayout> EventGroupGrid;
    int _eventGroupGridMaxColumnCount = 0;
    bool _eventGroupFlag = false;  // it is open
    Ref<Object> personalCheckInObj, personalCheckInRedPointObj, dailyCheckInObj, dailyCheckInObjRedPointObj;
    Ref<Object> GoActivityBtn, GoRedPointActivity;

    Ref<Object> IngameshopParentObj, RedPointIngameShop;
    Ref<Object> IngameShopObj;                  // the plain button
    Ref<Object> SpIngameShopObj, CountDownObj;  // in its place while there is something special
    Ref<Picture> SpIngameShopIcon;
    Ref<Text> SpIngameShopCountDown;
    eInGameShopType _keepType = eInGameShopType::None;
    std::int32_t _keepSpIngamShopPKey = 0;

    Ref<Object> TriggerPackObj;
    Ref<Picture> TriggerPackIcon;
    Ref<Text> TriggerPackCountDownText;
    std::int32_t _keepTriggerShopInfoPKey = 0;
};
