#pragma once

#include <string>

#include "engine/core/Binder.h"

class Text;

/// What a tap on the player's action points tells: how long until the next one, or that there are enough. It
/// follows the time while it is shown: `{ "name": "APTip", "template": "widgets/ActionPtTip" }`.
class ActionPtTip : public Component {
public:
    /// Until the next touch anywhere. Nothing happens while it is open.
    void Open();

    /// The points and how many there can be, for whoever shows them.
    static std::string PointsText();

    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    Ref<Object> APCountdownObj;
    Ref<Text> APCountdownText, APInfoText;
};
