#pragma once

#include <array>
#include <functional>
#include <optional>

#include "data/rows/BuildingsRows.h"
#include "ui/UIBase.h"

/// Shows the tools that suit the place where the player stands: the farm's, the angler's, or none. Each kind
/// tells by itself when its turn has come:
///
///     UIToolControl::Instance()->_setCheckEvent(UIToolControl::UIToolType::fish, &UIFishingTool::IsNear);
class UIToolControl : public UIBase {
public:
    enum class UIToolType { none, farm, fish };
    /// May these tools be shown now; are they in use.
    using CheckToolAction = std::function<bool()>;
    using CheckToolProcessing = std::function<bool()>;
    /// Each frame while they are shown; what they tell of the place is to be hidden.
    using ToolActionUpdate = Callback<void()>;
    using ToolActionPause = Callback<void()>;

    /// Null before the village has opened it.
    static UIToolControl* Instance() { return _instance; }

    UIToolType nowUIType() const { return _nowUIType; }
    /// Opens the window of these tools and closes the other one.
    void SetUIType(UIToolType type);
    void clickFarmTool() { SetUIType(UIToolType::farm); }
    void clickFishingTool() { SetUIType(UIToolType::fish); }

    // Any type but farm and fish is refused, with a line in the log.

    void _setEvent(UIToolType type, CheckToolAction check, ToolActionUpdate update, ToolActionPause pause,
                   CheckToolProcessing working);
    void _setCheckEvent(UIToolType type, CheckToolAction check);
    void _setUpdateEvent(UIToolType type, ToolActionUpdate update);
    void _setPauseEvent(UIToolType type, ToolActionPause pause);
    void _setWorkingEvent(UIToolType type, CheckToolProcessing working);

    /// The tool of that group and level.
    static std::optional<ToolBarFunctionLevel> GetToolByLevel(std::int32_t group, std::int32_t level);
    /// 0 for a group without tools.
    static std::int32_t GetToolMaxLevel(std::int32_t group);

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void Update() override;

private:
    struct Events {
        CheckToolAction check;
        ToolActionUpdate update;
        ToolActionPause pause;
        CheckToolProcessing working;
    };
    /// Null, and a line in the log, for other types.
    Events* EventsOf(UIToolType type);
    bool IsReady();
    void updateTool();
    void StateCheckProcess();
    void HideFarm();

    static inline Ref<UIToolControl> _instance;

    Ref<Object> FarmTool, FishingTool;
    Ref<Object> choice;             // around both
    std::array<Events, 2> _events;  // farm, fish
    bool isFinish = false;          // all windows of tools have been loaded
    UIToolType _nowUIType = UIToolType::none;
};
