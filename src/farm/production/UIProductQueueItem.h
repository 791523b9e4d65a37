#pragma once

#include <optional>

#include "engine/core/Binder.h"
#include "protocol/records/farm/ProduceRecords.h"

class AutoRawImage;
class Text;

/// One slot of a workshop's queue.
class UIProductQueueItem : public Component {
public:
    using ProduceSlotData = ProduceRecords::ProduceSlotData;
    enum class Status { Lock, Unlockable, Empty, Wait, Making, Finish };

    /// No data: the slot isn't open yet; only the first of those can be bought. `making`: its turn has come.
    void SetData(std::optional<ProduceSlotData> data, bool making, bool unlockable, std::int32_t index);
    /// Diamonds that open it.
    std::int32_t GetUnlockCash() const;
    Status GetStatus() const { return _status; }

    void Bind(Binder& bind) override;

private:
    void SetStatus(Status status);
    void HandleMade();
    void Collect();
    void OnBoost();
    void OnUnlock();
    void TapLocked();

    Status _status = Status::Lock;
    std::optional<ProduceSlotData> _data;
    std::int32_t _index = 0;

    Ref<Object> _basicRoot, _waitRoot, _makingRoot, _unlockRoot, _finishMark, _boostButton, _unlockButton;
    Ref<AutoRawImage> _icon, _icon2;  // what is in work or waits, and what is done
    Ref<Text> _makingTime, _unlockCash;
};
