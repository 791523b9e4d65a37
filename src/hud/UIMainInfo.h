#pragma once

#include <vector>

#include "protocol/records/social/MeishiRecords.h"
#include "ui/UIBase.h"
#include "ui/badges/RedPointBase.h"

class ActionPtTip;
class Slider;
class Text;
class TipOperate;
struct OnEnterOtherViliage;

/// The status bar in the corner of the village and of the big map: who the player is, what they have, and the
/// ways to their quests. In another player's village it offers to make friends with the owner instead of what
/// belongs to home. Where the player is, it asks once: each place has a bar of its own.
class UIMainInfo : public UIBase {
public:
    bool Show(bool show, const Opening& open = nullptr) override;
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void Update() override;

private:
    /// For as long as the bar lives: a hidden one is up to date when it comes back.
    template <class Event>
    void Follow(void (UIMainInfo::*show)());
    void ListenToEvents();
    void ListenToBadges();

    // What it shows

    void ShowInfoFirst();
    void ShowName();
    void ShowExp();
    void ShowLevel();
    void ShowCoin();
    void ShowCash();
    void ShowActionPt();
    void ShowFriendPt();
    void UpdateVipLevel();
    void CheckShowOrderBtn();
    void cbInfoProcess(RedPointResults results);

    // Its buttons

    void OpenPlayerInfo();
    void click_ActionPt();
    void click_OpenMission();
    void click_OpenDailyQuest();
    void click_OpenOrder();
    void click_Vip();
    void click_buyCoin();
    void click_buyCash();

    // The owner of the village that the player visits

    void HandleEnterOtherViliage(const OnEnterOtherViliage& entered);
    void HandleOnHelpOrderNotifyAdd() { CheckShowOrderBtn(); }
    void HandleOnHelpOrderNotifyRemove() { CheckShowOrderBtn(); }
    void BtnClick_InviteFriend();

    Ref<Slider> Exp;
    Ref<Text> Level, playerName, FriendPt, Coin, Cash, VipLevel;
    std::vector<Ref<Text>> ActionPt;
    Ref<ActionPtTip> APTip;
    Ref<TipOperate> FriendTip;
    Ref<Object> AreaHaveCurrency, VipObj;
    Ref<Object> _dailyQuestBtnGo, _orderBtnGo, InviteFriendBtnobj;
    Ref<Object> InfoRedPointObj, DailyQuestRedPoint, VipRedPoint;

    std::uint64_t _nextActionPt = 0;                         // when time restores one, in server seconds
    Protocol::Outer::Meishi::MeishiSocial _keepOtherMeishi;  // all 0 until the owner's card has come
};
