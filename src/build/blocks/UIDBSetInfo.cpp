/*
 * Shows one land block with its shards, price, gains and unlocks, and sends the order to buy or
 * upgrade it. Setup takes the row and the player's status once and keeps both; the private Show
 * methods and the crop list then draw from these copies. Renew compares the kept status with a
 * fresh one and goes through Setup again when they differ. The crop cells work in two steps: their
 * Setup stores the values and their Start draws them.
 */
#include "build/blocks/UIDBSetInfo.h"

#include "build/blocks/BlockIcons.h"
#include "build/blocks/UIDBSetAllList.h"
#include "build/blocks/UIDomainblockSetNew.h"
#include "data/AddressReader.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/ProductionRows.h"
#include "engine/motion/Animator.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/BuildingEvents.h"
#include "events/ZOREvent.h"
#include "native/Read.h"
#include "protocol/enums/PlayerEnums.h"
#include "session/TimeComponent.h"
#include "ui/look/ClearList.h"
#include "ui/look/IconManager.h"
#include "ui/widgets/UIGray.h"

COMPONENT(UIDBSetInfo);
COMPONENT(UIDomainBlockUpgradeCropItem);

using Protocol::eTransformType;

void UIDBSetInfo::Bind(Binder& bind) {
    BIND_FIELDS(bind, _icon, _sizeIcon, _shardIcon, _upgradeIcon, _name, _desc, _level, _shardCount, _info1,
                _infoAdd1, _info2, _infoAdd2, _upgradeNum, _shardProgress, _upMark, _buttonEdit, _buttonUsed,
                _buttonDBBuildings, _editingShow, _offer, _cropList, _cropItem, _buttonSummit, _buttonUpgrade,
                comesWithSlot);
    BIND_HANDLERS(bind, BtnClick_Buy, BtnClick_Upgrade, BtnClick_Edit, BtnClick_Buildings);
}

// A key of 0 or one without a row changes nothing, so the land shown before stays, together with
// any order still waiting for its answer.
void UIDBSetInfo::Setup(std::int32_t pkey) {
    const auto row = pkey == 0 ? std::nullopt : GameDataManager::GetData<DomainBlockList>(pkey, Key::Any);
    if (!row) return;
    // Showing land is what makes the buttons accept an order again; until then Order turns further
    // taps away.
    _order.End();
    _data = row;
    _resultData = DBSetManager::CheckDomainBlockStatus(*row);
    IconManager::GetRawImageIcon(_icon, row->DomainIcon2._String());
    IconManager::GetRawImageIcon(_sizeIcon, row->SizeIcon._String());
    _name->SetText(StringReader::GetString(row->DomainName));
    _desc->SetText(StringReader::GetString(row->DomainDes));
    _level->SetText(std::to_string(row->DomainLevel));
    _level->object->Parent()->SetActive(_resultData.own);
    _offer->SetActive(!comesWithSlot);
    ShowShards();
    ShowButtons(DBSetManager::CheckSubmitC::Ask(DBSetManager::_instance()) != 0);
    ShowValues();
    // Comes after ShowButtons, since each cell asks whether the buy button is usable and would
    // otherwise get the state of the land shown before.
    UpdateCropList();
}

// An equal status is left alone. Setup would rebuild the whole crop list and also end an order
// that is still under way.
void UIDBSetInfo::Renew() {
    if (_data && object->IsShown() && DBSetManager::CheckDomainBlockStatus(*_data) != _resultData)
        Setup(_data->Pkey);
}

void UIDBSetInfo::ShowShards() {
    constexpr std::int32_t highest = 1800039;
    // At the highest level there is nothing left to collect: the bar is full and a fixed text
    // replaces the count, yet the mark and the motion stay off even if shards are left over.
    const bool isHighest = _data->NextLevel < 1, isEnough = _resultData.HasShards() && !isHighest;
    _shardIcon->object->SetActive(_resultData.shardPkey != 0);
    if (_resultData.shardPkey != 0) SetupItemIcon(_resultData.shardPkey, *_shardIcon);
    _shardCount->SetText(
        isHighest ? StringReader::GetString(highest)
                  : StringReader::GetOwnedOfNeeded(_resultData.myShardCount, _resultData.nextShardCount));
    _shardProgress->SetValueQuietly(isHighest ? 1 : _resultData.ShardShare());
    SetSliderAnimator(_shardProgress, isEnough);
    _upMark->SetActive(isEnough);
}

// Buying needs land that isn't owned and upgrading needs land that is, so the two buttons never
// show together. A pending submit or a rent hides both. Usable is a separate matter: a button can
// be visible and still not be usable.
void UIDBSetInfo::ShowButtons(bool isPending) {
    const auto rent = DBSetManager::GetRentData(_data->Pkey);
    const bool own = _resultData.own, isUsed = DBSetManager::IsInUse(_data->GroupId);
    const bool isForSale = _data->DomainFragments1 != 0;  // bare land isn't
    _buttonSummit->object->SetActive(!own && isForSale && !isPending && !rent.Rent);
    _buttonSummit->SetUsable(_resultData.buyOrUpgrade);
    _buttonUpgrade->object->SetActive(own && _data->NextLevel >= 1 && !isPending && !rent.Rent);
    // Shards alone aren't enough; the coins or items of the price must be there as well.
    _buttonUpgrade->SetUsable(_resultData.HasShards() &&
                              _resultData.myItemCount >= _resultData.nextItemCount);
    _buttonUsed->SetActive(isUsed && own);
    _editingShow->SetActive(isPending);
    _buttonDBBuildings->SetActive(
        GameDataManager::GetData<DomainBlockThemeBuilding>(_data->GroupId, Key::Row, false).has_value());

    _buttonEdit->SetActive(!isUsed && (own || rent.RemainTime > 0));
    // Cancelled before the early return, or the watch of the land shown earlier would go on and
    // hide the edit button of this one.
    _rentWatch.Cancel();
    if (isUsed || rent.RemainTime == 0) return;
    // The end is kept as a moment of server time, not as a count of calls. With 50 left at 1000 it
    // is 1050: a call at 1049 does nothing, the first one at 1050 or later hides the button and
    // stops the watch.
    const auto watch = [this, end = TimeComponent::GetServerTime() + rent.RemainTime] {
        if (TimeComponent::GetServerTime() < end) return;
        _buttonEdit->SetActive(false);
        _rentWatch.Cancel();
    };
    _rentWatch = CallEvery({this, watch}, 0.2f);
}

void UIDBSetInfo::ShowValues() {
    constexpr std::int32_t coins = -1, gain = 1800031;
    const eTransformType cost{_data->TransformType01};
    if (cost == eTransformType::Item) SetupItemIcon(_data->CostId01, *_upgradeIcon);
    if (cost == eTransformType::Currency) SetupItemIcon(coins, *_upgradeIcon);
    _upgradeNum->SetText(
        GetItemCountText(_data->TransformType01, _resultData.myItemCount, _resultData.nextItemCount));
    const std::int32_t space = DBSetManager::SpaceOf(_data->Pkey);
    _info1->SetText(std::to_string(_data->DecorativePoint));
    _info2->SetText(std::to_string(space));
    // The gains are looked up only for owned land that has a next level and the shards for it.
    // From 120 decorative points to 150 the text gets 30; without a next row both gains are
    // hidden.
    const auto next = _data->NextLevel != 0 && _resultData.own && _resultData.HasShards()
                          ? GameDataManager::GetData<DomainBlockList>(_data->NextLevel, Key::Full)
                          : std::nullopt;
    _infoAdd1->object->SetActive(next.has_value());
    _infoAdd2->object->SetActive(next.has_value());
    if (!next) return;
    _infoAdd1->SetText(StringReader::GetString(gain, next->DecorativePoint - _data->DecorativePoint));
    _infoAdd2->SetText(StringReader::GetString(gain, DBSetManager::SpaceOf(next->Pkey) - space));
}

// Coins show just the price, written according to whether it can be paid. Items show both numbers,
// and any other type only the bare need.
std::string UIDBSetInfo::GetItemCountText(std::int32_t type, std::int32_t cur, std::int32_t need) {
    switch (eTransformType{type}) {
        case eTransformType::Currency:
            return StringReader::GetAmount(need, cur >= need);
        case eTransformType::Item:
            return StringReader::GetOwnedOfNeeded(cur, need);
        default:
            return std::to_string(need);
    }
}

// The animator sits on the slider's parent. A missing slider, parent or animator is passed over
// without effect.
void UIDBSetInfo::SetSliderAnimator(Slider* slider, bool show) {
    const Object* base = slider ? slider->object->Parent() : nullptr;
    if (auto* animator = base ? base->Get<Animator>() : nullptr) animator->SetOn(show);
}

// Walks the whole table and keeps the rows of the same group, so unlocks of levels already reached
// are listed along with those to come. The template cell lives in the same content and is spared
// from the clearing.
void UIDBSetInfo::UpdateCropList() {
    if (!_data) return;
    Object* content = _cropList->Content()->object;
    ClearList(*content, {_cropItem->object});
    // Land that isn't owned counts as level 0, whatever its row says: all its cells turn grey and
    // level 1 is the next to come.
    const std::int32_t curLevel = _resultData.own ? _data->DomainLevel : 0;
    GameDataManager::LoopTable<DomainBlockList>([&](const DomainBlockList& row) {
        const auto icons = row.UnlockIcon.GetArray<NString>();
        if (row.GroupId != _data->GroupId || !icons) return;
        const auto names = row.UnlockNameId.GetArray<std::int32_t>(),
                   texts = row.UnlockDescId.GetArray<std::int32_t>();
        // The lists may differ in length. With three icons and two names the third icon gets 0 for
        // its name, which Start takes as no text.
        const auto at = [](const auto& ids, std::size_t place) {
            return ids && place < ids->size() ? (*ids)[place] : 0;
        };
        for (std::size_t i = 0; i < icons->size(); ++i) {
            const std::string icon = (*icons)[i]._String();
            // Skipped by its place and not removed, so the icons after it still match their own
            // names and texts.
            if (!AddressReader::IsValid(icon)) continue;
            Object* cell = _cropItem->object->Clone(content);
            cell->Get<UIDomainBlockUpgradeCropItem>()->Setup(icon, row.DomainLevel, curLevel, at(names, i),
                                                             at(texts, i), _buttonSummit->IsUsable());
        }
    });
}

// What the player does

/// A second tap before the answer would pay for the next level, too.
void UIDBSetInfo::Order(bool isUpgrade) {
    // The land is tested first, so that a tap without any doesn't use up the one order that may be
    // open.
    if (!_data || !_order.Begin()) return;
    DBSetManager::BuyOrUpgrade::Do(DBSetManager::_instance(), _data->Pkey);
    ZOREvent::Raise(OnLandOrdered{_data->Pkey, isUpgrade});
}

// The slot number is column plus 4 times row on a grid of 4 by 4, counted from 0. Land of 2 by 2
// starts at 2 + 4 * 2 = 10 and just fits into the last two columns and rows; 4 by 4 gives 0. The
// list of all land is closed first if it is there.
void UIDBSetInfo::BtnClick_Edit() {
    if (!_data) return;
    if (UIDBSetAllList::Instance()) UIDBSetAllList::Instance()->object->SetActive(false);
    // In the corner of the grid, from where it is pulled to its place
    UIDomainblockSetNew::SetFocusNew(_data->Pkey, 4 - _data->SizeX + 4 * (4 - _data->SizeY), 0);
}

void UIDBSetInfo::BtnClick_Buildings() {
    if (_data) UIDomainblockSetNew::OpenDBBuildings(_data->Pkey);
}

// What levels bring

void UIDomainBlockUpgradeCropItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _image, _textLevel, _newMark);
}

// Only stores; the cell is switched on last, so that Start finds all values in place.
void UIDomainBlockUpgradeCropItem::Setup(std::string iconPath, std::int32_t level, std::int32_t curLevel,
                                         std::int32_t tipTitle, std::int32_t tipDesc, bool canUpLevel) {
    _icon = std::move(iconPath);
    _level = level;
    _curLevel = curLevel;
    _tipTitle = tipTitle;
    _tipDesc = tipDesc;
    _canUpLevel = canUpLevel;
    object->SetActive(true);
}

// Leaves the tip and the upgrade flag as they are. On a fresh cell this means no tip and no new
// mark.
void UIDomainBlockUpgradeCropItem::Setup(std::int32_t pkey, std::int32_t level, std::int32_t curLevel) {
    _pkey = pkey;
    _level = level;
    _curLevel = curLevel;
    object->SetActive(true);
}

// A key other than 0 takes the icon from the crop's row; without a key or a row, the stored path
// is used.
void UIDomainBlockUpgradeCropItem::Start() {
    const auto crop = _pkey == 0 ? std::nullopt : GameDataManager::GetData<FarmProductList>(_pkey, Key::Full);
    const std::string icon = crop ? crop->CropIcon._String() : _icon;
    // Handed to the icon loader as a callback instead of being run here, so the shading goes with
    // the loaded picture.
    const auto shade = [this] {
        if (_curLevel < _level) UIGray::SetUIGray(_image, false);
    };
    IconManager::GetRawImageIcon(_image, icon, {this, shade});
    if (_tipTitle != 0 || _tipDesc != 0) SetTextTip(*_image->object, _tipTitle, _tipDesc);
    _textLevel->SetText(std::to_string(_level));
    // Marks just the level that one upgrade would bring: at level 2 that is level 3, while level 4
    // is merely grey.
    _newMark->SetActive(_canUpLevel && _level == _curLevel + 1);
}
