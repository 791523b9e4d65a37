#pragma once

#include <string>

#include "engine/system/JsonFwd.h"
#include "sdk/core/framework/configuration/JUXConfiguration.h"

namespace JUX {

/// The one event that the SDK sends by itself: what device and version this is.
class DeviceEvent {
public:
    static constexpr const char* name = "sdk.device";

    explicit DeviceEvent(const JUXConfiguration& configuration) : configuration(configuration) {}
    /// The configuration counts only the first time.
    static DeviceEvent& SharedInstance(const JUXConfiguration& configuration);

    /// Once a day, or when something has changed.
    void SendByCondition() const;
    void OnGameIdChanged(const std::string& oldId, const std::string& newId) const;
    void OnJUXIDChanged(const std::string& oldId, const std::string& newId) const;

private:
    Json getValue() const;
    static std::string GetDeviceInfoMD5(const Json& value);
    static bool CanSend(const Json& value);
    static void Send(const Json& value);

    const JUXConfiguration& configuration;
};

}  // namespace JUX
