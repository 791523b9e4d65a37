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

/// Whose account it is, for those that don't know the account module.
struct JUXAccountCompactProxy {
    virtual ~JUXAccountCompactProxy() = default;
    virtual std::string GetJUXId() const = 0;
    virtual std::string GetAccessKey() const = 0;
};

/// That of the current session; empty before any login.
struct AccountDefaultCompactProxy : JUXAccountCompactProxy {
    std::string GetJUXId() const override;
    std::string GetAccessKey() const override;
};

}  // namespace JUX
