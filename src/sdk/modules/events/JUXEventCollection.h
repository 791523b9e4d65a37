#pragma once

#include <memory>
#include <optional>
#include <string>

#include "sdk/core/framework/AbstractBaseModule.h"

namespace JUX {

/// Where the event streams lead. Key id and secret are never logged or shown.
struct AWSKinesisStreamConfig {
    std::string accessKeyId;
    std::string secretKey;
    std::string sdkRegion;
    std::string sdkStreamName;
    std::string gameRegion;
    std::string gameStreamName;
    std::string cachePath;
};

class EventPacket;

/// Records events until they are uploaded. The game supplies it.
class IStreamService {
public:
    virtual ~IStreamService() = default;
    virtual void Flush() = 0;
    virtual void Write(const EventPacket& packet) = 0;
};

/// Gathers the events of the game and the SDK.
class JUXEventCollection : public AbstractBaseModule {
public:
    static const std::shared_ptr<JUXEventCollection>& SharedInstance() {
        if (!instance) instance = std::make_shared<JUXEventCollection>();
        return instance;
    }
    void Destroy() override { instance = nullptr; }

    std::optional<AWSKinesisStreamConfig> GenerateConfig() { return std::nullopt; }
    void Initialize(std::shared_ptr<IStreamService>, std::shared_ptr<IStreamService>) {}

private:
    inline static std::shared_ptr<JUXEventCollection> instance;
};

}  // namespace JUX
