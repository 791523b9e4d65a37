#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/core/life/Callback.h"

namespace JUX {

class JUXSession;

/// The object of a notification that carries a text.
class JUXNotificationObject {
public:
    virtual ~JUXNotificationObject() = default;
    virtual std::string GetTextData() const = 0;
};

struct JUXNotification {
    using Object = std::variant<std::monostate, std::string, std::shared_ptr<JUXSession>,
                                std::shared_ptr<const JUXNotificationObject>>;

    const std::string& GetName() const { return name; }
    /// The object, or an empty one of that kind when it is something else.
    template <class T>
    T GetObject() const {
        const T* object = std::get_if<T>(&obj);
        return object ? *object : T();
    }

    std::string name;
    Object obj;
    Object userInfo;
};

/// Told of a name's notifications; drops out by itself with its owner.
using INotificationObserver = Callback<void(const JUXNotification&)>;

/// How the parts of the SDK tell each other what has happened.
///
///     "LOGINED"                       a session: logged in, or restored without error
///     "SESSION_EXPIRED"               a session: the stored one proved expired
///     "SESSION_INVALIDED"             a session: the service doesn't know it any more
///     "ACCOUNT_NOT_ALLOW_OPERATION"   a session: the account is banned
///     "APPCONF_DID_LOADED"            a `JUXNotificationObject`: a configuration came, fresh or stored
///     "GAMEID_CHANGED"                a text: the facade ends for this game id
class JUXNotificationCenter {
public:
    static JUXNotificationCenter& SharedInstance();

    void AddObserver(const std::string& name, const INotificationObserver& observer);
    void RemoveObserver(const std::string& name, const INotificationObserver& observer);
    /// Tells them before it returns, in the order of their coming. What an observer throws is logged: the
    /// others and the poster go on.
    void PostNotification(const JUXNotification& notification);

private:
    std::map<std::string, std::vector<INotificationObserver>, std::less<>> _observers;
};

}  // namespace JUX
