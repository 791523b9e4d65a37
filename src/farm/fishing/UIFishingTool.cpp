/*
 * Shows the facts about the water in front of the player and opens the fishing panel from the tool
 * bar. Init hands CheckShow to the bar, and Open brings up UIFishing with UIFishingSet as its
 * first panel. From then on UpdateInfo redraws the texts on events and whenever ShowRoot shows the
 * tools again. The static methods work through _instance and do nothing while it is null.
 */
#include "farm/fishing/UIFishingTool.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Text.h"
#include "events/SessionEvents.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "farm/FarmInteractService.h"
#include "farm/fishing/FishingArea.h"
#include "farm/fishing/FishingManager.h"
#include "farm/fishing/FishingSpot.h"
#include "farm/fishing/UIFishing.h"
#include "farm/fishing/UIFishingSet.h"
#include "farm/tools/UIToolControl.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/partners/PlayerPartners.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "ui/confirm/IconItemData.h"
#include "ui/confirm/UIConfirmBox.h"
#include "world/domain/DomainBlock.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(UIFishingTool);

void UIFishingTool::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _root, _name, _textCount1, _textCount2, StaminaText);
    BIND_HANDLERS(bind, ShowFish, OnFishingSet);
}

void UIFishingTool::Init() {
    _instance = this;
    // The bar may not exist yet, in which case nothing is registered with it.
    if (UIToolControl* bar = UIToolControl::Instance())
        bar->_setEvent(UIToolControl::UIToolType::fish, &CheckShow, {}, {}, &CheckShow);
}

/// Not on rented land whose time is over.
bool UIFishingTool::CheckShow() {
    const FishingArea* area = FishingArea::FocusArea();
    if (!area) return false;
    const DomainBlock* block = area->DomainBlock();
    const auto& rents = PlayerData::Of<PlayerPartners>();
    return !block || !rents.IsRentOver(Protocol::eRentType::DomainBlock, block->_Pkey);
}

void UIFishingTool::Open() {
    if (!CheckShow()) return;  // the bar only loads it for now
    // The switch has to be queued before OpenUI, because it is meant to run when UIFishing gets
    // enabled.
    UIFishing::_OnEnableOnce.Add(&UIFishing::Switch<UIFishingSet>);
    UIManager::OpenUI<UIFishing>();
    UpdateInfo();
}

/// A new day brings more fish, and then more help for others.
void UIFishingTool::RegisterEvent() {
    // WhileShown() ties the registration to the time the tools are shown, so UpdateInfo isn't
    // called for hidden ones.
    ZOREvent::Register<OnNewDay, OnHelpActionNumChange>(WhileShown(), &UpdateInfo);
}

// The fishing panel is opened by these tools and closes together with them.
void UIFishingTool::UnregisterEvent() {
    UIManager::CloseUI<UIFishing>();
}

// Only _root is switched, not the whole UI, so the tools remain open while the player fishes. The
// texts are refreshed on showing, as a catch may have changed the counts.
void UIFishingTool::ShowRoot(bool show) {
    if (!_instance) return;
    _instance->_root->SetActive(show);
    if (show) UpdateInfo();
}

void UIFishingTool::UpdateInfo() {
    constexpr std::int32_t energy = 1900121;
    // Events may come when the player has already left the water, and without an area in focus
    // there is no spot to describe.
    if (!_instance || !_instance->isShow() || !FishingArea::FocusArea()) return;
    const FishingSpot spot = FishingSpot::Here();
    // Without drop data the name and the cost keep their old text, but the counts are still
    // updated.
    if (spot.drop) {
        _instance->_name->SetText(StringReader::GetString(spot.drop->FishingSpotName));
        _instance->StaminaText->SetText(StringReader::GetString(energy, spot.drop->ConsumeAp));
    }
    _instance->ShowCounts(spot.blockKey, spot.timesADay);
}

/// What is left of the day's catches, and of the help that a guest may give.
void UIFishingTool::ShowCounts(std::int32_t blockKey, std::int32_t timesADay) {
    constexpr std::int32_t help = 1810252, noHelp = 1810275;
    const bool isHome = CacheLoginData::IsSelfVillage();
    const auto visit = GameDataManager::GetData<PlayerVisit>(3, Key::Row);
    const auto [asked, point, isKnown] =
        FishingManager::GetFishingPointDataC::DoInOut(FishingManager::_instance(), blockKey, {}, 0);
    // Say timesADay is 10, OwnerCount 4 and GuestCount 2. Before NextResetTime the owner sees 4
    // and a guest 2; from that time on both see 10, as the stored counts belong to the day before.
    // A negative count is shown as 0, and so is a point about which nothing is known.
    std::int32_t left = 0;
    if (!isKnown)
        Log::Info("FishingManager.GetFishingPointDataC null");
    else if (TimeComponent::GetServerTimestamp() >= point.NextResetTime)
        left = timesADay;  // another day has begun
    else
        left = std::max(isHome ? point.OwnerCount : point.GuestCount, 0);
    // Without data for the point no help is offered either, so the text for no help appears.
    const int helpLeft = isKnown ? FarmInteractService::HelpNumber(Protocol::eHelpActionType::Fishing) : 0;

    _textCount1->SetText(StringReader::GetAmount(left, left != 0));
    _textCount2->SetText(
        StringReader::GetString(helpLeft != 0 ? help : noHelp, helpLeft, visit ? visit->Limit : 0));
    // Help is something a guest gives, so at home the whole line is hidden along with its frame.
    _textCount2->object->Parent()->SetActive(!isHome);
}

// Lists the items in the spot's default drop group.
void UIFishingTool::ShowFish() {
    constexpr std::int32_t title = 1811127;
    const auto drop = FishingSpot::Here().drop;
    if (!drop) return;
    UIConfirmBox::Icons icons;
    GameDataManager::LoopTable<DropList>([&](const DropList& one) {
        // Drops whose item isn't in the game data are left out, since there would be nothing to
        // show for them.
        if (one.DropGroupId == drop->DefaultDropId && GameDataManager::ContainData(one.DropItemId))
            icons.push_back(ConfirmBoxUI::IconItemData::Create_Item(one.DropItemId, ""));
    });
    UIConfirmBox::Show_Text_Items(title, icons);
}

void UIFishingTool::OnFishingSet() {
    // The player is halted before fishing starts, so that the character doesn't walk on.
    if (PlayerEntity* player = PlayerEntity::mainPlayer()) player->StopMove(true);
    FishingManager::StartFishing();
}
