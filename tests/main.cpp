#include <gtest/gtest.h>
#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

#include "engine/Frame.h"
#include "engine/core/Object.h"
#include "engine/core/Scene.h"
#include "engine/input/Input.h"
#include "engine/render/Environment.h"
#include "engine/ui/Interface.h"

namespace {

/// Ends what a test has left of the engine, so that the next one doesn't depend on those before: fingers
/// that are down, windows, scenes and their light. What stays when scenes change stays here as well.
class FreshStart : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { Scene::Active(); }  // made before the first frame
    void OnTestEnd(const testing::TestInfo&) override {
        for (const Input::Touch& touch : Input::Touches())
            Input::PlayPointer(touch.id, touch.position, false);
        if (Input::IsPressed()) Input::PlayPointer(-1, Input::PointerPosition(), false);
        Interface::Root()->DestroyChildren();
        for (Scene* scene : Scene::All())
            if (scene != &Scene::Kept()) scene->Unload();
        Frame::Run(0.1, false);
        Environment::AmbientLight() = {};
        Environment::GetFog() = {};
    }
};

}  // namespace

/// What the software driver keeps for itself is no leak of ours. The sanitizer's library looks for it by
/// name.
extern "C" [[gnu::visibility("default")]] const char* __lsan_default_suppressions() {
    return "leak:swrast_dri.so\n";
}

/// Now and then the list of the libraries' thread-local memory holds rubbish, at which the search for leaks
/// falls.
extern "C" [[gnu::visibility("default")]] const char* __asan_default_options() {
    return "intercept_tls_get_addr=0";
}

int main(int argc, char** argv) {
    // The environment stays as it is once tests run: their other threads read it.
    setenv("IVRA_READY", "", 0);            // players of the game library have all that a test needs
    setenv("SDL_AUDIODRIVER", "dummy", 0);  // nobody wants to hear the tests
    setenv("LANG", "en_US.UTF-8", 1);       // the texts that they look for
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new FreshStart);
    const int result = RUN_ALL_TESTS();
#ifdef __SANITIZE_ADDRESS__
    // Now, and not at the very end: the search stumbles over threads of the driver that are just ending.
    __lsan_do_leak_check();
#endif
    return result;
}
