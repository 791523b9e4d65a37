/*
 * Decides after each packet whether a stream should upload, by the event's name, by the amount
 * recorded or by the time gone by. The question isn't free of effects, since it also counts the
 * packet's records. Count and time are in local storage under keys that differ for game and SDK,
 * so both clients can run side by side. Once an upload has been asked for, `Flush` has to follow,
 * or the same triggers stay due.
 */
#include "sdk/modules/events/UploadingTrigger.h"

#include <algorithm>
#include <cstdint>

#include <fmt/core.h>

#include "sdk/core/foundation/DateTimeHelper.h"
#include "sdk/core/foundation/LocalStorage.h"
#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Platform.h"
#include "sdk/modules/events/DeviceEvent.h"

namespace JUX {

bool UploadingTrigger::ShouldFlush(const EventPacket& packet) {
    // Stops at the first yes, so the triggers behind it don't see this packet. A volume trigger
    // there doesn't count it.
    return std::ranges::any_of(triggers, [&](const auto& trigger) { return trigger->ShouldFlush(packet); });
}

void UploadingTrigger::Flush() {
    for (const auto& trigger : triggers)
        trigger->Flush();
}

bool DeviceEventTrigger::ShouldFlush(const EventPacket& packet) {
    UniformLogger::Info("DeviceEventTrigger", "event.name:" + packet.rawEvent.name);
    return packet.rawEvent.name == DeviceEvent::name;
}

VolumeTrigger::VolumeTrigger(EventHubClientType type, std::string cacheDirValue,
                             AccountLimit<int> maxRecordCount, AccountLimit<int> maxCacheSize)
    : _recordCountKey(std::string("jux.sdk.ec.record.count") +
                      (type == EventHubClientType::SDK ? "SDK" : "GAME")),
      _cacheDirValue(std::move(cacheDirValue)),
      _recordCount(LocalStorage::ReadInt(_recordCountKey)),
      _maxRecordCount(std::move(maxRecordCount)),
      _maxCacheSize(std::move(maxCacheSize)) {}

bool VolumeTrigger::ShouldFlush(const EventPacket& packet) {
    constexpr const char* tag = "VolumeTrigger";
    const int maxRecordCountUse = _maxRecordCount.Get();
    const int maxCacheSizeUse = _maxCacheSize.Get();  // asked for at each packet: a listed account's stays
    // Counted before the comparison, so that the packet at hand is included, and stored at once,
    // so that a restart doesn't lose it.
    SetRecordCount(_recordCount + packet.GetCount());
    UniformLogger::Info(tag, "cache:" + _cacheDirValue);
    UniformLogger::Info(tag, fmt::format("maxRecordCountUse:{}", maxRecordCountUse));
    // With a limit of 100 the hundredth record makes it full. The size, which needs the file and
    // the packet's text, is only worked out below that limit.
    const bool isFull = _recordCount >= maxRecordCountUse || IsReachMaxCacheSize(packet, maxCacheSizeUse);
    UniformLogger::Info(tag, fmt::format("recordCount:{}", _recordCount));
    return isFull;
}

bool VolumeTrigger::IsReachMaxCacheSize(const EventPacket& packet, int maxCacheSizeUse) const {
    constexpr std::int64_t MiB = 1048576;
    const std::int64_t size =
        FileHelper::GetFileSize(_cacheDirValue) + static_cast<std::int64_t>(packet.Stringify().size());
    UniformLogger::Info("VolumeTrigger", fmt::format("fileSize:{}", size));
    // The 64-bit constant keeps the product from overflowing an int. A limit of 1 allows 1048576
    // bytes; one more is too much.
    return size > maxCacheSizeUse * MiB;
}

void VolumeTrigger::SetRecordCount(int count) {
    _recordCount = count;
    LocalStorage::WriteInt(_recordCountKey, count);
}

void VolumeTrigger::Flush() {
    SetRecordCount(0);
}

FlushingCycleTrigger::FlushingCycleTrigger(EventHubClientType type, AccountLimit<int> sendInternal)
    : _timestampKey(std::string(type == EventHubClientType::SDK ? "SDK" : "Game") +
                    "jux.sdk.ec.last.flush.timestamp"),
      _sendInternal(std::move(sendInternal)) {}

bool FlushingCycleTrigger::ShouldFlush(const EventPacket&) {
    constexpr std::int64_t minute = 60;
    const std::int64_t last = LocalStorage::ReadLong(_timestampKey);
    const std::int64_t now = DateTimeHelper::GetNowTimeStamp();
    // In seconds, like the timestamps it is compared with: 30 minutes give 1800, so a difference
    // of 1800 isn't due yet and 1801 is.
    const std::int64_t interval = _sendInternal.Get() * minute;
    const bool isDue = now - last > interval;
    UniformLogger::Info("FlushingCycleTrigger", fmt::format("{}={}-{}>{}", isDue, now, last, interval));
    return isDue;
}

void FlushingCycleTrigger::Flush() {
    // Notes when the upload was asked for; the stream service doesn't report whether it worked.
    LocalStorage::WriteLong(_timestampKey, DateTimeHelper::GetNowTimeStamp());
}

}  // namespace JUX
