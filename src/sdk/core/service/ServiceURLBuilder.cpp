#include "sdk/core/service/ServiceURLBuilder.h"

#include <algorithm>

#include "engine/system/Json.h"
#include "engine/web/Web.h"
#include "sdk/core/foundation/Collections.h"
#include "sdk/core/foundation/LocalStorage.h"
#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/configuration/Deployment.h"

namespace JUX {
namespace {

constexpr const char* appConfLoaded = "APPCONF_DID_LOADED";
constexpr const char* ruleTag = "JUXCGIRuleParse";
constexpr const char* managerTag = "URLBuilderManager";

std::string NameOf(SALRuleMode mode) {
    return mode == SALRuleMode::PickOver ? "PickOver" : "General";
}

/// A member's text; none when it is missing or null.
std::optional<std::string> TextOf(const Json& object, const char* name) {
    if (!object.contains(name) || object[name].is_null()) return std::nullopt;
    return JsonText(object[name]);
}

/// Requests to the account service hold keys: they go to no host where others can read them.
void AddHost(std::vector<std::string>& prefixes, const std::string& prefix) {
    if (Web::IsPrivate(prefix))
        prefixes.push_back(prefix);
    else
        UniformLogger::Warn(ruleTag, "left out, since it isn't encrypted:" + prefix);
}

}  // namespace

std::vector<std::string> ServerListModel::GetPickPrefix() const {
    constexpr const char* tag = "JUXServerListModel";
    UniformLogger::Info(tag, "mode:" + NameOf(salRuleMode));
    std::vector<std::string> prefixes = _pickPrefix.empty() ? sal : std::vector{_pickPrefix};
    if (_pickPrefix.empty() && salRuleMode == SALRuleMode::PickOver &&
        updatedAt == LocalStorage::ReadString(Key("_updated_at"))) {
        const std::string stored = LocalStorage::ReadString(Key("_pick_prefix"));
        if (!stored.empty()) UniformLogger::Info(tag, "pickPathTmp:" + stored);
        std::rotate(prefixes.begin(), std::find(prefixes.begin(), prefixes.end(), stored), prefixes.end());
    }
    for (const std::string& prefix : prefixes)
        UniformLogger::Info(tag, "getPickPrefix:" + prefix);
    return prefixes;
}

void ServerListModel::SetPickPrefix(const std::string& prefix) {
    _pickPrefix = prefix;
    const bool keeps = salRuleMode == SALRuleMode::PickOver;
    const std::string modeKey = Key("_sal_rule_mode");
    if (!keeps && LocalStorage::ReadString(modeKey) != NameOf(SALRuleMode::PickOver)) return;
    LocalStorage::WriteString(Key("_pick_prefix"), keeps ? prefix : "");
    LocalStorage::WriteString(modeKey, keeps ? NameOf(salRuleMode) : "");
    LocalStorage::WriteString(Key("_updated_at"), keeps ? updatedAt.value_or("") : "");
}

std::string ServerListModel::ToString() const {
    return "mode:" + NameOf(salRuleMode) + "\nprefixes:" + ArraysHelper::ToString(sal) +
           "\npersistentFileName:" + _persistentFileName + "\n";
}

std::optional<ServerListModel> CGIRuleParser::Parse(const Json& rules) {
    if (!rules.contains("ums_rr")) return std::nullopt;
    const Json& rule = rules["ums_rr"];
    UniformLogger::Info(ruleTag, "ums_rr:" + JObjectExtend::ToSimpleString(rule));
    ServerListModel model("cgi_rule_config");
    std::vector<std::string> prefixes;
    try {
        if (rule.contains("prefixes"))
            for (const Json& prefix : rule["prefixes"])
                AddHost(prefixes, JsonText(prefix));
        const std::string mode = TextOf(rule, "mode").value_or("");
        UniformLogger::Info(ruleTag, "mode:" + mode);
        if (mode == "pick-over") model.SetSalRuleMode(SALRuleMode::PickOver);
        model.SetUpdatedAt(TextOf(rule, "updated_at"));
    } catch (const std::exception& error) {
        UniformLogger::Exception(ruleTag, "", error);
    }
    model.SetSal(std::move(prefixes));
    UniformLogger::Info(ruleTag, "ums_rr-rule:" + model.ToString());
    return model;
}

std::vector<std::string> CGIServiceURLBuilder::GetPrefixes() const {
    std::vector<std::string> prefixes = _prefixes;
    if (prefixes.empty()) {
        BusinessFlowLogHelper::Logw("CGI_PREFIXES", "Use Default Prefixes.");
        prefixes = DEFAULT_PREFIXES();
    }
    UniformLogger::Info("CGIURLBuilder", ArraysHelper::ToString(prefixes));
    return prefixes;
}

std::vector<std::string> CGIServiceURLBuilder::DEFAULT_PREFIXES() {
    return Deployment::Texts("account_prefixes");
}

void CGIServiceURLBuilder::SetPickPrefix(const std::string& prefix) const {
    ServiceURLBuilderManager::SharedInstance().SetPickPrefix(RuleType::UMS, prefix);
}

ServiceURLBuilderManager& ServiceURLBuilderManager::SharedInstance() {
    static auto& manager = *new ServiceURLBuilderManager;
    return manager;
}

void ServiceURLBuilderManager::Init() {
    JUXNotificationCenter::SharedInstance().AddObserver(appConfLoaded,
                                                        {this, &ServiceURLBuilderManager::OnNotification});
}

void ServiceURLBuilderManager::Uninit() {
    JUXNotificationCenter::SharedInstance().RemoveObserver(appConfLoaded,
                                                           {this, &ServiceURLBuilderManager::OnNotification});
}

void ServiceURLBuilderManager::OnNotification(const JUXNotification& notification) {
    const auto record = notification.GetObject<std::shared_ptr<const JUXNotificationObject>>();
    const std::string text = record ? record->GetTextData() : "";
    if (text.empty()) return;
    _serverListModels.clear();
    try {
        const auto model = CGIRuleParser::Parse(ParseJson(text));
        if (!model) return;
        UniformLogger::Info(managerTag, "JUXServiceRule-mode:" + NameOf(model->GetSalRuleMode()));
        _serverListModels.emplace(RuleType::UMS, *model);
    } catch (const std::exception& error) {
        UniformLogger::Exception(managerTag, "", error);
    }
}

ServiceURLBuilder ServiceURLBuilderManager::GetServiceUrlBuilder(RuleType ruleType, std::string path) const {
    const auto model = _serverListModels.find(ruleType);
    return {model == _serverListModels.end() ? std::vector<std::string>() : model->second.GetPickPrefix(),
            std::move(path)};
}

void ServiceURLBuilderManager::SetPickPrefix(RuleType ruleType, const std::string& prefix) {
    const auto model = _serverListModels.find(ruleType);
    if (model != _serverListModels.end()) model->second.SetPickPrefix(prefix);
}

}  // namespace JUX
