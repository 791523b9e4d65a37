#pragma once

#include <string>

#include "engine/core/Binder.h"
#include "engine/core/life/Callback.h"

class AutoRawImage;
class Text;

/// Something that the player can say, or ask for.
struct InteractSelection {
    std::string text;
    std::string icon;  // its address
    /// What is talked about then; -1: the talk under way goes on at the row `nextID` of its group.
    std::int32_t dialogGroup = -1;
    std::int32_t nextID = 0;
    /// Looks first whether the player may, and goes on if so.
    Callback<void(Callback<void()> goOn)> onActionClickToCheckStartActionFunc;
    Callback<void()> actionClick;   // at once
    Callback<void()> actionFinish;  // when that talk is over
};

/// One of them, as a button.
class UIInteractSelectionItem : public Component {
public:
    void Display(const InteractSelection& selection, Callback<void()> onChosen);
    void Bind(Binder& bind) override;

private:
    void OnClicked() { _chosen(); }

    Ref<Text> text;
    Ref<AutoRawImage> icon;
    Callback<void()> _chosen;
};
