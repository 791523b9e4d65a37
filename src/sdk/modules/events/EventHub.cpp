#include "sdk/modules/events/EventHub.h"

#include <utility>

#include "engine/system/ciphers/ProtectedStore.h"
#include "sdk/core/foundation/LocalStorage.h"
#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Platform.h"
#include "sdk/core/framework/configuration/JUXAppConf.h"
#include "sdk/modules/events/EventHubClient.h"

namespace JUX {
namespace {

constexpr const char* hubTag = "EventHub";
constexpr const char* appConfLoaded = "APPCONF_DID_LOADED";
constexpr const char* configKey = "jux.sdk.ec.config";
constexpr const char* accountKey = "jux.sdk.ec.juxid";

}  // namespace

EventHub::EventHub()
    : gameVersionName(AppInfoHelper::GetAppVersionName()), JUXID(LocalStorage::ReadString(accountKey)) {}
EventHub::~EventHub() = default;

EventHub& EventHub::SharedInstance() {
    static auto& instance = *new EventHub;
    return instance;
}

// The configuration

void EventHub::Init(const JUXConfiguration& configuration) {
    this->configuration = &configuration;
    JUXNotificationCenter::SharedInstance().AddObserver(appConfLoaded, {this, &EventHub::OnNotification});
}

void EventHub::Uninit() {
    JUXNotificationCenter::SharedInstance().RemoveObserver(appConfLoaded, {this, &EventHub::OnNotification});
}

void EventHub::OnNotification(const JUXNotification& notification) {
    const auto record = notification.GetObject<std::shared_ptr<const JUXNotificationObject>>();
    if (!record) return;
    WriteData(record->GetTextData());
    if (const auto* appConf = dynamic_cast<const AppConfInternal*>(record.get())) ip = appConf->clientIP;
}

/// Enciphered, since it holds what the streams ask for.
void EventHub::WriteData(const std::string& text) {
    ProtectedStore::Set(configKey, text);
}
std::string EventHub::GetData() {
    return ProtectedStore::Get(configKey);
}

std::optional<AWSKinesisStreamConfig> EventHub::GenerateConfig() const {
    const std::string text = GetData();
    if (!VerifyEventCollection(text, gameVersionName)) return std::nullopt;
    return AWSKinesisStreamConfig::Create(text);
}

void EventHub::SetEventCollectionConfig(const EventCollectionConfig& config) {
    mode = config.mode;
    sdk = {config.GetSDKMaxRecordCount(), config.GetSDKMaxCacheSize(), config.GetSDKSendInternal(),
           config.GetSDKEventLevel(), config.GetSDKEventNameFilters()};
    game = {config.GetGameMaxRecordCount(), config.GetGameMaxCacheSize(), config.GetGameSendInternal(),
            config.GetGameEventLevel(), config.GetGameEventNameFilters()};
    currentJUXID = {config.GetCurrentJUXIdMaxRecordCount(), config.GetCurrentJUXIdMaxCacheSize(),
                    config.GetCurrentJUXIdSendInternal(), config.GetCurrentJUXIdEventLevel(),
                    config.GetCurrentJUXIdEventNameFilters()};
    JUXIDs = config.GetCurrentJUXIDs();
}

// The clients

void EventHub::Reset() {
    game = currentJUXID = {};
    JUXIDs.clear();
    available = false;
    gameClient = internalClient = nullptr;
}

void EventHub::Initialize(std::shared_ptr<IStreamService> gameStreamService,
                          std::shared_ptr<IStreamService> sdkStreamService) {
    const std::string text = GetData();
    if (text.empty()) return UniformLogger::Error(hubTag, "there is no configuration for events");
    Reset();
    const auto config = EventCollectionConfig::Create(*configuration, text, gameVersionName);
    available = true;
    SetEventCollectionConfig(config);
    Events::SharedInstance().Load();
    const ClientPointer gameNow = GetGameClient(std::move(gameStreamService));
    const ClientPointer internalNow = GetInternalClient(std::move(sdkStreamService));
    UniformLogger::Info(hubTag, "EventHub flush at initialization.");
    gameNow->OnEventHubInit();
    internalNow->OnEventHubInit();
}

const EventHub::ClientPointer& EventHub::GetGameClient(std::shared_ptr<IStreamService> stream) {
    if (available)
        gameClient = CreateEventHubClient(std::move(stream), EventHubClientType::Game,
                                          "/EventCollection/game/KinesisRecorder", game);
    return gameClient;
}

const EventHub::ClientPointer& EventHub::GetInternalClient(std::shared_ptr<IStreamService> stream) {
    if (available)
        internalClient = CreateEventHubClient(std::move(stream), EventHubClientType::SDK,
                                              "/EventCollection/sdk/KinesisRecorder", sdk);
    return internalClient;
}

EventHub::ClientPointer EventHub::CreateEventHubClient(std::shared_ptr<IStreamService> stream,
                                                       EventHubClientType type,
                                                       const std::string& recorderDirectory,
                                                       const Limits& limits) const {
    const auto limit = [&](auto Limits::*value) {
        return AccountLimit(limits.*value, JUXIDs, currentJUXID.*value);
    };
    EventHubClientParts parts{.type = type,
                              .mode = mode,
                              .streamService = std::move(stream),
                              .ip = ip,
                              .gameVersionName = gameVersionName};
    parts.uploadingTrigger.AddTrigger(std::make_unique<DeviceEventTrigger>());
    parts.uploadingTrigger.AddTrigger(
        std::make_unique<VolumeTrigger>(type, CacheHelper::GetCacheDirAbsolutePath() + recorderDirectory,
                                        limit(&Limits::maxRecordCount), limit(&Limits::maxCacheSize)));
    parts.uploadingTrigger.AddTrigger(
        std::make_unique<FlushingCycleTrigger>(type, limit(&Limits::sendInternal)));
    parts.filters.push_back(std::make_unique<EventLevelFilter>(limit(&Limits::eventLevel)));
    parts.filters.push_back(std::make_unique<EventNameFilter>(limit(&Limits::eventNameFilters)));
    return std::make_shared<EventHubClient>(*configuration, std::move(parts));
}

// Events

void EventHub::PushGameClient(const RawEvent& rawEvent, JUXEventEscalation escalation) {
    if (available) gameClient->Send(rawEvent, escalation);
}

void EventHub::PushInternalClient(const RawEvent& rawEvent, JUXEventEscalation escalation,
                                  EventImportance importance) {
    if (available) internalClient->Send(rawEvent, escalation, importance);
}

void EventHub::OnGameIdChange(const std::string& id) {
    UniformLogger::Info(hubTag, "onGameIdChanged:" + id + ", current gameId:" + gameId);
    if (!available) return;
    const std::string old = std::exchange(gameId, id);
    if (old.empty() || old == id) return;
    gameClient->OnGameIdChanged(old, id);
    internalClient->OnGameIdChanged(old, id);
}

void EventHub::OnJUXIdChange(const std::string& id) {
    UniformLogger::Info(hubTag, "onJUXIdChanged:" + id + " , current juxid:" + JUXID);
    if (!available) return;
    const std::string old = std::exchange(JUXID, id);
    if (old == id) return;
    gameClient->OnJUXIdChanged(old, id);
    internalClient->OnJUXIdChanged(old, id);
    LocalStorage::WriteString(accountKey, id);
}

}  // namespace JUX
