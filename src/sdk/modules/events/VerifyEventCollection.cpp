// Which configurations of the event collection are sound.

#include <stdexcept>

#include "engine/system/Json.h"
#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Platform.h"
#include "sdk/modules/events/EventHub.h"

namespace JUX {
namespace {

/// Throws for any other kind of value.
const Json::array_t& ArrayIn(const Json& object, const std::string& name) {
    // A missing name throws as well, so callers check with `contains` first where the array is
    // optional.
    return object.at(name).get_ref<const Json::array_t&>();
}

/// A text isn't taken for a number here.
int VerifyInt(const Json& value) {
    if (!value.is_number()) throw std::runtime_error("a JSON value is no number");
    const std::int64_t number = JsonInt(value);
    // The cast has to give the same number back. 2147483648 doesn't fit a 32-bit int, comes back
    // different and is refused.
    if (number != static_cast<int>(number)) throw std::runtime_error("a number is too large");
    return static_cast<int>(number);
}

// The results are dropped; the calls are there for what `JsonText` throws, which makes the whole
// configuration faulty.
void VerifyTexts(const Json::array_t& texts) {
    for (const Json& text : texts)
        JsonText(text);
}

void VerifyStreams(const Json& collection) {
    const auto& streams = ArrayIn(collection, "streams");
    // `AWSKinesisStreamConfig::Create` reads the entries 0 to 3 by position. Further ones are
    // allowed, but have to pass as texts too.
    if (streams.size() < 4) throw std::runtime_error("streams.length() < 4");
    VerifyTexts(streams);
}

void VerifyEdges(const Json& section) {
    const auto& edges = ArrayIn(section, "edges");
    // Three is the least; longer lists pass as long as each entry is a number that fits an int.
    if (edges.size() < 3) throw std::runtime_error("edges.length() < 3");
    for (const Json& edge : edges)
        VerifyInt(edge);
}

void VerifyLevels(const Json& section) {
    const int levels = VerifyInt(section.at("levels"));
    // Both ends are allowed, so 0 and 511 pass while -1 and 512 don't.
    if (levels < 0 || levels > 511) throw std::runtime_error("!(levels >= 0 && levels <= 511)");
}

void VerifyDiscarded(const Json& section) {
    VerifyTexts(ArrayIn(section, "discarded"));
}

void VerifyConfig(const Json& section) {
    // Called only because it throws for anything but an object. Without it a number or a text
    // would pass, as `contains` is false for those and each check below would be skipped.
    section.get_ref<const Json::object_t&>();
    if (section.contains("edges")) VerifyEdges(section);
    if (section.contains("discarded")) VerifyDiscarded(section);
    if (section.contains("levels")) VerifyLevels(section);
}

void VerifyGlobal(const Json& collection) {
    const Json& section = collection.at("global");
    // `VerifyConfig` takes the edges as optional, but the global section must have them, so their
    // absence has to throw here.
    ArrayIn(section, "edges");
    VerifyConfig(section);
}

void VerifySection(const Json& collection, const std::string& name) {
    // A section that isn't there is fine. The check must come first, because `[]` on a constant
    // object needs an existing key.
    if (collection.contains(name)) VerifyConfig(collection[name]);
}
void VerifySDK(const Json& collection) {
    VerifySection(collection, "sdk");
}
void VerifyCurrentVersionSdk(const Json& collection) {
    // Only the section of the running version is looked at; a faulty one for another version
    // doesn't matter here.
    VerifySection(collection, "sdk-" + VantleVersion::GetVersion().GeneralName());
}
void VerifyGame(const Json& collection) {
    VerifySection(collection, "game");
}
void VerifyCurrentVersionGame(const Json& collection, const std::string& appVersionName) {
    // With the version name "1.2" this looks for "game-1.2".
    VerifySection(collection, "game-" + appVersionName);
}
void VerifyUser(const Json& collection) {
    VerifySection(collection, "user");
}

void VerifyVIPs(const Json& collection) {
    if (collection.contains("vips")) VerifyTexts(ArrayIn(collection, "vips"));
}

}  // namespace

// The checks report by throwing, so the first failure ends the run and the rest isn't looked at.
// Catching `std::exception` takes in both the errors thrown here and those of the JSON library.
bool EventHub::VerifyEventCollection(const std::string& text, const std::string& appVersionName) {
    constexpr const char* tag = "EventHub";
    try {
        const Json document = ParseJson(text);
        const Json& collection = document.at("ec").at("v1");
        VerifyStreams(collection);
        VerifyGlobal(collection);
        VerifySDK(collection);
        VerifyCurrentVersionSdk(collection);
        VerifyGame(collection);
        VerifyCurrentVersionGame(collection, appVersionName);
        VerifyUser(collection);
        VerifyVIPs(collection);
    } catch (const std::exception& error) {
        UniformLogger::Error(tag, "validate eventcollectionAppconfigSchema error.");
        UniformLogger::Error(tag, error.what());  // it never quotes the text
        return false;
    }
    UniformLogger::Info(tag, "validate eventcollectionAppconfigSchema ok.");
    return true;
}

}  // namespace JUX
