/*
 * Sets up a village with one entity registry for a test and swaps two entries in the table of
 * calls to the game library: one records messages, the other can answer line checks. The
 * constructor copies the table before changing it and the destructor puts the copy back, so the
 * next test starts from the real one. The swapped functions belong to no object, so `sent` and
 * `isFree`, through which they talk to the test, are static and reset each time.
 */
#pragma once

#include <functional>
#include <span>

#include <gmock/gmock.h>

#include "data/LoadFileManager.h"
#include "data/OwnTables.h"
#include "engine/assets/Assets.h"
#include "world/World.h"
#include "world/entities/BlockEntityManager.h"

/// A village with one registry. The way to the game library is watched: messages are kept and not sent, and
/// `isFree` decides which straight lines can be walked.
class EntitiesTest : public OwnTables, public Tracked {
protected:
    struct Sent {
        std::int32_t message;
        std::vector<float> values;
    };
    static constexpr float frame = 0.05f;

    EntitiesTest() {
        LoadFileManager::set_IsDownloadFinish(true);
        _top = Object::Create("village");
        world = _top->Add<World>();
        entities = Object::Create("entities", _top)->Add<BlockEntityManager>();
        entities->Init(2, 10);
        sent.clear();
        isFree = nullptr;
        own = entryPoints;
        entryPoints.GameNet_SendNetMessage = [](std::int32_t message, void* bytes, std::int32_t size,
                                                NativeBool, NativeBool) -> NativeBool {
            // Whole floats only: 14 bytes would give 3 values. Fields of other types arrive as
            // their raw bits.
            std::vector<float> values(size / sizeof(float));
            std::memcpy(values.data(), bytes, values.size() * sizeof(float));
            sent.push_back({message, std::move(values)});
            return true;
        };
        entryPoints.ComponentDoCacheFunction = &Watch;
        Vector3 end = mark;  // by which the function is known
        // Has to come after Watch is in place, which learns the function from this call.
        World::CheckLineMove(mark, end);
        World::CheckLineMove(mark, end);
        BlockEntity::currentMoveSendTime = BlockEntity::realMoveSendTime = BlockEntity::minMoveSendTime;
        BlockEntity::echoMoveSendTime = 0;
    }
    ~EntitiesTest() override {
        _top->Destroy();
        // Runs before the table is restored, so a message sent while the village goes is still
        // only recorded.
        RunFrame();
        entryPoints = own;
    }

    BlockEntity* Add(std::int64_t id, Vector3 place = {0, 0, 0}) {
        auto* entity = entities->AddEntity<BlockEntity>(id, "");
        entity->SetPosition(place);
        entity->fightAttribute.moveSpeed = 5;
        RunFrame();
        return entity;
    }
    static void RunFrame(float seconds = frame) { Frame::Run(seconds, false); }
    static void RunSeconds(float seconds) {
        // Multiplying keeps rounding errors from adding up: 0.2 seconds are four frames, 0 seconds
        // none.
        for (int i = 0; i * frame < seconds; ++i)
            RunFrame();
    }
    static void FinishLoads() {
        while (Assets::IsBusy())
            RunFrame();
    }
    static void ExpectNear(Vector3 a, Vector3 b) {
        EXPECT_NEAR(glm::distance(a, b), 0, 0.01f) << a.x << " " << a.y << " " << a.z;
    }

    /// From now on the library gets what is sent.
    static void SendForReal() { entryPoints.GameNet_SendNetMessage = own.GameNet_SendNetMessage; }

    static inline std::vector<Sent> sent;
    static inline std::function<bool(Vector3 from, Vector3 to)> isFree;
    Ref<World> world;
    Ref<BlockEntityManager> entities;

private:
    static void Watch(NativeHandle component, NativeHandle function, void* block) {
        float values[6];
        if (!lineFunction) {
            // Only the first float is read until the function is known, as other functions may
            // have shorter blocks.
            std::memcpy(values, block, sizeof(float));
            if (values[0] == mark.x) lineFunction = function;
        }
        // The real function goes first, since its answer is overwritten below: six floats take 24
        // bytes, and the result follows them.
        own.ComponentDoCacheFunction(component, function, block);
        if (function != lineFunction || !isFree) return;
        std::memcpy(values, block, sizeof values);
        const std::int32_t free =
            isFree({values[0], values[1], values[2]}, {values[3], values[4], values[5]});
        std::memcpy(static_cast<char*>(block) + sizeof values, &free, sizeof free);
    }

    // Below 2^24, so a float holds it exactly and Watch can compare with ==.
    static constexpr Vector3 mark{1234567, 0, 0};
    static inline NativeHandle lineFunction = nullptr;
    static inline Ivra::EntryPoints& entryPoints = const_cast<Ivra::EntryPoints&>(Ivra::Call);
    static inline Ivra::EntryPoints own;  // as it was

    Ref<Object> _top;
};
