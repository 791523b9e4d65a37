#pragma once

#include <array>
#include <string>

#include "engine/core/Component.h"
#include "engine/core/life/Signal.h"
#include "engine/math/Vector.h"

class BigMapPathFindComponent;
class ObjectEntity;
class VFXAnimator;

/// What the camera of the big map sees. Whoever moves the camera or changes its zoom calls
/// `UpdateCameraPosition` afterwards: land and units follow. It sits on the map's root "StateBigMap", which
/// also carries what else belongs to the whole map (`AreaLocks`, `BookMarks`).
class BigMapView : public Component {
public:
    /// None outside the map.
    static BigMapView* instance() { return _instance; }

    // The camera. Its pivot is the point of the ground that it looks at.

    /// Keeps the camera on the map, and asks what stands there: with `forceUpdate` also when it looks at the
    /// same cell as before. Then `action` is called once the ground in sight is known; not at all when
    /// nothing was asked.
    void UpdateCameraPosition(bool forceUpdate, const Callback<void()>& action = {});
    /// Told at each `UpdateCameraPosition`.
    Signal<> cameraMoved;

    /// The zoom's step, 0 (nearest) to 3, as of the last question for what is in view.
    std::int32_t bigMapScale() const { return _bigMapScale; }
    /// How far one sees at the zooms 0, 0.25, 0.5, 0.75 and 1: diagonals of the ground in sight.
    std::array<float, 5> frustumScale{1, 1, 1, 1, 1};
    /// The same now.
    float Diagonal() const;
    /// Corners of the ground in sight: from the lower left of the screen, counter-clockwise.
    const std::array<Vector3, 4>& frustumCorners() const { return _frustumCorners; }
    /// Of the box around them.
    Vector3 frustumMin() const { return _frustumMin; }
    Vector3 frustumMax() const { return _frustumMax; }
    void UpdateCameraViewRange();
    /// Fills `frustumScale`; the camera comes down to the nearest zoom. At the widest one the ground outside
    /// of the map gets its tiles.
    void MeasureZoom();
    /// Where the line from `s` through `d` meets the ground.
    static Vector3 CalcViewVector(Vector3 s, Vector3 d);

    /// Where a place of the map is on the screen, and so in the interface; for one out of sight, a point
    /// beside it.
    Vector2 ScreenPosition(Vector3 position) const;
    /// Shows or hides all units and strongholds but the player's own village.
    static void ShowEntities(bool show);

    // What belongs to the whole map

    /// Plays an effect in the middle of a cell.
    void ShowFx(Vector3 pos, const std::string& fxName);
    /// Marks for a cell that is taken, and for one that is free. Hidden until somebody shows them.
    const std::array<Ref<ObjectEntity>, 2>& blockSelectFx() const { return _blockSelectFx; }
    static void HideMarks();
    BigMapPathFindComponent* PathFind() const { return _pathFind; }
    /// Forgets the way that was found last.
    void ClearPathFindData();

protected:
    void Attached() override;
    void Update() override;

private:
    void LimitCamera();

    static inline Ref<BigMapView> _instance;

    Vector3 cameraPosMin{0}, cameraPosMax{0};
    std::int32_t bigMapKeyX = 0, bigMapKeyY = 0, _bigMapScale = 0;
    Signal<> onUpdateCameraViewRange;
    std::array<Vector3, 4> _frustumCorners{};
    Vector3 _frustumMin{0}, _frustumMax{0};
    Ref<VFXAnimator> _vfx;
    std::array<Ref<ObjectEntity>, 2> _blockSelectFx;
    Ref<BigMapPathFindComponent> _pathFind;
};
