// What the game takes from the remote configuration.

#include <ctime>
#include <iomanip>
#include <optional>
#include <sstream>
#include <vector>

#include "account/JUXSDKProcess.h"
#include "account/sdk/BraskData.h"
#include "buying/adverts/PlayerAds.h"
#include "common/AutoBuildVersion.h"
#include "engine/core/Log.h"
#include "engine/system/Device.h"
#include "engine/system/Json.h"
#include "engine/system/NumberIn.h"
#include "engine/system/Settings.h"
#include "player/PlayerData.h"

namespace {

/// What is gathered until all keys have been read.
struct Parsed {
    // Nothing here outlives one configuration: a flag, date or text that isn't found stays at its
    // default, also when an earlier configuration had it.
    std::optional<std::int64_t> maintainStart, maintainEnd;
    std::string maintainItemNum;
    bool isForced = false, isPrompted = false, isAnnounced = false;
    std::string maintain, update, forceUpdate, login;
};

BraskData& Data() {
    return BraskData::Instance();
}

/// Numbers and truth values as well, since whoever writes the configuration mixes them.
std::string TextOf(const Json& value) {
    // The number 1 and the text "1" both become "1", while true becomes "true" and so doesn't pass
    // the comparisons with "1" below. Null becomes empty text.
    if (value.is_null()) return "";
    return value.is_string() ? value.get<std::string>() : value.dump();
}
std::string TextOf(const Json& object, const char* name) {
    return object.is_object() && object.contains(name) ? TextOf(object[name]) : "";
}

std::string Shown(const char* label, const Json& value) {
    const std::string text = TextOf(value);
    Log::Info("{}: <color=#FF0000FF>{}</color>", label, text);
    return text;
}

/// A Unix time; the configuration's dates lie five hours behind UTC.
std::optional<std::int64_t> ReadDate(const std::string& text) {
    // Read as UTC and then moved, so the device's time zone plays no part: "2031-03-01 10:00"
    // matches the fifth format and becomes 15:00 UTC.
    constexpr std::int64_t behindUtc = 5 * 3600;
    for (const char* format :
         {"%Y-%m-%dT%H:%M:%S", "%Y-%m-%d %H:%M:%S", "%Y/%m/%d %H:%M:%S", "%m/%d/%Y %H:%M:%S",
          "%Y-%m-%d %H:%M", "%Y/%m/%d %H:%M", "%m/%d/%Y %H:%M", "%Y-%m-%d", "%Y/%m/%d", "%m/%d/%Y"}) {
        std::tm date{};
        std::istringstream stream(text);
        // The whole text has to be used up, or a short format could accept the start of a longer
        // date. A date without a time means midnight, since date is zeroed for each format.
        if (stream >> std::get_time(&date, format) && (stream >> std::ws).eof())
            return timegm(&date) + behindUtc;
    }
    return std::nullopt;
}

/// As the player's clock shows it.
std::string DateText(std::int64_t utcSecond) {
    const std::tm date = Device::LocalTime(utcSecond);
    std::ostringstream text;
    text << std::put_time(&date, "%Y-%m-%d %H:%M");
    return text.str();
}

// Goes on behind the inserted value, so a value that holds the mark itself isn't replaced again.
// mark must not be empty, or the loop would never end.
void Replace(std::string& text, std::string_view mark, const std::string& value) {
    for (std::size_t place = 0; (place = text.find(mark, place)) != text.npos; place += value.size())
        text.replace(place, mark.size(), value);
}

void ReadMaintenance(const Json& value, Parsed& parsed) {
    Data().SetMaintainStatus(Shown("show Is Maintain state", value.value("state", Json(""))) == "1");
    parsed.maintainStart = ReadDate(TextOf(value, "startAt"));
    parsed.maintainEnd = ReadDate(TextOf(value, "endAt"));
    // A date that is missing or can't be read counts as now for BraskData only. parsed keeps it
    // empty, so that ReadMessages puts no made-up time into the text.
    const std::int64_t now = std::time(nullptr);
    Data().SetMaintainTimeData(parsed.maintainStart.value_or(now), parsed.maintainEnd.value_or(now));
}

// Needs the dates and the item number from the Update rows. [TIME] is replaced only when both
// dates are known; without an item number [REWARD] just disappears.
void ReadMessages(const Json& value, Parsed& parsed) {
    parsed.maintain = TextOf(value, "maintain");
    if (parsed.maintainStart && parsed.maintainEnd)
        Replace(parsed.maintain, "[TIME]",
                DateText(*parsed.maintainStart) + " - " + DateText(*parsed.maintainEnd));
    Replace(parsed.maintain, "[REWARD]", parsed.maintainItemNum);
    parsed.update = TextOf(value, "update");
    parsed.forceUpdate = TextOf(value, "forceUpdate");
    parsed.login = TextOf(value, "login");
}

/// Sections in the order in which they are read: later ones need what earlier ones say.
struct Entry {
    std::string_view section, key;
    // Called only when section and key are both there. It may throw: the caller logs that and goes
    // on with the next entry.
    void (*read)(const Json& value, Parsed& parsed);
};
// The order of this table counts, not that of the JSON: a Messages row above the Update rows would
// find neither dates nor reward.
constexpr Entry entries[] = {
    {"Update", "googleUrl",
     [](const Json& value, Parsed&) { Data().SetUpdateVerURL(Shown("show googleUrl ", value)); }},
    {"Update", "isMaintain", &ReadMaintenance},
    {"Update", "maintainItemNum",
     [](const Json& value, Parsed& parsed) {
         parsed.maintainItemNum = Shown("show maintainItemNum", value);
     }},
    {"LoginBox", "forceVersion",
     [](const Json& value, Parsed& parsed) {
         parsed.isForced = JUXSDKProcess::checkTargetVerOverNowVer(Shown("force Version ", value));
     }},
    {"LoginBox", "version",
     [](const Json& value, Parsed& parsed) {
         parsed.isPrompted = JUXSDKProcess::checkTargetVerOverNowVer(Shown("update version ", value));
     }},
    {"LoginBox", "ShowLoginPop",
     [](const Json& value, Parsed& parsed) { parsed.isAnnounced = TextOf(value) == "1"; }},
    {"LoginBox", "whiteList", [](const Json& value, Parsed&) { Data().SetJUXWhiteList(value); }},
    {"InformedConsent", "mode",
     [](const Json& value, Parsed&) { Data().SetAgreementType(Shown("show mode ", value)); }},
    {"Misc", "rating", [](const Json& value, Parsed&) { Shown("rating ", value); }},
    {"Misc", "adMoney",
     [](const Json& value, Parsed&) { PlayerAds::SetAdMobFlag(Shown("adMoney ", value) == "1"); }},
    {"Messages", "content", &ReadMessages},
    {"PageLink", "event", [](const Json& value, Parsed&) { Data().SetNewsEventURL(TextOf(value)); }},
    {"PageLink", "guide", [](const Json& value, Parsed&) { Data().SetGuideURL(TextOf(value)); }},
    {"PageLink", "text_api", [](const Json& value, Parsed&) { Data().SetGMMailURL(TextOf(value)); }},
    {"PageLink", "facebook", [](const Json& value, Parsed&) { Data().SetFacebookURL(TextOf(value)); }},
};

// The result points into object and lives no longer than that. A key with the value null is found
// all the same: for a URL that sets empty text, while a missing key leaves the old one.
const Json* Find(const Json& object, std::string_view name) {
    if (!object.is_object()) return nullptr;
    const auto found = object.find(std::string(name));
    return found == object.end() ? nullptr : &*found;
}

/// None when a part is no number.
std::optional<std::vector<int>> VersionParts(const std::string& version) {
    std::vector<int> parts;
    std::istringstream stream(version);
    for (std::string text; std::getline(stream, text, '.');) {
        const auto part = NumberIn<int>(text);
        if (!part) return std::nullopt;
        parts.push_back(*part);
    }
    return parts;
}

}  // namespace

// Text that isn't a JSON object changes nothing, as both checks return before the first setter.
// After that a wrong entry costs only itself, and the flags and messages are handed over in one go
// when all entries have been read.
void JUXSDKProcess::ParseAppConfig(const std::string& rawString) {
    Log::Info("ParseAppConfig Start");
    Json config;
    try {
        config = ParseJson(rawString);
    } catch (const std::exception& error) {
        return Log::Error("The remote configuration can't be read: {}", error.what());
    }
    if (!config.is_object()) return Log::Error("The remote configuration is no JSON object");
    Log::Info("ParseAppConfig Parse Json Finish");
    std::string sections;  // it also holds keys: nothing but the names may be logged
    for (const auto& [name, section] : config.items())
        sections += " " + name;
    Log::Info("AppConf content :{}", sections);
    Settings::SetText("appconfig_gameid", Data().NowJuxGameID);

    // Has to come before the loop, where ReadMaintenance may switch it on again.
    Data().SetMaintainStatus(false);  // one that isn't announced any more is over
    Parsed parsed;
    for (const Entry& entry : entries) {
        const Json* section = Find(config, entry.section);
        const Json* value = section ? Find(*section, entry.key) : nullptr;
        if (!value) continue;
        try {
            entry.read(*value, parsed);
        } catch (const std::exception&) {
            Log::Error("The remote configuration has a wrong {}.{}", entry.section, entry.key);
        }
    }
    // A missing section leaves the old flags alone; in one that is there, missing keys count as
    // false. The messages below work the same way, with empty text.
    if (Find(config, "LoginBox"))
        Data().SetAnnounceMentFlags(parsed.isForced, parsed.isPrompted, parsed.isAnnounced);
    if (Find(config, "Messages"))
        Data().SetAppConfigMsgs(parsed.maintain, parsed.update, parsed.forceUpdate, parsed.login);
    if (const Json* servers = Find(config, "LoginServer")) Data().SetLoginServerList(*servers);
    Log::Info("ParseAppConfig End");
}

bool JUXSDKProcess::checkTargetVerOverNowVer(const std::string& version) {
    if (version.empty()) return false;
    const auto given = VersionParts(version);
    // The build number is the last part: version 1.4.0 with build 57 is compared as 1.4.0.57.
    const auto now =
        VersionParts(Device::AppVersion() + "." + std::to_string(AutoBuildVersion::_VersionBuildNum));
    if (!given || !now) {
        Log::Error("Version Setting Has error Need Check. {} is no version", version);
        return false;
    }
    // Only logged: the comparison goes on with the parts that both have.
    if (given->size() != now->size())
        Log::Error(
            "Version Setting Has error Need Check. jux version number Count : {} now ver number count : {}",
            given->size(), now->size());
    for (std::size_t i = 0; i < std::min(given->size(), now->size()); ++i)
        if ((*given)[i] != (*now)[i]) return (*given)[i] > (*now)[i];
    return false;
}
