#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "protocol/enums/TutorialSystemLockType.h"
#include "protocol/enums/TutorialUILockType.h"

class TeachMark;
class TeachUILock;
class UITeach;

/// What a step of a lesson may wait for.
enum class TeachConditionType {
    None,  // only for its time
    Click,
    Press,
    Release,
    PlayerMove,
    ViewChange,
    PosCheck,
    UIOpen,
    UIClose,
    TimelineFinish,
    QuestCheck,
    PlayerVideoFinish,
    Produce,
    playerVideoLoadingFinish,
    Farm_Format,
    Farm_Planting,
    Farm_Harvest,
    Farm_Watering,
    Build_Finish,
    Farm_Queue_Done,
    Collect_Success,
    DomainBlockSwitch,
    GuideProcess,
    Quest_Done  // all that it asks for; nobody has been told yet
};

/// Teaches a new player, one lesson after the other, and keeps locked what they haven't come to yet. The
/// lessons are written in `assets/Tutorial/TeachData.json`; a record of 640 bits, which the server keeps,
/// says which steps are done.
class TutorialManager2 {
public:
    // Lessons

    /// The current step may be waiting for this.
    static void CheckStepFinish(TeachConditionType type);
    /// A lesson is under way.
    static bool CheckTeaching();
    /// All touches go to what it points at.
    static bool IsHoldingPlayer();
    static bool CheckTutorialFinishByTid(std::int32_t tid);
    /// Begins the next lesson that the player is ready for, unless one is under way.
    static void firstLoadRecord();
    /// A quest has changed since a lesson was last looked for.
    static inline bool IsFinishQuest = false;
    /// The player has seen what a quest brought: the next lesson may begin.
    static void FinishQuest();
    /// Begins that lesson anew, if the player has what comes before it. Ask `CheckTeaching` first.
    static void PlayTargetTeach(std::int32_t Tid);
    /// Leaves out the rest of the lesson.
    static void SkipTid();
    /// Leaves out all lessons there are. Scripts say `skipteach`.
    static void skipteach(const std::vector<std::string>& texts);
    /// Stops the lesson and gives the player back what it had locked. It comes again.
    static void resetTeach();
    /// A player who is in one of the places for lessons only comes home.
    static void CheckState();
    /// The window through which it speaks; none until it is shown.
    static UITeach* TeachPlayer();
    static void showTeachNow();
    /// The log tells what lessons do, and why the next one waits. Scripts say `showteach`.
    static inline bool DebugMode = false;

    // The record

    static void GetAllRecord();
    /// The server has told it, and the lessons are loaded.
    static bool IsSyncRecord();
    static bool GetRecord(std::int32_t idx);
    /// The player has done the step with this record; -1 stands for none, which nobody needs.
    static bool chechTeachStep(std::int32_t recordIdx) { return recordIdx == -1 || GetRecord(recordIdx); }
    /// Tells the server, with `force` also what it knows.
    static void SetRecord(std::int32_t idx, bool ret, bool force);
    static void FinishUITeach(std::int32_t recordIdx) { SetRecord(recordIdx, true, false); }
    static bool isUiTaught(std::int32_t recordIdx) { return GetRecord(recordIdx); }
    /// The server's, 64 steps in a word. Those that a short one leaves out aren't done.
    static void resetRecord(std::vector<std::uint64_t> list);
    /// The player knows everything. The server isn't told.
    static void SetAllRecords();
    static void ShowAllRecord();

    // Locks

    /// Shows anew what is locked and what isn't.
    static void UpdateAllLockUI();
    /// What keeps a window closed at first. Windows by the hash of their name.
    static TutorialSystemLockType GetLockTypeByUI(std::int32_t uiHashCode);
    static bool checkSystemPassTeachLock(TutorialSystemLockType sys);
    /// The player is to have no tools at hand.
    static bool IsTeachLockToolControl();
    /// The text that the step under way has for locked features; 0 when it has none of its own.
    static std::int32_t lockLanguagePkey();
    /// One lock for each button: the first stays, and only it can take itself out.
    static void AddTeachControlUI(TutorialUILockType type, TeachUILock& lock);
    static void RemoveTeachControlUI(TutorialUILockType type, const TeachUILock& lock);

    static void ControlEnable();
    static void ControlDisable();
    static void ToolControlEnable();
    static void ToolControlDisable();

    // What lessons point at

    /// One plain mark for each tag: the first stays. Of other kinds there may be many.
    static void AddTagObj(const std::string& tag, TeachMark& obj);
    static void removeTagObj(const std::string& tag, const TeachMark& obj);
    /// The only one with that tag, or the one among several that has the key; rather one that is shown.
    static TeachMark* GetTagObj(const std::string& tag, std::int32_t pkey);

    // Windows that a lesson has opened

    static void OpenUIByTeach(const std::string& uiName);
    static void CloseUIByTeach(const std::string& uiName);
    static void CloseAllUIByTeach();
};
