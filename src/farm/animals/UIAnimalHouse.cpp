/*
 * Shows one animal house: its slots, and the contracts that can be dragged onto a free one.
 * Opening the window, switching houses and storage changes only raise isUpdateUI, and the next
 * Update while shown redraws it all; level and buff changes redraw at once. A redraw gives each
 * slot its kind, and the drag code later reads those kinds to find a free place. A drop ends in a
 * request to the world, directly if the player owns the contract, otherwise after a successful
 * purchase.
 */
#include "farm/animals/UIAnimalHouse.h"

#include <algorithm>
#include <set>

#include "buying/BuyItemUtility.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/ProductionRows.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Text.h"
#include "events/PlayerEvents.h"
#include "events/RegEvent.h"
#include "farm/ProduceTip.h"
#include "farm/animals/AnimalContracts.h"
#include "farm/animals/AnimalStatus.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/items/PlayerStorage.h"
#include "player/progress/PlayerBuffs.h"
#include "session/TimeComponent.h"
#include "ui/dialog/ScreenLock.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/touch/UIDragManager.h"
#include "world/World.h"
#include "world/domain/Building.h"
#include "world/domain/Domain.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(UIAnimalHouse);

void UIAnimalHouse::Bind(Binder& bind) {
    UIDragCheck::Bind(bind);
    BIND_FIELDS(bind, DragManager, Tip, uiTitle, LockTipText, LockTipTitleText, noContractText, LockTip,
                DragGuide, LeftAnimalHouseBtnObj, RightAnimalHouseBtnObj, leftBtn, rightBtn,
                AnimalContractList, AnimalStatusList);
    BIND_HANDLERS(bind, getNextAnimalHouse, onContractUp, onContractDown);
}

void UIAnimalHouse::Init() {
    _instance = this;
    DragManager->Init({this, [this](int) { BeginDragContractItem(); }}, {},
                      {this,
                       [this](int idx, PointerEvent* event, Object* target) {
                           // Hidden before the early return below, so the guide also goes away
                           // when a drag is broken off.
                           DragGuide->SetActive(false);
                           if (!event && !target) return;  // the window has closed over it
                           // Either test is enough: the object under the finger is a drop zone, or
                           // the finger is over an empty slot. The event can be null while a
                           // target is given, hence the check before its position is read.
                           EndDragContractItem(idx,
                                               isDropZone(target) || (event && IsFreePlace(event->position)));
                       }},
                      {this, [this](int idx) { ClickContractItem(idx); }});
    Tip->CloseTip();
    CloseLockTip();
    DragGuide->SetActive(false);
}

void UIAnimalHouse::Open(std::uint64_t animalHouseID) {
    _AnimalHouseId = animalHouseID;
    isUpdateUI = true;
    if (PlayerEntity* player = PlayerEntity::mainPlayer()) player->StopMove(true);
    _camera.LockCamera(_AnimalHouseId);
}

void UIAnimalHouse::RegisterEvent() {
    // Level decides which contracts are listed, and a buff decides whether the two switch buttons
    // appear, so both lead to a full redraw.
    Listen<OnLevelChanged, OnBuffsChanged>(&UIAnimalHouse::UpdateUI);
    ZOREvent::Register<OnStorageItemModified>(WhileShown(), [] { refreshMainUI(); });  // other contracts
}

void UIAnimalHouse::UnregisterEvent() {
    ClickContractItem(0);  // the finger may still rest on an animal whose tip is open
    _AnimalHouseId = 0;
    _camera.LockCamera(0);
}

void UIAnimalHouse::refreshMainUI() {
    // Only a flag is set, so several changes within one frame cost a single redraw.
    if (_instance) _instance->isUpdateUI = true;
}

// Kept in statics, so it can be called before the window is loaded. refreahAnimal uses the pair up
// once it meets the animal in that house.
void UIAnimalHouse::SetVariative(std::uint64_t animalHouseID, std::int32_t AnimalID) {
    VanimalHouseID = animalHouseID;
    VanimalID = AnimalID;
}

void UIAnimalHouse::Update() {
    // isShow comes first so that a request made while hidden stays pending. The flag is cleared
    // before UpdateUI runs, so a request raised during the redraw is kept for the next frame.
    if (isShow() && std::exchange(isUpdateUI, false)) UpdateUI();
}

void UIAnimalHouse::UpdateUI() {
    constexpr std::int32_t title = 1810155;
    uiTitle->SetText(StringReader::GetString(title));
    SortOutContract();
    refreshContract();
    refreahAnimal();
    const bool canSwitch =
        PlayerData::Of<PlayerBuffs>().CheckHaveBuffByServer(eBuffType::Buff_AnimalHouseQuickSwitch);
    LeftAnimalHouseBtnObj->SetActive(canSwitch);
    RightAnimalHouseBtnObj->SetActive(canSwitch);
}

// Contracts

void UIAnimalHouse::SortOutContract() {
    const std::int32_t level = OwnLevel();
    std::vector<std::int32_t> animals;
    GameDataManager::LoopTable<AnimalList>([&](const AnimalList& animal) {
        enum { WithContract, FromLevel };
        // Animals of the first product type are offered while their contract is in the player's
        // items, those of the second by level; other types are not offered. The lower of the two
        // levels counts: with LevelLimit 12 and ShowLevel 10 the animal is listed from level 10,
        // though ClickContractItem still calls it closed until 12.
        const bool isOffered =
            animal.ProductType == WithContract
                ? PlayerData::Of<PlayerItems>().HasItem(animal.Animalcontract)
                : animal.ProductType == FromLevel && level >= std::min(animal.LevelLimit, animal.ShowLevel);
        if (animal.VariationFlag == 0 && isOffered) animals.push_back(animal.Pkey);
    });
    _contracts.Fill(std::move(animals));
    noContractText->SetActive(_contracts.IsEmpty());
}

void UIAnimalHouse::refreshContract() {
    for (std::size_t place = 0; place < AnimalContractList.size(); ++place) {
        // Key 0 marks a place without a contract, and its grid is then given no row.
        const std::int32_t key = _contracts.At(place);
        AnimalContractList[place]->Show(key != 0 ? GameDataManager::GetData<AnimalList>(key, Key::Full)
                                                 : std::nullopt);
    }
    leftBtn->SetActive(_contracts.HasLeft());
    rightBtn->SetActive(_contracts.HasRight());
}

void UIAnimalHouse::TurnPage(int by) {
    // The list is rebuilt before turning, so the page is counted on what the player has now and
    // not on what was there at the last redraw.
    SortOutContract();
    _contracts.Turn(by);
    refreshContract();
}

void UIAnimalHouse::ShowLockTip(std::int32_t itemPkey, std::int32_t lockLv, Vector3 place) {
    LockTip->SetActive(true);
    LockTip->transform.SetPosition(place);
    LockTipText->SetText(StringReader::GetOpensAtLevel(lockLv));
    if (const auto item = GameDataManager::GetData<Itemlist>(itemPkey, Key::Full))
        LockTipTitleText->SetText(StringReader::GetString(item->ItemName));
}

void UIAnimalHouse::ClickContractItem(std::int32_t animal) {
    constexpr std::int32_t pullItUp = 1749008;
    // Both tips close before the row is looked up. Callers pass 0, which is no animal's key, when
    // they want just that and no message.
    Tip->CloseTip();
    CloseLockTip();
    const auto row = GameDataManager::GetData<AnimalList>(animal, Key::Full, false);
    if (!row) return;
    const bool isOpen = OwnLevel() >= row->LevelLimit;
    UIPromptMessage::StackMsg(isOpen ? StringReader::GetString(pullItUp)
                                     : StringReader::GetOpensAtLevel(row->LevelLimit));
}

// Who lives there

void UIAnimalHouse::refreahAnimal() {
    Building* building = Building::GetBuildingByID(_AnimalHouseId);
    if (!building) return;
    const AnimalHouseData house = building->GetAnimalHouse();
    // Data that belongs to another house is not drawn; the slots then keep what they showed
    // before.
    if (house.AnimalHouseId != _AnimalHouseId) return;
    constexpr std::int32_t slotPrices = 2;
    const auto prices =
        GameDataManager::GetVariableIntegerArray(slotPrices).value_or(std::vector<std::int32_t>());
    // A negative SlotCount becomes 0, and a count beyond the list is cut to its size, so
    // house.AnimalList[i] below stays in range.
    const std::size_t open =
        std::clamp<std::size_t>(std::max<int>(house.SlotCount, 0), 0, house.AnimalList.size());
    const std::uint64_t now = TimeComponent::GetServerTime();
    for (std::size_t i = 0; i < AnimalStatusList.size(); ++i) {
        AnimalStatus& slot = *AnimalStatusList[i];
        // Prices are indexed by slot, not by purchase. With 3 open slots, 5 prices and 8 places,
        // places 0 to 2 show their content, 3 is for sale at prices[3], 4 is locked and 5 to 7 are
        // None.
        const bool isForSale = i == open && i < prices.size();
        if (i >= open) {
            slot.SetNowType(isForSale           ? AnimalStatus::ForSale
                            : i < prices.size() ? AnimalStatus::Locked
                                                : AnimalStatus::None);
            if (isForSale) slot.SetBuyCost(prices[i]);
            continue;
        }
        const AnimalData animal = building->GetAnimal(house.AnimalList[i]);
        if (animal.AnimalId == 0) {
            slot.SetNowType(AnimalStatus::Empty);
            continue;
        }
        slot.SetNowType(now < animal.ProduceBeginTime ? AnimalStatus::Waiting : AnimalStatus::Producing);
        slot.SetAnimalProduce(animal);
        // The welcome needs both house and animal to match. It is reset right after playing, so a
        // second animal of the same kind or a later redraw does not repeat it.
        if (_AnimalHouseId != VanimalHouseID || animal.AnimalId != VanimalID) continue;
        slot.PlayVariation();
        ResetVariative();
    }
}

void UIAnimalHouse::BuySlot(std::uint64_t animalHouseID) {
    if (!Building::GetBuildingByID(animalHouseID)) return;
    World::Q_AddAnimalSlotToHouse::Do(World::Instance(), animalHouseID);
    AnswerLock<World::Q_AddAnimalSlotToHouse>::Begin();
}

void UIAnimalHouse::getNextAnimalHouse(int way) {
    Building* building = Building::GetBuildingByID(_AnimalHouseId);
    if (!building) return;
    // Insertion fails on an id already seen, which ends the search on a full circle, on 0 or on a
    // repeated id. From house 7, with 8 not made by the client and 9 made, the loop passes over 8
    // and stops at 9.
    std::set<std::uint64_t> seen{_AnimalHouseId, 0};  // 0: there is no other one
    std::uint64_t next = building->GetNextAnimalHouse(way, _AnimalHouseId);
    while (seen.insert(next).second && !Building::GetBuildingByID(next))
        next = building->GetNextAnimalHouse(way, next);
    // The loop can also end on the starting house or on an id without a building; the view then
    // stays where it is.
    if (next == _AnimalHouseId || !Building::GetBuildingByID(next)) return;
    _AnimalHouseId = next;
    isUpdateUI = true;
    _camera.LockCamera(next);
}

// A contract is pulled in

void UIAnimalHouse::BeginDragContractItem() {
    ClickContractItem(0);
    DragGuide->SetActive(true);
}

bool UIAnimalHouse::HasEmptySlot() const {
    // Relies on the kinds set by the last refreahAnimal, so a house that has not been drawn yet
    // has no empty slot.
    return std::ranges::any_of(AnimalStatusList,
                               [](const auto& slot) { return slot->nowType() == AnimalStatus::Empty; });
}

/// On the farm of its house.
static void MoveIn(std::int32_t animal, std::uint64_t house) {
    const Building* building = Building::GetBuildingByID(house);
    // The request needs the domain the house stands in, so nothing is sent when the house or its
    // parent is gone.
    if (!building || !building->Parent()) return;
    World::Q_PutAnimalToHouse::Do(World::Instance(), building->Parent()->_DomainID, animal, house);
    AnswerLock<World::Q_PutAnimalToHouse>::Begin();
}

bool UIAnimalHouse::IsFreePlace(Vector2 point) const {
    return std::ranges::any_of(AnimalStatusList, [&](const auto& slot) {
        return slot->nowType() == AnimalStatus::Empty && slot->object->Rect()->ContainsScreenPoint(point);
    });
}

void UIAnimalHouse::EndDragContractItem(std::int32_t idx, bool isInside) {
    constexpr std::int32_t isFull = 1900020, letGoAbove = 1749007;
    // A full house is reported first, wherever the contract was let go, since a better aim would
    // not help.
    if (!HasEmptySlot()) return UIPromptMessage::CenterMsg(isFull);
    if (!isInside) return UIPromptMessage::CenterMsg(letGoAbove);
    const auto animal = GameDataManager::GetData<AnimalList>(idx, Key::Full);
    if (!animal) return;
    if (PlayerData::Of<PlayerItems>().HasItem(animal->Animalcontract)) return MoveIn(idx, _AnimalHouseId);
    // The house id is copied at the drop: if the player switches houses before the purchase is
    // answered, the animal still goes to the house it was dropped on.
    const auto moveIn = [idx, house = _AnimalHouseId](const CheckBuyResDataPack& pack) {
        if (pack.buyResult() == BuyItemsResult::Success) MoveIn(idx, house);
    };
    BuyItemUtility::CheckAndDirectBuyItem(animal->Animalcontract, 1, true, {this, moveIn});
}
