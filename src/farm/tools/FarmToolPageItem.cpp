/*
 * Runs the items of the farm's tool bar: tools, seeds and water. PointerDown asks the virtual
 * Press whether the item can be taken, and only then makes it the bar's selected tool and starts
 * the hold time. That time drives the growing in Update and tells PointerUp and Disabled whether
 * the item is still held. The start of a drag ends the hold through LetGo but leaves the selection
 * with the bar. Seeds and water replace Press with their own tips, and seeds add the forms for
 * buying and for a level not yet reached.
 */
#include "farm/tools/FarmToolPageItem.h"

#include <algorithm>

#include "buying/BuyItemUtility.h"
#include "buying/adverts/PlayerAds.h"
#include "data/AddressReader.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/ProductionRows.h"
#include "engine/core/time/Clock.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "farm/ProduceTip.h"
#include "farm/plots/FarmAction.h"
#include "farm/plots/FarmlandData.h"
#include "farm/tools/UIFarmTool.h"
#include "farm/tools/UIToolControl.h"
#include "farm/tools/UIToolTip.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/items/PlayerStorage.h"
#include "player/progress/PlayerTools.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/IconManager.h"
#include "ui/touch/UIDragItem.h"
#include "ui/widgets/UIGray.h"
#include "world/domain/Domain.h"
#include "world/domain/DomainBlock.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(FarmToolPageItem);
COMPONENT(SeedPageItem);
COMPONENT(WateringPageItem);

void FarmToolPageItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, pKey, Icon);
}

void FarmToolPageItem::SetIcon(std::string address) {
    // An unchanged address is skipped, so redrawing a page doesn't load the same icon again.
    if (Icon->Address() != address) IconManager::GetRawImageIcon(Icon, std::move(address));
}
void FarmToolPageItem::SetGray(bool gray) {
    UIGray::SetUIGray(Icon, false, gray);
}
void FarmToolPageItem::SetDrag(std::int32_t index, bool canDrag) {
    auto* item = object->Get<UIDragItem>();
    item->IDX = index;
    item->canDrag = canDrag;
}

// In the hand

void FarmToolPageItem::PointerDown(PointerEvent& event) {
    UIFarmTool* bar = UIFarmTool::Instance();
    _isInVain = false;
    // Press comes last because the overrides use the bar without a check of their own. If it
    // refuses, the hold time stays below 0 and the bar's selection stays as it was.
    if (pKey < 1 || !bar || !Press()) return;
    bar->SelectPkey = pKey;
    bar->pressedAt = event.position;
    _lastIsPressTime = 0;
    bar->HideOthers();
}

/// Whoever only taps it hears that it is pulled.
void FarmToolPageItem::PointerUp(PointerEvent& event) {
    constexpr std::int32_t pullIt = 1748025;
    // Must be read before LetGo resets the hold time. After a drag has begun or a press was
    // refused the time is below 0, so neither counts as a tap.
    const bool isTapped = _lastIsPressTime >= 0 && !event.dragging && event.clicks;
    LetGo();
    UIFarmTool* bar = UIFarmTool::Instance();
    if (!bar) return;
    const ToolFuncType tool = bar->GetNowFunc();
    // Only removeFormated has a text of its own for a tap; other tools tell that they are pulled.
    const FarmAction* spade = tool == ToolFuncType::removeFormated ? FarmAction::Of(tool) : nullptr;
    if (isTapped && !_isInVain) UIPromptMessage::StackMsg(spade ? spade->whyNothing : pullIt);
    bar->Release();
}

/// Nobody tells a hidden item that it is let go: the plot may have become another in the player's hand.
void FarmToolPageItem::Disabled() {
    // Read before LetGo, which overwrites it. An item whose drag has begun no longer counts as
    // held, so hiding it doesn't release the bar.
    const bool isHeld = _lastIsPressTime >= 0;
    LetGo();
    if (UIFarmTool* bar = UIFarmTool::Instance(); bar && isHeld) bar->Release();
}

void FarmToolPageItem::LetGo() {
    _lastIsPressTime = -1;
    object->transform.SetLocalScale(Vector3(1));
    UIToolTip::CloseTip();
}

void FarmToolPageItem::Update() {
    if (_lastIsPressTime < 0) return;
    _lastIsPressTime += Clock::Delta();
    // Grows from 1 to 1.2 while held: at a time of 0.05 the scale is 1.1, and from 0.1 on it stays
    // at 1.2.
    object->transform.SetLocalScale(Vector3(std::clamp(2 * _lastIsPressTime + 1, 1.0f, 1.2f)));
}

namespace {

/// Why the plough is of no use on this land.
void TellOfPoorPlough(Vector3 place) {
    constexpr std::int32_t tooPoor = 1111000;
    const auto key = static_cast<std::int32_t>(ToolFuncType::format);
    // The message comes in any case; the tip with the plough's name and the land's limit needs the
    // row, the block and the plough, and is left out if one of them isn't found.
    UIPromptMessage::CenterMsg(tooPoor);
    const auto row = GameDataManager::GetData<ToolBarFunctionList>(key, Key::Full);
    const DomainBlock* land = Domain::GetDomainBlockByPos(place);
    if (!row || !land || !land->domainBlockList) return;
    const std::int32_t level = PlayerData::Of<PlayerTools>().GetToolLevel(key);
    if (const auto plough = UIToolControl::GetToolByLevel(row->ToolGroup, level))
        UIToolTip::UpdateErrorToolTip(plough->ToolNameId, land->domainBlockList->ToolLimited);
}

}  // namespace

constexpr std::int32_t FormatTipIconPkey = 89000053, HarvestTipIconPkey = 89000054;

std::string FarmToolPageItem::FormatTipIconAddress() {
    return AddressReader::GetAddress(FormatTipIconPkey);
}
std::string FarmToolPageItem::HarvestTipIconAddress() {
    return AddressReader::GetAddress(HarvestTipIconPkey);
}

// Even a tool that is of no use now returns true and is taken. _isInVain only remembers that the
// reason was told, so that PointerUp doesn't put a second message on top.
bool FarmToolPageItem::Press() {
    constexpr std::int32_t fields = 1810263, room = 1810262, noMoreFields = 1900021, noRoom = 1810053;
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    switch (static_cast<ToolFuncType>(pKey)) {
        case ToolFuncType::format: {
            if (!player) return true;
            // The plough's level is checked before the number of fields, so the player gets one
            // reason, not two.
            _isInVain = !FarmlandData::checkToolLevel(player->position());
            if (_isInVain) {
                TellOfPoorPlough(player->position());
                return true;
            }
            const auto [count, most] = UIFarmTool::CountOfFields();
            UIToolTip::UpdateFormatTip(FormatTipIconAddress(), StringReader::GetString(fields, count, most));
            // Reaching the limit is enough: with 12 of 12 fields the next one is already in vain.
            _isInVain = count >= most;
            if (_isInVain) UIPromptMessage::CenterMsg(noMoreFields);
            return true;
        }
        case ToolFuncType::harvest:
        case ToolFuncType::guestHarvest: {
            const auto& store = PlayerData::Of<PlayerItems>().Of(Protocol::eItemType{});
            UIToolTip::UpdateHarvestTip(
                HarvestTipIconAddress(),
                StringReader::GetString(room, store.GetUseCount(), store.GetStorageSize()));
            _isInVain = store.GetUseCount() >= store.GetStorageSize();
            if (_isInVain) UIPromptMessage::CenterMsg(noRoom);
            return true;
        }
        default:
            return true;
    }
}

// Seeds

void SeedPageItem::Bind(Binder& bind) {
    FarmToolPageItem::Bind(bind);
    BIND_FIELDS(bind, PayObj, UnlockObj, UnlockText);
    BIND_HANDLERS(bind, clickPay);
}

// A key without a crop hides the item and leaves its old pKey and form in place.
void SeedPageItem::SetCrop(std::int32_t key) {
    const auto crop = GameDataManager::GetData<FarmProductList>(key, Key::Full);
    object->SetActive(crop.has_value());
    if (!crop) return;
    pKey = key;
    const std::int32_t level = OwnLevel();
    SetIcon(crop->CropIcon._String());
    UnlockText->SetText(StringReader::GetOpensAtLevel(crop->LevelLimit));
    // The level goes before ownership: with a LevelLimit of 8, a player of level 7 sees the locked
    // form even with seeds in store. At level 8 the store decides between normal and pay.
    if (level < crop->LevelLimit) return UnlockForm();
    PlayerData::Of<PlayerItems>().HasItem(crop->GrowItem) ? NormalForm() : PayForm();
}

// The forms exclude one another, so grey, drag and both overlays are set together from the one
// state. Only the normal form can be dragged.
void SeedPageItem::SetForm(State state) {
    _state = state;
    SetGray(state == State::unlock);
    SetDrag(pKey, state == State::normal);
    PayObj->SetActive(state == State::pay);
    UnlockObj->SetActive(state == State::unlock);
}

bool SeedPageItem::Press() {
    const auto crop = GameDataManager::GetData<FarmProductList>(pKey, Key::Full);
    UIFarmTool& bar = *UIFarmTool::Instance();
    // Seeds still to be bought are refused without a tip; clickPay deals with them.
    if (!crop || _state == State::pay) return false;
    if (_state == State::unlock) {
        bar.ShowLockTip(StringReader::GetString(crop->CropName),
                        StringReader::GetOpensAtLevel(crop->LevelLimit));
        UIFarmTool::PutTipOver(*bar.LockTip, *object);
        // Refusing keeps a locked crop from becoming the bar's selection, though its lock tip is
        // shown.
        return false;
    }
    bar.SeedTip->ShowPlanteTip(crop->CropName, crop->HarvestItem, crop->GrowItem, crop->RipeTime);
    UIFarmTool::PutTipOver(*bar.SeedTip->object, *object);
    return true;
}

/// It goes with the pointer, and so with a lifted finger: the card itself tells the level, too.
void SeedPageItem::HideLockTip() {
    if (UIFarmTool* bar = UIFarmTool::Instance(); bar && bar->LockTip) bar->LockTip->SetActive(false);
}

/// The pointer can't leave what is hidden.
void SeedPageItem::Disabled() {
    // The base must run too, or a hidden seed would stay held and the bar would not be released.
    FarmToolPageItem::Disabled();
    HideLockTip();
}

void SeedPageItem::clickPay() {
    const auto crop = GameDataManager::GetData<FarmProductList>(pKey, Key::Full);
    // The click handler stays bound in each form, so the state is checked here again.
    if (!crop || _state != State::pay) return;
    // An advert is offered only when its conditions are met; otherwise a single seed item is
    // bought directly.
    if (PlayerData::Of<PlayerAds>().CheckAdMobAllCondition(eAdType::SeedSupply)) return OfferAdvert(*crop);
    BuyItemUtility::CheckAndDirectBuyItem(crop->GrowItem, 1, true, {this, &SeedPageItem::HandleBought});
}

void SeedPageItem::HandleBought(const CheckBuyResDataPack& pack) {
    UIFarmTool* bar = UIFarmTool::Instance();
    // The bar may be gone by the time the answer comes. Only a success changes what the pages
    // should show.
    if (bar && pack.buyResult() == BuyItemsResult::Success) bar->UpdateAllPage();
}

// Water

void WateringPageItem::SetWatering(std::int32_t key) {
    const auto row = GameDataManager::GetData<FarmProductWatering>(key, Key::Full);
    // The watering has no picture of its own here: its Cost leads to the item whose icon is shown.
    // If that item isn't found, the whole entry is hidden.
    const auto item = GameDataManager::GetLinked<Itemlist>(row, &FarmProductWatering::Cost, Key::Any);
    object->SetActive(item.has_value());
    if (!item) return;
    pKey = key;
    SetIcon(item->ItemIcon._String());
    SetDrag(key, true);
}

bool WateringPageItem::Press() {
    const auto row = GameDataManager::GetData<FarmProductWatering>(pKey, Key::Full);
    if (!row) return true;
    // Water shares the tip object of the seeds; PointerDown has already made sure that the bar
    // exists.
    ProduceTip& tip = *UIFarmTool::Instance()->SeedTip;
    tip.ShowWateringTip(row->Watername, row->Cost, row->Drduce);
    UIFarmTool::PutTipOver(*tip.object, *object);
    return true;
}
