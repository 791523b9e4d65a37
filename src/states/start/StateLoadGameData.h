#pragma once

#include <cstdint>
#include <string>

#include "engine/assets/Assets.h"
#include "engine/core/time/Routine.h"
#include "session/StateBase.h"

/// Makes ready what all else needs: the asset system, the tables, and room on the device. What fails can be
/// tried again; without room the player can only leave.
class StateLoadGameData : public StateBase {
public:
    /// The table index could be loaded; true until the program's end.
    static bool Initial() { return _initial; }

    void Init(StateBase* preState) override;
    void Update() override;

    /// Whether the free megabytes are enough. What the cache holds counts as free.
    static bool HasSpace(std::int64_t freeMegabytes, std::int64_t cachedBytes);
    /// "1.5 KB"
    static std::string SizeString(std::int64_t size);

private:
    static constexpr std::int32_t _StorageSpace = 500;

    void StartAssets();
    void LoadTableIndex();
    void LoadTables();
    void AskRetry(void (StateLoadGameData::*step)());
    Routine UpdateProgress();
    bool CheckSpace();

    static inline bool _initial = false;
    Assets::Loading _loadGameDataOP;
    bool _updateProgress = false;  // its routine is running
    bool _checkGameData = false;   // the storage has been looked at
};
