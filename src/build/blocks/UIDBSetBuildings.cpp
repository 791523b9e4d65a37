/*
 * Shows the buildings that belong to the theme of a piece of land, how many of them are finished,
 * and the chests that can be had for them. Setup keeps the key and UpdateData does the rest: it
 * goes from the block to its theme, fetches the progress and hands both to the three Show methods.
 * A tap on a chest goes through the panel to TakeReward, which sends the request and leaves a
 * callback that shows the reward. TakeReward begins a wait on _chest, and UpdateData ends it.
 */
#include "build/blocks/UIDBSetBuildings.h"

#include <algorithm>
#include <map>

#include "build/DBSetManager.h"
#include "build/blocks/BlockIcons.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/ResData.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "native/Read.h"
#include "player/reward/UIQuantityReward.h"
#include "ui/look/ClearList.h"
#include "ui/look/IconManager.h"
#include "ui/tips/TipOperate.h"
#include "ui/widgets/SmallWidgets.h"

COMPONENT(UIDBSetBuildingItem);
COMPONENT(UIDBSetBuildingsRewardItem);
COMPONENT(UIDBSetBuildings);

// A building

void UIDBSetBuildingItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _icon, _name, _lockMark);
}

void UIDBSetBuildingItem::Setup(std::int32_t buildingKey, bool locked) {
    const auto row = GameDataManager::GetData<BuildingListList>(buildingKey, Key::Any);
    const auto look =
        row ? GameDataManager::GetData<BuildingListAvatar>(row->BuildingModel, Key::Full) : std::nullopt;
    // There is a look only if there is a row, so row can be read below without a test of its own.
    // If either is missing, the cell stays as the template has it.
    if (!look) return;
    IconManager::GetRawImageIcon(_icon, look->BuildingIcon._String());
    _name->SetText(StringReader::GetString(row->BuildingNameId));
    _lockMark->SetActive(locked);
}

// A chest

void UIDBSetBuildingsRewardItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _count, _boxes);
    BIND_HANDLERS(bind, BtnClick_Get);
}

void UIDBSetBuildingsRewardItem::Setup(std::int32_t themeKey, int index, int count, int status,
                                       std::int32_t rewardKey) {
    _pkey = themeKey;
    _index = index;
    _count->SetText(std::to_string(count));
    // The status is the place of the box to show: status 1 turns on _boxes[1] and turns the others
    // off, and a status beyond the list leaves them all off.
    for (std::size_t box = 0; box < _boxes.size(); ++box)
        _boxes[box]->SetActive(static_cast<int>(box) == status);
    // The first box is the one for status 0, so the tip with the reward belongs to a chest that
    // isn't ready yet.
    if (!_boxes.empty())
        _boxes.front()->GetOrAdd<TipOperate>()->UpdateTipRewardData(TipType::Reward, rewardKey, "");
}

void UIDBSetBuildingsRewardItem::BtnClick_Get() {
    // The item keeps no link to its panel; it asks for the current one, and without one the tap
    // does nothing.
    if (UIDBSetBuildings* panel = UIDBSetBuildings::_Instance()) panel->TakeReward(_pkey, _index);
}

// The panel

void UIDBSetBuildings::Bind(Binder& bind) {
    BIND_FIELDS(bind, _item, _list, _rewardSlider, _rewardLine, _rewardItem, _buildingCount);
    BIND_HANDLERS(bind, Hide);
}

void UIDBSetBuildings::Shown() {
    _instance = this;
    // Drops a callback left from an earlier showing, so that its reward doesn't turn up in this
    // one.
    _OnGetChest = {};
}

void UIDBSetBuildings::Setup(std::int32_t pkey) {
    _domainBlockPkey = pkey;
    UpdateData();
}

/// A second tap before the answer would read that it can't be done.
void UIDBSetBuildings::TakeReward(std::int32_t themeKey, int index) {
    if (!_chest.Begin()) return;
    DBSetManager::Q_TakeReward::Do(DBSetManager::_instance(), themeKey, index);
    _OnGetChest = {this, [themeKey, place = static_cast<std::size_t>(index)] {
                       const auto row =
                           GameDataManager::GetData<DomainBlockThemeBuilding>(themeKey, Key::Full);
                       const auto rewards = row ? row->Reward.GetArray<std::int32_t>() : std::nullopt;
                       // The place is unsigned, so an index of -1 turns into a huge number and
                       // this one test covers both ends.
                       if (rewards && place < rewards->size())
                           UIQuantityReward::ShowRewards(ResData::NewRewardList((*rewards)[place]));
                   }};
}

void UIDBSetBuildings::UpdateData() {
    // Stands before the early return, so that the wait ends even when the block has no theme.
    _chest.End();
    ClearList(*_list->Content()->object, {_item->object});
    const auto block = GameDataManager::GetData<DomainBlockList>(_domainBlockPkey, Key::Any);
    // The key of the theme is the GroupId of the block, so all blocks of a group share one theme
    // and its progress.
    const auto theme =
        block ? GameDataManager::GetData<DomainBlockThemeBuilding>(block->GroupId, Key::Row, false)
              : std::nullopt;
    if (!theme || ListOf<std::int32_t>(theme->DomainThemeBuilding).empty()) return;
    const auto [key, known, valid] =
        DBSetManager::GetThemeBuildingData::DoInOut(DBSetManager::_instance(), theme->Pkey, {}, 0);
    // An answer that isn't valid is replaced by an empty progress, and ShowReached is told of it
    // to keep the bar at 0.
    const Progress progress = valid != 0 ? known : Progress{};
    ShowBuildings(*theme, progress);
    ShowReached(*theme, progress, valid != 0);
    ShowChests(*theme, progress);
}

/// Too early, ready, taken.
static int StatusOf(const BlockSetRecords::sUpdateDomainThemeBuilding& progress, std::size_t chest) {
    // StatusSet may be shorter than the list of rewards; a chest past its end counts as too early.
    return chest < progress.StatusSet.size() ? progress.StatusSet[chest] : 0;
}

void UIDBSetBuildings::ShowBuildings(const Theme& theme, const Progress& progress) {
    // Once every chest is at least ready, all buildings are shown unlocked without a look at the
    // finished ones. Statuses 1, 2, 2 do that, while 2, 1, 0 leave each building to be looked up
    // by itself.
    bool allFinished = true;
    for (std::size_t chest = 0; chest < ListOf<std::int32_t>(theme.Reward).size(); ++chest)
        allFinished = allFinished && StatusOf(progress, chest) != 0;
    for (const std::int32_t building : ListOf<std::int32_t>(theme.DomainThemeBuilding)) {
        const bool isFinished = allFinished || std::ranges::count(progress.Finished(), building) > 0;
        Object* cell = _item->object->Clone(_list->Content()->object);
        cell->SetActive(true);
        cell->Get<UIDBSetBuildingItem>()->Setup(building, !isFinished);
    }
    _list->SetPlace({0, 0});
}

/// For how many buildings there are chests: the first, and all of them.
static std::pair<int, int> ChestsFromTo(const DomainBlockThemeBuilding& theme) {
    int low = 0, high = 0;
    for (const int count : ListOf<std::int32_t>(theme.BuildingCount)) {
        high = std::max(high, count);
        // A low of 0 means that none is set yet, so the first count is taken as it is. Counts of
        // 3, 5 and 8 give {3, 8}; an empty list gives {0, 0}.
        if (count < low || low == 0) low = count;
    }
    return {low, high};
}

void UIDBSetBuildings::ShowReached(const Theme& theme, const Progress& progress, bool isKnown) {
    const int done = progress.FinishedBuildingSetCount;
    // The text counts against all buildings of the theme, the bar against the numbers that the
    // chests ask for, so the bar is full as soon as the highest of those is reached.
    _buildingCount->SetText(
        StringReader::GetSomeOfAll(done, ListOf<std::int32_t>(theme.DomainThemeBuilding).size()));
    const auto [low, high] = ChestsFromTo(theme);
    // The tests before the division also keep it from dividing by zero: when low equals high, done
    // is either below it or not, and both cases are settled by then. With low 2 and high 6, done 3
    // gives 1 / 4 = 0.25, and done 2 still gives 0.
    _rewardSlider->SetValueQuietly(!isKnown || done < low ? 0
                                   : done >= high
                                       ? 1
                                       : static_cast<float>(done - low) / static_cast<float>(high - low));
}

/// A chest stands above its number of buildings.
void UIDBSetBuildings::ShowChests(const Theme& theme, const Progress& progress) {
    ClearList(*_rewardLine->object, {_rewardItem->object});
    const auto counts = ListOf<std::int32_t>(theme.BuildingCount),
               rewards = ListOf<std::int32_t>(theme.Reward);
    if (counts.empty() || rewards.empty()) return;
    std::map<int, std::size_t> chests;  // by the number
    // Only places that both lists have are read. A reward of 0 makes no chest, and if two chests
    // ask for the same number, the later one replaces the earlier.
    for (std::size_t chest = 0; chest < std::min(counts.size(), rewards.size()); ++chest)
        if (rewards[chest] != 0) chests[counts[chest]] = chest;
    const auto [low, high] = ChestsFromTo(theme);
    // Each number from low to high gets one child, chest or not, so the line covers the same range
    // as the bar. Counts of 2, 4 and 5 give a chest, an empty child and two chests.
    for (int count = low; count <= high; ++count) {
        const auto chest = chests.find(count);
        const bool has = chest != chests.end();
        if (!has && count != 0) {
            Object::Create("empty", _rewardLine->object)->GetOrAdd<UIRect>()->SetSizeDelta({0, 0});
            continue;
        }
        Object* shown = _rewardItem->object->Clone(_rewardLine->object);
        shown->SetActive(true);
        // A step without a reward has no place in the table.
        shown->Get<UIDBSetBuildingsRewardItem>()->Setup(
            theme.Pkey, has ? static_cast<int>(chest->second) : -1, count,
            has ? StatusOf(progress, chest->second) : 0, has ? rewards[chest->second] : 0);
    }
}
