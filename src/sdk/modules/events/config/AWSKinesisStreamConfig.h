#pragma once

#include <string>

namespace JUX {

/// Where the event streams lead. Key id and secret are never logged or shown.
struct AWSKinesisStreamConfig {
    /// From the text of the remote configuration. A stream that isn't named whole lacks what is missing.
    static AWSKinesisStreamConfig Create(const std::string& text);
    /// Without the cache path: each stream has its own.
    AWSKinesisStreamConfig Clone() const;
    /// For logs: without key id and secret.
    std::string ToString() const;

    std::string accessKeyId;
    std::string secretKey;
    std::string sdkRegion;
    std::string sdkStreamName;
    std::string gameRegion;
    std::string gameStreamName;
    std::string cachePath;
};

}  // namespace JUX
