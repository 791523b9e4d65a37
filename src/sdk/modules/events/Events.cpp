/*
 * Reads the table of known events from a built-in JSON text and answers how important a name is.
 * Load fills the table that lookups then search, so before it each name comes out as Undefined,
 * which makes the client drop the event. Trouble with the text is logged and doesn't reach the
 * caller as an exception.
 */
#include "sdk/modules/events/Events.h"

#include <algorithm>

#include <fmt/core.h>

#include "engine/assets/Assets.h"
#include "engine/system/Json.h"
#include "sdk/core/foundation/UniformLogger.h"

namespace JUX {
namespace {

constexpr const char* eventsTag = "Events";

// Read in both directions: from text to importance when loading, and from importance to name when
// logging. The empty text stands for an entry that names no importance.
constexpr struct {
    std::string_view text, name;
    EventImportance importance;
} importances[] = {{"basic", "Basic", EventImportance::Basic},
                   {"important", "Important", EventImportance::Important},
                   {"crucial", "Crucial", EventImportance::Crucial},
                   {"", "Undefined", EventImportance::Undefined}};

EventImportance ReadImportance(const Json& entry) {
    const std::string text = entry.contains("importance") ? JsonText(entry["importance"]) : "";
    // The comparison is exact, so "basic" is found, while "Basic" ends up as Undefined.
    const auto* found = std::ranges::find_if(importances, [&](const auto& one) { return one.text == text; });
    return found == std::end(importances) ? EventImportance::Undefined : found->importance;
}

std::string Describe(const Event& event) {
    const auto* found = std::ranges::find_if(
        importances, [&](const auto& one) { return one.importance == event.eventImportance; });
    // Used without a check because the table has a row for each enumerator; a new importance needs
    // its row there too.
    return fmt::format("event:({},{})", event.name, found->name);
}

}  // namespace

Events& Events::SharedInstance() {
    // It is never deleted, so it can still be used while other static objects are being destroyed.
    static auto& instance = *new Events;
    return instance;
}

void Events::Load() {
    const auto text = Assets::ReadBuiltIn("BraskConfig.txt");
    if (!text) return UniformLogger::Error(eventsTag, "braskConfigResources == null");
    // From here on the old table is gone: a text that can't be parsed leaves it empty.
    events.clear();
    try {
        const Json document = ParseJson(*text);
        for (const Json& entry :
             document.at("EventCollection").at("events").get_ref<const Json::array_t&>()) {
            try {
                const Event event{JsonText(entry.at("name")), ReadImportance(entry)};
                // This ends the whole load: entries before it stay in the table, later ones aren't
                // read. An entry without a name throws instead, and only that one is skipped.
                if (event.eventImportance == EventImportance::Undefined)
                    return UniformLogger::Error(
                        eventsTag,
                        entry.dump() + ", Importance 配置异常 ,请检测 Resources BraskConfig.txt 配置");
                events.push_back(event);
                UniformLogger::Info(eventsTag, Describe(event));
            } catch (const std::exception& error) {
                UniformLogger::Exception(eventsTag, "请检测 Resources BraskConfig.txt 配置", error);
            }
        }
    } catch (const std::exception& error) {
        UniformLogger::Exception(eventsTag, "", error);
    }
}

EventImportance Events::GetEventImportance(std::string_view name) const {
    // With two entries of the same name the first one counts.
    const auto found = std::ranges::find_if(events, [=](const Event& event) { return event.name == name; });
    if (found == events.end()) {
        UniformLogger::Warn(
            eventsTag, fmt::format("未找到 event:{}的相关配置，请检测 Resources BraskConfig.txt 配置", name));
        return EventImportance::Undefined;
    }
    UniformLogger::Info(eventsTag, "find " + Describe(*found));
    return found->eventImportance;
}

}  // namespace JUX
