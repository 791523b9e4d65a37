#pragma once

#include <memory>
#include <string>

#include "engine/script/Script.h"
#include "ui/UIBase.h"

class Dropdown;
class FrameCounter;
class LogConsole;
class ScrollView;
class Text;
class UIOpenDebugBtn;
class VideoController;

/// The panel for those who develop and test. It is in every build, and opens by taps on a place where nobody
/// taps. What its buttons do stands in one table, in DebugButtons.cpp.
class UIDebugTool : public UIBase {
public:
    /// What its buttons have switched.
    struct Choices;

    /// Null before it has been loaded.
    static UIDebugTool* Instance() { return _instance; }

    void AddButton(const std::string& label, Callback<void()> action);
    /// The panel with the frame counter.
    void ShowDebug(bool show);
    bool isShowDebug() const { return objDebug->IsShownItself(); }
    /// Without the panel, the frame rate is still seen, and what lies in the scene if asked for.
    void ShowFPSOnly(bool withHierarchy);
    void ToggleConsole();

    /// The lists of seasons and times of day, with those of the scene chosen.
    void UpdateSeasonTime();
    void SetDayTime(std::int32_t timeType);
    static void SetFPS(int fps);

    /// From now on there are to be no texts.
    static inline bool noText = false;
    /// Takes all texts off that node and what is below it, while there are to be none.
    void CheckNoText(Object* root) const;
    template <class T>
    static void ShowObjByType(bool show) {
        for (T* one : Object::FindAll<T>(true))
            one->object->SetActive(show);
    }

    void PlayVideo();

    // For the console

    /// `setpos 80 74 180 50 0`: where the player stands and looks, hundredths of the zoom, the camera's
    /// direction. What isn't named stays.
    static void SetPos(Script::Words words);
    /// That line for the present place; empty without a player.
    static std::string GetPos();
    static void Video(Script::Words words);

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void Del() override;
    void Created() override;
    void Update() override;

private:
    void AddButtons();
    void CloseDebug();
    void PickTime(int time);
    void PickSeason(int season);

    static inline Ref<UIDebugTool> _instance;
    static inline std::string _videoName = "FirstInfor";

    Ref<Dropdown> _dropdownTime, _dropdownSeason;
    Ref<ScrollView> _scrollRect;
    Ref<Object> _buttonItem;
    Ref<Text> VersionText;
    Ref<Object> objDebug, objHierarchy;
    Ref<FrameCounter> objFPS;
    Ref<LogConsole> console;
    Ref<UIOpenDebugBtn> _debugBtnObj;
    Ref<Object> _videoTest;
    Ref<VideoController> _videoController;
    std::shared_ptr<Choices> _choices;
};
