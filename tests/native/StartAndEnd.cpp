/*
 * Checks the life of the native bridge from loading to its end. RecordCalls replaces entries of
 * the call table with wrappers that note their name and pass the call on, so the first test can
 * compare the order of calls at the start and at the end. That test does its work in a child
 * process, and the second one tries to load files that can't serve as the game library.
 */
#include <algorithm>

#include "data/GameDataManager.h"
#include "engine/core/time/Steps.h"
#include "native/GameLibrary.h"
#include "native/Views.h"
#include "native/samples/Component1.h"
#include "session/TimeComponent.h"

namespace {

// Each of these runs in a program of its own: the bridge starts and ends once.

Ivra::EntryPoints library;
std::vector<std::string> calls;

/// Writes down the calls that begin and end something, and passes them on.
void RecordCalls() {
    // The real entries are copied before they are replaced, because the wrappers call through this
    // copy. The library has to be loaded by then.
    library = Ivra::Call;
    auto& table = const_cast<Ivra::EntryPoints&>(Ivra::Call);
#define RECORD(name)                                                                            \
    table.name = [](auto... arguments) {                                                        \
        EXPECT_TRUE(calls.empty() || calls.back() != "NativeEnd") << #name << " after the end"; \
        calls.push_back(#name);                                                                 \
        return library.name(arguments...);                                                      \
    }
    // The wrappers capture nothing, as they use globals, and so convert to the plain function
    // pointers of the table.
    RECORD(RegisterDebugCallback);
    RECORD(RegistComponentValueCallback);
    RECORD(RegistComponentTransformCallback);
    RECORD(RegistComponentFunctionCallback);
    RECORD(NewComponent);
    RECORD(SetComponentIndex);
    RECORD(ComponentAwake);
    RECORD(ComponentOnDestroy);
    RECORD(NativeEnd);
#undef RECORD
}

struct StartAndEnd : GameLibrary {
    static void SetUpTestSuite() {}  // its processes begin without the library
};

/// Ends the program; anything that was expected in vain is a failure.
[[noreturn]] void Leave() {
    // EXPECT_EXIT sees the exit code of the child and not its failed expectations, so they are
    // turned into a 1.
    std::exit(testing::Test::HasFailure() ? 1 : 0);
}

TEST_F(StartAndEnd, CallsComeInTheirOrder) {
    const auto run = [] {
        Ivra::Load("libivra.so");
        RecordCalls();
        // Made before the list is emptied, so its NewComponent isn't among those counted in made.
        Object::Create("older")->Add<Component1>();  // of the first scene
        calls.clear();
        NativeManager::Initial();
        EXPECT_EQ(
            std::vector(calls.begin(), calls.begin() + 7),
            (std::vector<std::string>{"RegisterDebugCallback", "RegistComponentValueCallback",
                                      "RegistComponentTransformCallback", "RegistComponentFunctionCallback",
                                      "NewComponent", "SetComponentIndex", "ComponentAwake"}));
        EXPECT_EQ(GameDataManager::_instance()->ComponentIndex(), 1);  // the tables come first
        EXPECT_EQ(TimeComponent::_Instance()->ComponentIndex(), 14);
        const auto made = std::count(calls.begin(), calls.end(), "NewComponent");
        // A second start must not create the components again.
        NativeManager::Initial();
        EXPECT_EQ(std::count(calls.begin(), calls.end(), "NewComponent"), made);
        NString::CreateNString("left over");
        RunFrame();

        calls.clear();
        Steps::EndProgram();
        // One more than made, since the component on "older" is destroyed as well.
        std::vector<std::string> expected(made + 1, "ComponentOnDestroy");
        expected.push_back("NativeEnd");
        EXPECT_EQ(calls, expected);
        EXPECT_FALSE(Native::IsLoaded());
        Leave();
    };
    EXPECT_EXIT(run(), testing::ExitedWithCode(0), "");
}

TEST_F(StartAndEnd, AMissingLibraryOrEntryPointIsNamed) {
    const auto load = [](const char* file) {
        try {
            Ivra::Load(file);
        } catch (const std::exception& exception) {
            return std::string(exception.what());
        }
        return std::string();
    };
    EXPECT_THAT(load("libnowhere.so"), testing::HasSubstr("libnowhere.so"));
    // This file exists and can be loaded, so the failure comes from the search for an entry point.
    EXPECT_EQ(load("libm.so.6"), "the game library libm.so.6 has no Ivra_Init");
}

}  // namespace
