#pragma once

#include "engine/core/Component.h"
#include "engine/math/Vector.h"

/// Small things are there only around one of these, the focus: the player, or the camera while it looks
/// elsewhere. They come within an inner square and go outside a larger one. All around it have their turns
/// within half a second after the squares have moved (`StreamingTurn`).
class DynamicObjectTarget : public Component {
public:
    /// On the ground, x and z.
    struct Region {
        Vector2 InnerStart, InnerEnd, OuterStart, OuterEnd;
    };

    /// Takes effect with its next update.
    void SetFocus();
    /// That of the object which the component sits on, if it has one.
    static void SetFocusOf(const Component* on);
    /// Half the inner square's edge, and how much farther the outer one reaches. For the next change.
    void SetSize(float size, float edgeBuffer);
    void UpdatePosition(float x, float y, float z);

    static const Region& TargetRegionData() { return _TargetRegionData; }
    /// Of the sizes, by the graphics tier.
    static float RegionScale() { return _regionScale; }
    static void SetRegionScale(float scale);

    /// Whether one more of all who wait may have its turn now; it counts as taken.
    static bool CheckUpdateTime();

protected:
    void Start() override;
    void Update() override;

private:
    friend class StreamingTurn;
    static constexpr float _updateTimeMax = 0.5f;

    float _size = 30, _edgeBuffer = 2;
    Vector3 _prePosition{0};
    bool _forceUpdate = false;

    static inline Ref<DynamicObjectTarget> _focus;
    static inline Region _TargetRegionData;
    static inline unsigned _UpdateCount = 0;  // of changes
    static inline float _updateTime = 0;      // since the last one
    static inline int _updateObjectIndex = 0, _ObjectCount = 0;
    static inline float _regionScale = 1;
};

/// Belongs to whoever shows and hides things by the squares.
class StreamingTurn {
public:
    StreamingTurn() = default;
    StreamingTurn(const StreamingTurn&) = delete;
    ~StreamingTurn() { Leave(); }

    void Join();
    void Leave();
    /// Once after each change.
    bool Comes();

private:
    bool _joined = false;
    unsigned _updateCount = 0;
};
