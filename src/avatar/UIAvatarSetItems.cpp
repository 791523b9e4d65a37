/*
 * Fills the rows of the window of looks and sends each choice back to it. A row copies the table
 * row it is given, shows it, and later hands that copy to the window. Toggles and sliders are set
 * quietly while filling, so that showing a state isn't taken for a choice. The row for clothes
 * also keeps the end of a rent, which its countdown and its toggle both judge by server time.
 */
#include "avatar/UIAvatarSetItems.h"

#include "avatar/PlayerClothes.h"
#include "buying/BuyItemUtility.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/ItemPrices.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Log.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/items/ItemUse.h"
#include "player/items/PlayerStorage.h"
#include "render/shape/ShapeSystem.h"
#include "session/TimeComponent.h"
#include "shop/store/DepositactiveData.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/confirm/UIConfirmBoxPage.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/AutoRawImage.h"
#include "ui/widgets/UIConsumeItem.h"

COMPONENT(UIAvatarSetItemStyle);
COMPONENT(UIAvatarSetItemCharacter);
COMPONENT(UIAvatarSetItemFace);
COMPONENT(UIAvatarSetItemPreset);
COMPONENT(UIAvatarSetItemColor);

/// Hands the player's choice to the window.
template <class Row>
static void Tell(void (UIAvatarSet::*change)(const Row&, bool), const Row& row, bool on) {
    // The window is looked up at each choice and not kept; with no such window the choice is
    // dropped.
    if (auto* window = UIManager::GetUI<UIAvatarSet>()) (window->*change)(row, on);
}

// Clothes

void UIAvatarSetItemStyle::Bind(Binder& bind) {
    BIND_FIELDS(bind, selectToggle, iconImage, limitObj, buyObj, openObj, redPointObj, nameText, limitText,
                buyItem);
    BIND_HANDLERS(bind, OnToggle, BtnClick_Buy, BtnClick_Open);
}

void UIAvatarSetItemStyle::Fill(const UIAvatarSet::Cloth& cloth, bool isWardrobe, bool isWorn) {
    avatarList = cloth.avatarList;
    timestamp = cloth.timestamp;
    // From 1 on, timestamp is the server time at which the rent ends; 0 or less marks a piece
    // without a term, and Update leaves that one alone.
    const bool isRented = timestamp >= 1;
    iconImage->Reload(avatarList.AvatarIcon._String());
    nameText->SetText(StringReader::GetString(avatarList.AvatarNameId));
    limitObj->SetActive(isRented);
    // Both buttons go off first, since ShowOffer runs only for a piece that is lacking: a row
    // filled anew with an owned one would otherwise keep the button of the last.
    buyObj->SetActive(false);
    openObj->SetActive(false);
    redPointObj->SetActive(isRented ? RedPointRentClothUnit::GetStatusForCall(avatarList.Pkey)
                                    : isWardrobe && RedPointClothUnit::GetStatusForCall(avatarList.Pkey));
    // With timestamp 0, in the wardrobe, not among the player's clothes and with BuyParam 7,
    // ShowOffer runs; with BuyParam 0 no shop is asked and no button appears.
    const bool lacks = !isRented && isWardrobe && !PlayerData::Of<PlayerClothes>().HaveCloth(avatarList.Pkey);
    if (lacks && avatarList.BuyParam != 0) ShowOffer();
    selectToggle->SetValueQuietly(isWorn);
}

namespace {

struct Offer {
    ShopList goods;
    ResData price;
};
/// None where the shops don't have it, or want money that there isn't.
std::optional<Offer> OfferOf(std::int32_t buyParam) {
    const auto goods = GameDataManager::GetData<ShopList>(buyParam, Key::Full, false);
    if (!goods) return {};
    const auto currency = static_cast<Protocol::eCurrencyType>(goods->MoneyType);
    // BtnClick_Buy later takes the shop's currency from this same table with getA, so a MoneyType
    // without an entry has to end here.
    if (!ResData::Switch_ShopCurrency_eCurrencyType.tryGetA(currency, false)) return {};
    return Offer{*goods,
                 ResData::NewCurrency(currency, BuyItemUtility::GetItemBuyPrice(goods->ItemId, currency))};
}

}  // namespace

void UIAvatarSetItemStyle::ShowOffer() {
    // IngameshopList is asked first, so a BuyParam found in both tables gets the open button. One
    // found only in ShopList gets the buy button if OfferOf can price it. Without a usable
    // currency neither shows, and the error is logged only when neither table has the row.
    if (TableTool<IngameshopList>::CheckTableID(avatarList.BuyParam) &&
        GameDataManager::GetData<IngameshopList>(avatarList.BuyParam, Key::Full, false)) {
        openObj->SetActive(true);
    } else if (GameDataManager::GetData<ShopList>(avatarList.BuyParam, Key::Full, false)) {
        const auto offer = OfferOf(avatarList.BuyParam);
        buyObj->SetActive(offer.has_value());
        if (offer) buyItem->DisplayItem({offer->price.itemListPKey(), offer->price.count});
    } else {
        Log::Error("錯誤的BuyParam : {} , {}", avatarList.Pkey, avatarList.BuyParam);
    }
}

void UIAvatarSetItemStyle::Update() {
    if (timestamp <= 0) return;
    constexpr std::int32_t left = 1811275, over = 1811276;
    // Signed, so that a time already past comes out negative instead of wrapping round. With
    // timestamp 1000, a server time of 999 leaves 1 and still counts down; 1000 leaves 0 and shows
    // the text for over. The cast back to unsigned thus meets only values from 1 up.
    const std::int64_t remaining = timestamp - static_cast<std::int64_t>(TimeComponent::GetServerTimestamp());
    limitText->SetText(
        remaining < 1 ? StringReader::GetString(over)
                      : StringReader::GetString(
                            left, StringReader::GetCountDownTime(static_cast<std::uint64_t>(remaining))));
}

/// What is still being tried on when its time is over can only be taken off.
void UIAvatarSetItemStyle::OnToggle(bool on) {
    const auto now = static_cast<std::int64_t>(TimeComponent::GetServerTimestamp());
    // The same bound as in Update, so the toggle refuses from the moment the countdown ends.
    // Turning such a piece on reaches the window as false, after the message.
    const bool isOver = timestamp > 0 && now >= timestamp;
    if (isOver) UIPromptMessage::CenterMsg(1811277);
    Tell(&UIAvatarSet::StyleChange, avatarList, on && !isOver);
}

void UIAvatarSetItemStyle::BtnClick_Buy() {
    const auto offer = OfferOf(avatarList.BuyParam);
    if (!offer) return;
    // One that couldn't be used when it came is paid for already.
    if (PlayerData::Of<PlayerItems>().HasItem(offer->goods.ItemId))
        return ItemUse::UseStorage(offer->goods.ItemId);
    const auto currency = ResData::Switch_ShopCurrency_eCurrencyType.getA(
        static_cast<Protocol::eCurrencyType>(offer->goods.MoneyType));
    const CheckBuyResData bought(ResData::NewItem(offer->goods.ItemId, 1, false), NewShopGoods(offer->goods),
                                 currency);
    // Takes bought by value, since the box may be answered after this method has returned.
    const auto buy = [bought](UIConfirmBoxPage& page) {
        page.closePage();
        BuyItemUtility::CheckAndBuyShopItem(true, bought, true, {});
    };
    // Of diamonds the player is asked anyway.
    if (static_cast<Protocol::eCurrencyType>(offer->goods.MoneyType) != Protocol::eCurrencyType::Coin)
        return BuyItemUtility::CheckAndBuyShopItem(true, bought, true, {});
    constexpr std::int32_t forGood = 1744010;
    UIConfirmBox::Show_CheckBuyItemsByCoin({}, forGood,
                                           {ConfirmBoxUI::IconItemData::Create_Item(offer->goods.ItemId, "")},
                                           static_cast<std::uint32_t>(offer->price.count), {this, buy});
}

void UIAvatarSetItemStyle::BtnClick_Open() {
    const auto offer = GameDataManager::GetData<IngameshopList>(avatarList.BuyParam, Key::Full, false);
    if (!offer) return;
    if (offer->Release == 0) return UIHint::ShowHint(HintType::Yes, 1811356);
    DepositactiveData::GetDepositactiveDataToServer(eInGameShopType::MainGiftPack, offer->InGameShopInfopkey);
}

// Ready-made characters

void UIAvatarSetItemCharacter::Bind(Binder& bind) {
    BIND_FIELDS(bind, selectToggle, iconImage, nameText);
    BIND_HANDLERS(bind, OnToggle);
}

void UIAvatarSetItemCharacter::Fill(const AvatarPresetCharacter& character, bool isSelected) {
    avatarPresetCharacter = character;
    iconImage->Reload(character.PresetIcon._String());
    nameText->SetText(StringReader::GetString(character.PresetName));
    selectToggle->SetValueQuietly(isSelected);
}

void UIAvatarSetItemCharacter::OnToggle(bool on) {
    Tell(&UIAvatarSet::CharacterChange, avatarPresetCharacter, on);
}

// Sliders

void UIAvatarSetItemFace::Bind(Binder& bind) {
    BIND_FIELDS(bind, partNameText, valueText, slider);
    BIND_HANDLERS(bind, OnSliderValueChange, BtnClick_Step);
}

void UIAvatarSetItemFace::Fill(const AvatarFace& face, ShapeSystem* shape) {
    avatarFace = face;
    partNameText->SetText(StringReader::GetString(face.FaceNameId));
    // Index 0 never links: of five items, 1 to 4 can be moved, while 0, 5 and a missing shape are
    // passed over.
    if (shape && face.Index > 0 && face.Index < std::ssize(shape->allItems()))
        LinkShapeItem(*shape, static_cast<std::size_t>(face.Index));
}

void UIAvatarSetItemFace::LinkShapeItem(ShapeSystem& shape, std::size_t item) {
    // Shape and number are kept, not the item, which is looked up again at each move. The number
    // isn't checked here: Fill lets through only one that fits.
    _shape = &shape;
    _item = item;
    slider->SetValueQuietly(static_cast<float>(shape.allItems()[item]->Value()));
    UpdateTextValue();
}

void UIAvatarSetItemFace::UpdateTextValue() {
    // The cast drops the fraction, as the one for the shape does: 12.7 is shown, and passed to the
    // item, as 12.
    valueText->SetText(std::to_string(static_cast<int>(slider->Value())));
}

void UIAvatarSetItemFace::OnSliderValueChange(float value) {
    if (!_shape) return;
    ShapeItem& item = *_shape->allItems()[_item];
    item.SetValue(static_cast<std::int32_t>(value));
    UpdateTextValue();
    if (auto* window = UIManager::GetUI<UIAvatarSet>()) window->FaceChange(avatarFace, item.Value());
}

void UIAvatarSetItemFace::BtnClick_Step(int step) {
    // Not set quietly, unlike in LinkShapeItem: the change has to reach OnSliderValueChange, which
    // writes it to the shape. A step of -1 from 12 asks for 11.
    slider->SetValue(slider->Value() + static_cast<float>(step));
}

// Ready-made parts of the face

void UIAvatarSetItemPreset::Bind(Binder& bind) {
    BIND_FIELDS(bind, selectToggle, iconImage);
    BIND_HANDLERS(bind, OnToggle);
}

void UIAvatarSetItemPreset::Fill(const AvatarPreset& preset, bool isSelected) {
    avatarPreset = preset;
    iconImage->Reload(preset.PresetIcon._String());
    selectToggle->SetValueQuietly(isSelected);
}

void UIAvatarSetItemPreset::OnToggle(bool on) {
    Tell(&UIAvatarSet::PresetChange, avatarPreset, on);
}

// Colours

void UIAvatarSetItemColor::Bind(Binder& bind) {
    BIND_FIELDS(bind, selectToggle, imageColor);
    BIND_HANDLERS(bind, OnToggle);
}

void UIAvatarSetItemColor::Fill(const AvatarColor& color, bool isSelected) {
    avatarColor = color;
    const auto seen = ListOf<float>(color.ColorUi);
    // Needs exactly four numbers; a list of another length leaves the image with the colour it
    // had, and the indexes stay in range.
    if (seen.size() == 4) imageColor->SetColor({seen[0], seen[1], seen[2], seen[3]});
    selectToggle->SetValueQuietly(isSelected);
}

void UIAvatarSetItemColor::OnToggle(bool on) {
    Tell(&UIAvatarSet::ColorChange, avatarColor, on);
}
