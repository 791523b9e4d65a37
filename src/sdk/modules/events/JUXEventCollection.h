#pragma once

#include <memory>
#include <optional>

#include "sdk/core/framework/AbstractBaseModule.h"
#include "sdk/core/framework/Identity.h"
#include "sdk/modules/events/config/AWSKinesisStreamConfig.h"

namespace JUX {

class IStreamService;
struct JUXEvent;
enum class JUXEventEscalation;

/// Takes the game's events.
class JUXEventCollection : public AbstractBaseModule {
public:
    static const std::shared_ptr<JUXEventCollection>& SharedInstance();
    void Destroy() override;

    /// None when the remote configuration has no event collection, or a faulty one.
    std::optional<AWSKinesisStreamConfig> GenerateConfig();
    /// Begins with what the configuration says now. Only when that gives streams.
    void Initialize(std::shared_ptr<IStreamService> gameStreamService,
                    std::shared_ptr<IStreamService> sdkStreamService);
    void Push(const JUXEvent& event, JUXEventEscalation escalation);

    static AccountDefaultCompactProxy GetAccountCompactProxy() { return {}; }
};

}  // namespace JUX
