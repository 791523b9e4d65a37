/*
 * A press counts as being on a row if a list row or the search's result lies above the pressed
 * object.
 */
#include "social/friends/UIFriendInteractionBG.h"

#include "social/friends/UIFriendItems.h"
#include "social/friends/UIFriendSearch.h"

COMPONENT(UIFriendInteractionBG);

bool UIFriendInteractionBG::IsRow(const Object& beneath) const {
    return beneath.GetAbove<UIFriendBaseItem>() || beneath.GetAbove<UIFriendSearchResult>();
}
