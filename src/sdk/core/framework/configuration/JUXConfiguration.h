#pragma once

#include <map>
#include <string>
#include <utility>

#include "engine/core/life/Ref.h"
#include "sdk/core/foundation/JUXQuenbyBehaviour.h"
#include "sdk/core/framework/configuration/JUXVersion.h"

namespace JUX {

enum class Family { JUX, Solvane };
enum class IDC { SND, TW, SG, EU };
enum class JUXRemoteNotificationServicePlanEnumeration { APNS, FCM, PreferedADM, PreferedBranded, Default };

struct JUXGameCharacter {
    const std::string& GetCharId() const { return charId; }
    void SetCharId(std::string id) { charId = std::move(id); }
    const std::string& GetCharName() const { return charName; }
    void SetCharName(std::string name) { charName = std::move(name); }
    void SetLevel(std::string text) { level = std::move(text); }

    std::string charId;
    std::string charName;
    std::string level;
};

struct JUXGameServer {
    int GetServerId() const { return serverId; }
    void SetServerId(int id) { serverId = id; }
    void SetLineId(std::string id) { lineId = std::move(id); }

    int serverId = 0;
    std::string lineId;
};

/// The game answers who is playing, and where.
class JUXGameDelegate : public virtual Tracked {
public:
    virtual JUXGameCharacter GetGameCharacter() = 0;
    virtual JUXGameServer GetGameServer() = 0;
};

/// Which game the SDK serves, and how. Everybody holds the same one and sees its new values at once.
struct JUXConfiguration {
    std::string GameId;
    std::string SecretKey;
    JUX::Family Family = JUX::Family::JUX;
    IDC RegionalDataCenter = IDC::SND;
    bool InMainlandChina = false;
    JUXRemoteNotificationServicePlanEnumeration RemoteNotificationServicePlanEnumeration =
        JUXRemoteNotificationServicePlanEnumeration::APNS;
    bool UseUUIDForcefully = false;
    Ref<JUXGameDelegate> GameDelegate;
    JUXVersion Version;

    /// The dispatcher; throws when the game named none or it has gone.
    JUXQuenbyBehaviour& QuenbyBehaviour() const;
    Ref<JUXQuenbyBehaviour> quenbyBehaviour;
};

/// The settings that came with the program, for each game id that it may run as.
struct JUXConfigurationLoader {
    struct GameConfig {
        std::string SecreKey;
        IDC RegionalCenter = IDC::SND;
    };

    /// Reads "JUXSDK/conf" anew. A missing file or key and an unknown name throw.
    static JUXConfigurationLoader Instance();

    JUX::Family Family = JUX::Family::JUX;
    bool InMainlandChina = false;
    JUXRemoteNotificationServicePlanEnumeration RemoteNotificationServicePlanEnumeration =
        JUXRemoteNotificationServicePlanEnumeration::APNS;
    bool UseUUIDForcefully = false;
    std::map<std::string, GameConfig> GameConfigs;
};

/// Where the configuration's values come from. The game derives its own, and may change any.
class JUXConfigurationProvider {
public:
    explicit JUXConfigurationProvider(std::string gameId) : gameId(std::move(gameId)) {}
    virtual ~JUXConfigurationProvider() = default;
    void Init() { configurationLoader = JUXConfigurationLoader::Instance(); }

    virtual JUX::Family Family() const { return configurationLoader.Family; }
    virtual bool InMainlandChina() const { return configurationLoader.InMainlandChina; }
    virtual JUXRemoteNotificationServicePlanEnumeration RemoteNotificationServiceEnumeration() const {
        return configurationLoader.RemoteNotificationServicePlanEnumeration;
    }
    virtual bool UseUUIDForcefully() const { return configurationLoader.UseUUIDForcefully; }
    // Both throw `std::out_of_range` for a game id that isn't in the settings.
    virtual IDC RegionalDataCenter() const {
        return configurationLoader.GameConfigs.at(GetGameId()).RegionalCenter;
    }
    virtual std::string SecretKey() const { return configurationLoader.GameConfigs.at(GetGameId()).SecreKey; }
    virtual std::string GetGameId() const { return gameId; }
    virtual JUXQuenbyBehaviour* QuenbyBehaviour() const = 0;
    virtual JUXGameDelegate* GameDelegate() const = 0;
    JUXVersion Version() const { return VantleVersion::GetVersion(); }

protected:
    JUXConfigurationLoader configurationLoader;
    std::string gameId;
};

/// Holds the one configuration.
class JUXConfigurationManager {
public:
    static JUXConfigurationManager& SharedInstance();

    const JUXConfiguration& GetConfiguration() const { return _configuration; }
    /// Copies the provider's values. An unknown game id throws half-way.
    void Configurate(const JUXConfigurationProvider& provider);

private:
    JUXConfiguration _configuration;
};

}  // namespace JUX
