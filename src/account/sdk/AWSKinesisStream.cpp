/*
 * Hands event packets to a Java object that does the writing, flushing and purging. The type given
 * at construction chooses the stream's name and region; keys and cache path are the same for both
 * types.
 */
#include "account/sdk/AWSKinesisStream.h"

#include "sdk/modules/events/EventPacket.h"
#include "sdk/modules/events/config/AWSKinesisStreamConfig.h"

// `streamName` is declared before the wrapper and so initialised first, which the wrapper's
// arguments rely on.
AWSKinesisStream::AWSKinesisStream(Type type, const JUX::AWSKinesisStreamConfig& config)
    : streamName(type == Type::GAME ? config.gameStreamName : config.sdkStreamName),
      mAWSKinesisWrapper(Java::New(
          "com.jux.sdk.kestrel.AWSKinesisWrapper", config.accessKeyId, config.secretKey,
          type == Type::GAME ? config.gameRegion : config.sdkRegion, streamName, config.cachePath)) {}

void AWSKinesisStream::Flush() {
    mAWSKinesisWrapper->Call("flush");
}
void AWSKinesisStream::Write(const JUX::EventPacket& packet) {
    mAWSKinesisWrapper->Call("write", packet.Stringify(), streamName);
}
void AWSKinesisStream::PurgeBuffer() {
    mAWSKinesisWrapper->Call("purgeBuffer");
}
