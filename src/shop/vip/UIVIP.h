#pragma once

#include <vector>

#include "ui/UIBase.h"
#include "ui/look/CloneList.h"

class Animator;
class AutoRawImage;
class Graphic;
class Slider;
class Text;
class VipInfo;

/// Something that brings VIP points.
class VipPointItem : public Component {
public:
    void Show(std::int32_t shopListPKey);
    void Bind(Binder& bind) override;

private:
    void Click_Buy();

    Ref<AutoRawImage> icon;
    Ref<Text> ItemName, ItemDes, Sell;
    std::int32_t pkey = 0;  // row of `ShopList`
};

/// The player's VIP standing: points that the days bring and diamonds buy, and a page for each level.
class UIVIP : public UIBase {
public:
    /// What the server has told is shown; with true on the page of the player's level.
    void forceUpdateUI(bool showNowVip);

    // What the player takes and buys

    void DailyFreeGift(std::int32_t rewardID);
    /// Each level has one, for real money: a row of `IngameshopList`.
    void BuyGiftPack(std::int32_t ingameShopListPKey);
    /// By row of `ShopList`.
    void BuyVipPoint(std::int32_t pkey);

    // It has come

    void ShowFreeGiftFly();
    void ShowBuyGiftFly();
    void ShowExpAddFx();
    void ShowGetTodayPoint();

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;

private:
    void RefreshVipMain();
    void RefreshPoints();
    void RefreshVipInfo();
    void UpdateFX();
    void CountDown();
    void ShowPanels(bool buysPoints, bool showsToday);

    void click_Left();
    void click_Right();
    void click_FreeGift();
    void click_BuyVipPoint();
    void click_CloseBuyVipPoint();
    void click_CloseGetVipPoint();

    std::vector<Ref<Text>> VipLV;  // of the window, and of the panel where points are bought
    Ref<Object> vipLvObj;
    Ref<Text> VipPointToday, VipLoginDays;
    Ref<Text> VipPointToday2, VipLoginDays2, VipPointTomorrow;  // of the panel with today's points
    std::vector<Ref<Slider>> VipExpSlider;
    std::vector<Ref<Text>> VipExp;
    std::vector<Ref<Animator>> VipExpFx;
    Ref<Object> BuyVipObj, FreePointImgFX, FreePointCD;
    Ref<Graphic> FreePointmg;
    Ref<Text> FreePointCDText;
    Ref<Object> LeftPageBtn, RightPageBtn;
    Ref<VipInfo> infoBase;
    Ref<Object> VipBuyPanel, VipDailyGetPanel;
    CloneList<::VipPointItem> VipPointItem;

    std::uint64_t nowShowVip = 1;             // the level whose page is shown
    std::int32_t _tempInGameShopPkey = 0;     // the pack that is being bought
    std::int32_t _tempDailyFreeRewardID = 0;  // the gift that is being taken
    bool isDailyPointUpdating = false;        // today's points are taken: the time until the next is shown
};
