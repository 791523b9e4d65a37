#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Log.h"
#include "engine/core/time/Routine.h"
#include "engine/core/time/Timers.h"
#include "ui/TutorialManager2.h"

class TutorialTable;
struct TutorialNode;
struct TutorialStep;

/// How far the lessons are. One lives among the windows until the program ends; all that others ask of it is
/// in `ui/TutorialManager2.h`.
class Teaching : public Component {
public:
    /// None before there are windows.
    static Teaching* Instance() { return _instance; }

    /// None until it is loaded.
    const TutorialTable* LoadData() const;
    const TutorialNode* selectNode() const { return _selectNode; }
    int nowTStep() const { return _nowTStep; }
    const TutorialStep* Step() const;

    /// The player has behind them what comes before it.
    static bool IsOpen(const TutorialNode& node);
    void Begin(const TutorialNode& node);
    /// Nothing is taught any more. What the lesson has shown and locked stays.
    void End();
    void finishStep();
    /// After so many seconds, unless the step has ended by then.
    void FinishLater(float seconds);
    /// The next lesson is looked for when this frame is over.
    void LookForNext() { StartRoutine(FindNext()); }
    /// The first that isn't finished and that the player is ready for.
    void _getNewTeach();
    /// Takes away one such building of the player's, if there is any.
    static void SellBuilding(std::int32_t building);

    /// For those who write lessons.
    template <class... Args>
    static void Debug(fmt::format_string<Args...> format, Args&&... args) {
        if (TutorialManager2::DebugMode) Log::Info(format, std::forward<Args>(args)...);
    }

    int posCheckCount = 0;  // ways that the player was sent for the current step
    std::vector<std::string> _TeachLoadUI;

protected:
    void Created() override;

private:
    Routine Load();
    Routine FindNext();
    void SetStep(int step);
    void PlayTeach();

    static inline Ref<Teaching> _instance;

    Ref<TutorialTable> _loadData;
    const TutorialNode* _selectNode = nullptr;
    int _nowTStep = -1;
    DelayedCall _finish;
};
