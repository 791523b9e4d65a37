/*
 * Fills a card of land in the older editor's list and lets it be pulled onto the grid. UpdateData
 * draws everything from _Data and _Own, which have to be set first; ShowShards adds how far the
 * player has got towards the land or its next level. A drag over a slot that the library accepts
 * puts the block in hand as a new one and redraws the grid, while a click opens the upgrade panel.
 * The card in the editor's bar is filled in the same way.
 */
#include "build/blocks/oldeditor/UIDomainBlockListItem.h"

#include <fmt/format.h>

#include "build/blocks/BlockIcons.h"
#include "build/blocks/oldeditor/UIDomainBlockItem.h"
#include "build/blocks/oldeditor/UIDomainblockSetC.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/items/PlayerStorage.h"
#include "ui/look/IconManager.h"
#include "ui/touch/FloatDragEvent.h"

COMPONENT(UIDomainBlockListItem);

void UIDomainBlockListItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _preview, _front, _back, _objEXPFull, _image, _imageSize, _imageShard, _titleF, _titleB,
                _textSpace, _textParamX, _textParamNextX, _textParamY, _textParamNextY, _textEXP, _textDesc,
                _sliderEXP, _stars);
    BIND_HANDLERS(bind, Flip);
}

void UIDomainBlockListItem::UpdateData() {
    // A card without data is left as it is; Start can run before any was given.
    if (_Data.Pkey == 0) return;
    IconManager::GetRawImageIcon(_image, _Data.DomainIcon2._String());
    _image->touchable = !_preview;
    if (!_preview) {
        auto* drags = _image->object->GetOrAdd<FloatDragEvent>();
        // Only land that the player has gets a direction to be dragged in; the rest can still be
        // clicked.
        drags->_DirectionType = _Own ? DirectionType::RIGHT : DirectionType::NONE;
        drags->_OnDrag = {this, &UIDomainBlockListItem::Drag};
        drags->_OnEndDrag = {this, &UIDomainBlockListItem::EndDrag};
        drags->_OnClick = {this, &UIDomainBlockListItem::Click};
    }
    IconManager::GetRawImageIcon(_imageSize, _Data.SizeIcon._String());
    for (Text* title : {_titleF.Get(), _titleB.Get()})
        title->SetText(StringReader::GetString(_Data.DomainName));
    _textDesc->SetText(StringReader::GetString(_Data.DomainDes));
    _textSpace->SetText(std::to_string(_Data.Space));
    ShowShards();
    _textParamX->SetText(std::to_string(_Data.Produce));
    _textParamY->SetText(std::to_string(_Data.Variety));
    // Gains are shown for owned land only, and not at the highest level.
    const auto next = _Own && _Data.NextLevel != 0
                          ? GameDataManager::GetData<DomainBlockList>(_Data.NextLevel, Key::Full)
                          : std::nullopt;
    _textParamNextX->object->SetActive(next.has_value());
    _textParamNextY->object->SetActive(next.has_value());
    if (next) {
        _textParamNextX->SetText(fmt::format("+{}", next->Produce - _Data.Produce));
        _textParamNextY->SetText(fmt::format("+{}", next->Variety - _Data.Variety));
    }
    // Level 2 lights stars 0 and 1.
    for (std::size_t star = 0; star < _stars.size(); ++star)
        _stars[star]->SetActive(_Data.DomainLevel > static_cast<std::int32_t>(star));
}

void UIDomainBlockListItem::ShowShards() {
    // Owned land counts the shards for its next level, other land those for getting it at all.
    const std::int32_t shard = _Own ? _Data.DomainFragments2 : _Data.DomainFragments1,
                       need = _Own ? _Data.LevelCost : _Data.NewDomainCost,
                       have = PlayerData::Of<PlayerItems>().GetSingleStorageItem(shard).Num;
    const bool isHighest = _Data.NextLevel == 0;
    if (shard != 0) SetupItemIcon(shard, *_imageShard);
    _sliderEXP->object->Parent()->SetActive(!isHighest);
    _objEXPFull->SetActive(!isHighest && have >= need);
    // A need of 0 would divide by zero, so it counts as full. Otherwise 3 of 4 gives 0.75; the
    // casts keep the fraction.
    _sliderEXP->SetValueQuietly(need < 1 ? 1 : static_cast<float>(have) / static_cast<float>(need));
    _textEXP->SetText(fmt::format("{}/{}", have, need));
}

void UIDomainBlockListItem::Flip() {
    _front->SetActive(!_front->IsShownItself());
    // Reads the front after it has changed, so the two sides are opposite even if both were on
    // before.
    _back->SetActive(!_front->IsShownItself());
}

void UIDomainBlockListItem::Drag(PointerEvent& event) {
    UIDomainblockSetC* editor = UIDomainblockSetC::Instance();
    const int slot = UIDomainBlockIndexItem::Under(event);
    if (!editor || slot < 0 || slot == _preIndex) return;
    // Noted before asking, so a slot that refuses is asked about once and not with each movement.
    _preIndex = slot;
    if (UIDomainblockSetC::CheckAddBlockC::Ask(editor, UIDomainblockSetC::BlockData{slot, _Data.Pkey})
            .licence == 0)
        return;
    editor->SetEditBlockData(slot, _Data.Pkey, 0);
    // Marks the block as coming from the list: there is no old slot to clear, and nothing to take
    // back from the grid.
    editor->_EditBlockIndex = -1;
    editor->UpdateEditData();
    editor->UpdateDomainBlock();
}

void UIDomainBlockListItem::EndDrag(PointerEvent*) {
    // The slot is shared by all cards. Left in place, it would make the next drag, even of another
    // card, ignore the slot where this one ended.
    _preIndex = -1;
}

void UIDomainBlockListItem::Click() {
    if (UIDomainblockSetC* editor = UIDomainblockSetC::Instance()) editor->OpenUpgrade(_Data);
}
