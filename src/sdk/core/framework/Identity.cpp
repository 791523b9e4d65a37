#include "sdk/core/framework/Identity.h"

#include "sdk/core/foundation/LocalStorage.h"
#include "sdk/core/foundation/TextHelpers.h"
#include "sdk/core/framework/Platform.h"
#include "sdk/modules/account/JUXSession.h"

namespace JUX {

UDIDManager& UDIDManager::SharedInstance() {
    static auto& manager = *new UDIDManager;
    return manager;
}

void UDIDManager::Init(bool isForceUseUUID) {
    _udid = DeviceIdCreaterHelper().GetDeviceId(isForceUseUUID);
}

std::string UIIDFactory::GetUIID() {
    constexpr std::string_view key = "jux.sdk.uiid";
    std::string id = LocalStorage::ReadString(key);
    if (id.empty()) {
        id = IDsHelper::GetUUID();
        LocalStorage::WriteString(key, id);
    }
    return id;
}

std::string AccountDefaultCompactProxy::GetJUXId() const {
    const auto& session = JUXSession::CurrentSession();
    return session ? session->GetJUXId() : "";
}

std::string AccountDefaultCompactProxy::GetAccessKey() const {
    const auto& session = JUXSession::CurrentSession();
    return session ? session->GetAccesskey() : "";
}

}  // namespace JUX
