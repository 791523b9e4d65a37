#pragma once

#include <vector>

#include "data/rows/BuildingsRows.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Binder.h"

class Picture;
class Text;
class Toggle;
class UIConsumeItem;

/// How the player stands to a look of the village.
enum class ESkinState {
    Use,   // the village wears it
    Have,  // it is the player's
    Lock,  // the player's level is too low
    Buy,
    Total
};
ESkinState StateOf(const PlayerFarmVillageSkin& skin, const Itemlist& item);

/// One look in the list of all.
class UIVillageSkinItem : public Component {
public:
    /// `choose` gets the look's key when the player taps it.
    void Show(const PlayerFarmVillageSkin& skin, bool isChosen, Callback<void(std::int32_t)> choose);
    void Bind(Binder& bind) override;

private:
    void OnToggle(bool isOn);

    Ref<Text> nameText, unlockText;
    Ref<Picture> skinIcon;
    Ref<Toggle> selectToggle;
    Ref<Object> lockObj;
    std::vector<Ref<Object>> stateObjs;  // by ESkinState
    Ref<UIConsumeItem> consumeIcon;

    std::int32_t pKey = 0;
    Callback<void(std::int32_t)> _choose;
};
