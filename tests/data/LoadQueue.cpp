/*
 * Drives queued asset loads and scene loads frame by frame, and checks who is told, in which
 * order, and what is still counted afterwards. Tests write small files, ask for them, run frames
 * and then read the names that the listeners have collected in told. The queue and its download
 * flag are shared by all tests of the program, so the fixture drains the queue both before and
 * after a test.
 */
#include <gmock/gmock.h>

#include "data/AutoAddressablesReleaseInstance.h"
#include "data/LoadFileManager.h"
#include "engine/assets/Content.h"
#include "engine/assets/Template.h"
#include "engine/system/Device.h"
#include "session/SceneEntity.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Torch : Component {};
COMPONENT(Torch);

/// The queue as it is after the content has been downloaded, unless a test takes that back.
struct LoadQueue : Content, Tracked {
    LoadQueue() {
        // The flag has to go up before the loop: while it is down, IsLoading() answers false even
        // with requests waiting, and the loop would end too early.
        LoadFileManager::set_IsDownloadFinish(true);
        while (Assets::IsBusy() || LoadFileManager::IsLoading())
            RunFrame();  // what earlier tests have begun
        errors.clear();
        for (const char* name : {"a", "b", "c", "d", "e"})
            Write(std::string(name) + ".txt", name);
        Write("Torch.json", R"({ "components": { "Torch": {} } })");
        Write("Dark.json", "{}");
    }
    // A test may end with the flag down or with requests still queued. They are finished here,
    // while told still exists for the listeners that write to it.
    ~LoadQueue() override {
        LoadFileManager::set_IsDownloadFinish(true);
        while (LoadFileManager::IsLoading())
            RunFrame();
        RunFrame();
    }

    // Notes the name once the load completes, or "none" if it completes without bytes, as for a
    // file that doesn't exist.
    void Load(const std::string& name, int priority = 0) {
        LoadFileManager::Load<Assets::Bytes>(name, priority).Completed.Add({this, [this, name](auto bytes) {
                                                                                told.push_back(
                                                                                    bytes ? name : "none");
                                                                            }});
    }
    // Empties told, so the next expectation sees only what was noted since this call.
    std::vector<std::string> Take() { return std::exchange(told, {}); }

    std::vector<std::string> told;
};

TEST_F(LoadQueue, FewRunAtATimeAndTheMostUrgentGoFirst) {
    // The limit steps up between 1850 and 1851, and a true second argument takes the higher limit
    // away again.
    EXPECT_EQ(LoadFileManager::LoadingMaxCount(1850, false), 3);
    EXPECT_EQ(LoadFileManager::LoadingMaxCount(1851, false), 10);
    EXPECT_EQ(LoadFileManager::LoadingMaxCount(1851, true), 3);

    LoadFileManager::set_IsDownloadFinish(false);
    Load("a");
    Load("b", 5);
    Load("c", 5);
    Load("d", LoadFileManager::priorityLast);
    RunFrame();
    EXPECT_THAT(Take(), IsEmpty());
    Load("e", LoadFileManager::priorityNow);
    // Five requests are waiting, yet none counts as loading while the flag is down; only the one
    // at priorityNow gets through in the next frame.
    EXPECT_FALSE(LoadFileManager::IsLoading());
    RunFrame();
    EXPECT_THAT(Take(), ElementsAre("e"));

    LoadFileManager::set_IsDownloadFinish(true);
    EXPECT_TRUE(LoadFileManager::IsLoading());
    RunFrame();
    // Higher numbers go first and equal ones keep the order of the requests: b and c with 5, a
    // with the default 0, then d.
    EXPECT_THAT(Take(), ElementsAre("b", "c", "a", "d"));
    EXPECT_FALSE(LoadFileManager::IsLoading());

    // A request at priorityLast isn't finished after its first frame, so b can still overtake it
    // although b is asked for later.
    Load("a", LoadFileManager::priorityLast);
    RunFrame();
    EXPECT_THAT(Take(), IsEmpty());
    Load("b");
    RunFrame();
    RunFrame();
    EXPECT_THAT(Take(), ElementsAre("b", "a"));
}

TEST_F(LoadQueue, ALimitHoldsBackAllButTheUrgent) {
    // The limit is worked out from this device's memory, so the test holds whatever the machine.
    // With a limit of 3, four loads of a are queued plus the urgent b: the first frame finishes
    // three of a and b, the second frame the last a.
    const int limit = LoadFileManager::LoadingMaxCount(Device::Memory(), false);
    for (int i = 0; i <= limit; ++i)
        Load("a");
    Load("b", LoadFileManager::priorityNow);
    RunFrame();
    EXPECT_EQ(Take().size(), static_cast<std::size_t>(limit) + 1);
    RunFrame();
    EXPECT_THAT(Take(), ElementsAre("a"));
}

TEST_F(LoadQueue, AFaultyListenerStopsNobody) {
    LoadFileManager::Load<Assets::Bytes>("a").Completed.Add(
        {this, [](auto) { throw std::runtime_error("spilt milk"); }});
    Load("missing");
    Load("b");
    RunFrame();
    EXPECT_THAT(Take(), ElementsAre("none", "b"));
    EXPECT_THAT(errors, testing::Contains(testing::HasSubstr("spilt milk")));
    // Neither the exception nor the missing file may leave a request that counts as running, or
    // draining the queue would never end.
    EXPECT_FALSE(LoadFileManager::IsLoading());
}

TEST_F(LoadQueue, ObjectsAreMadeBelowTheirParentAndCounted) {
    const Ref<Object> parent = Object::Create("parent"), gone = Object::Create("gone");
    std::vector<std::string> made;
    // Serves all three requests; a failed one still calls its listener, with a null component.
    const auto note = [&](auto* component) {
        made.push_back(component ? component->object->Name() : "none");
    };
    LoadFileManager::LoadAndInstantiate<Torch>("Torch", parent, 0, 3.0f).Completed.Add({this, note});
    LoadFileManager::LoadAndInstantiate<Torch>("Dark", parent).Completed.Add({this, note});
    LoadFileManager::LoadAndInstantiate<Torch>("Torch", gone).Completed.Add({this, note});
    // The parent goes after the request but before the frame that serves it, so it must be checked
    // when the object is made and not only when it is asked for.
    gone->Destroy();
    RunFrame();
    ASSERT_EQ(made.size(), 3u);
    // Only the two failures are pinned here; the name of the object that was made is left open.
    EXPECT_THAT(std::vector(made.begin() + 1, made.end()), ElementsAre("none", "none"));
    EXPECT_THAT(errors, ElementsAre("LoadAndInstantiate: Dark has no Torch",
                                    "LoadAndInstantiate parent is destroyed Torch"));
    ASSERT_EQ(parent->ChildCount(), 1);
    EXPECT_EQ(parent->Child(0)->transform.LocalScale(), Vector3(3));
    EXPECT_EQ(AutoAddressablesReleaseInstance::GetRefCount("Torch"), 1);
    EXPECT_EQ(AutoAddressablesReleaseInstance::GetRefCount("Dark"), 0);

    // The child goes with its parent, and that alone must bring the count for its asset back to 0.
    parent->Destroy();
    RunFrame();
    EXPECT_EQ(AutoAddressablesReleaseInstance::GetRefCount("Torch"), 0);
}

struct Scenes : LoadQueue {
    Scenes() {
        for (const char* name : {"Village", "Sea"})
            Write(std::string(name) + ".json", R"({ "nodes": [ { "name": "ground" } ] })");
    }
    void Listen(SceneEntity& entity) {
        entity.actionLoad.Add({this, [this](SceneEntity& loaded) {
                                   told.push_back(loaded.sceneName + (loaded.isLoaded() ? "" : " failed"));
                               }});
    }
    // Four frames are enough for the scene loads and unloads in these tests.
    static void Run() {
        for (int i = 0; i < 4; ++i)
            RunFrame();
    }
};

TEST_F(Scenes, AnEntityHoldsOneSceneAtATime) {
    SceneEntity entity;
    Listen(entity);
    // This load fails within the call itself, so the listener has heard of it before any frame
    // runs.
    EXPECT_TRUE(entity.Load(""));
    EXPECT_THAT(Take(), ElementsAre(" failed"));
    entity.Load("Village");
    EXPECT_FALSE(entity.isLoaded());
    Run();
    EXPECT_THAT(Take(), ElementsAre("Village"));
    const Ref<Scene> first = entity.scene();
    // Without a name the entity loads its last scene anew. The first scene is dropped on the way,
    // which is why the Ref to it turns empty below.
    entity.Load();
    EXPECT_FALSE(entity.isLoaded());
    Run();
    EXPECT_THAT(Take(), ElementsAre("Village"));
    EXPECT_FALSE(first);
    entity.SetActiveScene();
    EXPECT_EQ(&Scene::Active(), entity.scene());
    entity.Load("Nowhere");
    Run();
    EXPECT_THAT(Take(), ElementsAre("Nowhere failed"));
    entity.Unload();
    entity.Unload();
}

TEST_F(Scenes, ASceneThatNobodyWaitsForNeverAppears) {
    const int before = Scene::Count();
    SceneEntity entity;
    Listen(entity);
    {
        // Ends while its load is under way: its listener must stay silent and its scene must not
        // appear.
        SceneEntity ended;
        Listen(ended);
        ended.Load("Sea");
        entity.Load("Sea");
        // Replaces the request for Sea before a frame has run, so only Village is reported and
        // counted.
        entity.Load("Village");
    }
    Run();
    EXPECT_THAT(Take(), ElementsAre("Village"));
    EXPECT_EQ(Scene::Count(), before + 1);
    entity.Load("Sea");
    // Takes back the load of Sea and also gives up Village, so the count returns to where it
    // began.
    entity.Unload();
    Run();
    EXPECT_THAT(Take(), IsEmpty());
    EXPECT_EQ(Scene::Count(), before);
}

}  // namespace
