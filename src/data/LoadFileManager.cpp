/*
 * Starts loads by address, or queues them by priority until the download is finished and a slot is
 * free. LoadAny and MakeAny wrap their work in a closure and give it to BeginOrWait, which runs it
 * at once or stores it. The closure learns whether it counts, and passes that to Began and Ended,
 * so that each slot taken is given back once. Ended then starts the next waiting load, which keeps
 * the queue moving.
 */
#include "data/LoadFileManager.h"

#include <map>
#include <queue>
#include <set>

#include "data/AutoAddressablesReleaseInstance.h"
#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/system/Device.h"
#include "engine/system/Settings.h"

namespace LoadFileManager {
namespace {

constexpr int _loadingMaxCountHigh = 10;
constexpr int _loadingMaxCountLow = 3;
constexpr int _memoryLimit = 1850;  // megabytes

using Action = std::function<void()>;
using Queue = std::queue<Action>;

bool _initial = false;
bool _isDownloadFinish = false;
int _loadingMaxCount = _loadingMaxCountLow;
int _loadingCounter = 0;
// Sorted from high to low, so a walk from the beginning meets the most urgent queue first. Emptied
// queues stay in the map and are skipped.
auto& _loadQueue = *new std::map<int, Queue, std::greater<>>;  // by priority
auto& _loaded = *new std::set<Assets::AnyAsset>;               // what stays

/// Fits the loading to the device, when the first load begins.
void Initial() {
    if (_initial) return;
    _initial = true;
    const int memory = Device::Memory();
    Log::Info("system memory {} MB", memory);
    // More than 1850 MB gives 10 slots; 1850 MB or less, or a ForceLowTexture of 1 or more, gives
    // 3 slots and half-size textures.
    _loadingMaxCount = LoadingMaxCount(memory, Settings::GetInt("ForceLowTexture") >= 1);
    const bool isSmall = _loadingMaxCount == _loadingMaxCountLow;
    Assets::HalvePictures(isSmall);
    Log::Info("_loadingMaxCount {}", _loadingMaxCount);
    Log::Info("textures have {} size", isSmall ? "half" : "full");
}

Queue& GetQueueByPriority(int priority) {
    return _loadQueue[priority];
}

void AddQueue(Action action, int priority) {
    GetQueueByPriority(priority).push(std::move(action));
}

void DoNextQueue() {
    for (auto& [priority, actions] : _loadQueue) {
        if (actions.empty()) continue;
        // Taken out before it runs, because the action may itself add to the queues or start the
        // next one.
        const Action next = std::move(actions.front());
        actions.pop();
        return next();
    }
}

/// Begins now, or when its turn comes. `needsSlot` is false for what takes no room.
template <class Begin>
void BeginOrWait(int priority, bool needsSlot, Begin begin) {
    // priorityLast waits even with free slots, until a counted load ends or the download is
    // reported finished.
    const bool waits =
        !_isDownloadFinish || priority == priorityLast || (needsSlot && _loadingCounter >= _loadingMaxCount);
    // What has waited counts as a load even if it needed no slot: only counted loads call
    // DoNextQueue when they end, so an uncounted one would start no successor.
    if (priority != priorityNow && waits)
        AddQueue([begin = std::move(begin)] { begin(true); }, priority);
    else
        begin(priority != priorityNow && needsSlot);
}

void Began(bool counts) {
    Initial();
    if (counts) ++_loadingCounter;
}

/// The slot is free before the caller hears of its load, and taken again only afterwards.
template <class Report>
void Ended(bool counts, Report report) {
    if (counts) --_loadingCounter;
    report();
    if (counts) DoNextQueue();
}

}  // namespace

int LoadingMaxCount(int memory, bool forceLowTexture) {
    return !forceLowTexture && memory > _memoryLimit ? _loadingMaxCountHigh : _loadingMaxCountLow;
}

bool IsLoading() {
    return _loadingCounter > 0;
}

bool _IsDownloadFinish() {
    return _isDownloadFinish;
}

void set_IsDownloadFinish(bool value) {
    _isDownloadFinish = value;
    if (!value) return;
    // Fills the free slots: with 10 slots and 4 loads running, up to 6 waiting loads begin. Each
    // of them starts a further one when it ends.
    for (int free = _loadingMaxCount - _loadingCounter; free > 0; --free)
        DoNextQueue();
}

void LoadAny(std::type_index kind, std::string file, int priority,
             std::function<void(const Assets::AnyAsset&)> report) {
    BeginOrWait(priority, true, [kind, file = std::move(file), report = std::move(report)](bool counts) {
        Began(counts);
        Assets::LoadAny(kind, file, [=](const Assets::AnyAsset& asset) {
            // The set holds a shared pointer to each asset, which keeps it in memory; a failed
            // load has nothing to keep.
            if (asset && kind != typeid(Assets::Bytes)) _loaded.insert(asset);
            Ended(counts, [&] { report(asset); });
        });
    });
}

void MakeAny(std::string file, Ref<Object> parent, int priority, std::optional<float> scale,
             std::function<void(Object*)> report) {
    // Decided when the object is asked for, but the count rises only when one is made. Two
    // requests in a row for a template without living objects therefore both need a slot.
    const bool isNew = AutoAddressablesReleaseInstance::GetRefCount(file) == 0;
    const auto begin = [=](bool counts) {
        Began(counts);
        // Not bound to the parent: if the callback were dropped along with it, Ended would never
        // run and the slot would stay taken.
        Assets::Instantiate(file, parent, {Forever(), [=](Object* made) {
                                               if (made) {
                                                   made->Add<AutoAddressablesReleaseInstance>()->Setup(file);
                                                   if (scale) made->transform.SetLocalScale(Vector3(*scale));
                                               } else if (parent.WasSet() && !parent) {
                                                   Log::Warning("LoadAndInstantiate parent is destroyed {}",
                                                                file);
                                               } else {
                                                   Log::Warning("LoadAndInstantiate failed: {}", file);
                                               }
                                               Ended(counts, [&] { report(made); });
                                           }});
    };
    BeginOrWait(priority, isNew, begin);
}

void DropWithout(std::string_view kind, Object& made, const std::string& file) {
    Log::Warning("LoadAndInstantiate: {} has no {}", file, kind);
    made.Destroy();
}

}  // namespace LoadFileManager
