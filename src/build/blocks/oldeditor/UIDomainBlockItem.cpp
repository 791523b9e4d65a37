/*
 * Draws a slot of the older editor's grid and turns touches on it into edits. The editor fills the
 * public fields and then calls UpdateData, which shows a lock, bare ground or the block's picture,
 * and arrows for a block that is being laid. A tap on a laid block hands it to UIDomainblockSetC;
 * from then on UIDomainBlockEditItem moves it to whichever slot UIDomainBlockIndexItem finds under
 * the finger. Both ways end with UpdateEditData and then UpdateDomainBlock, so that the plan has
 * changed before it is drawn.
 */
#include "build/blocks/oldeditor/UIDomainBlockItem.h"

#include <array>

#include <fmt/format.h>

#include "build/blocks/oldeditor/UIConsume2.h"
#include "build/blocks/oldeditor/UIDomainblockSetC.h"
#include "data/GameDataManager.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/items/PlayerStorage.h"
#include "ui/UIManager.h"

COMPONENT(UIDomainBlockItem);
COMPONENT(UIDomainBlockIndexItem);
COMPONENT(UIDomainBlockEditItem);

void UIDomainBlockItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _image, _selected, _lockRoot, _lockImage, _unlockImage, _domainParamRoot, _objUpMark,
                _selectedArrows, _scaleRoot, _textParamX, _textParamY, _textParamX2, _textParamY2);
    BIND_HANDLERS(bind, BtnClick_Unlock);
}

void UIDomainBlockItem::ShowParams(bool show) {
    _domainParamRoot->SetActive(show && !_Lock && _Pkey != 0);
}

void UIDomainBlockItem::UpdateData() {
    // The size of a single slot is read once, before ShowBlock stretches the root; read later, it
    // would already hold a block's size and grow with each update.
    if (_width == 0) {
        _width = _scaleRoot->Size().x;
        _height = _scaleRoot->Size().y;
    }
    ShowParams(UIDomainblockSetC::_ShowParam);
    // Rows count from 1, slots from 0: slot 0 has row 1.
    const auto space = GameDataManager::GetData<DomainBlockSpaceNum>(_Index + 1, Key::Row);
    if (!space) return;
    _lockRoot->SetActive(_Lock || space->SpaceOpen == 0);
    _objUpMark->SetActive(false);
    _selected->SetActive(!_EditMode);
    _scaleRoot->SetSizeDelta({_width, _height});
    if (_Lock || space->SpaceOpen == 0) return ShowLock(space->SpaceOpen != 0);
    ShowBlock();
    if (!_EditMode) UpdateArrows();
}

void UIDomainBlockItem::ShowLock(bool spaceIsOpen) {
    _image->object->SetActive(false);
    _selected->SetActive(false);
    // A slot that isn't offered yet shows neither picture, only the root around them.
    _lockImage->SetActive(spaceIsOpen && !_Unlockable);
    _unlockImage->SetActive(spaceIsOpen && _Unlockable);
}

void UIDomainBlockItem::ShowBlock() {
    const auto row = _Pkey == 0 ? std::nullopt : GameDataManager::GetData<DomainBlockList>(_Pkey, Key::Any);
    if (!row) return _image->object->SetActive(false);
    // An odd number of quarter turns swaps the sides: a block of 2 by 1 with rotation 1 covers 1
    // by 2 slots. The picture further down keeps 2 by 1, since it is turned itself.
    const bool isTurned = _Rotation % 2 != 0;
    _scaleRoot->SetSizeDelta(
        {_width * (isTurned ? row->SizeY : row->SizeX), _height * (isTurned ? row->SizeX : row->SizeY)});
    _textParamX->SetText(std::to_string(row->Produce));
    _textParamY->SetText(std::to_string(row->Variety));
    const auto next = row->NextLevel == 0
                          ? std::nullopt
                          : GameDataManager::GetData<DomainBlockList>(row->NextLevel, Key::Full);
    _textParamX2->object->SetActive(next.has_value());
    _textParamY2->object->SetActive(next.has_value());
    if (next) {
        _textParamX2->SetText(fmt::format("+{}", next->Produce - row->Produce));
        _textParamY2->SetText(fmt::format("+{}", next->Variety - row->Variety));
    }

    _image->object->transform.SetLocalRotation(Rotation::FromEuler({0, 0, -90.0f * _Rotation}));
    _image->object->Rect()->SetSizeDelta({_width * row->SizeX, _height * row->SizeY});
    _image->touchable = _EditMode;
    // Another block's picture stays hidden until its own has loaded.
    _image->object->SetActive(_Pkey == _prePkey);
    if (_Pkey != _prePkey) {
        _prePkey = _Pkey;
        const auto show = [this, pkey = _Pkey](bool ok) {
            // The item may have been given another block while this picture was loading; a late
            // answer for the old one is dropped.
            if (ok && pkey == _Pkey) _image->object->SetActive(true);
        };
        _image->Load(row->DomainIcon1._String(), {this, show});
    }
    const bool own = UIDomainblockSetC::CheckOwnGroupC::Ask(UIDomainblockSetC::Instance(), row->GroupId) != 0;
    _objUpMark->SetActive(own && row->NextLevel != 0 &&
                          PlayerData::Of<PlayerItems>().GetSingleStorageItem(row->DomainFragments2).Num >=
                              row->LevelCost);
}

void UIDomainBlockItem::UpdateArrows() {
    constexpr std::array arrowOffsetX{1, 0, -1, 0}, arrowOffsetY{0, -1, 0, 1};
    if (!UIDomainblockSetC::Instance() || _selectedArrows.size() < arrowOffsetX.size()) return;
    // Slot 5 is column 1, row 1, so the four arrows ask about (2,1), (1,0), (0,1) and (1,2).
    // Places beyond the edge are asked about as well, and the library decides.
    for (std::size_t i = 0; i < arrowOffsetX.size(); ++i) {
        const UIDomainblockSetC::CheckCanPlaceData asked{_Pkey, _Index % 4 + arrowOffsetX[i],
                                                         _Index / 4 + arrowOffsetY[i], _Rotation};
        _selectedArrows[i]->SetActive(
            _Pkey != 0 &&
            UIDomainblockSetC::CheckCanPlaceC::Ask(UIDomainblockSetC::Instance(), asked).result != 0);
    }
}

void UIDomainBlockItem::Click(PointerEvent&) {
    UIDomainblockSetC* editor = UIDomainblockSetC::Instance();
    if (!editor || !_EditMode || _Lock || _Pkey == 0) return;
    // SetEditBlockData would reuse the old data and keep its licence fields, so it is dropped
    // first.
    editor->_EditBlockData.reset();
    editor->SetEditBlockData(_Index, _Pkey, _Rotation);
    // Remembers where the block was taken from. It has to be set before UpdateEditData, which
    // lifts the block from there.
    editor->_EditBlockIndex = _Index;
    editor->UpdateEditData();
    editor->UpdateDomainBlock();
}

void UIDomainBlockItem::BtnClick_Unlock() {
    if (!_Lock || !_Unlockable) return;
    // The empty callback is needed: without one, UIConsume2 would ignore the slot.
    UIManager::OpenUI<UIConsume2>(_Index, Callback<void()>());
    if (auto* window = object->GetAbove<UIDomainblockSet>()) window->Close();
}

// Touches

int UIDomainBlockIndexItem::Under(const PointerEvent& event) {
    for (const Object* hit : Interface::ObjectsAt(event.position))
        if (const auto* slot = hit->GetAbove<UIDomainBlockIndexItem>()) return slot->_Index;
    return -1;
}

void UIDomainBlockEditItem::MoveTo(const PointerEvent& event) {
    UIDomainblockSetC* editor = UIDomainblockSetC::Instance();
    const int slot = editor && editor->_EditBlockData ? UIDomainBlockIndexItem::Under(event) : -1;
    if (slot < 0 || slot == _preIndex) return;
    // Noted before the library is asked, so a refused slot isn't asked about again with each
    // movement inside it.
    _preIndex = slot;
    // The question goes out on a copy; after a refusal the block stays where it was.
    UIDomainblockSetC::BlockData asked = *editor->_EditBlockData;
    asked.index = slot;
    if (UIDomainblockSetC::CheckAddBlockC::Ask(editor, asked).licence == 0) return;
    editor->_EditBlockData->index = slot;
    editor->UpdateEditData();
    editor->UpdateDomainBlock();
}
