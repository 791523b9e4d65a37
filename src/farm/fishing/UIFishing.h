#pragma once

#include <initializer_list>
#include <string_view>
#include <vector>

#include "data/rows/ProductionRows.h"
#include "ui/UIBase.h"

class Text;
struct PointerEvent;

/// One step of a fishing session. Each is a panel of `UIFishing`.
class UIFishingBase : public Component {};

/// Holds the panels of a fishing session and shows one of them, or two beside each other:
///
///     UIFishing::Switch<UIFishingCasting>();
///
/// While the player fishes, the rest of the village's panels is hidden. The tool window opens and closes it.
class UIFishing : public UIBase {
public:
    template <class... Panels>
    static void Switch() {
        ShowPanels({TypeName<Panels>()...});
    }

    /// From the cast on, until the player has seen the catch.
    static bool IsUnderWay() { return _isUnderWay; }

    /// The game library wants no touches now.
    static void LockTouch(bool block);
    /// A drag turns the view, in place of the village's own control.
    static void SetCameraControl(bool b);
    /// So does one that begins on what lies over that.
    static void TurnView(PointerEvent& press);
    /// Whether the village takes taps and the stick.
    static void SetPlayerMove(bool b);
    /// The line that says what to do; 0 hides it.
    static void SetTipText(std::int32_t pkey);
    /// Plays a motion where the player stands: a key of `MotionList`, 0 to stand.
    static void SetPlayerAction(std::int32_t pkey);

    /// Picks one of a group's rows for `_FishingCastingData`.
    static void SetFishingCastingGroup(std::int32_t group);
    /// The row of the cast that is under way.
    static inline std::optional<FishingCasting> _FishingCastingData;
    /// What is done when it is next shown.
    static inline Signal<> _OnEnableOnce;

    void Open();
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void UnregisterEvent() override;

private:
    static void EndCast();
    void HandleConnectionLost();
    static void ShowPanels(std::initializer_list<std::string_view> kinds);
    static void SetUnderWay(bool isUnderWay);
    void OnExit();

    static inline Ref<UIFishing> _instance;
    static inline bool _isUnderWay = false;

    std::vector<Ref<UIFishingBase>> _ui;
    Ref<Object> _blockAll, _cameraControl;
    Ref<Text> _tipText;
};
