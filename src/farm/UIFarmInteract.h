/*
 * Declares the window that draws the owner's card and likes from events and sends the player's
 * like.
 */
#pragma once

#include "ui/UIBase.h"

class AutoRawImage;
class Text;
struct OnGetMeishi;
struct OnTotalLikePushNumChange;

/// In another player's village: whose it is, and a like for them.
class UIFarmInteract : public UIBase {
public:
    void Bind(Binder& bind) override;

protected:
    void RegisterEvent() override;

private:
    void AskForTotal();
    void ShowOwner();
    // True hides the button even when the player has likes left today.
    void ShowLikes(bool isLiked);
    void HandleLikes();
    void HandleGetMeishi(const OnGetMeishi& got);
    void HandleTotalLikes(const OnTotalLikePushNumChange& change);
    void ClickInfo();
    void ClickLike();

    Ref<AutoRawImage> playerIcon;
    Ref<Text> playerName, playerLevel, likeNumberText, likeLeftText;
    // ShowLikes keeps exactly one of them active.
    Ref<Object> totalLike, pressLike;
};
