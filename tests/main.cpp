#include <gtest/gtest.h>

#include "engine/Frame.h"
#include "engine/core/Object.h"
#include "engine/core/Scene.h"
#include "engine/input/Input.h"
#include "engine/render/Environment.h"
#include "engine/ui/Interface.h"

namespace {

/// Ends what a test has left of the engine, so that the next one doesn't depend on who came before: fingers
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

/// What the software driver keeps for itself is no leak of ours.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:swrast_dri.so\n";
}

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new FreshStart);
    return RUN_ALL_TESTS();
}
