/*
 * Runs a chain of loads, from the asset system over the table index to the tables, where each step
 * starts the next and offers itself again when it fails. Update watches beside this chain until
 * GameDataManager has its tables. Then it checks the storage once and either goes on to
 * StateLoginJUX or shows the storage error.
 */
#include "states/start/StateLoadGameData.h"

#include <cmath>

#include <fmt/core.h>

#include "account/overlay/UIHintLoading.h"
#include "data/GameDataManager.h"
#include "engine/assets/DownloadCache.h"
#include "engine/core/Log.h"
#include "engine/system/Device.h"
#include "session/StateCoroutine.h"
#include "session/StateManager.h"
#include "ui/TutorialManager2.h"

STATE(StateLoadGameData);

void StateLoadGameData::Init(StateBase*) {
    TutorialManager2::resetTeach();  // it begins anew in the village
    // The overlay comes first because progress and retry prompts appear on it. The loads start
    // from its callback, even if no instance is found there.
    UIHintLoading::Load({this, [this] {
                             if (UIHintLoading* overlay = UIHintLoading::Instance()) {
                                 overlay->ShowLogo(true);
                                 overlay->SetProgressType(ProgressType::LoadGameData);
                             }
                             StartAssets();
                         }});
}

// On a later entry the tables are there already, and the state ends while these loads still run. A failure is
// nobody's business then, and only logged: the callbacks belong to the manager.

void StateLoadGameData::StartAssets() {
    Assets::Start({StateManager::instance(), [self = Ref(this)](bool ok) {
                       if (!ok) Log::Error("The asset system failed to start");
                       if (!self) return;
                       if (ok)
                           self->LoadTableIndex();
                       else
                           self->AskRetry(&StateLoadGameData::StartAssets);
                   }});
}

void StateLoadGameData::LoadTableIndex() {
    static constexpr const char* address = "Table/TableIndexList";
    const auto loaded = [self = Ref(this)](const std::shared_ptr<const Assets::Bytes>& file) {
        // Set before the state is tested, because Initial() speaks for the whole program and must
        // hold even if this state has ended.
        if (file) _initial = true;
        if (!file) Log::Error("Can't load {}", address);
        if (!self) return;
        if (file)
            self->LoadTables();
        else
            self->AskRetry(&StateLoadGameData::LoadTableIndex);
    };
    _loadGameDataOP = Assets::Load<Assets::Bytes>(address, {StateManager::instance(), loaded});
    // A retry of the index comes through here again; the flag keeps it from starting a second
    // routine.
    if (_updateProgress) return;
    _updateProgress = true;
    StateCoroutine::instance()->StartRoutine(UpdateProgress());
}

void StateLoadGameData::LoadTables() {
    // The callback only handles failure. Success is noticed by Update, which asks IsLoaded.
    GameDataManager::LoadData({this, [this] { AskRetry(&StateLoadGameData::LoadTables); }});
}

// Takes the failed step itself, so a retry repeats that step and not the chain from its beginning.
void StateLoadGameData::AskRetry(void (StateLoadGameData::*step)()) {
    if (UIHintLoading* overlay = UIHintLoading::Instance()) overlay->SetupRetry({this, step});
}

Routine StateLoadGameData::UpdateProgress() {
    const auto show = [](float share) {
        if (UIHintLoading* overlay = UIHintLoading::Instance()) overlay->UpdateProgress(share);
    };
    // Looks once a second until the index is there. The handle's value is doubled, so 0.3 shows as
    // 0.6. If the index was loaded on an earlier entry, the routine shows 0 and ends at once.
    for (show(0); !_initial; co_await Seconds(1))
        if (_loadGameDataOP.IsRunning()) show(2 * _loadGameDataOP.Done());
    _updateProgress = false;
}

void StateLoadGameData::Update() {
    // Update comes again and again, so the flag makes sure that the storage is judged, and its
    // result acted on, a single time.
    if (_checkGameData || !GameDataManager::IsLoaded()) return;
    _checkGameData = true;
    if (CheckSpace()) return void(StateManager::ChangeState<StateLoginJUX>());
    // The overlay may still be on its way.
    UIHintLoading::Load({this, [] {
                             if (UIHintLoading* overlay = UIHintLoading::Instance())
                                 overlay->SetupStorageError(_StorageSpace);
                         }});
}

bool StateLoadGameData::CheckSpace() {
    const std::int64_t free = Device::FreeStorage();
    const std::int64_t cached = Assets::CacheBytes();
    // The free storage is in megabytes while SizeString takes bytes, hence the shift: 3 becomes
    // 3145728. The cached size is in bytes already.
    Log::Info("Free storage: {}, cached: {} of {}", SizeString(free << 20), SizeString(cached),
              SizeString(Assets::cacheLimit));
    return HasSpace(free, cached);
}

bool StateLoadGameData::HasSpace(std::int64_t freeMegabytes, std::int64_t cachedBytes) {
    // Exactly 500 is not enough. With 400 MB free and 150 MB cached the sum is 550 and passes; a
    // started megabyte of the cache is dropped by the shift.
    return (cachedBytes >> 20) + freeMegabytes > _StorageSpace;
}

std::string StateLoadGameData::SizeString(std::int64_t size) {
    constexpr const char* units[] = {"B", "KB", "MB", "GB", "TB"};
    double value = static_cast<double>(size);
    std::size_t unit = 0;
    // Stops at the last unit, so larger sizes stay in TB with a number above 1024. For 1234567 it
    // divides twice, to about 1.177 in MB, which is then rounded to 1.18.
    for (; value >= 1024 && unit + 1 < std::size(units); ++unit)
        value /= 1024;
    return fmt::format("{} {}", std::round(value * 100) / 100, units[unit]);
}
