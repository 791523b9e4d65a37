/*
 * Looks up component classes and live twins by name, and calls the client's methods on a twin.
 * Judge settles a request's result, and WhileThere guards work that runs when its twin may be
 * gone.
 */
#include "ivra/core/Twin.h"

#include "ivra/core/Failures.h"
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
    // Named makes an entry for any name; only one whose make is set counts as found.
    return found != Classes().end() && found->second.make ? &found->second : nullptr;
}

const TwinClass::Call* TwinClass::FindFunction(std::string_view name) const {
    const auto found = _functions.find(name);
    return found == _functions.end() ? nullptr : &found->second;
}

std::optional<Protocol::eErrorId> TwinClass::Judge(const Twin& twin, const std::string& request,
                                                   const std::function<Protocol::eErrorId()>& rules) {
    if (!network::IsConnected()) return std::nullopt;
    const auto failure = failures::Take(request, twin.kind->name + "." + request);
    if (!failure) return rules();
    // No value means no answer, as when disconnected. The rules don't run once a failure was
    // taken.
    return failure->code ? std::optional(Protocol::eErrorId{*failure->code}) : std::nullopt;
}

std::function<void()> TwinClass::WhileThere(const Twin& twin, std::function<void(Twin&)> work) {
    return [asked = &twin, kind = twin.kind, work = std::move(work)] {
        // The kept pointer is only compared, not followed; kind rules out a twin of another class
        // made at the same address since.
        for (const auto& live : twins::Live())
            if (live.get() == asked && live->kind == kind) return work(*live);
    };
}

void Twin::CallBlock(const char* method, void* block) const {
    // The client numbers a method at its first call by name; the number serves all components of the class.
    static std::map<std::pair<const TwinClass*, std::string>, std::int32_t> numbers;
    // -1 stands for no number yet: the first call goes by name, and if that gives 7, the next goes
    // by index 7. A negative result stays, so the name is tried again.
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
