#pragma once

#include "engine/core/life/Callback.h"
#include "native/TNativeCacheFunction.h"

class BlockEntity;

/// Walks an entity to a place over the village ground: the game library plans the way and gives it out point
/// by point.
class PathFindComponent : public NativeComponent {
public:
    using Arrived = Callback<void(BlockEntity&)>;

    Ref<BlockEntity> entity;

    /// Begins a walk with `reset`, and goes on with it without. True when the entity is there, which is when
    /// it is no further away than `det`; heights don't count. `callback` is told of that.
    ///
    /// Towards a place that can't be reached, an entity whose moves are told to the server still takes one
    /// step.
    bool MovePath(Vector3 pos, float det, bool sendMsg, Arrived callback, bool reset);
    /// The same for the walk under way.
    bool MovePath(bool reset) {
        return MovePath(movePathPos, movePathDet, movePathSend, movePathCallback, reset);
    }
    /// A walk that begins anew when the entity is stuck, up to three times.
    void TryMovePath(Vector3 pos, float det, bool sendMsg, Arrived callback);
    void StopTryMove() { tryMove = false; }

    // The walk under way
    Vector3 movePathPos{0, 0, 0};
    float movePathDet = 0;
    bool movePathSend = true;
    Arrived movePathCallback;
    bool tryMove = false;  // begins anew when stuck

    /// Set in scenes: each walk shows the heights that it goes by.
    bool DebugShow = false;

    /// Whether there is a way from here. A walk under way goes on.
    bool HasWay(Vector3 target);

    /// Plans a way in place of the one before. False when there is none.
    bool Trace(Vector3 start, Vector3 target);
    /// The next point of the way; `posEnd` once it is used up.
    Vector3 NextPosition(Vector3 posEnd);
    void SetSpeed(float speed) { SetSpeedC::Do(this, speed); }
    /// Has the library show the heights that it went by.
    void ShowHeightCube() { ShowHeightCubeC::Do(this); }

    // Functions of the library

    /// 1 for the player's own entity.
    struct SetMainPlayer : TNativeCacheFunction<PathFindComponent, SetMainPlayer, std::int32_t> {};
    /// From, to, 0: gives 1 when there is a way.
    struct TraceC : TNativeCacheFunction<PathFindComponent, TraceC, Vector3, Vector3, std::int32_t> {};
    /// Gives the next point, and 1 when there was one.
    struct NextPositionC : TNativeCacheFunction<PathFindComponent, NextPositionC, Vector3, std::int32_t> {};
    struct SetSpeedC : TNativeCacheFunction<PathFindComponent, SetSpeedC, float> {};
    struct ShowHeightCubeC : TNativeCacheFunction<PathFindComponent, ShowHeightCubeC> {};

    void Bind(Binder& bind) override;

protected:
    void Start() override;

private:
    static constexpr int counterMax = 3;

    void BeginTry();
    void WatchTry();

    int _tryCounter = 0;
    bool _watched = false;  // for a frame at least
    Vector3 _tryPosition{0, 0, 0};
};
