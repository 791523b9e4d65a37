/*
 * Loads a page of pictures into a window and keeps the window shut to the player's closing until a
 * countdown has run out. Opening throws the old page away and starts a load, the loaded page sets
 * the countdown, and the frame update counts it down and redraws the button. The load counter ties
 * these together: a result is taken only if nothing has been opened or thrown away since its load
 * began.
 */
#include "tutorial/UIImageTutorial.h"

#include <cmath>

#include "data/LoadFileManager.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"

COMPONENT(UIImageTutorial);

void UIImageTutorial::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, parentObj, CloseBtnObj, CDText, CDBtn);
    BIND_HANDLERS(bind, closeUI);
}

void UIImageTutorial::Init() {
    CloseBtnObj->SetActive(false);
}

void UIImageTutorial::Open(std::string address, float countdown) {
    DeleteInside();
    cdTime = 0;
    CloseBtnObj->SetActive(false);
    LoadFileManager::LoadAndInstantiate<Object>(std::move(address), parentObj)
        .Completed.Add(
            {this, [this, countdown, load = _loads](Object* page) { HandleLoaded(page, load, countdown); }});
}

/// Without its page the window can be closed all the same.
void UIImageTutorial::HandleLoaded(Ref<Object> page, int load, float countdown) {
    if (load != _loads) {  // it isn't wanted any more
        if (page) page->Destroy();
        return;
    }
    if (!page) Log::Error("TEACH LOAD UI ERROR");
    teachObj = page;
    cdTime = page ? countdown : 0;
    if (page) resetParent();
    CloseBtnObj->SetActive(true);
    // Zero asks for the bare number; the next Update puts the full sentence in its place.
    ShowTime(0);
}

void UIImageTutorial::resetParent() {
    if (teachObj->Parent() != parentObj) teachObj->SetParent(parentObj);
    UIRect& rect = *teachObj->GetOrAdd<UIRect>();
    rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect.SetPivot({0.5f, 0.5f});
    rect.SetAnchoredPosition({0, 0});
    teachObj->transform.SetLocalScale({1, 1, 1});
    teachObj->transform.SetLocalRotation({1, 0, 0, 0});
}

void UIImageTutorial::DeleteInside() {
    // This also disowns a load that is still under way. Open captures the number only afterwards,
    // so its own load matches.
    ++_loads;
    if (teachObj) teachObj->Destroy();
}

/// The seconds that are left, or that it can be closed.
void UIImageTutorial::ShowTime(std::int32_t text) {
    constexpr std::int32_t finishTextID = 1800010;
    // Rounded up: 2.3 seconds left read as 3, and no 0 is shown while the button is still grey.
    const int seconds = static_cast<int>(std::ceil(cdTime));
    const bool isOver = cdTime <= 0;
    CDText->SetText(isOver ? StringReader::GetString(finishTextID)
                    : text ? StringReader::GetString(text, seconds)
                           : std::to_string(seconds));
    CDBtn->SetGrey(!isOver);
    CDBtn->touchable = isOver;
}

void UIImageTutorial::Update() {
    constexpr std::int32_t secondsLeft = 1800000;
    // Stands before the countdown test, so the page is kept in place after the time is up, too.
    if (teachObj &&
        (teachObj->Parent() != parentObj || teachObj->Rect()->AnchoredPosition() != Vector2(0, 0)))
        resetParent();
    if (cdTime <= 0) return;
    cdTime -= Clock::Delta();
    ShowTime(secondsLeft);
}
