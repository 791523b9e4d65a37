#pragma once

#include <cstdint>

/// What the tutorial waits for.
enum class TeachConditionType {
    PlayerMove = 4,
    ViewChange,
    PosCheck,
    UIOpen,
    UIClose,
    QuestCheck = 10,
    PlayerVideoFinish,
    Produce,
    playerVideoLoadingFinish,
    Farm_Format = 14,
    Farm_Planting,
    Farm_Harvest,
    Farm_Watering,
    Build_Finish,
    Farm_Queue_Done,
    Collect_Success,
    DomainBlockSwitch = 21,
    GuideProcess
};

/// Teaches a new player. There are no lessons yet: nothing is locked and no step is under way.
class TutorialManager2 {
public:
    /// The current step may be waiting for this.
    static void CheckStepFinish(TeachConditionType type);
    /// A lesson is under way.
    static bool CheckTeaching();
    /// The server has told which lessons the player has had.
    static bool IsSyncRecord();
    /// The player has had the lesson with this record; -1 stands for none, which nobody needs.
    static bool chechTeachStep(std::int32_t recordIdx);
    /// Stops it and gives the player back what it had locked.
    static void resetTeach() {}
    /// A quest has been finished since the last lesson began.
    static inline bool IsFinishQuest = false;
    /// The player has seen what a quest brought: the next lesson may begin.
    static void FinishQuest() { IsFinishQuest = false; }

    /// Shows anew what is locked and what isn't.
    static void UpdateAllLockUI();
    /// Key of the lock that keeps a window closed at first; 0 for none. Windows by the hash of their name.
    static std::int32_t GetLockTypeByUI(std::int32_t uiHashCode);
    static bool checkSystemPassTeachLock(std::int32_t sys);
    /// The player is to have no tools at hand.
    static bool IsTeachLockToolControl() { return false; }
    /// The text that the step under way has for locked features; 0 when it has none of its own.
    static std::int32_t lockLanguagePkey();
};
