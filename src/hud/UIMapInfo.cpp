/*
 * Works the buttons and badges around the small map. Init sets the starting state, RegisterEvent
 * ties game events to handlers that redraw single parts, and Enabled redoes the shop part. The
 * check-in buttons and the foldable event group belong together: when the former change, the group
 * is counted again. Some buttons open a window at once, while others send a request or wait for a
 * token first.
 */
#include "hud/UIMapInfo.h"

#include <algorithm>

#include "account/sdk/BraskData.h"
#include "account/sdk/JUXNativeUtils.h"
#include "activities/LoginEventService.h"
#include "activities/checkin/CheckInRequests.h"
#include "activities/checkin/PlayerCheckIns.h"
#include "activities/checkin/UIPersonalCheckIn.h"
#include "activities/feasts/UIEvent.h"
#include "bigmap/WorldList.h"
#include "data/GameDataManager.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/layout/GridLayout.h"
#include "events/ActivityEvents.h"
#include "events/PlayerEvents.h"
#include "events/QuestEvents.h"
#include "events/SessionEvents.h"
#include "events/ShopEvents.h"
#include "events/WorldEvents.h"
#include "hud/map/UIMap.h"
#include "hud/map/UIMiniMap.h"
#include "player/CacheLoginData.h"
#include "player/activities/PlayerActivity.h"
#include "sdk/modules/account/JUXSession.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/web/UIWebview.h"

COMPONENT(UIMapInfo);

void UIMapInfo::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, UIMiniMap, _hideInOtherFarm, feedBackAddress, EventGroup, EventGroupGrid,
                EventGroupBtnRedPointObj, personalCheckInObj, personalCheckInRedPointObj, dailyCheckInObj,
                dailyCheckInObjRedPointObj, GoActivityBtn, GoRedPointActivity, IngameshopParentObj,
                RedPointIngameShop, IngameShopObj, SpIngameShopObj, SpIngameShopIcon, CountDownObj,
                SpIngameShopCountDown, TriggerPackObj, TriggerPackIcon, TriggerPackCountDownText);
    BIND_HANDLERS(bind, BtnClick_OpenInGameShop, BtnClick_OpenSpIngameShop, BtnClick_OpenTriggerIngameShop,
                  BtnClick_OpenPersonalCheckIn, BtnClick_OpenDailyCheckIn, BtnClick_OpenUIEvent,
                  BtnClick_OpenNews, FeedBack, click_WorldMapSwitch, BtnClick_OpenMap,
                  BtnClick_EventGroupSwitch);
}

void UIMapInfo::Init() {
    _instance = this;
    // Must be read before updateEventObjStatus first opens the group: that sets the columns to the
    // number in use, and the layout's own maximum would be lost.
    _eventGroupGridMaxColumnCount = EventGroupGrid->Columns();
    IngameshopParentObj->SetActive(true);
    ShowCheckIns();
    updateEventObjStatus(false);
    Event_OnGetActivityData();
    ListenToBadges();
}

void UIMapInfo::RegisterEvent() {
    // Entries of the list may be empty, hence the test. The others show in the player's own
    // village alone.
    for (Object* own : _hideInOtherFarm)
        if (own) own->SetActive(CacheLoginData::IsSelfVillage());
    // No event type is named here, as it follows from the handler's parameter.
    Listen(&UIMapInfo::HandleUpdateQuestIcon);
    Listen<OnGetPersonalCheckIn>(&UIMapInfo::Event_OnGetPersonalCheckIn);
    Listen<OnGetDailyCheckIn, OnNewDay>(&UIMapInfo::Event_OnGetDailyCheckIn);
    // OnLocksChanged has two listeners in this list: this one for the activity button and
    // updateShowTriggerPackUI for the pack.
    Listen<OnGetActivityData, OnLocksChanged>(&UIMapInfo::Event_OnGetActivityData);
    Listen<OnInitIngameshopUI>(&UIMapInfo::HandleUpdateIngameShop);
    Listen<OnGotFirstBuyReward>(&UIMapInfo::HandleGotFirstBuyReward);
    Listen<OnIngameshopClose>(&UIMapInfo::HandleIngameshopClose);
    Listen<OnLocksChanged>(&UIMapInfo::updateShowTriggerPackUI);
}

/// What ends stops counting down while it is hidden.
void UIMapInfo::Enabled() {
    HandleUpdateIngameShop();
}

// The small map

void UIMapInfo::InitMiniMap() {
    UIMiniMap->InitMiniMapInfo();
}

void UIMapInfo::SettingMiniMapUseData() {
    // The order matters: whoever answers the event adds an icon through HandleUpdateQuestIcon, and
    // cleaning afterwards would wipe the answers.
    UIMiniMap->CleanAllDatas();
    ZOREvent::Raise(OnOpenUIMap{});
}

void UIMapInfo::HandleUpdateQuestIcon(const RequestUIMapDisplayIcon& event) {
    UIMiniMap->UpdateQuestData(event);
}

// Check-ins and events

void UIMapInfo::ShowCheckIns() {
    using Protocol::eTurnOnFeatureType;
    // A check-in button needs its feature switched on and something left to collect; either one
    // failing hides it.
    personalCheckInObj->SetActive(LoginEventService::CheckFlag(eTurnOnFeatureType::PersonalCheckIn) &&
                                  !CheckIns().IsPersonalFinish());
    dailyCheckInObj->SetActive(LoginEventService::CheckFlag(eTurnOnFeatureType::DailyCheckIn) &&
                               !CheckIns().IsDailyFinish());
}

void UIMapInfo::Event_OnGetPersonalCheckIn() {
    // The buttons come first, because the group's count depends on which of them are shown.
    // Passing the current flag keeps an open group open with new columns, and a closed one closed.
    ShowCheckIns();
    updateEventObjStatus(_eventGroupFlag);
}

void UIMapInfo::updateEventObjStatus(bool open) {
    // Opens the group if asked to and if it has something to show. With a maximum of 4 columns, 3
    // shown children get 3 columns and 6 get 4. With none the group stays closed, so the grid is
    // never set to 0 columns.
    const auto count =
        static_cast<int>(std::ranges::count_if(EventGroupGrid->object->Children(), &Object::IsShownItself));
    // Holds what really happened, not what was asked. The switch button inverts it, so after a
    // vain attempt the next tap tries to open again.
    _eventGroupFlag = open && count > 0;
    if (_eventGroupFlag) EventGroupGrid->SetColumns(std::min(count, _eventGroupGridMaxColumnCount));
    EventGroup->SetActive(_eventGroupFlag);
}

void UIMapInfo::Event_OnGetActivityData() {
    const bool isOpen = PlayerActivity::ActivityOpen();
    GoActivityBtn->SetActive(isOpen);
    Log::Info("setactivitybtnactivt {}", isOpen);
}

void UIMapInfo::ListenToBadges() {
    RedPointMainUI::Light(MainUIType::IngameShop, RedPointIngameShop);
    RedPointMainUI::Light(MainUIType::Activity, GoRedPointActivity);
    RedPointMapInfoUIGroup::Light(EventGroupBtnRedPointObj);
    RedPointMapInfoUI::Light(MapUiBtnType::DailyCheckIn, dailyCheckInObjRedPointObj);
    RedPointMapInfoUI::Light(MapUiBtnType::PersonalCheckIn, personalCheckInRedPointObj);
}

void UIMapInfo::BtnClick_OpenPersonalCheckIn() {
    UIManager::OpenUI<UIPersonalCheckIn>();
}

/// The answer opens the window: another day may have begun since the last one, or none has come yet.
void UIMapInfo::BtnClick_OpenDailyCheckIn() {
    ZORProtocol::Q_DailyData();
}

void UIMapInfo::BtnClick_OpenUIEvent() {
    // Asked again at the click, since the button's state dates from the last event.
    if (!UIPromptMessage::Refuse(PlayerActivity::WhyNotOpen())) UIManager::OpenUI<UIEvent>();
}

// News

void UIMapInfo::BtnClick_OpenNews() {
    // Without a session nothing happens, and no lock is taken. Otherwise the screen lock is held
    // until the answer; emplace destroys one still held from an earlier request before it makes
    // the new one.
    if (const auto& session = JUX::JUXSession::CurrentSession())
        session->RequestSSOTokenForWeb(
            {&_news.emplace(), [this](const JUX::JUXError& error, const std::string& token) {
                 getSSOTokenComplete(error, token);
             }});
}

/// Without a token the page is the same for everybody.
void UIMapInfo::getSSOTokenComplete(const JUX::JUXError&, const std::string& token) {
    // Comes before anything else and for errors too, or a failed request would leave the screen
    // locked.
    _news.reset();
    UIManager::OpenUI<UIWebview>(BraskData::Instance().GetNewsURL(token));
}

void UIMapInfo::FeedBack() {
    constexpr std::int32_t opens = 1750014;
    UIPromptMessage::StackMsg(opens);
    JUXNativeUtils::OpenBrowser(feedBackAddress);
}

// Maps

void UIMapInfo::click_WorldMapSwitch() {
    // Just asks the server for the list; no window is opened here.
    ZORProtocol::Q_QueryWorldList();
}

void UIMapInfo::BtnClick_OpenMap() {
    // A place without a row and a row without a map both end in an empty name, and then nothing
    // opens. A name that isn't empty also proves that scene is not null for the scale below.
    const auto scene = GameDataManager::GetData<SceneList>(CacheLoginData::GetNowSceneId(), Key::Any, false);
    const std::string map = scene ? scene->ZoneMap._String() : "";
    if (!map.empty()) UIManager::OpenUI<UIMap>(map, scene->ZoneMapScale, UIMiniMap->IsPlayerVillage());
}
