#pragma once

#include <cstdint>
#include <string>

#include "android/Java.h"
#include "sdk/modules/events/IStreamService.h"

namespace JUX {
struct AWSKinesisStreamConfig;
}

/// One of the game's two event streams, kept by the device.
class AWSKinesisStream : public JUX::IStreamService {
public:
    enum class Type { GAME = 1, JUXSDK = 2 };

    AWSKinesisStream(Type type, const JUX::AWSKinesisStreamConfig& config);

    void Flush() override;
    void Write(const JUX::EventPacket& packet) override;
    /// Forgets what hasn't been flushed.
    void PurgeBuffer();
    std::int64_t DiskBytesUsed() const { return 0; }

private:
    std::string streamName;
    Java::Object mAWSKinesisWrapper;
};
