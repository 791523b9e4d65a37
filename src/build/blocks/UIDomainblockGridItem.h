#pragma once

#include <string>

#include "build/DBSetManager.h"
#include "engine/core/Binder.h"
#include "engine/core/time/Routine.h"
#include "engine/core/time/Timers.h"

class Graphic;
class Picture;
class UIRect;

/// A land block in the editor's grid, or the lock of a slot that is still closed.
class UIDomainblockGridItem : public Component {
public:
    enum class LockStatus { NotOpen, Locked, Unlockable };

    /// What kind it is, and how it is locked, is settled by the first call.
    void Setup(const DBSetManager::BlockData& data);
    void SetRatate(int rotation);
    void SetLockStatus(LockStatus status);
    /// Whether the player can improve it now, or open its slot.
    void ShowMarks();
    /// The player can pay for the next slot.
    static bool CheckUnlockMaterial();
    /// Lifts it and shows its frame.
    void SetFocus(bool focused);
    /// It covers that slot. Never for one that is off the grid.
    bool CheckIndex(int slot) const;
    /// Into a slot, or off the grid; it may fly there.
    void MoveTo(Object& target, bool flies);

    int _Width() const { return _width; }
    int _Height() const { return _height; }

    std::int32_t _Pkey = 0;
    int _Index = -1;  // the slot of its corner; -1 off the grid
    int _Rotate = 0;
    bool _Licence = false, _Unlockable = false;
    bool _NewFocus = false;  // it is being laid for the first time

    void Bind(Binder& bind) override;

private:
    void UpdateIcon();
    Picture* SelectRawImage(int width, int height, int rotation);
    void WatchRent(std::int32_t pkey);
    Routine Lift(float height);
    Routine Fly();
    void Settle();

    Ref<Picture> _image_1_1, _image_2_1, _image_1_2, _image_2_2;
    Ref<Object> _focusRoot, _root, _notOpen, _locked, _unlockable, _upgradeMark, _productMark, _rentOverTime;
    Ref<UIRect> _focusImage;
    Vector2 _focusImageSize{0, 0};  // of one slot
    Ref<Graphic> _unlockImage;

    std::string _imagePath, _curImagePath;
    int _width = 1, _height = 1;
    bool _normalBlock = true, _initialLocked = false;
    RoutineHandle _lifting, _flying;
    DelayedCall _rentWatch;
};
