#pragma once

#include "engine/core/Component.h"

class Animator;
class Line;

/// The float on the water, on a line from the player's rod. There is one at most.
class FishingBuoy : public Component {
public:
    /// What it does; its animator's states have these names.
    enum class ActionType {
        SW_fishing01_start,
        SW_fishing02_waiting,
        SW_fishing03_bait,
        SW_fishing04_reel,
        SW_fishing05_success
    };

    /// Gives the one there is.
    static FishingBuoy* Create();
    static void Remove();
    /// Nothing happens without one. What is asked while its model loads is shown when that is there.
    static void SetAction(ActionType type);
    void SetActionType(ActionType type, float fade = 0.1f);

protected:
    void Created() override;
    void Start() override;
    void LateUpdate() override;

private:
    Ref<Animator> _animator;
    Ref<Line> _line;
    ActionType _actionType = ActionType::SW_fishing01_start;
};
