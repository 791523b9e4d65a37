#pragma once

/// Shows the player's professions. There is no window yet.
class UITalent {
public:
    /// Redraws it when it is open.
    static void UpdateUI() {}
};
