/*
 * Turns the remote JSON text into the limits for collecting events and answers which of them hold
 * for the SDK, the game and listed accounts. Create parses the text once, works out the mode and
 * lets each Config take its own section. A question then walks a chain of sections, the most
 * special first, and First returns the value of the first section that has one. A missing section
 * thus costs only its own values, while a text without "ec" and "v1" in it makes Create throw.
 */
#include "sdk/modules/events/config/EventCollectionConfig.h"

#include <algorithm>

#include <fmt/core.h>

#include "engine/system/Json.h"
#include "sdk/core/foundation/Collections.h"
#include "sdk/core/foundation/UniformLogger.h"

namespace JUX {
namespace {

bool IsGiven(const Json& object, const char* name) {
    return object.contains(name) && !object[name].is_null();
}

// A member that is missing, null or empty, or that GetStringArray has no value for, ends as an
// empty list, which the chains take as not given.
std::vector<std::string> ReadTexts(const Json& object, const char* name) {
    if (!IsGiven(object, name) || object[name].empty()) return {};
    return JObjectExtend::GetStringArray(object, name).value_or(std::vector<std::string>());
}

/// The value of the first that gives one.
template <class T>
T First(const std::vector<const Config*>& chain, bool (Config::*isValid)() const, T Config::*value) {
    for (const Config* config : chain)
        if ((config->*isValid)()) return config->*value;
    // Reached for filters when no section has some. The chains for numbers end with defaultConfig,
    // which gives all four.
    return {};
}

}  // namespace

void Config::Generate(const Json& collection, const std::string& member) {
    // The numbers stay at none, so a chain goes on to its next section. Nothing is logged for this
    // one.
    if (!IsGiven(collection, member.c_str())) return;
    try {
        const Json& section = collection[member];
        eventNameFilters = ReadTexts(section, "discarded");
        if (IsGiven(section, "edges") && !section["edges"].empty()) {
            const auto edges = JObjectExtend::GetIntArray(section, "edges").value();
            // A list that is too short throws at the missing place, and what was set before stays:
            // [50, 2] gives the first two, but then neither sendInternal nor eventLevel is taken
            // from this section.
            maxRecordCount = edges.at(0);
            maxCacheSize = edges.at(1);
            sendInternal = edges.at(2);
        }
        if (IsGiven(section, "levels")) eventLevel = JObjectExtend::GetInt(section, "levels");
    } catch (const std::exception& error) {
        UniformLogger::Exception("Config", name, error);
    }
    UniformLogger::Info("Config", ToString());
}

std::string Config::ToString() const {
    return fmt::format("{} maxRecordCount:{} maxCacheSize:{} sendInternal:{} eventLevel:{} filters:{}", name,
                       maxRecordCount, maxCacheSize, sendInternal, eventLevel,
                       ArraysHelper::ToString(eventNameFilters));
}

void JUXIDConfig::Generate(const Json& collection, const std::string& member) {
    // Read from the collection and not from the section, so the accounts are known even without a
    // "user" member. This has to come first, as Config::Generate logs through the virtual
    // ToString, which lists them.
    JUXIDs = ReadTexts(collection, "vips");
    Config::Generate(collection, member);
}

std::string JUXIDConfig::ToString() const {
    return Config::ToString() + " JUXIDs:" + ArraysHelper::ToString(JUXIDs);
}

EventCollectionConfig::EventCollectionConfig(const JUXConfiguration& configuration)
    : configuration(&configuration) {
    defaultConfig.maxRecordCount = 100;
    defaultConfig.maxCacheSize = 1;
    defaultConfig.sendInternal = 30;
    // 511 has the lowest nine bits set, so levels 1 to 9 pass.
    defaultConfig.eventLevel = 511;
}

EventCollectionConfig EventCollectionConfig::Create(const JUXConfiguration& configuration,
                                                    const std::string& text,
                                                    const std::string& appVersionName) {
    EventCollectionConfig config(configuration);
    config.Generate(text, appVersionName);
    return config;
}

void EventCollectionConfig::Generate(const std::string& text, const std::string& appVersionName) {
    const Json document = ParseJson(text);
    const Json& collection = document.at("ec").at("v1");
    mode = GetMode(document, collection);
    common.Generate(collection, "global");
    sdk.Generate(collection, "sdk");
    // With a GeneralName of 1.4.0 this reads the member "sdk-1.4.0".
    currentSDKVersion.Generate(collection, "sdk-" + configuration->Version.GeneralName());
    game.Generate(collection, "game");
    currentGameVersion.Generate(collection, "game-" + appVersionName);
    currentJUXID.Generate(collection, "user");
}

Mode EventCollectionConfig::GetMode(const Json& document, const Json& collection) {
    const int flags = GetFlags(document);
    const bool hasStreams = IsGiven(collection, "streams") && !collection["streams"].empty();
    // Without streams there is nowhere to send events to, so the flag isn't even looked at.
    if (!hasStreams) return Mode::Close;
    return flags & 1 ? Mode::OnlyRecord : Mode::Normal;
}

int EventCollectionConfig::GetFlags(const Json& document) {
    try {
        // The mask keeps 31 bits, so the result fits an int and is never negative. 3 has the
        // lowest bit set and leads to OnlyRecord, 2 leads to Normal. A flag that is missing or no
        // integer throws and counts as 0.
        return document.at("flags").at("sdk").get_ref<const Json::number_integer_t&>() & 0x7fffffff;
    } catch (const std::exception& error) {
        UniformLogger::Exception("EventCollectionConfig", "", error);
        return 0;
    }
}

int EventCollectionConfig::MaxRecordCount(const Chain& chain) {
    return First(chain, &Config::IsMaxRecordCountValid, &Config::maxRecordCount);
}
int EventCollectionConfig::MaxCacheSize(const Chain& chain) {
    return First(chain, &Config::IsMaxCacheSizeValid, &Config::maxCacheSize);
}
int EventCollectionConfig::SendInternal(const Chain& chain) {
    return First(chain, &Config::IsSendInternalValid, &Config::sendInternal);
}
int EventCollectionConfig::EventLevel(const Chain& chain) {
    return First(chain, &Config::IsEventLevelValid, &Config::eventLevel);
}
std::vector<std::string> EventCollectionConfig::Filters(const Chain& chain) {
    return First(chain, &Config::IsEventNameFiltersValid, &Config::eventNameFilters);
}

}  // namespace JUX
