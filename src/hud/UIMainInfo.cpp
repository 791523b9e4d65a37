/*
 * Fills a status bar from the player's data and keeps it current by events. Init registers the
 * listeners and badges first and then fills the bar once, so later changes arrive through the same
 * Show methods. Where the player is decides which parts are on: a visit hides what belongs to home
 * and asks for the owner's card, whose arrival sets the invite button. Action points also change
 * with time alone, so Update watches a deadline that ShowActionPt sets.
 */
#include "hud/UIMainInfo.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Text.h"
#include "events/PlayerEvents.h"
#include "events/QuestEvents.h"
#include "events/ShopEvents.h"
#include "events/SocialEvents.h"
#include "hud/ActionPtTip.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "player/PlayerProfile.h"
#include "player/cards/FriendshipPoints.h"
#include "player/cards/MeishiRequests.h"
#include "player/progress/ActionPoints.h"
#include "quests/orders/PlayerOrders.h"
#include "quests/orders/window/UIOrder.h"
#include "quests/window/UIQuest.h"
#include "session/StateManager.h"
#include "session/TimeComponent.h"
#include "shop/store/DepositactiveData.h"
#include "shop/vip/PlayerVip.h"
#include "shop/vip/UIVIP.h"
#include "social/friends/FriendRequests.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/tips/TipOperate.h"

COMPONENT(UIMainInfo);

namespace {

bool IsInVillage() {
    return StateManager::IsState<StateBasicControl>();
}
// Both conditions are needed: outside the village state this is false, even if the cached login
// data still names another village.
bool IsVisiting() {
    return IsInVillage() && CacheLoginData::IsOtherVillage();
}

}  // namespace

void UIMainInfo::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, Exp, Level, playerName, FriendPt, Coin, Cash, VipLevel, ActionPt, APTip, FriendTip,
                AreaHaveCurrency, VipObj, _dailyQuestBtnGo, _orderBtnGo, InviteFriendBtnobj, InfoRedPointObj,
                DailyQuestRedPoint, VipRedPoint);
    BIND_HANDLERS(bind, OpenPlayerInfo, click_ActionPt, click_OpenMission, click_OpenDailyQuest,
                  click_OpenOrder, click_Vip, click_buyCoin, click_buyCash, BtnClick_InviteFriend);
}

void UIMainInfo::Init() {
    ListenToEvents();
    ListenToBadges();
    ShowInfoFirst();
}

// VipObj is set again at each showing, ahead of the base class, so that it is right when the bar
// appears. Hiding leaves it alone.
bool UIMainInfo::Show(bool show, const Opening& open) {
    if (show) VipObj->SetActive(!IsVisiting());
    return UIBase::Show(show, open);
}

// Turns a method without parameters into a handler for any event. The event's content is dropped,
// because these methods read the current values from the player's data themselves.
template <class Event>
void UIMainInfo::Follow(void (UIMainInfo::*show)()) {
    ZOREvent::Register<Event>(this, [this, show](const Event&) { (this->*show)(); });
}

void UIMainInfo::ListenToEvents() {
    Follow<OnExpChanged>(&UIMainInfo::ShowExp);
    Follow<OnLevelChanged>(&UIMainInfo::ShowLevel);
    Follow<OnRoleNameChanged>(&UIMainInfo::ShowName);
    Follow<OnCoinChanged>(&UIMainInfo::ShowCoin);
    Follow<OnCashChanged>(&UIMainInfo::ShowCash);
    Follow<OnActionPtChanged>(&UIMainInfo::ShowActionPt);
    Follow<OnVipChanged>(&UIMainInfo::UpdateVipLevel);
    Follow<OnFriendShipPtChanged>(&UIMainInfo::ShowFriendPt);
    Follow<OnVillageHelpOrders>(&UIMainInfo::CheckShowOrderBtn);
    Follow<OnHelpOrderNotifyAdd>(&UIMainInfo::HandleOnHelpOrderNotifyAdd);
    Follow<OnHelpOrderNotifyRemove>(&UIMainInfo::HandleOnHelpOrderNotifyRemove);
    // Registered directly and not through Follow, since the handler needs the card that the event
    // carries.
    ZOREvent::Register<OnEnterOtherViliage>(this, &UIMainInfo::HandleEnterOtherViliage);
}

void UIMainInfo::ListenToBadges() {
    RedPointMainUI::Light(MainUIType::Quest, DailyQuestRedPoint);
    RedPointMainUI::Light(MainUIType::Vip, VipRedPoint);
    RedPointMainUI::AddItemCallBack(MainUIType::Info, {this, &UIMainInfo::cbInfoProcess}, true);
}

// In another village the badge stays dark even when the result is not 0.
void UIMainInfo::cbInfoProcess(RedPointResults results) {
    InfoRedPointObj->SetActive(results[RedPointSlot::Shown] != 0 && CacheLoginData::IsSelfVillage());
}

// What it shows

void UIMainInfo::ShowInfoFirst() {
    // ShowLevel also sets the experience bar, which is why ShowExp is not called here.
    ShowLevel();
    ShowCoin();
    ShowCash();
    ShowActionPt();
    ShowFriendPt();
    ShowName();
    CheckShowOrderBtn();

    // Three cases come out of this. At home the daily quests, currency and VIP are on and the
    // invitation is off; on a visit it is the reverse; outside the village state currency and VIP
    // stay on, but the daily quests are off.
    const bool isVisiting = IsVisiting();
    _dailyQuestBtnGo->SetActive(IsInVillage() && !isVisiting);
    InviteFriendBtnobj->SetActive(isVisiting);
    AreaHaveCurrency->SetActive(!isVisiting);
    VipObj->SetActive(!isVisiting);
    // The answer comes as OnEnterOtherViliage. Init has registered its listener by now, so the
    // request must not move ahead of ListenToEvents.
    if (isVisiting)
        SendServerToGetSocial(eMeishiSocialType::EnterOtherViliage, {CacheLoginData::VillageOwnerId});
    else
        UpdateVipLevel();
}

void UIMainInfo::ShowName() {
    playerName->SetText(PlayerData::Of<PlayerProfile>().looks.RoleName);
}

void UIMainInfo::ShowExp() {
    // Without a progress value the bar keeps its last position.
    if (const auto progress = PlayerData::Of<PlayerProfile>().LevelProgress()) Exp->SetValue(*progress);
}

void UIMainInfo::ShowLevel() {
    Level->SetText(std::to_string(PlayerData::Of<PlayerProfile>().data.Level));
    ShowExp();
}

void UIMainInfo::ShowCoin() {
    Coin->SetText(StringReader::GetCurrencyString(PlayerData::Of<PlayerMoney>().currency.Coin));
}

void UIMainInfo::ShowCash() {
    Cash->SetText(StringReader::GetCurrencyString(PlayerData::Of<PlayerMoney>().currency.Cash));
}

/// Only somebody who reads the points brings them up to date. The bar may have been hidden for long.
void UIMainInfo::Update() {
    if (TimeComponent::GetServerTimestamp() >= _nextActionPt) ShowActionPt();
}

// Sets the next deadline as well as the texts: at server second 1000 with a wait of 90 it becomes
// 1090, and the first Update from then on comes back here for a new one. OnActionPtChanged leads
// here too, so a change of points also moves the deadline.
void UIMainInfo::ShowActionPt() {
    const std::string points = ActionPtTip::PointsText();
    const std::int64_t wait = PlayerData::Of<ActionPoints>().ActionPtRemainTime();
    _nextActionPt = TimeComponent::GetServerTimestamp() + static_cast<std::uint64_t>(wait);
    for (const auto& text : ActionPt)
        text->SetText(points);
}

void UIMainInfo::ShowFriendPt() {
    constexpr std::int32_t mostOfADay = 44, title = 1750011, whatFor = 1750012;
    // The same limit goes into the counter and the tip, so the two agree: 30 points today with a
    // limit of 100 show as "30/100".
    const std::int32_t most = GameDataManager::GetVariableInteger(mostOfADay, 0);
    FriendPt->SetText(fmt::format("{}/{}", PlayerData::Of<FriendshipPoints>().friendShipPt.TodayPt, most));
    FriendTip->UpdateTipData(TipType::Text, StringReader::GetString(title),
                             StringReader::GetString(whatFor, most));
}

void UIMainInfo::UpdateVipLevel() {
    VipLevel->SetText(StringReader::GetVipLevel(PlayerData::Of<PlayerVip>().VIP()));
}

void UIMainInfo::CheckShowOrderBtn() {
    // An entry of the list may be null, so the pointer is tested before its status is read. An
    // entry with status None doesn't count, and an empty list hides the button.
    const auto isThere = [](const std::shared_ptr<AOrderModel>& order) {
        return order && order->OrderStatus() != eOrderStatus::None;
    };
    _orderBtnGo->SetActive(IsVisiting() &&
                           std::ranges::any_of(PlayerData::Of<PlayerOrders>().GetOrders(false), isThere));
}

// Its buttons

void UIMainInfo::OpenPlayerInfo() {
    UIManager::OpenUI("UIPlayerInfo");
}

void UIMainInfo::click_ActionPt() {
    APTip->Open();
}

void UIMainInfo::click_OpenMission() {
    UIManager::OpenUI<UIQuest>();
}

void UIMainInfo::click_OpenDailyQuest() {
    UIManager::OpenUI<UIQuest>(eQuestTabType::Daily);
}

void UIMainInfo::click_OpenOrder() {
    UIManager::OpenUI<UIOrder>();
}

void UIMainInfo::click_Vip() {
    PlayerVip::VipInfoUpdate();
    UIManager::OpenUI<UIVIP>();
}

void UIMainInfo::click_buyCoin() {
    DepositactiveData::GetDepositactiveDataToServer(eInGameShopType::BuyCoin, 0);
}

void UIMainInfo::click_buyCash() {
    DepositactiveData::GetDepositactiveDataToServer(eInGameShopType::BuyCash, 0);
}

// The owner of the village that the player visits

void UIMainInfo::HandleEnterOtherViliage(const OnEnterOtherViliage& entered) {
    // Kept as a copy because the click comes long after the event is over and needs the owner's id
    // and friend state.
    _keepOtherMeishi = entered.Meishi;
    InviteFriendBtnobj->SetActive(!_keepOtherMeishi.IsFriend);
}

void UIMainInfo::BtnClick_InviteFriend() {
    // Hidden before the check, so a second tap can't send another invitation. A refusal leaves it
    // hidden as well; the next card to arrive decides anew.
    InviteFriendBtnobj->SetActive(false);
    if (!UIPromptMessage::Refuse(WhyNotInvite(_keepOtherMeishi)))
        ZORProtocol::Request_Q_Invite(_keepOtherMeishi.MeishiBase.PlayerId);
}
