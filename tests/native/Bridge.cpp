#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/core/Steps.h"
#include "native/NCacheData.h"
#include "native/NativeManager.h"
#include "native/samples/Component1.h"
#include "native/samples/NativeDemo.h"

namespace {

/// The bridge to the real library, started once for all tests of this program.
class Bridge : public testing::Test {
protected:
    static void SetUpTestSuite() {
        if (Native::IsLoaded()) return;
        Ivra::Load("libivra.so");
        NativeManager::Initial();
    }
    void SetUp() override {
        _before = Log::SetHandler(
            [this](Log::Level, std::string_view text, const Object*) { log.emplace_back(text); });
    }
    void TearDown() override { Log::SetHandler(_before); }

    static void Frame() {
        Clock::Advance(1.0 / 30);
        Steps::StartAll();
        for (auto stage : {UpdateStage::Usual, UpdateStage::Last})
            Steps::Update(stage);
        Steps::DestroyDoomed();
    }

    std::vector<std::string> log;

private:
    Log::Handler _before;
};

TEST_F(Bridge, CallsBothWays) {
    Object* object = Object::Create("demo");
    auto* demo = object->Add<NativeDemo>();
    Frame();
    EXPECT_EQ(demo->GetNativeInt("_IntCPP", 0), 7);
    EXPECT_EQ(demo->GetNativeVector3("_VectorCPP", {}), Vector3(1, 2, 3));
    for (int round = 0; round < 2; ++round) {  // by name first, then by handle
        log.clear();
        demo->CallFunctionSimple();
        demo->CallFunctionSimpleInOut();
        EXPECT_EQ(log, (std::vector<std::string>{"FunctionCS:2", "FunctionSimpleInOut:7"}));
    }
    demo->CallFunctionMultiParam();
    EXPECT_EQ(log.back(), "[NativeDebug]FunctionMultiParam 200 type2 1");
    object->Destroy();
    Frame();
}

TEST_F(Bridge, TheLibraryReadsAndWritesMembersByNameAndType) {
    Object* object = Object::Create("one");
    auto* component = object->Add<Component1>();
    Frame();
    EXPECT_EQ(component->_testInt, 42);
    EXPECT_EQ(component->_Y, 1.5f);
    EXPECT_EQ(component->_location, Vector3(1, 2, 3));
    EXPECT_EQ(component->_text, "from the library");
    EXPECT_NEAR(object->transform.LocalPosition().y, 90, 0.01f);
    object->Destroy();
    Frame();
}

TEST_F(Bridge, TheIndexFreedLastIsGivenFirst) {
    std::vector<Object*> objects;
    std::vector<std::int32_t> first;
    for (int i = 0; i < 3; ++i) {
        objects.push_back(Object::Create("x"));
        first.push_back(objects.back()->Add<Component1>()->ComponentIndex());
    }
    objects[0]->Destroy();
    Frame();
    EXPECT_EQ(NativeComponent::IndexToReference(first[0]), nullptr);
    objects[2]->Destroy();
    Frame();
    for (int place : {2, 0}) {
        objects[place] = Object::Create("y");
        EXPECT_EQ(objects[place]->Add<Component1>()->ComponentIndex(), first[place]);
    }
    for (Object* object : objects)
        object->Destroy();
    Frame();
}

TEST_F(Bridge, AMissingTwinLeavesTheComponentAlive) {
    struct Unknown : NativeComponent {
        struct Ask : TNativeCacheFunction<Unknown, Ask, std::int32_t, std::int32_t> {};
    };
    Object* object = Object::Create("unknown");
    auto* unknown = object->Add<Unknown>();
    EXPECT_EQ(log.back(), "No Native Class : Unknown");
    EXPECT_EQ(Unknown::Ask::DoInOut(unknown, 3, 4), std::tuple(3, 4));
    EXPECT_EQ(Unknown::Ask::DoOut(nullptr), std::tuple(0, 0));
    unknown->_Destroy = 1;
    Ref<Object> handle = object;
    Frame();
    EXPECT_FALSE(handle);
}

TEST_F(Bridge, CachedValuesHaveOneTypeAKey) {
    NCacheData::SetInt("place", 5);
    EXPECT_EQ(NCacheData::GetInt("place"), 5);
    NCacheData::SetString("place", "here");
    EXPECT_EQ(NCacheData::GetInt("place"), 0);
    EXPECT_EQ(NCacheData::GetString("place"), "here");
    NCacheData::DeleteKey("place");
    EXPECT_FALSE(NCacheData::HasKey("place"));
}

}  // namespace
