/*
 * Connects the game's event reports to the SDK. Init hands the facade one factory for each of the
 * two streams and a callback; the result that comes back decides whether Push forwards events or
 * drops them.
 */
#include "account/sdk/EventCollectionHelper.h"

#include "account/sdk/AWSKinesisStream.h"
#include "account/sdk/VantleInstance.h"
#include "sdk/modules/events/JUXEventCollection.h"

using namespace JUX;

namespace {

std::shared_ptr<IStreamService> GameStreamService(const AWSKinesisStreamConfig& config) {
    return std::make_shared<AWSKinesisStream>(AWSKinesisStream::Type::GAME, config);
}
std::shared_ptr<IStreamService> SDKtreamService(const AWSKinesisStreamConfig& config) {
    return std::make_shared<AWSKinesisStream>(AWSKinesisStream::Type::JUXSDK, config);
}

}  // namespace

EventCollectionHelper& EventCollectionHelper::SharedInstance() {
    // Allocated once and never deleted, so it can still be used while other statics are destroyed
    // at exit.
    static auto& instance = *new EventCollectionHelper;
    return instance;
}

void EventCollectionHelper::Init() {
    VantleInstance::Get().PrepareEventCollection(SDKtreamService, GameStreamService,
                                                 {this, &EventCollectionHelper::OnPrepared});
}

void EventCollectionHelper::OnPrepared(const JUXError& error) {
    // Takes the newest result: a later preparation that fails stops Push again.
    hasPrepared = error.IsNone();
}

void EventCollectionHelper::Push(const JUXEvent& event, JUXEventEscalation escalation) const {
    if (hasPrepared) VantleInstance::Get().GetPreparedEventCollection().Push(event, escalation);
}
