#include "ivra/core/Twin.h"

#include "ivra/core/Library.h"
#include "ivra/core/Twins.h"

namespace {
auto& Classes() {
    static std::map<std::string, TwinClass, std::less<>> classes;
    return classes;
}
}  // namespace

TwinClass& TwinClass::Named(const std::string& name) {
    TwinClass& named = Classes()[name];
    named.name = name;
    return named;
}

TwinClass* TwinClass::Find(const std::string& name) {
    const auto found = Classes().find(name);
    return found != Classes().end() && found->second.make ? &found->second : nullptr;
}

const TwinClass::Call* TwinClass::FindFunction(std::string_view name) const {
    const auto found = _functions.find(name);
    return found == _functions.end() ? nullptr : &found->second;
}

void Twin::CallBlock(const char* method, void* block) const {
    // The client numbers a method at its first call by name; the number serves all components of the class.
    static std::map<std::pair<const TwinClass*, std::string>, std::int32_t> numbers;
    const auto [known, isNew] = numbers.emplace(std::pair(kind, method), -1);
    if (known->second >= 0) return library::client.doFunctionByIndex(index, known->second, block);
    known->second = library::client.doFunctionByName(index, method, block);
    if (known->second < 0)
        library::Write(library::LogLevel::Warning, "the client has no " + kind->name + "." + method + " now");
}

Twin* FindTwin(std::string_view className) {
    for (const auto& twin : twins::Live())
        if (twin->kind->name == className) return twin.get();
    return nullptr;
}
