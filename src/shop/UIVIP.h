#pragma once

/// Shows the player's VIP standing. There is no window yet.
class UIVIP {
public:
    /// Redraws it when it is open. With `showNowVip` it turns to the player's own level.
    static void forceUpdateUI(bool /*showNowVip*/) {}
    /// The points have just grown.
    static void ShowExpAddFx() {}
};
