#include "sdk/modules/events/DeviceEvent.h"

#include "engine/system/Json.h"
#include "sdk/core/foundation/CipherHelpers.h"
#include "sdk/core/foundation/Collections.h"
#include "sdk/core/foundation/DateTimeHelper.h"
#include "sdk/core/foundation/LocalStorage.h"
#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Platform.h"
#include "sdk/modules/events/EventPacket.h"
#include "sdk/modules/events/InternalEventCollection.h"

namespace JUX {
namespace {

constexpr const char* tag = "DeviceEvent";
constexpr const char* consideredKey = "jux.sdk.payment.is.not.first.send.device.info";
constexpr const char* timestampKey = "jux.sdk.ec.device.event.last.send.timestamp";
constexpr const char* digestKey = "jux.sdk.ec.device.event.info.md5";

}  // namespace

DeviceEvent& DeviceEvent::SharedInstance(const JUXConfiguration& configuration) {
    static auto& instance = *new DeviceEvent(configuration);
    return instance;
}

void DeviceEvent::SendByCondition() const {
    UniformLogger::Info(tag, "sendByCondition");
    const Json value = getValue();
    if (CanSend(value)) Send(value);
}

void DeviceEvent::OnGameIdChanged(const std::string&, const std::string&) const {
    Send(getValue());
}
void DeviceEvent::OnJUXIDChanged(const std::string&, const std::string&) const {
    Send(getValue());
}

Json DeviceEvent::getValue() const {
    const std::string os = DeviceInfoHelper::GetOsVersion();
    UniformLogger::Info(tag, "os:" + os);
    return {{"platform", "Android"},
            {"sdk", configuration.Version.GeneralName()},
            {"app",
             {{"id", AppInfoHelper::GetPackageName()},
              {"store_id", AppInfoHelper::GetPackageName()},
              {"version", AppInfoHelper::GetAppVersionName()}}},
            {"device",
             {{"model", DeviceInfoHelper::GetModel()}, {"brand", DeviceInfoHelper::GetBrand()}, {"os", os}}}};
}

std::string DeviceEvent::GetDeviceInfoMD5(const Json& value) {
    using Provider = EventPacketContextProvider;
    return MD5Helper::GetMd5String(value.dump(2, ' ', false, Json::error_handler_t::replace) +
                                   Provider::GetUIID() + Provider::GetADID() + Provider::GetUDID());
}

bool DeviceEvent::CanSend(const Json& value) {
    constexpr std::int64_t day = 86400;
    if (!LocalStorage::ReadBoolean(consideredKey)) {
        LocalStorage::WriteBoolean(consideredKey, true);
        return true;
    }
    return DateTimeHelper::GetNowTimeStamp() - LocalStorage::ReadLong(timestampKey) > day ||
           GetDeviceInfoMD5(value) != LocalStorage::ReadString(digestKey);
}

void DeviceEvent::Send(const Json& value) {
    UniformLogger::Info(tag, "send sdk.device:" + JObjectExtend::ToSimpleString(value));
    LocalStorage::WriteString(digestKey, GetDeviceInfoMD5(value));
    LocalStorage::WriteLong(timestampKey, DateTimeHelper::GetNowTimeStamp());
    InternalEventCollection::Push(InternalEvent(name, value), JUXEventEscalation::Level2,
                                  EventImportance::Crucial);
}

}  // namespace JUX
