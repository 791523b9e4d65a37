#include "social/friends/UIFriendInteractionBG.h"

#include "engine/input/Handlers.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "social/friends/UIFriendItems.h"
#include "social/friends/UIFriendSearch.h"

COMPONENT(UIFriendInteractionBG);

void UIFriendInteractionBG::DownEvent(PointerEvent& event) {
    nextEventObj = GetNextEventObj(event);
    if (!nextEventObj) return;
    const Object& beneath = *nextEventObj;
    Handlers::RunNearest(nextEventObj.Get(), &TakesPointerDown::PointerDown, event);
    if (beneath.GetAbove<UIFriendBaseItem>() || beneath.GetAbove<UIFriendSearchResult>()) return;
    ZOREvent::Raise(OnCloseInteraction{});
    _closeBGFlag = true;
}
