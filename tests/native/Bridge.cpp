/*
 * Exercises the border between components and their twins in the game library: calls by name and
 * by handle, members set from the other side, component indexes, texts, arrays and cached values.
 * A test adds a component to an Object and then reads its fields, the log or the values that a
 * call returns. Values cross in a packed block which the called side fills in place; CallByName
 * plays the library's part for calls in the other direction. Destroying an object takes effect
 * with the next RunFrame, which is why the tests end with one.
 */
#include <gtest/gtest.h>

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/asan_interface.h>
#endif

#include "native/GameLibrary.h"
#include "native/NCacheData.h"
#include "native/samples/Component1.h"
#include "native/samples/NativeDemo.h"
#include "world/domain/DomainBlock.h"

namespace {

using Bridge = GameLibrary;

TEST_F(Bridge, CallsBothWays) {
    Object* object = Object::Create("demo");
    auto* demo = object->Add<NativeDemo>();
    RunFrame();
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
    RunFrame();
}

TEST_F(Bridge, TheLibraryReadsAndWritesMembersByNameAndType) {
    Object* object = Object::Create("one");
    auto* component = object->Add<Component1>();
    RunFrame();
    EXPECT_EQ(component->_testInt, 42);
    EXPECT_EQ(component->_Y, 1.5f);
    EXPECT_EQ(component->_location, Vector3(1, 2, 3));
    EXPECT_EQ(component->_text, "from the library");
    // The object's transform is reached as well, not just the component's own members.
    EXPECT_NEAR(object->transform.LocalPosition().y, 90, 0.01f);
    object->Destroy();
    RunFrame();
}

TEST_F(Bridge, TheIndexFreedLastIsGivenFirst) {
    std::vector<Object*> objects;
    std::vector<std::int32_t> first;
    for (int i = 0; i < 3; ++i) {
        objects.push_back(Object::Create("x"));
        first.push_back(objects.back()->Add<Component1>()->ComponentIndex());
    }
    // A frame lies between the two removals, so the order in which the indexes become free is
    // certain: first[0], then first[2]. New components must get them in reverse.
    objects[0]->Destroy();
    RunFrame();
    EXPECT_EQ(NativeComponent::IndexToReference(first[0]), nullptr);
    objects[2]->Destroy();
    RunFrame();
    for (int place : {2, 0}) {
        objects[place] = Object::Create("y");
        EXPECT_EQ(objects[place]->Add<Component1>()->ComponentIndex(), first[place]);
    }
    for (Object* object : objects)
        object->Destroy();
    RunFrame();
}

TEST_F(Bridge, AMissingTwinLeavesTheComponentAlive) {
    // The library has no class of this name, so there is no twin to call.
    struct Unknown : NativeComponent {
        struct Count : TNativeCacheFunction<Unknown, Count, std::int32_t, std::int32_t> {};
    };
    Object* object = Object::Create("unknown");
    auto* unknown = object->Add<Unknown>();
    EXPECT_EQ(log.back(), "No Native Class : Unknown");
    // With nobody to answer, the values come back as they were given.
    EXPECT_EQ(Unknown::Count::DoInOut(unknown, 3, 4), std::tuple(3, 4));
    // Ask takes the second of the two values, which nobody filled, and Ask<0> the first, which is
    // still the 3 handed in.
    EXPECT_EQ(std::pair(Unknown::Count::Ask(unknown, 3), Unknown::Count::Ask<0>(unknown, 3)),
              std::pair(0, 3));
    // A null component is allowed and gives zeros.
    EXPECT_EQ(Unknown::Count::DoOut(nullptr), std::tuple(0, 0));
    // Takes the whole object away with the next frame. The Ref notices and turns empty, where a
    // plain pointer would dangle.
    unknown->_Destroy = 1;
    Ref<Object> handle = object;
    RunFrame();
    EXPECT_FALSE(handle);
}

/// Another function with the same values as one that the library has just answered.
struct Stranger : NativeComponent {
    // Borrows the name of a class that exists, so there is a twin but no function Ask in it.
    std::string GetNativeComponentName() const override { return "NativeDemo"; }
    struct Ask : TNativeCacheFunction<Stranger, Ask, std::int32_t> {};
};

TEST_F(Bridge, NobodyGetsAnothersAnswer) {
    Object* object = Object::Create("demo");
    auto* demo = object->Add<NativeDemo>();
    auto* stranger = object->Add<Stranger>();
    EXPECT_EQ(NativeDemo::FunctionSimpleInOut::DoOut(demo), std::tuple(7));
    // Both functions carry a single int32. If they shared a block, the 7 of the call before would
    // show up here.
    EXPECT_EQ(Stranger::Ask::DoOut(stranger), std::tuple(0));
    EXPECT_EQ(NativeDemo::FunctionSimpleInOut::DoOut(demo), std::tuple(7));
    EXPECT_EQ(Stranger::Ask::DoInOut(stranger, 5), std::tuple(5));
    // The blocks stay apart after the calls: one keeps the library's 7, the other the 5 passed in.
    EXPECT_EQ(std::pair(NativeDemo::FunctionSimpleInOut::Data().v0, Stranger::Ask::Data().v0),
              std::pair(7, 5));
    TNativeStruct<std::int32_t> block;
    // The way by name, with a block of the caller's, must leave the value at 0 too.
    stranger->DoNativeFunctionOut("Ask", block);
    EXPECT_EQ(block.v0, 0);
    object->Destroy();
    RunFrame();
}

#ifdef __SANITIZE_ADDRESS__
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*)(const volatile void*, std::size_t),
                                                         void (*)(const volatile void*));
int allocations = 0;

TEST_F(Bridge, CallsAllocateNothing) {
    // Static, so that repeating the test doesn't install the hooks a second time and count double.
    static const int hooked = __sanitizer_install_malloc_and_free_hooks(
        [](const volatile void*, std::size_t) { ++allocations; }, [](const volatile void*) {});
    ASSERT_GT(hooked, 0);
    Object* object = Object::Create("demo");
    auto* demo = object->Add<NativeDemo>();
    // The first call has to look the function up and may allocate; the counting starts after it.
    NativeDemo::FunctionSimpleInOut::DoInOut(demo, 0);  // by name
    const int before = allocations;
    NativeDemo::FunctionSimpleInOut::DoInOut(demo, 0);
    NativeDemo::FunctionSimpleInOut::DoOut(demo);
    EXPECT_EQ(allocations, before);
    object->Destroy();
    RunFrame();
    // Without this, a hook that never ran would make the comparison above pass.
    EXPECT_GT(allocations, before);  // the hook counts
}
#endif

TEST_F(Bridge, TextsForTheLibraryLastUntilTheNextFrameStep) {
    const NString first = NString::CreateNString("one\xc3\xa9");
    // Nine bytes with a zero in the middle: the text ends there, and "three" is lost.
    const NString second = NString::CreateNString(std::string_view("two\0three", 9));
    EXPECT_EQ(first._String(), "one\xc3\xa9");
    EXPECT_EQ(second._String(), "two");
    // A lone 0xff is no valid UTF-8 and reads as an empty text.
    EXPECT_EQ((NString{"\xff"})._String(), "");
#ifdef __SANITIZE_ADDRESS__
    EXPECT_FALSE(__asan_address_is_poisoned(first._ptr) || __asan_address_is_poisoned(second._ptr));
    // The frame step gives the memory back, so the library must not keep such a pointer beyond it.
    RunFrame();
    EXPECT_TRUE(__asan_address_is_poisoned(first._ptr) && __asan_address_is_poisoned(second._ptr));
#endif
}

TEST_F(Bridge, CachedValuesHaveOneTypeAKey) {
    NCacheData::SetInt("place", 5);
    EXPECT_EQ(NCacheData::GetInt("place"), 5);
    // Replaces the number under the same key; asking for the old type then gives 0, as for a key
    // that isn't there.
    NCacheData::SetString("place", "here");
    EXPECT_EQ(NCacheData::GetInt("place"), 0);
    EXPECT_EQ(NCacheData::GetString("place"), "here");
    NCacheData::DeleteKey("place");
    EXPECT_FALSE(NCacheData::HasKey("place"));
}

/// What the library calls by name, without the library.
void CallByName(NativeComponent& component, const char* method, void* block) {
    (*NativeTable::Named(component.KindName()).FindFunction(method))(component, block);
}

TEST_F(Bridge, WideNumbersAndArraysCrossByName) {
    Object* object = Object::Create("block");
    auto* block = object->Add<DomainBlock>();
    TNativeStruct<NString, std::uint64_t> wide;
    std::array<std::byte, 24> bytes;
    // The called function writes its answer into the same bytes, so unpacking them afterwards
    // brings it back into the values.
    const auto call = [&](auto& values, const char* method) {
        values.Pack(bytes.data());
        CallByName(*block, method, bytes.data());
        values.UnPack(bytes.data());
    };
    wide.v0 = {"domainID"};
    // Needs more than 32 bits: cut to a narrower number anywhere on the way, it would arrive as 0.
    const std::uint64_t large = 1ull << 40;
    wide.v1 = large;
    call(wide, "_setCSInt64");
    // Cleared, so that the number can only come from the component.
    wide.v1 = 0;
    call(wide, "_getCSInt64");
    EXPECT_EQ(std::pair(block->domainID, wide.v1), std::pair(large, large));
    // The block still holds the large number here, so the 0 has to be written by the call.
    wide.v0 = {"blockIndex"};  // of another type
    call(wide, "_getCSInt64");
    EXPECT_EQ(wide.v1, 0);

    TNativeStruct<NString, NArray> array;
    array.v0 = {"_blockBuildIntData"};
    call(array, "_getCSIntArray");
    // An empty list crosses as a null pointer.
    EXPECT_TRUE(array.v1.IsNull());
    block->_blockBuildIntData = {1, 2, 3};
    call(array, "_getCSIntArray");
    // The library gets the component's own memory and no copy, so the pointer holds only until the
    // list changes. The size is in bytes: three numbers of four make 12.
    EXPECT_EQ(std::pair(array.v1._ptr, array.v1._size),
              std::pair(static_cast<const void*>(block->_blockBuildIntData.data()), 12u));
    object->Destroy();
    RunFrame();
}

TEST_F(Bridge, TheLibraryUsesTheCacheByName) {
    Object* object = Object::Create("cache");
    auto* cache = object->Add<NCacheData>();
    std::string record(68, 'k');  // the key fills its field: no zero byte ends it
    // The value follows the 64 bytes of the key, lowest byte first, which makes it 5.
    record.replace(64, 4, std::string("\x05\0\0\0", 4));
    CallByName(*cache, "NSetInt", record.data());
    EXPECT_EQ(NCacheData::GetInt(std::string(64, 'k')), 5);
    // The answer is left in intTemp and isn't written into the record.
    CallByName(*cache, "NGetInt", record.data());
    EXPECT_EQ(cache->intTemp, 5);
    NCacheData::GetString("nothing");
    EXPECT_EQ(cache->stringTemp, "");
    // Takes no values, so there is no block to pass.
    CallByName(*cache, "NDeleteAll", nullptr);
    EXPECT_FALSE(NCacheData::HasKey(std::string(64, 'k')));

    // Before there is a player, the two flag words of the record stay as the library has them.
    std::array<std::int32_t, 9> player{1, 1, 1, 1, 1, 1, 1, 8, 9};
    // The first seven words start as 1, so finding 0 proves that they were written.
    CallByName(*cache, "GetPlayerDataToC", player.data());
    EXPECT_EQ(player, (std::array<std::int32_t, 9>{0, 0, 0, 0, 0, 0, 0, 8, 9}));
    object->Destroy();
    RunFrame();
}

}  // namespace
