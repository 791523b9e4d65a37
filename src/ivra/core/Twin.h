#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <tuple>
#include <variant>

#include "ivra/core/Network.h"
#include "native/BlockCall.h"
#include "native/IvraInterface.h"
#include "protocol/ErrorId.h"

class TwinClass;

/// The library's side of one component of the client. A class of twins lists what the client reaches by name:
///
///     TWIN(World) {
///         twins.Function("GetHeightByPos", &World::GetHeightByPos);  // void (Vector3& at, float& height)
///     }
///
/// A function's parameters are the values that the client sends; what it writes into references goes back.
///
/// A request is answered in a later update. Its rules come first and say how it went; the second function
/// tells the client, also of a refusal that a script asked for:
///
///     twins.Request("Q_Planting", &Plant, [](Twin& world, eErrorId result, std::uint64_t plot, auto) {
///         world.Call("PassFarm_A_PlantingCS", result, plot);
///     });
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
        [[maybe_unused]] std::size_t offset = 0;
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
    void Function(std::string name, void (C::*function)(T...)) {
        Enter<C, T...>(std::move(name), std::mem_fn(function));
    }
    template <class C, class... T>
    void Function(std::string name, void (*function)(C&, T...)) {
        Enter<C, T...>(std::move(name), function);
    }

    /// `rules` gets the values of the request and says why not, or does it. `answer` gets the result and the
    /// values as the rules left them; texts and arrays have gone by then.
    template <class C, class... T, class Answer>
    void Request(std::string name, Protocol::eErrorId (C::*rules)(T...), Answer answer) {
        EnterRequest<C, T...>(std::move(name), std::mem_fn(rules), answer);
    }
    template <class C, class... T, class Answer>
    void Request(std::string name, Protocol::eErrorId (*rules)(C&, T...), Answer answer) {
        EnterRequest<C, T...>(std::move(name), rules, answer);
    }

    /// Its address is the handle that the client keeps.
    const Call* FindFunction(std::string_view name) const;

    std::string name;
    std::function<std::unique_ptr<Twin>()> make;

private:
    template <class C, class... T, class Body>
    void Enter(std::string name, Body body) {
        _functions[std::move(name)] = [body](Twin& twin, void* block) {
            CallWithBlock<T...>(
                block, [&](T... values) { body(static_cast<C&>(twin), std::forward<T>(values)...); });
        };
    }
    template <class C, class... T, class Rules, class Answer>
    void EnterRequest(std::string request, Rules rules, Answer answer) {
        Enter<C, std::remove_cvref_t<T>...>(request, [=](C& twin, std::remove_cvref_t<T>... values) {
            network::Arrive(WhileThere(twin, [=](Twin& asked) mutable {
                auto& twin = static_cast<C&>(asked);
                const auto result = Judge(twin, request, [&] { return rules(twin, values...); });
                if (result)
                    network::Later(WhileThere(
                        twin, [=](Twin& asked) { answer(static_cast<C&>(asked), *result, values...); }));
            }));
        });
    }
    /// What the rules say, unless a script wants something else. None: there won't be an answer.
    static std::optional<Protocol::eErrorId> Judge(const Twin& twin, const std::string& request,
                                                   const std::function<Protocol::eErrorId()>& rules);
    /// Does nothing once the twin has gone.
    static std::function<void()> WhileThere(const Twin& twin, std::function<void(Twin&)> work);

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
