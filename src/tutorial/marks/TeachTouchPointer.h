#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Component.h"
#include "engine/math/Vector.h"
#include "protocol/enums/ToolFuncType.h"

class Domain;
class Graphic;
class TeachMark;
class UIBase;
class UIRect;

/// Points at something: a hole over it, four shades around, a finger and an arrow. It follows when its target
/// moves.
class TeachTouchPointer : public Component {
public:
    /// Looks for the target. False while there is none to be seen.
    bool checkTargetUILoaded(const std::string& maskKey, std::int32_t checkPkey);
    /// All touches go to the target if `collider`, else where they would without it.
    void SetupMask(const std::string& maskKey, std::int32_t checkPkey, Vector2 offset, Vector2 sizeOffset,
                   bool showAround, float alpha, bool collider);
    /// Without shades: touches on the target are noticed, the rest of the screen is free.
    void SetupFreeMask(const std::string& maskKey, std::int32_t checkPkey);
    void SetupFinger(bool showFinger, float direct, bool mirror);
    void SetupArrow(bool showArrow, float direct);
    /// A hand pulls the target up, or as it is turned; a tool over the fields, whose first one is marked.
    void SetupDragFinger(bool show, float direct, ToolFuncType tool);
    void CloseMask();
    /// The target belongs to that window.
    bool PointsInto(const UIBase& window) const;
    /// Where the hole is on the screen; empty while there is none.
    Rect HoleOnScreen() const;
    /// The target isn't where it was, or can't be seen any more; or the row of a list shows something else
    /// now.
    bool chechNeedMatch() const;

    void Bind(Binder& bind) override;

protected:
    void Created() override { CloseMask(); }
    void Update() override;

private:
    /// Shown, and nothing lies over it but what belongs to the lesson.
    bool CanBeSeen() const;
    Rect Measure() const;
    void HideAround();
    void Pull();
    void Place(Graphic& zone, Rect area, float alpha, bool takesTouches);

    Ref<Graphic> centerMaskZone, centerTopZone, centerBottomZone, centerLeftZone, centerRightZone;
    Ref<Object> finger, Arrow, DragFinger;
    Ref<UIRect> fingerDirect, ArrowDirect;
    std::string _maskKey;
    std::int32_t _checkPkey = 0;
    Ref<TeachMark> targetObj;
    Rect RecordPos;  // where the target was

    double _pulledSince = 0;
    float _pullDirect = 0;
    ToolFuncType _pulledTool{};
    Ref<Domain> _marked;  // where the player's cell is
};
