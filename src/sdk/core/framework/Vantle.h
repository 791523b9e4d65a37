#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/life/Callback.h"
#include "engine/core/life/Ref.h"
#include "sdk/core/framework/Listeners.h"
#include "sdk/core/framework/configuration/JUXConfiguration.h"

namespace JUX {

struct AWSKinesisStreamConfig;
class IStreamService;
class JUXAgreementSigning;
class JUXAppRating;
class JUXEventCollection;
class JUXInGameReporting;
class JUXLogin;
class JUXTranslator;
class JUXURLBundle;

/// Makes the stream that the event collection writes to.
using JUXGetStreamServiceDelegate =
    std::function<std::shared_ptr<IStreamService>(const AWSKinesisStreamConfig& config)>;
using JUXOnPreparedDelegate = Callback<void(const JUXError& error)>;

/// The game's way to the SDK, one for each game id: `Initialize`, `QuickLogin`, `Startup`; at the end
/// `Uninitialize`. A listener may end it whenever it is told something, except during `Initialize`.
class Vantle : public Tracked {
public:
    /// Reads the settings that came with the program; throws when they are missing.
    explicit Vantle(std::shared_ptr<JUXConfigurationProvider> provider);
    ~Vantle() override;

    const std::string& UDID() const;
    const JUXConfiguration& Configuration() const;

    void SetAdvertisingListener(Ref<IJUXAdvertisingListener> listener) { _advertisingListener = listener; }
    void SetSessionErrorListener(Ref<IJUXSessionErrorListener> listener) { _sessionErrorListener = listener; }

    /// Configures the SDK and fetches the remote configuration. Throws `std::out_of_range` for a game id that
    /// the settings don't have.
    void Initialize(const std::string& primaryAppConfName, Ref<IJUXInitializationListener> listener);
    /// Restores the stored session or signs in by the device.
    void QuickLogin(Ref<IJUXQuickLoginListener> listener);
    void AutoLogin();
    /// Starts what follows a login, and says in a later frame that it is done.
    void Startup(const SessionPointer& session, Callback<void()> done);
    /// Ends all modules and whatever is still on its way. The game then makes a new facade.
    void Uninitialize(const std::string& newGameId);

    JUXAccountManagementGuideline& GetPreparedAccountManagementGuideline();
    JUXEventCollection& GetPreparedEventCollection();
    JUXAgreementSigning& GetPreparedAgreementSigning();
    JUXAppRating& GetPreparedAppRating();
    JUXTranslator& GetPreparedTranslator();
    JUXInGameReporting& GetPreparedInGameReporting();
    JUXURLBundle& GetPreparedURLBundle();

    /// Gives the event collection its two streams. "350101" when the configuration names none.
    void PrepareEventCollection(const JUXGetStreamServiceDelegate& sdk,
                                const JUXGetStreamServiceDelegate& game, JUXOnPreparedDelegate onPrepared);

    void OnNotification(const JUXNotification& notification);

private:
    using Operation = std::function<bool()>;

    void NotifyInstall();
    void LoadAppConf(const std::string& name, Ref<IJUXInitializationListener> listener);
    void HandleLogined(const SessionPointer& current);
    void NotifyLaunch(const SessionPointer& current);
    void NotifyRetension(const SessionPointer& first);
    static void TryNotifyEvent(const char* flagKey, const char* timesKey, const Operation& operation);

    Ref<IJUXAdvertisingListener> _advertisingListener;
    Ref<IJUXQuickLoginListener> _quickLoginListener;
    Ref<IJUXSessionErrorListener> _sessionErrorListener;
    std::shared_ptr<JUXConfigurationProvider> _provider;
    std::optional<JUXAppConf> _cacheAppConf;
    std::shared_ptr<JUXLogin> _login;
};

}  // namespace JUX
