#pragma once

#include <string>

namespace JUX {

/// The device's id at the maker's services. A guest account hangs on it alone: it is a secret.
class UDIDManager {
public:
    static UDIDManager& SharedInstance();

    /// Asks the device anew.
    void Init(bool isForceUseUUID);
    const std::string& GetUDID() const { return _udid; }
    void SetUDID(std::string udid) { _udid = std::move(udid); }

private:
    std::string _udid;
};

struct UIIDFactory {
    /// The installation's id, made at its first use.
    static std::string GetUIID();
};

/// The current session's account, for those that don't know the account module. Empty before any login.
struct AccountDefaultCompactProxy {
    static std::string GetJUXId();
    static std::string GetAccessKey();
};

}  // namespace JUX
