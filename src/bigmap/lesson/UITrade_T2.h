#pragma once

#include <vector>

#include "ui/UIBase.h"

class Animator;
class Button;
class Text;
class UITrade_T3;

/// The lesson about trade: a market and a home on a small map, a caravan that goes from one to the other and
/// back, and a reward to look at. Its panels are in `UITrade_T3`.
class UITrade_T2 : public UIBase {
public:
    enum Step { None = -1, Choose, Panel, Out, Back, Reward, Rewarded };
    int step() const { return _step; }
    /// Null until it is shown.
    UITrade_T3* T3UI();

    void clickTradePoint();
    void playTradeAnimate();
    void clickGetRW();
    void clickHome();
    void HomeObjSetPos();
    void TransactionObjSetPos();
    void ShowGoHome();

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void Del() override;
    void Update() override;

private:
    void SetStep(int step);
    /// Makes a thing of the map; null when it is missing.
    void Place(const char* address, Vector3 position, void (UITrade_T2::*made)(Object& thing));
    void OnAnimation(Object& thing);
    void OnMarket(Object& thing);
    void OnHome(Object& thing);
    void UpdateTrade();

    Ref<Object> rideInfo, Dispitch, homeBtn, TransactionBtn, RwBtn;
    Ref<Text> tradeTime;
    Ref<Button> GoHomeBtn;
    std::vector<Ref<Object>> dispatchObj, returnObj;  // shown on the way there, and back

    Ref<Object> _things;
    Ref<Object> tradeAniObj, TransactionObj, HomeObj;
    Ref<Animator> tradeAni;
    Ref<UITrade_T3> _T3UI;
    int _step = None;
    float startTime = 10;  // seconds until the caravan is back
};
