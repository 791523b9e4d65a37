/*
 * Shows one bar with its matching content, fills the seed and water pages from the tables and the
 * player's items, and turns a drag over the ground into moves for FarmDrag. Callers choose the bar
 * with ChangeToolSet, which goes back to the first pages; UpdateAllPage redraws the current bar
 * after something has changed. A drag fixes its tool at the start, joins each frame's ground point
 * to the last one, and hands over to FarmWork at the end. Events from that work set _isActing,
 * which together with SelectPkey tells UIToolControl whether the farm is busy.
 */
#include "farm/tools/UIFarmTool.h"

#include <algorithm>

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/ProductionRows.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Text.h"
#include "events/FarmEvents.h"
#include "events/PlayerEvents.h"
#include "events/SessionEvents.h"
#include "events/SocialEvents.h"
#include "farm/ProduceTip.h"
#include "farm/plots/FarmDrag.h"
#include "farm/plots/FarmWork.h"
#include "farm/plots/FarmlandData.h"
#include "farm/tools/FarmToolPageItem.h"
#include "farm/tools/UIToolControl.h"
#include "farm/tools/UIToolTip.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/items/PlayerStorage.h"
#include "player/progress/PlayerBuffs.h"
#include "player/progress/PlayerTools.h"
#include "social/friends/GuestCounts.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/touch/UIDragManager.h"
#include "ui/touch/UIDropZone.h"
#include "world/control/ControlByRaycastV3.h"
#include "world/control/taps/IObjectPointCLick.h"
#include "world/domain/Domain.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(UIFarmTool);

void UIFarmTool::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, CustomDGManager, framBar, farmInterruptBtn, Stamina, StaminaText, SeedTip, LockTip,
                LockTipText, LockTipTitleText, GuestHarvestTimesText);
    BIND_FIELDS(bind, formatBar, sowSeedBar, reapBar, wateringBar, GuestHarvestBar, GuestWateringBar,
                waterList, noWater, Watered, GuestWaterList, GuestNoWater, GuestWatered, GuestWateringNoAP,
                GuestWateringNoHelpCount, GuestHarvest, GuestHarvested, GuestHarvestNoAP,
                GuestHarvestNoHelpCount);
    BIND_FIELDS(bind, formatTool, removeFarm, reapTool, GuestHarvestpTool, sowSeedTool, wateringTool,
                GuestWateringTool, seedLeftBtn, seedRightBtn, wateringLeftBtn, wateringRightBtn,
                GuestWateringLeftBtn, GuestWateringRightBtn);
    BIND_HANDLERS(bind, SeedPageLeft, SeedPageRight, WateringPageLeft, WateringPageRight,
                  GuestWateringPageLeft, GuestWateringPageRight, Interrupt);
}

void UIFarmTool::Init() {
    _instance = this;
    CustomDGManager->Init({this, &UIFarmTool::BeginDragCustomItem}, {this, &UIFarmTool::OnDragCustomItem},
                          {this, [this](int idx, PointerEvent*, Object*) { EndDragCustomItem(idx); }},
                          {this, [this](int) { Click_CustomItem(); }});
    ZOREvent::Register<OnFarmActionBegun>(this, &UIFarmTool::HandleBegun);
    // The start of a single action does not show this button; only a series does.
    ZOREvent::Register<OnFarmSeriesBegun>(this, [this] { farmInterruptBtn->SetActive(true); });
    ZOREvent::Register<OnFarmActionFinished>(this, &UIFarmTool::HandleFinished);
    // These tools have fixed keys. They must be set before showBar below, which looks up each icon
    // by its key, and GetNowFunc later compares SelectPkey with the key of removeFarm.
    const std::pair<Ref<FarmToolPageItem>, ToolFuncType> tools[] = {
        {formatTool, ToolFuncType::format},
        {removeFarm, ToolFuncType::removeFormated},
        {reapTool, ToolFuncType::harvest},
        {GuestHarvestpTool, ToolFuncType::guestHarvest},
    };
    for (const auto& [item, tool] : tools)
        item->pKey = static_cast<std::int32_t>(tool);
    CloseTips();
    farmInterruptBtn->SetActive(false);
    // Called directly because _nowType is Nothing from the start: ChangeToolSet would see no
    // change and leave the bars as they were loaded.
    showBar(Nothing);

    if (UIToolControl* control = UIToolControl::Instance()) {
        using enum UIToolControl::UIToolType;
        control->_setCheckEvent(farm, &IsChecking);
        // Goes through _instance, so the control can ask even when there is no bar, which then
        // counts as not working.
        control->_setWorkingEvent(farm, [] { return _instance && _instance->IsWorking(); });
    }
}

/// What the player has may be different from what it was when the bar was closed.
void UIFarmTool::RegisterEvent() {
    Listen<OnStorageItemModified, OnLevelChanged, OnPlayerToolRefreshed>(&UIFarmTool::UpdateAllPage);
    Listen<OnNewDay, OnHelpActionNumInfoChange>(&UIFarmTool::ShowGuestCount);
    // A selection left from a drag that was cut short would keep IsWorking true. While work is
    // running the selection is still needed.
    if (!_isActing) SelectPkey = 0;
    UpdateAllPage();
}

bool UIFarmTool::IsChecking() {
    return PlayerData::Of<FarmlandData>().checkCanFarm();
}

// Bars

/// Asked for again and again while the player walks: the next land may want a better plough, and the first
/// one comes after the bar.
void UIFarmTool::ChangeToolSet(int newType) {
    // Returning here keeps the page to which the player has turned; showBar would go back to the
    // first one at every call.
    if (newType == _nowType) {
        if (newType == Plough) ShowIfPloughHelps();
        return;
    }
    showBar(newType);
    _nowType = newType;
}

void UIFarmTool::showBar(int showType) {
    _seeds.ToFirst();
    _water.ToFirst();
    ShowPages();
    ShowParts(showType);
}

void UIFarmTool::UpdateAllPage() {
    // Can hide the button but never show it: it stays only if it was visible already and work is
    // still going on.
    farmInterruptBtn->SetActive(_isActing && farmInterruptBtn->IsShownItself());
    ShowPages();
    ShowParts(_nowType);
}

/// The bar of that kind, and what it holds now.
void UIFarmTool::ShowParts(int showType) {
    // Reads the pager that RebuildWater fills, so both callers run ShowPages first.
    const bool hasWater = !_water.IsEmpty();
    struct Part {
        int type;
        Object *bar, *content;
    };
    // Types that share a bar differ in their content. Water with no watering item, for example,
    // shows wateringBar with noWater inside, and everything else is hidden.
    const Part all[] = {
        {Plough, formatBar, nullptr},
        {Seeds, sowSeedBar, nullptr},
        {Water, wateringBar, hasWater ? waterList.Get() : noWater.Get()},
        {Harvest, reapBar, nullptr},
        {IsWatered, wateringBar, Watered},
        {GuestWater, GuestWateringBar, hasWater ? GuestWaterList.Get() : GuestNoWater.Get()},
        {GuestWaterNoStrength, GuestWateringBar, GuestWateringNoAP},
        {GuestWaterNoHelp, GuestWateringBar, GuestWateringNoHelpCount},
        {GuestWaterDone, GuestWateringBar, GuestWatered},
        {GuestReap, GuestHarvestBar, GuestHarvest},
        {GuestReapNoStrength, GuestHarvestBar, GuestHarvestNoAP},
        {GuestReapNoHelp, GuestHarvestBar, GuestHarvestNoHelpCount},
        {GuestReapDone, GuestHarvestBar, GuestHarvested},
    };
    const auto* shown = std::ranges::find(all, showType, &Part::type);
    // Nothing has no entry, so the search reaches the end and every part below is switched off.
    const bool isAny = shown != std::end(all);
    // Has to name every object used in the table above, since one left out would stay visible
    // after the bar changes.
    for (Object* part :
         {formatBar.Get(), sowSeedBar.Get(), reapBar.Get(), wateringBar.Get(), GuestHarvestBar.Get(),
          GuestWateringBar.Get(), waterList.Get(), noWater.Get(), Watered.Get(), GuestWaterList.Get(),
          GuestNoWater.Get(), GuestWatered.Get(), GuestWateringNoAP.Get(), GuestWateringNoHelpCount.Get(),
          GuestHarvest.Get(), GuestHarvested.Get(), GuestHarvestNoAP.Get(), GuestHarvestNoHelpCount.Get()})
        part->SetActive(isAny && (part == shown->bar || part == shown->content));
    // Depends on the order of the enum: GuestReap and its three variants come last. A type added
    // after them would show the stamina as well.
    Stamina->SetActive(showType >= GuestReap);
}

void UIFarmTool::ShowPages() {
    // Both lists are rebuilt before the pages are drawn, because the pages read from the pagers.
    RebuildSeeds();
    RebuildWater();
    ShowTools();
    ShowSeedPage();
    ShowWaterPages();
    ShowGuestCount();
}

void UIFarmTool::ShowGuestCount() {
    constexpr std::int32_t helpADay = 168, some = 1810963, none = 1810964;
    // The day's allowance plus what buffs add. With 5 and 2, and 3 harvests used, the text gets 4
    // left of 7; at 7 used it changes to the other string.
    const int most = GameDataManager::GetVariableInteger(helpADay, 0) +
                     PlayerData::Of<PlayerBuffs>().GetBuffIntValue(eBuffType::Buff_GuestTimesHarvest);
    const auto used =
        static_cast<int>(PlayerData::Of<GuestCounts>().GetGuestCount(Protocol::eHelpActionType::Harvest));
    GuestHarvestTimesText->SetText(StringReader::GetString(used < most ? some : none, most - used, most));
}

// Seeds and water

void UIFarmTool::RebuildSeeds() {
    const std::int32_t level = OwnLevel();
    std::vector<std::int32_t> crops;
    GameDataManager::LoopTable<FarmProductList>([&](const FarmProductList& crop) {
        // Crops of type 0 are offered by level: one with ShowLevel 5 is missing at level 4 and
        // listed at level 5. The others are offered only while the player has their GrowItem.
        // Variations are left out either way.
        const bool isOffered = crop.ProductType == 0 ? level >= crop.ShowLevel
                                                     : PlayerData::Of<PlayerItems>().HasItem(crop.GrowItem);
        if (crop.VariationFlag == 0 && isOffered) crops.push_back(crop.Pkey);
    });
    _seeds.Fill(std::move(crops));
}

void UIFarmTool::RebuildWater() {
    std::vector<std::int32_t> waterings;
    GameDataManager::LoopTable<FarmProductWatering>([&](const FarmProductWatering& row) {
        // Only waterings whose item the player has are listed, so an empty pager means there is
        // nothing to water with.
        if (PlayerData::Of<PlayerItems>().HasItem(row.Cost)) waterings.push_back(row.Pkey);
    });
    _water.Fill(std::move(waterings));
}

/// Of several pages each is as wide as the others: arrows and things stay where they are.
static void KeepPlace(const Object& thing, const Pager& pages) {
    // With several pages the parent stays active even when the thing in it is hidden, so a
    // half-filled last page keeps its empty slots. With a single page the parent goes away with
    // the thing. Must be called after the thing has been shown or hidden, since it reads that
    // state.
    thing.Parent()->SetActive(pages.IsSeveral() || thing.IsShownItself());
}

void UIFarmTool::ShowSeedPage() {
    // Every slot is set, also those past the last crop, so that none keeps a crop from the page
    // before.
    for (std::size_t place = 0; place < sowSeedTool.size(); ++place)
        sowSeedTool[place]->SetCrop(_seeds.At(place));
    seedLeftBtn->SetActive(_seeds.HasLeft());
    seedRightBtn->SetActive(_seeds.HasRight());
    for (const auto& seeds : sowSeedTool)
        KeepPlace(*seeds->object, _seeds);
    for (const Object* button : {seedLeftBtn.Get(), seedRightBtn.Get()})
        KeepPlace(*button, _seeds);
}

void UIFarmTool::ShowWaterPages() {
    // The owner's and the guest's slots are filled from the same pager, so both bars are on the
    // same page.
    for (const auto* tools : {&wateringTool, &GuestWateringTool})
        for (std::size_t place = 0; place < tools->size(); ++place) {
            (*tools)[place]->SetWatering(_water.At(place));
            KeepPlace(*(*tools)[place]->object, _water);
        }
    for (Object* button : {wateringLeftBtn.Get(), GuestWateringLeftBtn.Get()})
        button->SetActive(_water.HasLeft());
    for (Object* button : {wateringRightBtn.Get(), GuestWateringRightBtn.Get()})
        button->SetActive(_water.HasRight());
    for (const Object* button : {wateringLeftBtn.Get(), GuestWateringLeftBtn.Get(), wateringRightBtn.Get(),
                                 GuestWateringRightBtn.Get()})
        KeepPlace(*button, _water);
}

// Turning only redraws the slots and arrows; the list itself is not read from the tables again.
void UIFarmTool::TurnSeeds(int by) {
    _seeds.Turn(by);
    ShowSeedPage();
}
void UIFarmTool::TurnWater(int by) {
    _water.Turn(by);
    ShowWaterPages();
}

// Tools

std::pair<int, int> UIFarmTool::CountOfFields() {
    const auto& profile = PlayerData::Of<PlayerProfile>();
    const auto level = GameDataManager::GetData<LevelList>(profile.data.Level, Key::Row);
    const int count = PlayerData::Of<FarmlandData>().getTargetFarmCount(profile.village.FarmId);
    // Without a row for the level the limit is 0. ShowIfPloughHelps then finds the count at or
    // above it and grays the plough.
    if (!level) return {count, 0};
    const auto more = PlayerData::Of<PlayerBuffs>().GetBuffIntValue(eBuffType::Buff_FarmCountLimit);
    return {count, level->LevelFarmNumber + more};
}

/// The tool as it looks at that level.
static void ShowTool(FarmToolPageItem& item, std::int32_t level) {
    // If the tool's row or its level is missing, the icon stays as it was.
    const auto row = GameDataManager::GetData<ToolBarFunctionList>(item.pKey, Key::Full);
    const auto tool = row ? UIToolControl::GetToolByLevel(row->ToolGroup, level) : std::nullopt;
    if (tool) item.SetIcon(tool->ItemIcon._String());
}

void UIFarmTool::ShowTools() {
    UpdateFormatPage();
    // These tools are drawn at level 1, whereas the plough uses the level that the player has
    // reached.
    for (FarmToolPageItem* tool : {removeFarm.Get(), reapTool.Get(), GuestHarvestpTool.Get()})
        ShowTool(*tool, 1);
}

void UIFarmTool::UpdateFormatPage() {
    ShowTool(*formatTool, PlayerData::Of<PlayerTools>().GetToolLevel(formatTool->pKey));
    ShowIfPloughHelps();
}

void UIFarmTool::ShowIfPloughHelps() {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    const auto [count, most] = CountOfFields();
    // Gray at the limit: with room for 12 fields, the 12th makes it gray, while at 11 the tool's
    // level for this ground decides.
    formatTool->SetGray(!player || !FarmlandData::checkToolLevel(player->position()) || count >= most);
}

ToolFuncType UIFarmTool::GetNowFunc() const {
    switch (_nowType) {
        case Plough:
            return ToolFuncType::format;
        case Seeds:
            // The seed bar also holds the tool that removes a field, so the bar alone does not
            // settle it; the selected key does.
            return SelectPkey == removeFarm->pKey ? ToolFuncType::removeFormated : ToolFuncType::planting;
        case Water:
            return ToolFuncType::watering;
        case Harvest:
            return ToolFuncType::harvest;
        case GuestWater:
            return ToolFuncType::guestWatering;
        case GuestReap:
            return ToolFuncType::guestHarvest;
        // Bars that only tell why nothing can be done, and the watered one, stand for no tool.
        default:
            return ToolFuncType::none;
    }
}

// Over the fields

bool UIFarmTool::IsPlayerInDomain() {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    return player && Domain::GetDomainByPos(player->position());
}

/// The ground under a point of the screen, where there is a farm.
static std::optional<Vector3> ScreenToWorldInDomain(Vector2 point) {
    constexpr float far = 1000;
    for (const RayHit& hit : ControlByRaycastV3::raycastGetObj(point, far)) {
        // Hits without a tap handler are skipped. The first one that has it decides, even when it
        // lies outside a domain and the answer is nothing.
        if (!hit.object || !hit.object->Get<IObjectPointCLick>()) continue;
        return Domain::GetDomainByPos(hit.point) ? std::optional(hit.point) : std::nullopt;
    }
    return std::nullopt;
}

void UIFarmTool::BeginDragCustomItem(int idx) {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    // Kept for the whole drag, because the bar may change under it when the player's plot does.
    _dragged = GetNowFunc();
    if (idx == -1 || !player) return;
    // The player's own position opens the drag only inside a domain; what was pressed is added
    // separately below.
    if (IsPlayerInDomain()) FarmDrag::Start(_dragged, player->position());
    // What was touched counts: a quick finger has left the player's cell by now.
    _over = ScreenToWorldInDomain(pressedAt);
    if (_over) FarmDrag::Move(_dragged, *_over, static_cast<std::uint32_t>(idx));
    // Reached even if the press hit no farmland, since the drag may still get there. An idx of -1
    // returns earlier, both here and in EndDragCustomItem, so such a drag neither opens nor closes
    // an action.
    FarmWork::beginAction();
}

void UIFarmTool::OnDragCustomItem(int idx) {
    const Vector2 pointer = CustomDGManager->DropZone().Pointer();
    // Leaving the farm empties _over. When the pointer comes back, the path starts at the new
    // point and draws no line across the gap.
    const auto before = std::exchange(_over, idx == -1 ? std::nullopt : ScreenToWorldInDomain(pointer));
    if (!_over) return;
    // A quick finger crosses several cells in a frame.
    constexpr float stride = 1;
    const Vector3 from = before.value_or(*_over);
    // Splits the way into pieces of about one unit: 3.5 units give 3 moves, at one third, two
    // thirds and the end. A pointer that stands still would give 0, so at least one move is made,
    // which also keeps the division below from having a zero divisor.
    const int steps = std::max(1, static_cast<int>(glm::distance(from, *_over) / stride));
    for (int step = 1; step <= steps; ++step)
        FarmDrag::Move(_dragged, glm::mix(from, *_over, static_cast<float>(step) / static_cast<float>(steps)),
                       static_cast<std::uint32_t>(idx));
}

void UIFarmTool::EndDragCustomItem(int idx) {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    CloseTips();
    if (idx == -1) return;
    // The action opened at the start of the drag still has to be closed when the player is gone.
    if (!player) return FarmWork::finishAction();
    // The reason is asked for before Stop ends the drag. Begin comes last, once the drag is
    // complete.
    UIPromptMessage::Refuse(FarmDrag::WhyNothing(_dragged));
    FarmDrag::Stop(_dragged, player->position());
    FarmWork::Begin();
}

void UIFarmTool::Click_CustomItem() {
    CloseTips();
    // A click while the character is working must not end that work's action.
    if (!_isActing) FarmWork::finishAction();
}

void UIFarmTool::Interrupt() {
    // Hidden at once, so it cannot be pressed again while the work winds down. HandleFinished
    // restores the rest.
    farmInterruptBtn->SetActive(false);
    FarmWork::Interrupt();
}

// The rest of the screen

void UIFarmTool::HandleBegun() {
    // Set before anything else, because Release does nothing while it is true and so cannot bring
    // the other panels back during work.
    _isActing = true;
    framBar->SetActive(false);
    CloseTips();
    HideOthers();
}

void UIFarmTool::HandleFinished() {
    // Has to be cleared before Release, which would otherwise return early and leave the other
    // panels hidden.
    _isActing = false;
    SelectPkey = 0;
    framBar->SetActive(true);
    farmInterruptBtn->SetActive(false);
    CloseTips();
    Release();
    UpdateAllPage();
}

void UIFarmTool::HideOthers() {
    // Both layers are taken off again by Release, so the two methods must name the same ones.
    AddOverLayer(1);
    AddOverLayer(2);
}

void UIFarmTool::Release() {
    if (_isActing || !SeedTip) return;  // the game may end while a tool is held
    SelectPkey = 0;
    SeedTip->CloseTip();
    RemoveOverLayer(1);
    RemoveOverLayer(2);
}

void UIFarmTool::PutTipOver(Object& tip, const Object& held) {
    const UIRect& place = *tip.Rect();
    // Takes the centre of the held thing on the screen into the space of the tip's parent, since
    // the two may have different parents. Only x follows it; the tip keeps its own height.
    const float x = tip.Parent()->Rect()->ScreenToLocal(held.Rect()->ScreenRect().Center()).x;
    tip.Rect()->SetAnchoredPosition({x, place.AnchoredPosition().y});
}

void UIFarmTool::ShowLockTip(const std::string& title, const std::string& text) {
    LockTip->SetActive(true);
    LockTipTitleText->SetText(title);
    LockTipText->SetText(text);
}

void UIFarmTool::CloseTips() {
    UIToolTip::CloseTip();
    SeedTip->CloseTip();
    LockTip->SetActive(false);
}
