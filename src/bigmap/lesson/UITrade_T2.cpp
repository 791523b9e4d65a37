/*
 * Runs the trade lesson as a chain of steps kept in _step, from Choose to Rewarded. Init starts
 * loading three map objects and opens UITrade_T3; clicks here open that window's panels, and its
 * start button calls back into playTradeAnimate. Update then counts startTime down and moves the
 * steps on until the reward can be taken. The handlers that advance the lesson check the step
 * first, so a repeated or early click changes nothing.
 */
#include "bigmap/lesson/UITrade_T2.h"

#include "bigmap/lesson/UITrade_T3.h"
#include "data/LoadFileManager.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/motion/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "player/CacheLoginData.h"
#include "ui/UIManager.h"

COMPONENT(UITrade_T2);

void UITrade_T2::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, rideInfo, Dispitch, homeBtn, TransactionBtn, tradeTime, GoHomeBtn, RwBtn, dispatchObj,
                returnObj);
    BIND_HANDLERS(bind, clickTradePoint, clickGetRW, clickHome);
}

void UITrade_T2::Init() {
    for (const auto& hidden : {rideInfo, Dispitch, RwBtn})
        hidden->SetActive(false);
    GoHomeBtn->object->SetActive(false);
    GoHomeBtn->click.Set(+[] { CacheLoginData::EnterOwnVillage(); });
    // Parent of the loaded map objects, so that Del removes them with a single call.
    _things = Object::Create("trade lesson");
    Place("BigMap/Trade_Teaching", {182, 0, 202}, &UITrade_T2::OnAnimation);
    Place("BigMap/Art/Model/BigObj_003_A1_Transaction", {177, 0, 202}, &UITrade_T2::OnMarket);
    Place("BigMap/Art/Model/BigObj_001_A1_MyHouse", {182, 0, 202}, &UITrade_T2::OnHome);
    UIManager::OpenUI<UITrade_T3>();
    SetStep(Choose);
}

void UITrade_T2::Del() {
    if (_things) _things->Destroy();
}

void UITrade_T2::Place(const char* address, Vector3 position, void (UITrade_T2::*made)(Object& thing)) {
    auto& completed = LoadFileManager::LoadAndInstantiate<Object>(address).Completed;
    completed.Add({this, [this, position, made](Object* thing) {
                       if (!thing || !_things) return;
                       thing->SetParent(_things);
                       thing->transform.SetPosition(position);
                       (this->*made)(*thing);
                   }});
    // The window may have gone meanwhile.
    completed.Add(+[](Object* thing) {
        // Relies on running after the handler above: an object that was taken over has a parent by
        // now, and one without would otherwise stay in the scene with no owner.
        if (thing && !thing->Parent()) thing->Destroy();
    });
}

void UITrade_T2::OnAnimation(Object& thing) {
    tradeAniObj = &thing;
    tradeAni = thing.Get<Animator>();
    // Stays hidden until playTradeAnimate shows it; Update moves the trip on only while it is
    // shown.
    thing.SetActive(false);
}
void UITrade_T2::OnMarket(Object& thing) {
    TransactionObj = &thing;
    TransactionObjSetPos();
}
void UITrade_T2::OnHome(Object& thing) {
    HomeObj = &thing;
    HomeObjSetPos();
}

// Keeps the window once it is found and gives it the link back through T2UI, without which its
// buttons could not reach this lesson.
UITrade_T3* UITrade_T2::T3UI() {
    if (_T3UI) return _T3UI;
    _T3UI = UIManager::GetUI<UITrade_T3>();
    if (_T3UI) _T3UI->T2UI = this;
    return _T3UI;
}

// Over the map

static void PutOver(Object& node, const Object& thing) {
    UIManager::SetLocalPositionByScreen(&node, UIManager::GetScreenPosBy3D(thing.transform.Position()));
}

void UITrade_T2::HomeObjSetPos() {
    PutOver(*homeBtn, *HomeObj);
}
void UITrade_T2::TransactionObjSetPos() {
    PutOver(*TransactionBtn, *TransactionObj);
}

// Steps

void UITrade_T2::SetStep(int step) {
    // The two lists belong to Out and Back alone, so any other step hides both.
    _step = step;
    for (const auto& shown : dispatchObj)
        shown->SetActive(step == Out);
    for (const auto& shown : returnObj)
        shown->SetActive(step == Back);
}

void UITrade_T2::clickTradePoint() {
    Log::Info("trade");
    if (_step != Choose || !UIManager::IsShow<UITrade_T3>() || !T3UI()) return;
    SetStep(Panel);
    T3UI()->openMapTrade();
}

void UITrade_T2::playTradeAnimate() {
    // Seconds for the whole trip, with the turn halfway at isThere in UpdateTrade.
    constexpr float thereAndBack = 10;
    if (_step != Panel || !tradeAniObj) return;
    tradeAniObj->SetActive(true);
    Dispitch->SetActive(true);
    if (tradeAni) tradeAni->Play("Trade_Teaching");
    startTime = thereAndBack;
    SetStep(Out);
}

void UITrade_T2::clickGetRW() {
    if (_step != Reward || !T3UI()) return;
    SetStep(Rewarded);
    T3UI()->openQuantityReward();
    RwBtn->SetActive(false);
}

void UITrade_T2::clickHome() {
    Log::Info("Home");
}

void UITrade_T2::ShowGoHome() {
    GoHomeBtn->object->SetActive(true);
}

void UITrade_T2::Update() {
    // The three objects load independently, so nothing moves before the last one has arrived.
    if (!tradeAniObj || !TransactionObj || !HomeObj) return;
    if (tradeAniObj->IsShownItself() && (_step == Out || _step == Back)) UpdateTrade();
    if (_step != Choose) return;
    // While a place is being chosen, both buttons follow their objects on the screen; in later
    // steps they keep their last place.
    TransactionObjSetPos();
    HomeObjSetPos();
}

void UITrade_T2::UpdateTrade() {
    constexpr float isThere = 5;
    constexpr std::int32_t onTheWayOut = 1005068;
    rideInfo->SetActive(true);
    if (const Object* caravan = tradeAniObj->Child(0)) PutOver(*rideInfo, *caravan);
    startTime -= Clock::Delta();
    // Turning before the text is set lets the same frame already show the way back.
    if (_step == Out && startTime <= isThere) SetStep(Back);
    if (startTime <= 0) {
        tradeAniObj->SetActive(false);
        rideInfo->SetActive(false);
        RwBtn->SetActive(true);
        return SetStep(Reward);
    }
    // On the way out this counts to the arrival: 7.4 seconds left give 7 - 5 = 2. On the way back
    // 3.8 give 3. It can't fall below 0, since Out ends at 5.
    const int seconds = static_cast<int>(startTime) - (_step == Out ? static_cast<int>(isThere) : 0);
    tradeTime->SetText(
        StringReader::GetCountDownTime(seconds, _step == Out ? onTheWayOut : StringReader::ready));
}
