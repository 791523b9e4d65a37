#pragma once

#include <memory>
#include <string>
#include <vector>

#include "sdk/modules/events/EventPacket.h"
#include "sdk/modules/events/config/AccountLimit.h"

namespace JUX {

enum class EventHubClientType { Game, SDK };

/// Decides after each packet whether its stream uploads.
class Trigger {
public:
    virtual ~Trigger() = default;
    virtual bool ShouldFlush(const EventPacket& packet) = 0;
    /// The stream has been told to upload.
    virtual void Flush() = 0;
};

/// Asks its triggers in their order, up to the first that says yes.
class UploadingTrigger {
public:
    void AddTrigger(std::unique_ptr<Trigger> trigger) { triggers.push_back(std::move(trigger)); }
    bool ShouldFlush(const EventPacket& packet);
    void Flush();

private:
    std::vector<std::unique_ptr<Trigger>> triggers;
};

/// The device's event goes out at once.
class DeviceEventTrigger : public Trigger {
public:
    bool ShouldFlush(const EventPacket& packet) override;
    void Flush() override {}
};

/// Says yes from a number of records or a size on. The count is kept over a restart.
class VolumeTrigger : public Trigger {
public:
    VolumeTrigger(EventHubClientType type, std::string cacheDirValue, AccountLimit<int> maxRecordCount,
                  AccountLimit<int> maxCacheSize);
    bool ShouldFlush(const EventPacket& packet) override;
    void Flush() override;

private:
    bool IsReachMaxCacheSize(const EventPacket& packet, int maxCacheSizeUse) const;
    void SetRecordCount(int count);

    std::string _recordCountKey;
    std::string _cacheDirValue;
    int _recordCount = 0;
    AccountLimit<int> _maxRecordCount;
    AccountLimit<int> _maxCacheSize;  // MiB
};

/// Says yes when the last upload was so many minutes ago, also over a restart.
class FlushingCycleTrigger : public Trigger {
public:
    FlushingCycleTrigger(EventHubClientType type, AccountLimit<int> sendInternal);
    bool ShouldFlush(const EventPacket& packet) override;
    void Flush() override;

private:
    std::string _timestampKey;
    AccountLimit<int> _sendInternal;
};

}  // namespace JUX
