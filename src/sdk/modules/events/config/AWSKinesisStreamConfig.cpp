/*
 * Turns the stream list of the remote configuration into the credentials, regions and names that
 * both streams need. The entries go by position: the key pair first, then the SDK's stream, then
 * the game's.
 */
#include "sdk/modules/events/config/AWSKinesisStreamConfig.h"

#include <fmt/core.h>

#include "engine/system/Json.h"
#include "sdk/core/foundation/Collections.h"
#include "sdk/core/foundation/UniformLogger.h"

namespace JUX {
namespace {

/// "region;name".
void Split(const std::string& text, std::string& region, std::string& streamName) {
    // "a;b;c" gives the region "a" and the name "b"; what follows a second semicolon is ignored.
    // Without any semicolon the whole text becomes the region and the name stays as it was.
    const std::size_t end = text.find(';');
    region = text.substr(0, end);
    if (end == text.npos)
        return UniformLogger::Error("AWSKinesisStreamConfig", "a stream of the configuration has no name");
    streamName = text.substr(end + 1, text.find(';', end + 1) - end - 1);
}

}  // namespace

AWSKinesisStreamConfig AWSKinesisStreamConfig::Create(const std::string& text) {
    // Throws when the text can't be parsed or a level of the path is missing, so callers need a
    // verified text or a handler.
    const Json document = ParseJson(text);
    const Json& streams = document.at("ec").at("v1").at("streams");
    AWSKinesisStreamConfig config;
    config.accessKeyId = JArrayExtend::GetString(streams, 0);
    config.secretKey = JArrayExtend::GetString(streams, 1);
    Split(JArrayExtend::GetString(streams, 2), config.sdkRegion, config.sdkStreamName);
    Split(JArrayExtend::GetString(streams, 3), config.gameRegion, config.gameStreamName);
    return config;
}

AWSKinesisStreamConfig AWSKinesisStreamConfig::Clone() const {
    AWSKinesisStreamConfig copy = *this;
    // The copy has everything but the cache path, which has to be set again for it.
    copy.cachePath.clear();
    return copy;
}

// Leaves out the key pair, so neither half of it gets into a text meant for reading.
std::string AWSKinesisStreamConfig::ToString() const {
    return fmt::format("sdkRegion:{}\nsdkStreamName:{}\ngameRegion:{}\ngameStreamName:{}", sdkRegion,
                       sdkStreamName, gameRegion, gameStreamName);
}

}  // namespace JUX
