#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/core/life/Callback.h"

/// The door to the Java classes that the client calls by name. Here stand-ins answer.
///
///     std::string version = Java::Call("com.jux.kestrel.AppInfoHelper", "getAppVersionName").Text();
///     Java::Object creator = Java::New("com.jux.sdk.deviceid.JUXDeviceIdCreater");
///     std::string id = creator->Call("create", false).Text();
///
/// A class or method that doesn't exist, and a call that fails, throws `Java::Exception`. Listeners are told
/// in a later frame, never inside the call that took them.
namespace Java {

struct Value;
struct Instance;
using Arguments = std::vector<Value>;
using Object = std::shared_ptr<Instance>;
/// Stands for an object that implements a Java interface: gets the name of the called method and its
/// arguments.
using Listener = Callback<void(std::string_view method, const Arguments& arguments)>;

class Exception : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// What crosses the door; nothing at all is Java's null.
struct Value : std::variant<std::monostate, bool, std::int32_t, std::int64_t, std::string, Object, Listener> {
    using variant::variant;
    Value(std::string_view text) : variant(std::string(text)) {}

    // Each throws `Exception` when the value is of another kind.
    bool Flag() const { return As<bool>(); }
    std::int32_t Int() const { return As<std::int32_t>(); }
    std::int64_t Long() const { return As<std::int64_t>(); }
    const std::string& Text() const { return As<std::string>(); }
    const Object& AnObject() const { return As<Object>(); }
    const Listener& AListener() const { return As<Listener>(); }

    bool IsNull() const { return index() == 0; }

private:
    template <class T>
    const T& As() const {
        if (const T* value = std::get_if<T>(this)) return *value;
        throw Exception("a Java value is of another kind than expected");
    }
};

Value CallStatic(std::string_view className, std::string_view method, const Arguments& arguments);
Object NewObject(std::string_view className, Arguments arguments);

template <class... Given>
Value Call(std::string_view className, std::string_view method, Given&&... given) {
    return CallStatic(className, method, Arguments{Value(std::forward<Given>(given))...});
}
template <class... Given>
Object New(std::string_view className, Given&&... given) {
    return NewObject(className, Arguments{Value(std::forward<Given>(given))...});
}

/// The activity that the game runs in; it takes the listener of activity results.
Object CurrentActivity();

// How a stand-in is written.

/// One method, static when called without an object.
using Method = std::function<Value(const Object& self, const Arguments& arguments)>;
/// The method of this name, which a class may have, runs when an object is made.
constexpr const char* constructor = "<init>";
struct Class {
    std::string name;
    std::vector<std::pair<std::string, Method>> methods;
};

/// An object is its class and the values that it was made from.
struct Instance : std::enable_shared_from_this<Instance> {
    const Class* type = nullptr;
    Arguments fields;

    Value CallMethod(std::string_view method, const Arguments& arguments);
    template <class... Given>
    Value Call(std::string_view method, Given&&... given) {
        return CallMethod(method, Arguments{Value(std::forward<Given>(given))...});
    }
};

/// The argument at a place; a missing one throws `Exception`.
const Value& At(const Arguments& arguments, std::size_t place);
/// Tells a listener in a later frame.
void Tell(const Listener& listener, std::string method, Arguments arguments = {});

/// Puts a class in place of the one with its name, or beside the others: to try failures and other answers.
/// Gives back the one before, without methods when there was none.
Class Define(Class replacement);

}  // namespace Java
