/*
 * Shows one land block or one slot lock, with its picture, marks, focus frame and motion. Setup
 * takes the data of a slot and feeds the rest: SetRatate picks the picture and sizes the frame,
 * ShowMarks sets what can be improved or opened, and WatchRent follows the time left. _Index,
 * _Rotate and the size together say which slots are covered, while the parent object says where it
 * is drawn, so a caller has to change both. Lifting acts on _root and flying on the object itself,
 * so the two can run at once.
 */
#include "build/blocks/UIDomainblockGridItem.h"

#include <fmt/format.h>

#include "build/blocks/UIDBSetUnlock.h"
#include "build/blocks/UIDomainblockSetNew.h"
#include "data/GameDataManager.h"
#include "data/LoadFileManager.h"
#include "engine/core/time/Clock.h"
#include "engine/math/Blend.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Picture.h"
#include "session/TimeComponent.h"
#include "ui/widgets/UIGray.h"

COMPONENT(UIDomainblockGridItem);

void UIDomainblockGridItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _image_1_1, _image_2_1, _image_1_2, _image_2_2, _focusRoot, _focusImage,
                _focusImageSize, _root, _notOpen, _locked, _unlockable, _unlockImage, _upgradeMark,
                _productMark, _rentOverTime);
}

void UIDomainblockGridItem::Setup(const DBSetManager::BlockData& data) {
    const auto row = GameDataManager::GetData<DomainBlockList>(data.pkey, Key::Any);
    // Slots count from 0 and the rows of this table from 1, so slot 0 reads row 1. If a row is
    // missing the item stays as it was, and the next call still counts as the first.
    const auto space = GameDataManager::GetData<DomainBlockSpaceNum>(data.index + 1, Key::Row);
    if (!row || !space) return;
    _imagePath = row->DomainIcon3._String();
    _width = row->SizeX;
    _height = row->SizeY;
    // This has to come before _Pkey is set, since a key of 0 marks the first call. Later calls can
    // change the block and its place, but not its kind.
    if (_Pkey == 0) _normalBlock = data.licence != 0;
    _Pkey = data.pkey;
    _Index = data.index;
    // Path, size and kind must be set by now, because the picture's address and the frame are made
    // from them.
    SetRatate(data.rotation);
    if (_normalBlock) {
        _Licence = data.licence != 0;
    } else if (!std::exchange(_initialLocked, true)) {
        _Licence = data.licence != 0;
        _Unlockable = data.unlockable != 0;
        SetLockStatus(space->SpaceOpen == 0 ? LockStatus::NotOpen
                      : _Unlockable         ? LockStatus::Unlockable
                                            : LockStatus::Locked);
    }
    // It looks at whether _unlockable is shown, so it has to follow SetLockStatus.
    ShowMarks();
    if (_productMark)
        _productMark->SetActive(
            DBSetManager::CheckBuildingProducingByDBGroupC::Ask(DBSetManager::_instance(), row->GroupId) > 0);
    WatchRent(row->Pkey);
}

void UIDomainblockGridItem::ShowMarks() {
    const auto status = DBSetManager::CheckDomainBlockStatus(_Pkey);
    if (_upgradeMark) _upgradeMark->SetActive(status.own && status.buyOrUpgrade);
    // The last argument is false just when the lock is marked as unlockable and the price can be
    // paid. The price is not looked up for an item without that mark.
    UIGray::SetUIGray(_unlockImage, false,
                      !_unlockable || !_unlockable->IsShownItself() || !CheckUnlockMaterial());
}

/// When its rent ends the editor begins anew.
void UIDomainblockGridItem::WatchRent(std::int32_t pkey) {
    // The old watch goes first, because the item may now carry another block or one without rent.
    _rentWatch.Cancel();
    if (!_rentOverTime) return;
    const auto rent = DBSetManager::GetRentData(pkey);
    _rentOverTime->SetActive(rent.Rent && rent.RemainTime == 0);
    if (!rent.Rent || rent.RemainTime == 0) return;
    // The end is fixed once as a server time, so the watch compares times and does not count down:
    // with 60 left at 1000 it fires from 1060 on.
    const std::uint64_t end = TimeComponent::GetServerTime() + rent.RemainTime;
    _rentWatch = CallEvery({this,
                            [end] {
                                if (TimeComponent::GetServerTime() >= end) UIDomainblockSetNew::OpenAgain();
                            }},
                           0.2f);
}

// Its picture

void UIDomainblockGridItem::SetRatate(int rotation) {
    _Rotate = rotation;
    UpdateIcon();
    const bool isTurned = rotation % 2 != 0;
    if (_focusImage)
        _focusImage->SetSizeDelta(_focusImageSize *
                                  Vector2(isTurned ? _height : _width, isTurned ? _width : _height));
}

void UIDomainblockGridItem::UpdateIcon() {
    if (_imagePath.empty() || !_normalBlock) return;
    const std::string address = fmt::format("{}{}", _imagePath, _Rotate);
    if (address == _curImagePath) return;
    // Set before the load begins, so that a second call for the same picture starts no second
    // load.
    _curImagePath = address;
    const auto take = [this, address, rotation = _Rotate](std::shared_ptr<const Texture> texture) {
        // If the block was turned again while this picture was loading, the address no longer
        // matches and the late picture is dropped.
        if (!texture || address != _curImagePath) return;
        if (Picture* picture = SelectRawImage(_width, _height, rotation))
            picture->SetTexture(std::move(texture));
    };
    LoadFileManager::Load<Texture>(address).Completed.Add({this, take});
}

/// The one for such a block is shown, the others aren't. A block of 2 × 1 has none.
Picture* UIDomainblockGridItem::SelectRawImage(int width, int height, int rotation) {
    const bool isTurned = rotation % 2 != 0;
    Picture* chosen = nullptr;
    if (width == 1 && height == 1) chosen = _image_1_1;
    // The picture names give width, then height as it lies: a block of 1 × 2 uses _image_1_2 at
    // rotations 0 and 2, and _image_2_1 at 1 and 3.
    if (width == 1 && height == 2) chosen = isTurned ? _image_2_1 : _image_1_2;
    if (width == 2 && height == 2) chosen = _image_2_2;
    for (Picture* picture : {_image_1_1.Get(), _image_2_1.Get(), _image_1_2.Get(), _image_2_2.Get()}) {
        if (!picture) continue;
        picture->object->SetActive(picture == chosen);
        // The hidden pictures give up their texture, so that no old one shows when they are chosen
        // again.
        if (picture != chosen) picture->SetTexture(nullptr);
    }
    return chosen;
}

// Locks

void UIDomainblockGridItem::SetLockStatus(LockStatus status) {
    if (_notOpen) _notOpen->SetActive(status == LockStatus::NotOpen);
    if (_locked) _locked->SetActive(status == LockStatus::Locked);
    if (_unlockable) _unlockable->SetActive(status == LockStatus::Unlockable);
}

bool UIDomainblockGridItem::CheckUnlockMaterial() {
    const std::int32_t next = UIDBSetUnlock::GetNextDomainSpacePkey();
    // With no further slot to open, or no row for it, there is no price and the answer is false.
    const auto price =
        next == 0 ? std::nullopt : GameDataManager::GetData<DomainBlockSpaceUnlock>(next, Key::Row, false);
    return price && UIDBSetUnlock::CanPay(*price);
}

// Where it is

bool UIDomainblockGridItem::CheckIndex(int slot) const {
    // Without this check an _Index of -1 would count: slot 0 would give x 1 and y 0, inside a
    // block two wide.
    if (_Index < 0 || slot < 0) return false;
    const bool isTurned = _Rotate % 2 != 0;
    const int x = slot % 4 - _Index % 4, y = slot / 4 - _Index / 4;
    // A block of 1 × 2 at slot 5 covers 5 and 9 when unturned, and 5 and 6 when turned.
    return x >= 0 && x < (isTurned ? _height : _width) && y >= 0 && y < (isTurned ? _width : _height);
}

void UIDomainblockGridItem::SetFocus(bool focused) {
    if (!_root) return;
    constexpr float lifted = 40;
    // Two lifts at once would both write the height. The new one starts from the height reached so
    // far, so a quick change of focus does not jump.
    _lifting.Stop();
    _lifting = StartRoutine(Lift(focused ? lifted : 0));
    if (_focusRoot) _focusRoot->SetActive(focused);
}

Routine UIDomainblockGridItem::Lift(float height) {
    constexpr float seconds = 0.2f;
    const float from = _root->transform.LocalPosition().y;
    for (float time = 0; time < seconds; time += Clock::Delta()) {
        _root->transform.SetLocalPosition({0, SmoothStep(from, height, time / seconds), 0});
        co_await NextFrame();
    }
    // The last frame of the loop falls short of the full time, so the exact height is set here.
    _root->transform.SetLocalPosition({0, height, 0});
}

void UIDomainblockGridItem::MoveTo(Object& target, bool flies) {
    if (object->Parent() == &target) return;
    // A flight still running would go on writing places that were reckoned from the old parent.
    _flying.Stop();
    // Keeping the world place lets the flight begin where the block was seen; otherwise Settle
    // puts it straight onto the target.
    object->SetParent(&target, flies ? Object::Keep::World : Object::Keep::Local);
    if (flies)
        _flying = StartRoutine(Fly());
    else
        Settle();
}

Routine UIDomainblockGridItem::Fly() {
    constexpr float seconds = 0.3f;
    const Vector3 from = object->transform.LocalPosition(), size = object->transform.LocalScale();
    for (float time = 0; time < seconds; time += Clock::Delta()) {
        const float way = SmoothStep(0, 1, time / seconds);
        // The target is the parent's origin, so the way left is a share of the starting place: at
        // 0.25 three quarters of it remain.
        object->transform.SetLocalPosition(from * (1 - way));
        object->transform.SetLocalScale(glm::mix(size, Vector3(1), way));  // it is smaller off the grid
        co_await NextFrame();
    }
    Settle();
}

void UIDomainblockGridItem::Settle() {
    object->transform.SetLocalPosition({0, 0, 0});
    object->transform.SetLocalScale({1, 1, 1});
}
