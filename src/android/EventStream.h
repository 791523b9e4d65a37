#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "engine/core/life/Tracked.h"
#include "engine/core/time/Timers.h"

struct WebAnswer;

/// Keeps records on disk until they are sent in batches. They name the device and the player, so they lie
/// there enciphered. A batch goes out again and again, also after a restart, until the service has answered;
/// its number tells the service that it has come before.
class EventStream : public Tracked {
public:
    /// The one of a folder: a second would send everything twice.
    static EventStream& Of(const std::string& folder);

    /// Where batches go, and who sends them. What an earlier run has left goes there at once.
    void Open(std::string keyId, std::string secret, std::string address);
    void Write(std::string_view streamName, std::string_view text);
    /// Sends what has been recorded.
    void Flush();
    /// Forgets what hasn't been flushed.
    void Purge() const;

private:
    explicit EventStream(std::string folder) : _folder(std::move(folder)) {}

    std::string Recorded() const { return _folder + "/KinesisRecorder/records"; }
    std::filesystem::path Batches() const;
    void Send();
    void Finish(const std::filesystem::path& batch, const WebAnswer& answer);
    void TryLater();

    std::string _folder;
    std::string _keyId, _secret, _address;
    bool _isSending = false;
    float _pause = 0;  // before the next attempt, in seconds
    DelayedCall _nextAttempt;
};
