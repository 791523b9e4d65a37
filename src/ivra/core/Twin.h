#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <tuple>
#include <variant>

#include "native/IvraInterface.h"
#include "native/Packed.h"

class TwinClass;

/// The library's side of one component of the client. A class of twins lists what the client reaches by name:
///
///     TWIN(World) {
///         twins.Function("GetHeightByPos", &World::GetHeightByPos);  // void (Vector3& at, float& height)
///     }
///
/// A function's parameters are the values of its block; what it writes into them goes back to the client.
class Twin {
public:
    virtual ~Twin() = default;
    virtual void Awake() {}
    virtual void Start() {}
    virtual void Update(float /*seconds*/) {}

    /// Calls a method of the client's component with a block of these values, and gives them back as it left
    /// them.
    template <class... T>
    std::tuple<T...> Call(const char* method, T... values) const {
        std::array<std::byte, (PackedSize<T> + ... + 1)> block{};
        std::size_t offset = 0;
        ((Pack(block.data() + offset, values), offset += PackedSize<T>), ...);
        CallBlock(method, block.data());
        offset = 0;
        ((Unpack(block.data() + offset, values), offset += PackedSize<T>), ...);
        return {values...};
    }
    void CallBlock(const char* method, void* block) const;

    std::int32_t index = -1;
    const TwinClass* kind = nullptr;
    std::map<std::string, std::variant<std::int32_t, float, NativeVector3>, std::less<>> members;
};

/// What the client may make and call, by class name.
class TwinClass {
public:
    using Call = std::function<void(Twin&, void* block)>;

    static TwinClass& Named(const std::string& name);
    /// Null for a class that the library hasn't.
    static TwinClass* Find(const std::string& name);

    template <class C, class... T>
    void Function(std::string name, void (C::*function)(T&...)) {
        Function<C, T...>(std::move(name),
                          [function](C& twin, T&... values) { (twin.*function)(values...); });
    }
    template <class C, class... T>
    void Function(std::string name, void (*function)(C&, T&...)) {
        Function<C, T...>(std::move(name), [function](C& twin, T&... values) { function(twin, values...); });
    }
    template <class C, class... T, class Body>
    void Function(std::string name, Body body) {
        _functions[std::move(name)] = [body](Twin& twin, void* block) {
            std::tuple<T...> values;
            auto* bytes = static_cast<std::byte*>(block);
            std::apply(
                [&](T&... value) {
                    std::size_t offset = 0;
                    ((Unpack(bytes + offset, value), offset += PackedSize<T>), ...);
                    body(static_cast<C&>(twin), value...);
                    offset = 0;
                    ((Pack(bytes + offset, value), offset += PackedSize<T>), ...);
                },
                values);
        };
    }
    /// Its address is the handle that the client keeps.
    const Call* FindFunction(std::string_view name) const;

    std::string name;
    std::function<std::unique_ptr<Twin>()> make;

private:
    std::map<std::string, Call, std::less<>> _functions;
};

/// The live twin of a class that the client has one component of; null when there is none.
Twin* FindTwin(std::string_view className);

/// The class `Name` as the twin of the client's components called so. Once, in the class's source file.
#define TWIN(Name)                                                                       \
    static void Describe##Name(TwinClass& twins);                                        \
    [[maybe_unused]] static const bool described##Name = [] {                            \
        TwinClass& twins = TwinClass::Named(#Name);                                      \
        twins.make = []() -> std::unique_ptr<Twin> { return std::make_unique<Name>(); }; \
        Describe##Name(twins);                                                           \
        return true;                                                                     \
    }();                                                                                 \
    static void Describe##Name([[maybe_unused]] TwinClass& twins)

/// Functions of another file's twin: a feature adds its own requests to `World`.
#define TWIN_FUNCTIONS(Name, feature)                             \
    static void Describe##Name##feature(TwinClass& twins);        \
    [[maybe_unused]] static const bool described##Name##feature = \
        (Describe##Name##feature(TwinClass::Named(#Name)), true); \
    static void Describe##Name##feature([[maybe_unused]] TwinClass& twins)
