/*
 * Finds the plot in the player's cell, turns its crop into a name, a countdown and a diamond
 * price, and picks the tool bar's set from the same facts. UIToolControl drives it through the two
 * callbacks that Init hands over, one to refresh and one to hide. ShowCrop has to run before a
 * growing crop's bar is chosen: it stores the time left, the price and the plot's id, which the
 * later choices and the speed-up button read.
 */
#include "farm/tools/UIFarmInfo.h"

#include <string>

#include "buying/BuyItemUtility.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/ProductionRows.h"
#include "engine/ui/graphics/Text.h"
#include "farm/FarmInteractService.h"
#include "farm/ProduceManager.h"
#include "farm/plots/FarmlandData.h"
#include "farm/tools/UIFarmTool.h"
#include "farm/tools/UIToolControl.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/progress/ActionPoints.h"
#include "player/progress/PlayerQuests.h"
#include "session/TimeComponent.h"
#include "ui/TutorialManager2.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/World.h"
#include "world/domain/Domain.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(UIFarmInfo);

void UIFarmInfo::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, ShowInfo, oneClickBtn, GownTimeLabel, CropName, oneClickCost);
    BIND_HANDLERS(bind, OnOneClickFinish);
}

void UIFarmInfo::Init() {
    _instance = this;
    // UIToolControl sets its instance before it opens this panel, so it is found here. Without it
    // no callback would be registered and the panel would stay closed.
    if (UIToolControl* control = UIToolControl::Instance()) {
        using enum UIToolControl::UIToolType;
        control->_setUpdateEvent(farm, {this, &UIFarmInfo::_showCheck});
        control->_setPauseEvent(farm, {this, &UIFarmInfo::_closeShow});
    }
    _closeShow();
}

void UIFarmInfo::_closeShow() {
    ShowInfo->SetActive(false);
}

void UIFarmInfo::_showCheck() {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    UIFarmTool* bar = UIFarmTool::Instance();
    // With no player or no bar nothing is touched, so the panel keeps what it showed last.
    if (!player || !bar) return;
    Domain* domain = player->NowDomain();
    if (!domain) {
        _closeShow();
        return bar->ChangeToolSet(UIFarmTool::Nothing);
    }
    const bool isOwn = FarmlandData::CanFarm(domain->_DomainID);
    const GridPosition cell = domain->PosToGrid(player->position());
    const auto plot = PlayerData::Of<FarmlandData>().GetTargetFarmData(domain->_DomainID, cell.x, cell.y);
    const auto crop =
        plot ? GameDataManager::GetData<FarmProductList>(plot->PKeyPlant, Key::Full) : std::nullopt;
    // A crop without a table row counts as no crop. Ripe crops pass this test too: ripeness is
    // told by remaining being 0 further down, not by the status.
    if (!plot || !crop || plot->status != ePlantState::Grow) {
        _closeShow();
        if (!isOwn) return bar->ChangeToolSet(UIFarmTool::Nothing);
        // Ground without a plot gets the plough. A plot where nothing grows gets seeds, unless a
        // quest still waits for ploughing.
        const bool isForSeeds =
            plot && !PlayerData::Of<PlayerQuests>().IsStoryWaitingFor(Protocol::eQuestCondition::Format);
        return bar->ChangeToolSet(isForSeeds ? UIFarmTool::Seeds : UIFarmTool::Plough);
    }
    ShowCrop(*plot, *crop);
    oneClickBtn->SetActive(isOwn && remaining > 0);
    if (!isOwn) return bar->ChangeToolSet(GuestBar(*plot, *crop));
    // Ripeness is tested first, so a crop that was watered and has 0 left gets Harvest, not
    // IsWatered.
    bar->ChangeToolSet(remaining == 0            ? UIFarmTool::Harvest
                       : plot->PkeyWatering != 0 ? UIFarmTool::IsWatered
                                                 : UIFarmTool::Water);
}

void UIFarmInfo::ShowCrop(const UpdatePlant& plot, const FarmProductList& crop) {
    const std::uint64_t now = TimeComponent::GetServerTime();
    // The times are unsigned, so a plain subtraction would wrap to a huge number once the crop is
    // ripe. With FinishTime 10000 and now 4000, 6000 remain and the label counts 6 seconds.
    remaining = plot.FinishTime > now ? plot.FinishTime - now : 0;
    CropName->SetText(StringReader::GetString(crop.CropName));
    GownTimeLabel->SetText(StringReader::GetCountDownTime(remaining / 1000));
    needCost =
        remaining > 0 ? ProduceManager::GetSpeedUpCost(ProduceManager::eSpeedUpType::Plant, remaining) : 0;
    // Goes to 0 together with the price when the crop is ripe, which makes OnOneClickFinish return
    // at once.
    speedUpObjID = remaining > 0 ? plot.DomainObjId : 0;
    oneClickCost->SetText(std::to_string(needCost));
    ShowInfo->SetActive(true);
}

// The first reason that applies wins: already done by a guest, not offered at all, too few points,
// no help left. Relies on ShowCrop for remaining and on _showCheck for a bar that exists.
int UIFarmInfo::GuestBar(const UpdatePlant& plot, const FarmProductList& crop) const {
    using Protocol::eHelpActionType;
    constexpr std::int32_t energy = 1900121;
    const auto mayHelp = [](eHelpActionType kind) {
        return GameDataManager::GetData<PlayerVisit>(static_cast<std::int32_t>(kind), Key::Row).has_value();
    };
    const auto points = PlayerData::Of<ActionPoints>().ActionPt();
    if (remaining > 0) {
        if (plot.WateringGuestId != 0) return UIFarmTool::GuestWaterDone;
        if (!mayHelp(eHelpActionType::Watering)) return UIFarmTool::Nothing;
        if (points < 0) return UIFarmTool::GuestWaterNoStrength;
        return FarmInteractService::HelpNumber(eHelpActionType::Watering) > 0 ? UIFarmTool::GuestWater
                                                                              : UIFarmTool::GuestWaterNoHelp;
    }
    // Filled in before the choice, because the stamina display is visible on the reaping bars,
    // also on those that only give a reason.
    UIFarmTool::Instance()->StaminaText->SetText(StringReader::GetString(energy, crop.ConsumeAp));
    if (plot.HarvestGuestId != 0) return UIFarmTool::GuestReapDone;
    if (!mayHelp(eHelpActionType::Harvest)) return UIFarmTool::Nothing;
    // With ConsumeAp 5, 4 points end here and 5 go on to the help count.
    if (points < crop.ConsumeAp) return UIFarmTool::GuestReapNoStrength;
    return FarmInteractService::HelpNumber(eHelpActionType::Harvest) > 0 ? UIFarmTool::GuestReap
                                                                         : UIFarmTool::GuestReapNoHelp;
}

void UIFarmInfo::OnOneClickFinish() {
    constexpr std::int32_t notOpen = 1900108, title = 1880034, question = 1811131, diamonds = 38;
    // A plot whose request is still waiting opens no second prompt.
    if (needCost == 0 || speedUpObjID == 0 || _paid.IsWaiting(speedUpObjID)) return;
    if (!TutorialManager2::checkSystemPassTeachLock(TutorialSystemLockType::Harvest)) {
        const std::int32_t text = TutorialManager2::lockLanguagePkey();
        return UIPromptMessage::StackMsg(text != 0 ? text : notOpen);
    }
    // The plot that the player sees now, whatever lies before them by then.
    BuyItemUtility::CheckCostDiamond(title, question,
                                     {ConfirmBoxUI::IconItemData::Create_Addressable(diamonds)}, needCost,
                                     {this, [this, plot = speedUpObjID] {
                                          // Begin is called here and not before the prompt, so a
                                          // prompt that is given up marks no plot as waiting. Its
                                          // result also keeps the request from being sent twice.
                                          if (_paid.Begin(plot))
                                              World::Q_SpeedUp_Farm::Do(World::Instance(), plot);
                                      }});
}
