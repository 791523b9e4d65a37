#pragma once

#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/system/JsonFwd.h"
#include "sdk/core/framework/JUXNotificationCenter.h"

namespace JUX {

/// Services whose hosts are ruled by the app configuration.
enum class RuleType { UMS };  // the account service
enum class SALRuleMode { General, PickOver };

/// The hosts of one rule, and which of them answered.
class ServerListModel {
public:
    explicit ServerListModel(std::string persistentFileName)
        : _persistentFileName(std::move(persistentFileName)) {}

    /// The hosts to try: the one that answered in this run alone; else all, in the mode `PickOver` beginning
    /// with the one that answered last time.
    std::vector<std::string> GetPickPrefix() const;
    void SetPickPrefix(const std::string& prefix);
    void SetSal(std::vector<std::string> prefixes) { sal = std::move(prefixes); }
    SALRuleMode GetSalRuleMode() const { return salRuleMode; }
    void SetSalRuleMode(SALRuleMode mode) { salRuleMode = mode; }
    void SetUpdatedAt(std::optional<std::string> version) { updatedAt = std::move(version); }
    std::string ToString() const;

private:
    std::string Key(const char* name) const { return _persistentFileName + name; }

    std::vector<std::string> sal;
    SALRuleMode salRuleMode = SALRuleMode::General;
    std::optional<std::string> updatedAt;  // the rule's version
    std::string _persistentFileName;       // begins its keys in the stored settings
    std::string _pickPrefix;
};

namespace CGIRuleParser {
/// The account service's rule, "ums_rr", of a configuration; none when it has none.
std::optional<ServerListModel> Parse(const Json& rules);
}  // namespace CGIRuleParser

/// Path of a request and the hosts that it may go to.
class CGIServiceURLBuilder {
public:
    CGIServiceURLBuilder(std::vector<std::string> prefixes, std::string path)
        : _prefixes(std::move(prefixes)), _path(std::move(path)) {}

    void SetPrefixes(std::vector<std::string> prefixes) { _prefixes = std::move(prefixes); }
    void SetPath(std::string path) { _path = std::move(path); }
    const std::string& GetPath() const { return _path; }
    /// The default ones when the rule gives none.
    std::vector<std::string> GetPrefixes() const;
    /// Those of the deployment settings.
    static std::vector<std::string> DEFAULT_PREFIXES();
    /// Remembers the host that answered.
    void SetPickPrefix(const std::string& prefix) const;

private:
    std::vector<std::string> _prefixes;
    std::string _path;
};
using ServiceURLBuilder = CGIServiceURLBuilder;

/// Keeps the rules of the configuration that was loaded last.
class ServiceURLBuilderManager : public Tracked {
public:
    static ServiceURLBuilderManager& SharedInstance();

    void Init();
    void Uninit();
    void OnNotification(const JUXNotification& notification);

    ServiceURLBuilder GetServiceUrlBuilder(RuleType ruleType, std::string path) const;
    void SetPickPrefix(RuleType ruleType, const std::string& prefix);

private:
    std::map<RuleType, ServerListModel> _serverListModels;
};

}  // namespace JUX
