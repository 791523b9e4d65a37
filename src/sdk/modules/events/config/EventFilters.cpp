/*
 * Decides by level and by name whether an event packet is kept. Both filters ask their
 * AccountLimit again when they need the limit, so that of a listed account counts from the first
 * packet after its login. Names are searched with ICU under bounds on time and memory; an
 * expression that fails is logged and passed over, and the others still count.
 */
#include "sdk/modules/events/config/EventFilters.h"

#include <stdexcept>

#include <fmt/core.h>
#include <unicode/regex.h>

#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/modules/events/DeviceEvent.h"

namespace JUX {

bool EventLevelFilter::IsAcceptable(const EventPacket& packet) {
    if (packet.rawEvent.name == DeviceEvent::name) return true;
    constexpr const char* tag = "EventLevelFilter";
    const int limitLevelUse = _limitLevel.Get();
    // Level 4 becomes 8, which a limit of 511 contains; level 10 becomes 512, which it doesn't.
    // The remainder keeps the shift below 32, as a longer one is undefined, so level 33 counts
    // like level 1 and level 0 takes the highest bit.
    const unsigned level = 1u << (static_cast<unsigned>(packet.level - 1) % 32);
    const bool accepts = static_cast<unsigned>(limitLevelUse) & level;
    UniformLogger::Info(tag, fmt::format("limitLevelUse level:{}", limitLevelUse));
    UniformLogger::Info(tag, fmt::format("packet level:{}", level));
    UniformLogger::Info(tag, fmt::format("ret:{}", accepts));
    return accepts;
}

bool EventNameFilter::IsAcceptable(const EventPacket& packet) {
    constexpr const char* tag = "EventNameFilter";
    const std::string& name = packet.rawEvent.name;
    for (const std::string& pattern : _eventNameFilters.Get()) {
        UniformLogger::Info(tag, "Pattern.matches(" + pattern + "," + name + ")");
        try {
            if (!Matches(pattern, name)) continue;
            UniformLogger::Info(tag, "ret:false");
            return false;
        } catch (const std::exception& error) {
            UniformLogger::Exception(tag, "", error);
        }
    }
    UniformLogger::Info(tag, "ret:true");
    return true;
}

bool EventNameFilter::Matches(const std::string& pattern, const std::string& name) {
    constexpr int longestTime = 20;        // roughly milliseconds
    constexpr int mostMemory = 1 << 20;    // bytes
    constexpr std::size_t longest = 1000;  // to read an expression takes time as well
    const auto check = [](UErrorCode status) {
        if (U_FAILURE(status)) throw std::runtime_error(u_errorName(status));
    };
    if (pattern.size() > longest) throw std::runtime_error("the expression is too long");
    UErrorCode status = U_ZERO_ERROR;
    // Has to outlive the matcher, which refers to this text and doesn't copy it.
    const icu::UnicodeString text = icu::UnicodeString::fromUTF8(name);
    icu::RegexMatcher matcher(icu::UnicodeString::fromUTF8(pattern), text, 0, status);
    check(status);
    matcher.setTimeLimit(longestTime, status);
    matcher.setStackLimit(mostMemory, status);
    // A part of the name is enough: "log" is found in "user_login", and only ^ and $ tie an
    // expression to the whole. ICU calls do nothing once the status has failed, so the check below
    // covers the two limits as well.
    const bool found = matcher.find(status);
    check(status);
    return found;
}

}  // namespace JUX
