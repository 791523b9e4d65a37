#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/life/Tracked.h"
#include "sdk/core/framework/JUXNotificationCenter.h"
#include "sdk/core/framework/configuration/JUXConfiguration.h"
#include "sdk/modules/events/Events.h"
#include "sdk/modules/events/RawEvent.h"
#include "sdk/modules/events/UploadingTrigger.h"
#include "sdk/modules/events/config/AWSKinesisStreamConfig.h"
#include "sdk/modules/events/config/EventCollectionConfig.h"

namespace JUX {

class EventHubClient;
class IStreamService;

/// Hands events to their streams, as the remote configuration says. What comes before `Initialize` is
/// dropped.
class EventHub : public Tracked {
public:
    EventHub();
    ~EventHub() override;
    static EventHub& SharedInstance();

    /// From now on it keeps what each remote configuration says about events. It counts at the next
    /// `Initialize`.
    void Init(const JUXConfiguration& configuration);
    void Uninit();
    void OnNotification(const JUXNotification& notification);

    /// None when there is no event collection, or a faulty one.
    std::optional<AWSKinesisStreamConfig> GenerateConfig() const;
    /// Each time both clients are made anew.
    void Initialize(std::shared_ptr<IStreamService> gameStreamService,
                    std::shared_ptr<IStreamService> sdkStreamService);

    void PushGameClient(const RawEvent& rawEvent, JUXEventEscalation escalation);
    void PushInternalClient(const RawEvent& rawEvent, JUXEventEscalation escalation,
                            EventImportance importance);

    void OnGameIdChange(const std::string& id);
    void OnJUXIdChange(const std::string& id);

    /// Whether the text can be worked with. A failure is logged.
    static bool VerifyEventCollection(const std::string& text, const std::string& appVersionName);

private:
    struct Limits {
        int maxRecordCount = 100;
        int maxCacheSize = 1;   // MiB
        int sendInternal = 30;  // minutes
        int eventLevel = 511;
        std::vector<std::string> eventNameFilters;
    };
    using ClientPointer = std::shared_ptr<EventHubClient>;

    static std::string GetData();
    static void WriteData(const std::string& text);
    void Reset();
    void SetEventCollectionConfig(const EventCollectionConfig& config);
    const ClientPointer& GetGameClient(std::shared_ptr<IStreamService> stream);
    const ClientPointer& GetInternalClient(std::shared_ptr<IStreamService> stream);
    ClientPointer CreateEventHubClient(std::shared_ptr<IStreamService> stream, EventHubClientType type,
                                       const std::string& recorderDirectory, const Limits& limits) const;

    const JUXConfiguration* configuration = nullptr;
    std::string gameVersionName;
    Mode mode = Mode::Normal;
    Limits sdk, game, currentJUXID;  // the last for the listed accounts
    std::vector<std::string> JUXIDs;
    ClientPointer gameClient, internalClient;
    std::string gameId, JUXID;  // the last that it saw
    std::string ip;
    bool available = false;
};

}  // namespace JUX
