// What the player may use and see already, and the marks that lessons point at.

#include <algorithm>
#include <array>
#include <map>

#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "tutorial/Teaching.h"
#include "tutorial/marks/TeachMark.h"
#include "tutorial/marks/TeachUILock.h"
#include "ui/TutorialManager2.h"
#include "ui/UIManager.h"
#include "world/control/UIBasicControl.h"

namespace {

// Ties a window, known by the hash of its name, to the lock that governs it.
struct WindowLock {
    int window;
    TutorialSystemLockType lock;
};
// The hashes are worked out at compile time from the names written here. A window that is missing,
// or whose name no longer matches, gets none from GetLockTypeByUI.
constexpr std::array windowLocks{
    WindowLock{UIManager::HashOf("UIOrder"), TutorialSystemLockType::Order},
    WindowLock{UIManager::HashOf("UIQuest"), TutorialSystemLockType::Quest},
    WindowLock{UIManager::HashOf("UIPlayerInfo"), TutorialSystemLockType::PlayerInfo},
    WindowLock{UIManager::HashOf("UIShopNew"), TutorialSystemLockType::Shop},
    WindowLock{UIManager::HashOf("UIWarehouseNew"), TutorialSystemLockType::Bag},
    WindowLock{UIManager::HashOf("UITalent"), TutorialSystemLockType::Talent},
    WindowLock{UIManager::HashOf("UIBuildLevel"), TutorialSystemLockType::UIBuildLevel},
    WindowLock{UIManager::HashOf("UIProduct"), TutorialSystemLockType::UIProduct},
    WindowLock{UIManager::HashOf("UIAnimalHouse"), TutorialSystemLockType::UIAnimalHouse},
    WindowLock{UIManager::HashOf("UIChat"), TutorialSystemLockType::Chat},
    WindowLock{UIManager::HashOf("UIBuild"), TutorialSystemLockType::Build},
    WindowLock{UIManager::HashOf("UIGuild"), TutorialSystemLockType::Guild},
    WindowLock{UIManager::HashOf("UIIngameshop"), TutorialSystemLockType::Mall},
    WindowLock{UIManager::HashOf("UIEvent"), TutorialSystemLockType::UIEvent},
};

// One lock for each type, and the first living one keeps the place. The refs don't keep their
// objects alive, so each use tests them.
std::map<TutorialUILockType, Ref<TeachUILock>> _TeachUILock;
// Holds the marks by tag. A list can have several entries, which GetTagObj tells apart by their
// pkey.
std::map<std::string, std::vector<Ref<TeachMark>>> _TeachMarkDB;
bool _isToolControlEnable = true;

}  // namespace

// Locks

TutorialSystemLockType TutorialManager2::GetLockTypeByUI(std::int32_t uiHashCode) {
    for (const WindowLock& lock : windowLocks)
        if (lock.window == uiHashCode) return lock.lock;
    return TutorialSystemLockType::none;
}

bool TutorialManager2::checkSystemPassTeachLock(TutorialSystemLockType sys) {
    const auto row =
        GameDataManager::GetData<TutorialUnlockList>(static_cast<std::int32_t>(sys), Key::Full, false);
    // A system without a row in the unlock table is open from the start. The others open when
    // chechTeachStep accepts the row's RecordIndex.
    return !row || chechTeachStep(row->RecordIndex);
}

void TutorialManager2::UpdateAllLockUI() {
    // Goes over a copy, so a refresh that adds or removes a lock can't upset the loop. Locks whose
    // object is gone are skipped.
    for (const auto& [type, lock] : std::map(_TeachUILock))
        if (lock) lock->refreshUI();
    // Raised after the locks have been refreshed, so listeners find them up to date.
    ZOREvent::Raise(OnLocksChanged{});
}

void TutorialManager2::AddTeachControlUI(TutorialUILockType type, TeachUILock& lock) {
    // The lookup creates an empty entry for a new type. An entry whose lock has died counts as
    // empty too and is filled again; while the first lock lives, a second one is logged as an
    // error and left out.
    Ref<TeachUILock>& first = _TeachUILock[type];
    Teaching::Debug("Teach Lock {}:{}", first ? "Error" : "Add", static_cast<int>(type));
    if (!first) first = &lock;
}

void TutorialManager2::RemoveTeachControlUI(TutorialUILockType type, const TeachUILock& lock) {
    const auto found = _TeachUILock.find(type);
    // A lock that was left out by AddTeachControlUI must not remove the one that holds the place.
    // An entry whose lock is already gone may be cleared by any lock of that type.
    if (found == _TeachUILock.end() || (found->second && found->second != &lock)) return;
    _TeachUILock.erase(found);
    Teaching::Debug("Teach Lock Remove:{}", static_cast<int>(type));
}

void TutorialManager2::ControlEnable() {
    Teaching::Debug("ControlEnable");
    if (UIBasicControl* window = UIBasicControl::Instance()) window->Show(true);
}

void TutorialManager2::ControlDisable() {
    Teaching::Debug("ControlDisable");
    if (UIBasicControl* window = UIBasicControl::Instance()) window->Show(false);
}

void TutorialManager2::ToolControlEnable() {
    Teaching::Debug("ToolEnable");
    _isToolControlEnable = true;
}

void TutorialManager2::ToolControlDisable() {
    Teaching::Debug("ToolDisable");
    // Only a flag that others ask for through IsTeachLockToolControl; unlike ControlDisable, it
    // hides no window.
    _isToolControlEnable = false;
}

bool TutorialManager2::IsTeachLockToolControl() {
    return !_isToolControlEnable;
}

// Marks

void TutorialManager2::AddTagObj(const std::string& tag, TeachMark& obj) {
    auto& marks = _TeachMarkDB[tag];
    // Dead marks go first. Otherwise one left from a closed window would keep the tag taken and
    // shut out its successor.
    std::erase_if(marks, [](const Ref<TeachMark>& mark) { return !mark; });
    if (std::find(marks.begin(), marks.end(), &obj) != marks.end()) return;
    // A Normal mark gets in only while its tag is free. Marks of other types may share a tag, even
    // with a Normal one. What is turned away is logged with both paths, and the older mark stays.
    if (marks.empty() || obj.itemType != TutorialMarkType::Normal) return marks.push_back(&obj);
    Teaching::Debug("SAME TEACH TAG (new){}", obj.object->Path());
    Teaching::Debug("SAME TEACH TAG (old){}", marks.front()->object->Path());
}

void TutorialManager2::removeTagObj(const std::string& tag, const TeachMark& obj) {
    const auto found = _TeachMarkDB.find(tag);
    if (found == _TeachMarkDB.end()) return Teaching::Debug("TEACH TAG NOT EXIST{}", tag);
    // Removing a mark that was never let in leaves the other living marks of the tag alone; dead
    // ones are swept out along the way.
    std::erase_if(found->second, [&](const Ref<TeachMark>& mark) { return !mark || mark == &obj; });
    // No empty list stays behind, so a tag in the map has at least one entry.
    if (found->second.empty()) _TeachMarkDB.erase(found);
}

TeachMark* TutorialManager2::GetTagObj(const std::string& tag, std::int32_t pkey) {
    const auto found = _TeachMarkDB.find(tag);
    if (found == _TeachMarkDB.end()) return nullptr;
    TeachMark* hidden = nullptr;
    for (const Ref<TeachMark>& mark : found->second) {
        // A single entry is taken whatever its pkey: a lone mark with 3 also answers a request for
        // 8. With two entries, 3 and 5, a request for 8 finds nothing. Dead entries still count
        // towards the size here.
        if (!mark || (found->second.size() > 1 && mark->GetCheckPKey() != pkey)) continue;
        if (mark->IsActive()) return mark;
        // An active mark wins wherever it stands in the list. Without one the first hidden match
        // is returned, so callers have to expect a mark that isn't visible.
        if (!hidden) hidden = mark;
    }
    return hidden;
}
