/*
 * Holds the limits for collecting events in layers, each a Config that may leave fields unset, and
 * picks the layer that counts only when asked. The public getters pass a chain of pointers to
 * those layers, the most special first, and the static helpers search it for one field. For
 * numbers the chain ends with built-in defaults, so there is always an answer. Create is the way
 * to a filled object; the getters change nothing in it.
 */
#pragma once

#include <initializer_list>
#include <string>
#include <vector>

#include "engine/system/JsonFwd.h"
#include "sdk/core/framework/configuration/JUXConfiguration.h"

namespace JUX {

/// What becomes of events.
enum class Mode {
    Normal,
    OnlyRecord,  // written, not uploaded
    Close        // dropped
};

/// One section of the configuration. What it doesn't give, the next one may.
class Config {
public:
    explicit Config(std::string name) : name(std::move(name)) {}
    virtual ~Config() = default;

    /// Takes what the collection object's member has.
    virtual void Generate(const Json& collection, const std::string& member);

    // Since none is -1, a -1 in the text counts as not given: edges of [50, -1, 10] leave the
    // cache size to the next section. 0 is a value like any other and ends the search.
    bool IsMaxRecordCountValid() const { return maxRecordCount != none; }
    bool IsMaxCacheSizeValid() const { return maxCacheSize != none; }
    bool IsSendInternalValid() const { return sendInternal != none; }
    bool IsEventLevelValid() const { return eventLevel != none; }
    // An empty list can't switch off the filters of a later section, it passes the question on.
    bool IsEventNameFiltersValid() const { return !eventNameFilters.empty(); }
    virtual std::string ToString() const;

    std::string name;  // for logs
    std::vector<std::string> eventNameFilters;
    int maxRecordCount = none;
    int maxCacheSize = none;  // MiB
    int sendInternal = none;  // minutes
    int eventLevel = none;

private:
    static constexpr int none = -1;
};

/// The section for some accounts, and which those are.
class JUXIDConfig : public Config {
public:
    using Config::Config;
    void Generate(const Json& collection, const std::string& member) override;
    std::string ToString() const override;

    std::vector<std::string> JUXIDs;
};

/// The limits of event collection. A version's own section goes before that of all versions, that before the
/// one for everybody; listed accounts have theirs or the defaults.
class EventCollectionConfig {
public:
    /// Throws when the text has no such part.
    static EventCollectionConfig Create(const JUXConfiguration& configuration, const std::string& text,
                                        const std::string& appVersionName);

    int GetSDKMaxRecordCount() const { return MaxRecordCount(SdkChain()); }
    int GetSDKMaxCacheSize() const { return MaxCacheSize(SdkChain()); }
    int GetSDKSendInternal() const { return SendInternal(SdkChain()); }
    int GetSDKEventLevel() const { return EventLevel(SdkChain()); }
    // Lists aren't merged: once the version's own section has filters, those of common don't
    // count. The result is empty when neither has any.
    std::vector<std::string> GetSDKEventNameFilters() const { return Filters({&currentSDKVersion, &common}); }

    int GetGameMaxRecordCount() const { return MaxRecordCount(GameChain()); }
    int GetGameMaxCacheSize() const { return MaxCacheSize(GameChain()); }
    int GetGameSendInternal() const { return SendInternal(GameChain()); }
    int GetGameEventLevel() const { return EventLevel(GameChain()); }
    std::vector<std::string> GetGameEventNameFilters() const {
        return Filters({&currentGameVersion, &common});
    }

    int GetCurrentJUXIdMaxRecordCount() const { return MaxRecordCount(AccountChain()); }
    int GetCurrentJUXIdMaxCacheSize() const { return MaxCacheSize(AccountChain()); }
    int GetCurrentJUXIdSendInternal() const { return SendInternal(AccountChain()); }
    int GetCurrentJUXIdEventLevel() const { return EventLevel(AccountChain()); }
    // Empty when the section for accounts has no filters, as there is no default for them and
    // common isn't asked.
    std::vector<std::string> GetCurrentJUXIdEventNameFilters() const { return Filters({&currentJUXID}); }
    const std::vector<std::string>& GetCurrentJUXIDs() const { return currentJUXID.JUXIDs; }

    Mode mode = Mode::Normal;

private:
    using Chain = std::vector<const Config*>;

    explicit EventCollectionConfig(const JUXConfiguration& configuration);
    // Meant for a new object: numbers that the text doesn't give keep what they had, nothing is
    // reset first.
    void Generate(const std::string& text, const std::string& appVersionName);
    static Mode GetMode(const Json& document, const Json& collection);
    static int GetFlags(const Json& document);

    // Built anew for each question because it points into this very object. A stored chain would
    // still point to the old object after a copy.
    Chain SdkChain() const { return {&currentSDKVersion, &sdk, &common, &defaultConfig}; }
    Chain GameChain() const { return {&currentGameVersion, &game, &common, &defaultConfig}; }
    // Common is left out: if "global" has levels of 7 and "user" has none, the level for listed
    // accounts is the default 511, not 7.
    Chain AccountChain() const { return {&currentJUXID, &defaultConfig}; }
    static int MaxRecordCount(const Chain& chain);
    static int MaxCacheSize(const Chain& chain);
    static int SendInternal(const Chain& chain);
    static int EventLevel(const Chain& chain);
    static std::vector<std::string> Filters(const Chain& chain);

    // Not owned. It is read only while Create runs, for the name of the SDK's version.
    const JUXConfiguration* configuration;
    Config defaultConfig{"default"};
    // The texts here serve the logs. Which member of the collection a section reads is decided in
    // EventCollectionConfig::Generate, where this one gets "global".
    Config common{"common"};
    Config sdk{"sdk"};
    Config currentSDKVersion{"current SDK Version"};
    Config game{"game"};
    Config currentGameVersion{"current Game Version"};
    JUXIDConfig currentJUXID{"current JUXID"};
};

}  // namespace JUX
