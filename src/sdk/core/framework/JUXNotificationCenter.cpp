#include "sdk/core/framework/JUXNotificationCenter.h"

#include <algorithm>

#include "engine/core/life/Guarded.h"
#include "sdk/core/foundation/UniformLogger.h"

namespace JUX {
namespace {

void Log(const std::string& line) {
    UniformLogger::Info("JUXNotificationCenter", line);
}

}  // namespace

JUXNotificationCenter& JUXNotificationCenter::SharedInstance() {
    static auto& center = *new JUXNotificationCenter;
    return center;
}

void JUXNotificationCenter::AddObserver(const std::string& name, const INotificationObserver& observer) {
    Log("addINotificationObserver notificationName:" + name);
    if (!_observers.contains(name)) Log("instance notificationName:" + name);
    auto& observers = _observers[name];
    std::erase_if(observers, [](const INotificationObserver& old) { return !old; });
    if (std::find(observers.begin(), observers.end(), observer) != observers.end()) return;
    Log("add observer");
    observers.push_back(observer);
}

void JUXNotificationCenter::RemoveObserver(const std::string& name, const INotificationObserver& observer) {
    const auto observers = _observers.find(name);
    if (observers == _observers.end())
        return Log("occur error during remove " + name + "，because it does not have " + name);
    Log(std::erase(observers->second, observer) > 0 ? "have removed " + name : "it does not has observer");
}

void JUXNotificationCenter::PostNotification(const JUXNotification& notification) {
    Log("containsKey:" + notification.name);
    const auto found = _observers.find(notification.name);
    if (found == _observers.end()) return;
    Log("containsKey:" + notification.name);  // the second line says that it has observers
    const auto observers = found->second;     // they may come and go meanwhile
    for (const INotificationObserver& observer : observers)
        Guarded("an observer of " + notification.name, nullptr, [&] { observer(notification); });
}

}  // namespace JUX
