/*
 * Reads the shipped settings into a loader and copies a provider's answers into the one
 * configuration that the SDK shares. A provider gets its loader in Init, and Configurate then asks
 * it for each value. Init must come first, or the base provider finds no game id and throws.
 */
#include "sdk/core/framework/configuration/JUXConfiguration.h"

#include <algorithm>
#include <initializer_list>
#include <stdexcept>
#include <string_view>

#include "engine/system/Json.h"
#include "sdk/core/framework/configuration/SettingsFile.h"

namespace JUX {
namespace {

/// The value with this name; its number will do as well.
template <class Enum>
Enum ReadEnum(const Json& value, std::initializer_list<std::string_view> names) {
    const std::string text = value.get<std::string>();
    // The list must follow the enum's order, since the place in it becomes the value: "SG" is at
    // 2, which is IDC::SG. A text that isn't listed is then tried as a number.
    const auto found = std::find(names.begin(), names.end(), text);
    if (found != names.end()) return static_cast<Enum>(found - names.begin());
    try {
        return static_cast<Enum>(JsonInt(value));
    } catch (const std::exception&) {
        throw std::runtime_error("the SDK's settings have an unknown name: " + text);
    }
}

}  // namespace

JUXQuenbyBehaviour& JUXConfiguration::QuenbyBehaviour() const {
    if (JUXQuenbyBehaviour* behaviour = quenbyBehaviour) return *behaviour;
    throw std::runtime_error("JUXQuenbyBehaviour组件是Brask的基础配置，在使用Brask前，请配置！！！");
}

JUXConfigurationLoader JUXConfigurationLoader::Instance() {
    const Json settings = ReadSettingsFile();
    JUXConfigurationLoader loader;
    // Inside the class, Family alone means the member, so the type needs its prefix.
    loader.Family = ReadEnum<JUX::Family>(settings.at("family"), {"JUX", "Solvane"});
    loader.InMainlandChina = settings.at("in_mainland_china").get<bool>();
    loader.RemoteNotificationServicePlanEnumeration = ReadEnum<JUXRemoteNotificationServicePlanEnumeration>(
        settings.at("remote_notification_service_plan"),
        {"APNS", "FCM", "PreferedADM", "PreferedBranded", "Default"});
    loader.UseUUIDForcefully = settings.at("use_uuid_forcefully").get<bool>();
    for (const Json& game : settings.at("games")) {
        const GameConfig config{game.at("key").get<std::string>(),
                                ReadEnum<IDC>(game.at("regional_data_center"), {"SND", "TW", "SG", "EU"})};
        const auto [place, isNew] = loader.GameConfigs.emplace(game.at("id").get<std::string>(), config);
        // emplace keeps the first entry, so without this throw a second key for the same game
        // would be dropped unnoticed.
        if (!isNew) throw std::runtime_error("the SDK's settings have the game id twice: " + place->first);
    }
    return loader;
}

JUXConfigurationManager& JUXConfigurationManager::SharedInstance() {
    // Never destroyed, so the references handed out hold until the process ends.
    static auto& manager = *new JUXConfigurationManager;
    return manager;
}

void JUXConfigurationManager::Configurate(const JUXConfigurationProvider& provider) {
    _configuration.Family = provider.Family();
    _configuration.InMainlandChina = provider.InMainlandChina();
    _configuration.RemoteNotificationServicePlanEnumeration = provider.RemoteNotificationServiceEnumeration();
    _configuration.GameId = provider.GetGameId();
    // The base provider throws here for an unknown game id. GameId and the values above it are new
    // by then, while the rest keep their old ones.
    _configuration.SecretKey = provider.SecretKey();
    _configuration.RegionalDataCenter = provider.RegionalDataCenter();
    _configuration.UseUUIDForcefully = provider.UseUUIDForcefully();
    _configuration.GameDelegate = provider.GameDelegate();
    _configuration.quenbyBehaviour = provider.QuenbyBehaviour();
    _configuration.Version = provider.Version();
}

}  // namespace JUX
