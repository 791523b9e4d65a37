/*
 * Builds the remote configuration's record from the header X-JUX and the JSON body, and keeps a
 * copy on the device. Create reads the header first, then the enciphered part, then the plain
 * settings. A bad number in the header or a body that is no object throws, while optional parts of
 * the body fall back to a default through ReadOr. Serialize stores the two texts, and
 * CreateAppConfFromCache sends them through Create again, marked as a backup.
 */
#include "sdk/core/framework/configuration/JUXAppConf.h"

#include <functional>
#include <stdexcept>
#include <vector>

#include <fmt/core.h>

#include "android/Java.h"
#include "engine/system/Json.h"
#include "engine/system/NumberIn.h"
#include "engine/system/Settings.h"
#include "sdk/core/foundation/DateTimeHelper.h"
#include "sdk/core/foundation/LocalStorage.h"
#include "sdk/core/foundation/TextHelpers.h"
#include "sdk/core/foundation/UniformLogger.h"

namespace JUX {
namespace {

constexpr const char* tag = "JUXAppConf";

// Keeps empty parts: "a,,b" gives three, and an empty text gives one empty part. So there is
// always a part 0, which ReadIdentity and ReadHeader take without asking.
std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    while (true) {
        const std::size_t end = text.find(separator);
        parts.emplace_back(text.substr(0, end));
        if (end == text.npos) return parts;
        text.remove_prefix(end + 1);
    }
}

template <class Number>
Number ToNumber(const std::string& text) {
    const auto number = NumberIn<Number>(text);
    if (!number) throw std::runtime_error("a number of the header X-JUX is none");
    return *number;
}

JUXAppSource ReadSource(const std::string& code) {
    if (code == "11") return JUXAppSource::Local;
    if (code == "12") return JUXAppSource::Rescue;
    // An unknown code counts as remote, just as "21" does, but leaves a warning.
    if (code != "21") UniformLogger::Warn(tag, "appConfig source is not define.");
    return JUXAppSource::Remote;
}

/// Protocol, id, stamp, source and node.
void ReadIdentity(AppConfInternal& record, const std::string& item, bool isBackUp) {
    const auto fields = Split(item, ',');
    if (!isBackUp) record.protocolNumber = fields[0];
    // A shorter header is allowed: the fields it lacks keep their defaults. An id that is there
    // but is no number throws.
    if (fields.size() > 1) record.id = ToNumber<int>(fields[1]);
    if (fields.size() > 2) record.updateAt = fields[2];
    if (fields.size() > 3) record.source = ReadSource(fields[3]);
    // A stored header still gives id, stamp and source, but protocol and node stay empty.
    if (isBackUp) return;
    if (fields.size() > 4)
        record.node = fields[4];
    else
        UniformLogger::Warn(tag, "appConfig node is null.");
}

/// "7,42,2023-01-01,21,node;t=1672531200;ip=16909060". What is true only now isn't read from a stored one.
void ReadHeader(AppConfInternal& record, bool isBackUp) {
    if (record.headers.empty()) return UniformLogger::Warn(tag, "header X-JUX is null.");
    const auto items = Split(record.headers, ';');
    ReadIdentity(record, items[0], isBackUp);
    if (isBackUp) return;
    // Takes what follows the first '=', up to a second one if there is any: "t=1672531200" gives
    // "1672531200". A missing item or one without '=' gives an empty text.
    const auto valueOf = [&](std::size_t item) {
        const auto parts = Split(items.size() > item ? items[item] : "", '=');
        return parts.size() > 1 ? parts[1] : "";
    };
    if (const std::string time = valueOf(1); !time.empty()) {
        UniformLogger::Info(tag, "serviceTime:" + time);
        record.easternStandardTime =
            JUXEasternStandardTime::InitWithTimestampOfSecond(ToNumber<std::int64_t>(time));
    } else if (items.size() > 1) {
        // Warns only when a second item is there without a value; a header with the identity alone
        // passes quietly.
        UniformLogger::Warn(tag, "appConfig service time is null.");
    }
    if (const std::string address = valueOf(2); !address.empty()) {
        record.clientIP = IPHelper::LongToIp(ToNumber<std::int64_t>(address));
        UniformLogger::Info(tag, "ip:" + record.clientIP);
    }
}

/// What `read` gives, or the other value when that fails.
template <class T, class Read>
T ReadOr(T otherwise, const char* reader, Read read) {
    // T comes from the first argument, which is why callers pass std::string() and not a literal.
    // Only what derives from std::exception is caught.
    try {
        return read();
    } catch (const std::exception& error) {
        UniformLogger::Exception(reader, "", error);
        return otherwise;
    }
}

/// What only the client may read of it; empty when there is nothing, or it can't be deciphered.
std::string ParseMetaDataFromJson(const Json& document) {
    if (!document.contains("_")) return {};
    return ReadOr(std::string(), "JUXAppConfHelper", [&] {
        return Java::Call("com.jux.sdk.service.request.JUXServerListDecryptUtilsWrapper", "decrypt",
                          JsonText(document["_"]))
            .Text();
    });
}

int ReadGameFlags(const std::string& metaData) {
    return ReadOr(0, tag, [&] {
        const Json document = ParseJson(metaData);
        // No "flags" means 0 without a log entry; "flags" without "game" throws in at(), so ReadOr
        // logs it and gives 0 as well.
        return document.contains("flags") ? static_cast<int>(JsonInt(document["flags"].at("game"))) : 0;
    });
}

JUXAppRatingMode ReadRatingMode(const Json& document) {
    return ReadOr(JUXAppRatingMode::Minimized, tag, [&] {
        const std::int64_t mode = JsonInt(document.at("Misc").at("rating"));
        UniformLogger::Info(tag, "modeValue:" + std::to_string(mode));
        // The number is the enumerator's position, so 1 is Standard. A document without it gets
        // Minimized, not the Disable that a new record starts with.
        return static_cast<JUXAppRatingMode>(mode);
    });
}

// Game id "g1" and name "main" give "jux.sdk.appconf.cache.g1_main" for the body. With another
// prefix or order, copies already stored would no longer be found.
std::string CacheKey(const char* prefix, const std::string& name, const std::string& gameId) {
    return prefix + gameId + '_' + name;
}
constexpr const char* bodyKey = "jux.sdk.appconf.cache.";
constexpr const char* headersKey = "jux.sdk.appconf.headers.";
constexpr const char* timestampKey = "jux.sdk.appconf.download.timestamp.";

}  // namespace

JUXEasternStandardTime JUXEasternStandardTime::InitWithTimestampOfSecond(std::int64_t seconds) {
    const std::tm date = DateTimeHelper::ConvertToESTDateTime(seconds);
    // A tm counts years from 1900 and months from 0. For 1672531200, midnight UTC on 2023-01-01,
    // the text is "2022-12-31 19:00:00".
    return {seconds, date,
            fmt::format("{:04}-{:02}-{:02} {:02}:{:02}:{:02}", date.tm_year + 1900, date.tm_mon + 1,
                        date.tm_mday, date.tm_hour, date.tm_min, date.tm_sec)};
}

AppConfInternal::Pointer AppConfInternal::Create(std::string_view header, const std::string& body,
                                                 bool isBackUp) {
    const Json document = ParseJson(body);
    // The later steps look up names in the document, so an array or a bare number is turned away
    // here.
    if (!document.is_object()) throw std::runtime_error("the app configuration is no JSON object");
    const auto record = std::make_shared<AppConfInternal>();
    record->rawString = body;
    record->headers = header;
    ReadHeader(*record, isBackUp);
    record->metaData = ParseMetaDataFromJson(document);
    if (!record->metaData.empty()) record->gameFlags = ReadGameFlags(record->metaData);
    UniformLogger::Info(tag, "gameFlags:" + std::to_string(record->gameFlags));
    record->appRatingStatus.mode = ReadRatingMode(document);
    record->informType =
        ReadOr(std::string("asap"), tag, [&] { return JsonText(document.at("InformedConsent").at("mode")); });
    UniformLogger::Info(tag, "informType:" + record->informType);
    return record;
}

AppConfInternal::Pointer AppConfInternal::CreateAppConfFromCache(const std::string& name,
                                                                 const std::string& gameId) {
    UniformLogger::Info(tag, "getLocalConf");
    const std::string body = LocalStorage::ReadString(CacheKey(bodyKey, name, gameId));
    // Null tells the caller that there is no usable copy: either nothing is stored, or Create
    // threw on it.
    if (body.empty()) return nullptr;
    return ReadOr(Pointer(), tag, [&] {
        return Create(LocalStorage::ReadString(CacheKey(headersKey, name, gameId)), body, true);
    });
}

void AppConfInternal::Serialize(const std::string& name, const std::string& gameId) const {
    // The texts are stored as they came, so the part under "_" stays enciphered there and metaData
    // isn't written.
    LocalStorage::WriteString(CacheKey(bodyKey, name, gameId), rawString);
    LocalStorage::WriteString(CacheKey(headersKey, name, gameId), headers);
    LocalStorage::WriteLong(CacheKey(timestampKey, name, gameId), DateTimeHelper::GetNowTimeStamp());
    Settings::Write();  // a phone may end the program without notice
}

std::int64_t AppConfInternal::GetAppconfDownloadTimestamp(const std::string& name,
                                                          const std::string& gameId) {
    // The time of the last Serialize, which has nothing to do with the document's own updateAt.
    return LocalStorage::ReadLong(CacheKey(timestampKey, name, gameId));
}

std::string AppConfInternal::ToString() const {
    return fmt::format("id:{},updateAt:{},source:{},node:{}", id, updateAt, static_cast<int>(source), node);
}

}  // namespace JUX
