/*
 * Finds Java classes by name and runs their methods as C++ functions. Static calls, calls on
 * objects and constructors all pass through `Run`, which looks up the method and turns other
 * standard exceptions into `Java::Exception`. The table of classes is filled from the groups at
 * first use. `Define` adds a newer version of a class, and `Find` takes the latest, while objects
 * keep pointing to the version they were made from.
 */
#include "android/Java.h"

#include <algorithm>
#include <map>

#include "android/Classes.h"
#include "engine/core/time/Arrivals.h"

namespace Java {
namespace {

// A replaced class stays where it is, for the objects that were made from it.
using Classes = std::map<std::string, std::vector<std::unique_ptr<const Class>>, std::less<>>;

void Add(Classes& classes, Class added) {
    auto& versions = classes[added.name];
    versions.push_back(std::make_unique<const Class>(std::move(added)));
}

Classes& All() {
    // Never destroyed, so calls made while the program ends still find their classes. Nothing
    // locks the table, so `Define` must not run while another thread looks up a class.
    static Classes& all = *new Classes([] {
        Classes classes;
        for (const auto& group :
             {LogClasses, DeviceClasses, ConfigurationClasses, SignInClasses, EventClasses, ServiceClasses})
            for (Class& one : group())
                Add(classes, std::move(one));
        return classes;
    }());
    return all;
}

const Class& Find(std::string_view name) {
    const auto found = All().find(name);
    if (found == All().end()) throw Exception("no Java class " + std::string(name));
    return *found->second.back();
}

auto FindMethod(const Class& type, std::string_view name) {
    return std::find_if(type.methods.begin(), type.methods.end(),
                        [&](const auto& method) { return method.first == name; });
}

Value Run(const Class& type, const Object& self, std::string_view name, const Arguments& arguments) {
    const auto found = FindMethod(type, name);
    if (found == type.methods.end())
        throw Exception("the Java class " + type.name + " has no method " + std::string(name));
    try {
        return found->second(self, arguments);
    } catch (const Exception&) {
        // `Exception` is a `std::exception` as well; without this handler the next one would wrap
        // it anew.
        throw;
    } catch (const std::exception& error) {
        throw Exception(error.what());
    }
}

}  // namespace

Value CallStatic(std::string_view className, std::string_view method, const Arguments& arguments) {
    return Run(Find(className), nullptr, method, arguments);
}

Object NewObject(std::string_view className, Arguments arguments) {
    const auto object = std::make_shared<Instance>();
    object->type = &Find(className);
    object->fields = std::move(arguments);
    // The constructor is optional. It finds the values both in `self->fields` and in its
    // arguments; if it throws, the caller gets no object.
    if (FindMethod(*object->type, constructor) != object->type->methods.end())
        Run(*object->type, object, constructor, object->fields);
    return object;
}

Value Instance::CallMethod(std::string_view method, const Arguments& arguments) {
    // `shared_from_this` needs an object that a shared pointer owns, as `NewObject` makes it.
    return Run(*type, shared_from_this(), method, arguments);
}

Object CurrentActivity() {
    // Made at the first call and shared from then on, so what one caller stores in it the others
    // see.
    static const Object& activity = *new Object(New("Activity", Listener()));
    return activity;
}

const Value& At(const Arguments& arguments, std::size_t place) {
    if (place < arguments.size()) return arguments[place];
    throw Exception("a Java method was called with too few arguments");
}

void Tell(const Listener& listener, std::string method, Arguments arguments) {
    // Listener, name and arguments are copied into the job, since the caller's own may be gone by
    // the time it runs.
    Arrivals::Post([=] { listener(method, arguments); });
}

Class Define(Class replacement) {
    const auto found = All().find(replacement.name);
    // Copied before the new version is added, so that passing the result to `Define` again brings
    // the old methods back for later lookups.
    Class before = found == All().end() ? Class{replacement.name, {}} : *found->second.back();
    Add(All(), std::move(replacement));
    return before;
}

}  // namespace Java
