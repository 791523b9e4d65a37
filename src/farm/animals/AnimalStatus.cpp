/*
 * Shows one slot of an animal house as empty, for sale, locked, waiting or producing, and takes
 * the taps on it. SetAnimalProduce stores the animal and its row and turns updating on, SetNowType
 * chooses the visible parts, and UpdateAnimalProduce then moves the countdown on. Updating stops
 * once the finish has been shown, until new data arrives. Gathering, speeding up and buying only
 * send or open something here; the answer to gathering ends its lock elsewhere.
 */
#include "farm/animals/AnimalStatus.h"

#include "buying/BuyItemUtility.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/motion/Animator.h"
#include "engine/ui/graphics/Text.h"
#include "farm/animals/UIAnimalHouse.h"
#include "farm/production/ProductIcons.h"
#include "farm/production/UIAccelerate.h"
#include "session/TimeComponent.h"
#include "ui/dialog/ScreenLock.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/AutoRawImage.h"
#include "world/World.h"
#include "world/domain/Building.h"
#include "world/domain/Domain.h"

COMPONENT(AnimalStatus);

void AnimalStatus::Bind(Binder& bind) {
    BIND_FIELDS(bind, type1, type2, type3, type4, type5, ProduceInfo, oneClickBtn, FinishObj, FinishFx,
                gridPrice, needTimeText, animalcon, RewardIcon, FinishAni, Variation);
    BIND_HANDLERS(bind, onBuyClick, onSpeedUpClick, onRewardClick, TapLocked);
}

void AnimalStatus::Start() {
    FinishFx->SetActive(false);
    if (FinishAni->object->IsShown()) FinishAni->Play("Normal");
}

void AnimalStatus::SetNowType(int kind) {
    _nowType = kind;
    type1->SetActive(kind == Empty);
    type2->SetActive(kind == ForSale);
    // Waiting shares the animal's picture with Producing and adds type5 on top, while only
    // Producing has the countdown.
    type3->SetActive(kind == Producing || kind == Waiting);
    type4->SetActive(kind == Locked);
    type5->SetActive(kind == Waiting);
    ProduceInfo->SetActive(kind == Producing);
    // While producing, UpdateAnimalProduce decides about the finish marks, so they aren't touched
    // here.
    if (kind == Producing) return;
    FinishObj->SetActive(false);  // of the animal that lived here
    FinishFx->SetActive(false);
}

void AnimalStatus::SetAnimalProduce(const std::optional<AnimalData>& data) {
    if (!data || data->AnimalId == 0) return;
    _showData = data;
    _tableData = GameDataManager::GetData<AnimalList>(data->PkeyAnimal, Key::Full);
    if (!_tableData) return;
    animalcon->Reload(_tableData->Animalicon._String());
    RewardIcon->Reload(ProductIcons::AddressOfItem(_tableData->RewardId));
    // Only now are both the data and the row there, and UpdateAnimalProduce reads the data without
    // a test.
    isUpdate = true;
}

void AnimalStatus::UpdateGridPrice() {
    gridPrice->SetText(std::to_string(buyCost));
}

void AnimalStatus::PlayVariation() {
    Variation->Play("UIANI_Variation_PutIn");
}

WaitTime AnimalStatus::Time() const {
    // What has been sped up is taken off the end: begun at 1000 and ending at 61000 with 20000
    // sped up, it is over at 41000. _showData must be set.
    return {_showData->ProduceBeginTime, _showData->ProduceEndTime - _showData->ProduceSpeedUpDuration};
}

void AnimalStatus::UpdateAnimalProduce() {
    if (!isUpdate) return;
    const std::uint64_t now = TimeComponent::GetServerTime();
    if (_nowType == Producing) {
        const std::uint64_t left = Time().Left(now);
        needTimeText->SetText(StringReader::GetCountDownTimeMilliseconds(left));
        oneClickBtn->SetActive(left > 0);
        ShowFinished(left == 0);
    } else if (_nowType == Waiting) {
        oneClickBtn->SetActive(false);
        ShowFinished(false);
        // The slot changes over by itself when its turn comes, and the countdown appears with the
        // next update.
        if (now >= _showData->ProduceBeginTime) SetNowType(Producing);
    }
}

void AnimalStatus::ShowFinished(bool isFinished) {
    FinishObj->SetActive(isFinished);
    FinishFx->SetActive(isFinished);
    if (!FinishAni->object->IsShown()) return;
    // Placed after the test above on purpose: while the animation is hidden updating goes on, so
    // the finish still gets played once it can be seen.
    if (isFinished) isUpdate = false;
    const char* state = isFinished ? "UIANI_ItemFinish" : "Normal";
    // Started only on a change, since this runs with every update and would otherwise begin the
    // animation again each time.
    if (FinishAni->Now().name != state) FinishAni->Play(state);
}

void AnimalStatus::onRewardClick() {
    // A row is only ever looked up after _showData is stored, so testing the row covers both. A
    // tap before the time is over does nothing.
    if (!_tableData || !Time().IsOver(TimeComponent::GetServerTime())) return;
    const Building* house = Building::GetBuildingByID(_showData->LiveHouseId);
    if (!house || !house->Parent()) return;
    World::Q_GatherProduct::Do(World::Instance(), house->Parent()->_DomainID, _showData->LiveHouseId);
    // Ended by the answer Pass_A_GatherProductCS, whether it brings success or a refusal.
    AnswerLock<World::Q_GatherProduct>::Begin();
}

void AnimalStatus::onSpeedUpClick() {
    if (_showData) UIAccelerate::OpenAnimalProduct(_showData->LiveHouseId, _showData->AnimalId);
}

void AnimalStatus::TapLocked() {
    constexpr std::int32_t firstTheOther = 1749009;
    UIPromptMessage::StackMsg(firstTheOther);
}

void AnimalStatus::onBuyClick() {
    constexpr std::int32_t title = 1810042, question = 1810043, diamonds = 37;
    // For the house that the player saw, whatever the window shows by then
    const auto buy = [house = UIAnimalHouse::HouseId()] { UIAnimalHouse::BuySlot(house); };
    // The price in the question and the price that is checked both come from buyCost at the moment
    // of the tap, so they agree.
    BuyItemUtility::CheckCostDiamond(title, {question, buyCost},
                                     {ConfirmBoxUI::IconItemData::Create_Addressable(diamonds)},
                                     static_cast<std::uint32_t>(buyCost), {this, buy});
}
