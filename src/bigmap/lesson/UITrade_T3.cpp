/*
 * Shows the lesson's panels in turn: the market, the dispatch and, after the caravan's trip, the
 * reward. Control returns to UITrade_T2 through T2UI, which that window sets when it first finds
 * this one.
 */
#include "bigmap/lesson/UITrade_T3.h"

#include "bigmap/lesson/UITrade_T2.h"

COMPONENT(UITrade_T3);

void UITrade_T3::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, Dispatch, MapTrade, QuantityReward);
    BIND_HANDLERS(bind, openDispatch, onCLickStartTrade, closeQuantityReward);
}

void UITrade_T3::Init() {
    for (const auto& panel : {Dispatch, MapTrade, QuantityReward})
        panel->SetActive(false);
}

void UITrade_T3::openMapTrade() {
    MapTrade->SetActive(true);
}
void UITrade_T3::openDispatch() {
    MapTrade->SetActive(false);
    Dispatch->SetActive(true);
}
void UITrade_T3::onCLickStartTrade() {
    Dispatch->SetActive(false);
    if (T2UI) T2UI->playTradeAnimate();
}

void UITrade_T3::openQuantityReward() {
    QuantityReward->SetActive(true);
}
void UITrade_T3::closeQuantityReward() {
    QuantityReward->SetActive(false);
    // Closing the reward is what brings up the way home.
    if (T2UI) T2UI->ShowGoHome();
}
