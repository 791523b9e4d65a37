/*
 * Shows one kind of building on a card with two sides, and begins to build, place or combine it.
 * Its maker fills in the public fields, then Start shows them through UpdateData. Changes of
 * currency or storage only renew the grey of the button, while Submit checks the costs once more.
 * PlayRotate and FlipEnd share _playForward and _playing, and Submit goes on only while the front
 * lies open and still.
 */
#include "build/window/UIBuildingCard.h"

#include "build/window/BuildingCosts.h"
#include "build/window/UIBuild.h"
#include "build/window/UIBuildCombine.h"
#include "buying/BuyItemUtility.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/graphics/Text.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/UITips.h"
#include "ui/tips/UITipsBackGround.h"
#include "ui/widgets/UIConsumeItem.h"
#include "ui/widgets/UIGray.h"
#include "world/World.h"
#include "world/domain/BuildingFocus.h"

COMPONENT(UIBuildingCard);

void UIBuildingCard::Bind(Binder& bind) {
    BIND_FIELDS(bind, _Type, _isLocked, _textTitle, _textTitleB, _textDesc, _textCount, _textStorageCount,
                _textNextLevel, _timeText, _decoValue, _submitText, _imageIcon, _textCombineStatusYes,
                _textCombineStatusNo, _btnRotateF, _btnSubmit, _gridResource, _timeRoot, CardRedPoint,
                _itemResource);
    BIND_HANDLERS(bind, PlayRotate, Submit);
}

void UIBuildingCard::Created() {
    _tweenRot = object->Get<Tween>();
    for (Tween* tween : object->GetAllBelow<Tween>(true))
        _tweenAll.emplace_back(tween);
    // One tween speaks for all of them, so that a flip ends once and not once for each tween.
    _tweenRot->ended.Add({this, &UIBuildingCard::FlipEnd});
    ZOREvent::Register<OnAnyCurrencyChanged, OnStorageItemModified>(this, [this] { ShowWhetherEnough(); });
}

void UIBuildingCard::UpdateRedPoint(std::int32_t pkey, bool forceClose) {
    CardRedPoint->SetActive(!forceClose && RedPointBuildUnit::GetStatusForCall(pkey));
}

// What it tells

void UIBuildingCard::UpdateData() {
    // A card without a building keeps what its sample shows.
    if (_ConstData.Pkey == 0) return;
    if (const auto look = GameDataManager::GetData<BuildingListAvatar>(_ConstData.BuildingModel, Key::Full))
        _imageIcon->Reload(look->BuildingIcon._String());
    // Back to the front, at rest: the tweens are set to their beginning and stopped, and the next
    // flip goes forward.
    _playForward = true;
    for (Tween* tween : _tweenAll) {
        tween->ToBeginning();
        tween->Stop();
    }
    const std::string name = StringReader::GetString(_ConstData.BuildingNameId);
    const std::string description = StringReader::GetString(_ConstData.BuildingDescId);
    _textTitle->SetText(name);
    _textTitleB->SetText(name);
    _textDesc->SetText(description);
    // A text of "0" counts as no description. The button that turns the card is then taken away.
    if (description.empty() || description == "0") _btnRotateF->SetActive(false);
    _textCount->object->Parent()->SetActive(_LimitCount != 0);
    _textCount->SetText(fmt::format("{}/{}", _HaveCount, _LimitCount));
    _timeRoot->SetActive(_ConstData.BuildingTime != 0);
    _timeText->SetText(StringReader::GetCountDownTime(_ConstData.BuildingTime));
    _decoValue->SetText(std::to_string(_ConstData.DecorativePoint));

    const bool isStored = _Type == Type::Storage;
    // At most one of the two marks below is shown, and neither on a card without combine data.
    const bool canCombine = _CombineData && UIBuildCombine::CheckCanCombine(_ConstData.Pkey);
    _textStorageCount->object->SetActive(isStored);
    _textNextLevel->object->SetActive(_isLocked);
    _btnSubmit->SetActive(!_isLocked);
    _gridResource->SetActive(!isStored && !_isLocked && !_CombineData);
    _textCombineStatusYes->SetActive(canCombine);
    _textCombineStatusNo->SetActive(_CombineData && !canCombine);
    constexpr std::int32_t build = 1723406, place = 1723407, combine = 1723408;
    // Stored buildings go first: a storage card says place even if it has combine data.
    _submitText->SetText(StringReader::GetString(isStored ? place : _CombineData ? combine : build));
    if (isStored) {
        const auto count = World::GetBuildingStorageCountByPkey::Ask(World::Instance(), _ConstData.Pkey);
        _textStorageCount->SetText(StringReader::GetString(1810027, count));
    } else {
        _textNextLevel->SetText(WhatUnlocks());
        if (!_CombineData) ShowCosts();
    }
}

std::string UIBuildingCard::WhatUnlocks() const {
    // Missing land is told before a missing level. With group 3 and none of it owned, the text
    // names the land of group 3 at level 1; if there is no such row it stays empty.
    if (_DomainBlockGroup >= 1 && _HaveDomainBlock == 0 && !_CombineData) {
        const auto land = GameDataManager::FirstRow<DomainBlockList>([&](const DomainBlockList& block) {
            return block.GroupId == _DomainBlockGroup && block.DomainLevel == 1;
        });
        return land ? StringReader::GetString(1810045, StringReader::GetString(land->DomainName)) : "";
    }
    return _NextLevel != 0 ? StringReader::GetString(1800024, _NextLevel) : StringReader::GetString(1810179);
}

void UIBuildingCard::ShowCosts() {
    // The entries must be filled before the button is judged, and both go by the same costs.
    _itemResource.fill(CostsOf(_ConstData),
                       [](UIConsumeItem& entry, const ItemCount& cost) { entry.DisplayItem(cost); });
    ShowWhetherEnough();
}

/// The button is grey while something is missing. It still tells what.
void UIBuildingCard::ShowWhetherEnough() const {
    auto* button = _btnSubmit->Get<Graphic>();
    UIGray::SetUIGray(button, true, WhatIsMissing().has_value());
}

// Its two sides

void UIBuildingCard::PlayRotate() {
    // A tap during a flip is dropped, since turning round halfway would upset the direction that
    // FlipEnd switches.
    if (_playing) return;
    _playing = true;
    for (Tween* tween : _tweenAll) {
        if (_playForward) {
            tween->ToBeginning();
            tween->PlayForward();
        } else {
            tween->ToEnd();
            tween->PlayBackward();
        }
    }
    // The description is off while the card turns to its back; FlipEnd shows it once that side
    // lies open.
    if (_playForward) _textDesc->object->SetActive(false);
}

void UIBuildingCard::FlipEnd() {
    _playing = false;
    // Tells the way of the next flip, so it is false as long as the back is shown.
    _playForward = !_playForward;
    if (!_playForward) _textDesc->object->SetActive(true);
}

// Its button

void UIBuildingCard::Submit() {
    // What is missing is told from either side of the card, before the checks of side and flip.
    if (const auto missing = WhatIsMissing()) return TellMissing(*missing);
    if (_Type == Type::Storage && UIBuild::Instance()->CountStored(_ConstData.Pkey) <= 0) return;
    // The red point goes with this tap even if the card lies on its back and nothing is begun.
    CardRedPoint->SetActive(false);
    RedPointBuildUnit::SetStatusForCall(_ConstData.Pkey, false);
    if (!_playForward || _playing) return;
    if (_CombineData) {
        UIBuild::ShowBlockMaskWhileLoading();
        return UIManager::OpenUI<UIBuildCombine>(_ConstData.Pkey);
    }
    // Runs when the model is there, since LockCamera aims at the model's root. The window may have
    // closed by then, so that is asked first. It captures nothing and so doesn't depend on this
    // card.
    const auto onLoaded = +[] {
        UIBuild::UpdateButtonOK();
        if (UIBuild::IsOpen()) UIBuild::Instance()->LockCamera(true);
    };
    BuildingFocus::AddDummyBuilding(_ConstData, onLoaded);
    // The second argument is false for a new building; the touch area passes true when it takes up
    // one that already stands.
    UIBuild::SetBuildMode(true, false, UIBuild::MayTurn(_ConstData.BuildingConnectType));
    UIBuild::UpdateButtonOK();
}

/// Asked at the tap, since more may have come while the card was shown. Of several things the last one is
/// told.
std::optional<ItemCount> UIBuildingCard::WhatIsMissing() const {
    std::optional<ItemCount> missing;
    // Stored and combined buildings cost no resources here, so nothing can be missing.
    if (_Type == Type::Storage || _CombineData) return missing;
    for (const ItemCount& cost : CostsOf(_ConstData)) {
        // Having exactly the cost is enough: 50 of 50 passes, 30 of 50 is missing. The whole cost
        // is kept, not the difference.
        if (std::int64_t{Reward::GetPlayerHaveNum(cost.pkey)} < cost.count) missing = cost;
    }
    return missing;
}

void UIBuildingCard::TellMissing(const ItemCount& cost) const {
    using ConfirmBoxUI::IconItemData;
    // Notes on the window that the player was sent to the money message, whichever button ends it.
    const auto remember = +[](PlayerCtrlResult) { UIBuild::_BuyingCoinCash = true; };
    // The message shows the full price: with 30 of 50 it says 50, not 20.
    const auto count = static_cast<std::uint32_t>(cost.count);
    if (cost.pkey == Reward::DIAMOND_ITEM_PKEY)
        BuyItemUtility::CurrencyNotEnoughShowMsg({IconItemData::Create_CostDiamond(count)},
                                                 ResType_ShopCurrency::Cash, {}, remember);
    else if (cost.pkey == Reward::COIN_ITEM_PKEY)
        BuyItemUtility::CurrencyNotEnoughShowMsg({IconItemData::Create_CostCoin(count)},
                                                 ResType_ShopCurrency::Coin, {}, remember);
    else {
        // Other things have no store to offer, so a short message and a tip at the resources take
        // its place.
        UIPromptMessage::CenterMsg(1620005);
        UITips::ShowTip(TipType::Text_ItemPKey, _gridResource, cost.pkey);  // where it comes from
        UITipsBackGround::UpdateTipMaskObj(true, nullptr);
    }
}
