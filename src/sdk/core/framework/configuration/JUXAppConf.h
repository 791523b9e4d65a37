#pragma once

#include <cstdint>
#include <ctime>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "sdk/core/framework/JUXNotificationCenter.h"

namespace JUX {

/// A time as the maker's services show it: five hours behind UTC all the year.
struct JUXEasternStandardTime {
    static JUXEasternStandardTime InitWithTimestampOfSecond(std::int64_t seconds);

    std::int64_t Timestamp = 0;
    std::tm Date{};
    std::string StringValue;  // "2023-01-31 08:05:00"
};

/// Where the server took the configuration from.
enum class JUXAppSource { Remote, Local, Rescue };
enum class JUXAppRatingMode { Disable, Standard, Minimized };
struct JUXAppRatingStatus {
    JUXAppRatingMode GetMode() const { return mode; }

    JUXAppRatingMode mode = JUXAppRatingMode::Disable;
};

/// The game's remote configuration. The header fields are empty in one that was stored.
struct JUXAppConf {
    int GetId() const { return id; }
    void SetId(int value) { id = value; }
    const std::string& GetUpdateAt() const { return updateAt; }
    void SetUpdateAt(std::string value) { updateAt = std::move(value); }
    const std::string& GetRawString() const { return rawString; }
    void SetRawString(std::string value) { rawString = std::move(value); }
    void SetHeaders(std::string value) { headers = std::move(value); }
    void SetMetaData(std::string value) { metaData = std::move(value); }
    const std::string& GetClientIp() const { return clientIP; }
    void SetClientIp(std::string value) { clientIP = std::move(value); }
    const std::string& GetNode() const { return node; }
    void SetNode(std::string value) { node = std::move(value); }
    const std::string& GetProtocolNumber() const { return protocolNumber; }
    void SetProtocolNumber(std::string value) { protocolNumber = std::move(value); }
    JUXAppSource GetSource() const { return source; }
    void SetSource(JUXAppSource value) { source = value; }
    void SetGameFlags(int value) { gameFlags = value; }
    const JUXAppRatingStatus& GetAppRatingStatus() const { return appRatingStatus; }
    void SetAppRatingStatus(JUXAppRatingStatus value) { appRatingStatus = value; }
    const std::string& GetInformType() const { return informType; }
    void SetInformType(std::string value) { informType = std::move(value); }

    int id = 0;
    std::string updateAt;
    std::string rawString;  // the whole document
    std::string headers;    // the header that came with it
    std::string metaData;   // the part that only the client may read, as plain text: never log it
    std::string clientIP;
    std::string node;
    std::string protocolNumber;
    JUXAppSource source = JUXAppSource::Remote;
    int gameFlags = 0;
    JUXAppRatingStatus appRatingStatus;
    std::string informType = "asap";
};

/// A stored configuration, for when no server answers.
struct JUXAppConfBackup {
    JUXAppConf appconf;
    std::int64_t backupsTimeStamp = 0;  // when it was downloaded
};

/// The same inside the SDK, with the server's time.
struct AppConfInternal : JUXAppConf, JUXNotificationObject {
    using Pointer = std::shared_ptr<const AppConfInternal>;

    /// Reads what a server sent, or what was stored of it. A number in the header that isn't one throws.
    static Pointer Create(std::string_view header, const std::string& body, bool isBackUp);

    // The stored copy, one for each game id and name.
    static Pointer CreateAppConfFromCache(const std::string& name, const std::string& gameId);
    void Serialize(const std::string& name, const std::string& gameId) const;
    static std::int64_t GetAppconfDownloadTimestamp(const std::string& name, const std::string& gameId);

    const JUXAppConf& ToAppConf() const { return *this; }
    std::string GetTextData() const override { return metaData; }
    /// For logs: without the plain text.
    std::string ToString() const;

    std::optional<JUXEasternStandardTime> easternStandardTime;
};

}  // namespace JUX
