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
    for (std::size_t box = 0; box < _boxes.size(); ++box)
        _boxes[box]->SetActive(static_cast<int>(box) == status);
    if (!_boxes.empty())
        _boxes.front()->GetOrAdd<TipOperate>()->UpdateTipRewardData(TipType::Reward, rewardKey, "");
}

void UIDBSetBuildingsRewardItem::BtnClick_Get() {
    DBSetManager::Q_TakeReward::Do(DBSetManager::_instance(), _pkey, _index);
    // The answer makes all chests anew: the panel outlives this one.
    if (UIDBSetBuildings* panel = UIDBSetBuildings::_Instance())
        panel->_OnGetChest = {
            panel, [theme = _pkey, index = static_cast<std::size_t>(_index)] {
                const auto row = GameDataManager::GetData<DomainBlockThemeBuilding>(theme, Key::Full);
                const auto rewards = row ? row->Reward.GetArray<std::int32_t>() : std::nullopt;
                if (rewards && index < rewards->size())
                    UIQuantityReward::ShowRewards(ResData::NewRewardList((*rewards)[index]));
            }};
}

// The panel

void UIDBSetBuildings::Bind(Binder& bind) {
    BIND_FIELDS(bind, _item, _list, _rewardSlider, _rewardLine, _rewardItem, _buildingCount);
    BIND_HANDLERS(bind, Hide);
}

void UIDBSetBuildings::Shown() {
    _instance = this;
    _OnGetChest = {};
}

void UIDBSetBuildings::Setup(std::int32_t pkey) {
    _domainBlockPkey = pkey;
    UpdateData();
}

void UIDBSetBuildings::UpdateData() {
    Object* content = _list->Content()->object;
    ClearList(*content, {_item->object});
    const auto block = GameDataManager::GetData<DomainBlockList>(_domainBlockPkey, Key::Any);
    const auto theme =
        block ? GameDataManager::GetData<DomainBlockThemeBuilding>(block->GroupId, Key::Row, false)
              : std::nullopt;
    const auto buildings =
        theme ? ListOf<std::int32_t>(theme->DomainThemeBuilding) : std::vector<std::int32_t>();
    if (buildings.empty()) return;
    const auto thresholds = ListOf<std::int32_t>(theme->BuildingCount),
               rewards = ListOf<std::int32_t>(theme->Reward);
    const auto [key, known, valid] =
        DBSetManager::GetThemeBuildingData::DoInOut(DBSetManager::_instance(), theme->Pkey, {}, 0);
    const auto state = valid != 0 ? known : DBSetManager::sUpdateDomainThemeBuilding{};
    const auto statusOf = [&](std::size_t reward) {
        return reward < state.StatusSet.size() ? state.StatusSet[reward] : 0;
    };

    bool allFinished = true;
    for (std::size_t reward = 0; reward < rewards.size(); ++reward)
        allFinished = allFinished && statusOf(reward) != 0;
    for (const std::int32_t building : buildings) {
        const bool isFinished = allFinished || std::ranges::count(state.Finished(), building) > 0;
        Object* cell = _item->object->Clone(content);
        cell->SetActive(true);
        cell->Get<UIDBSetBuildingItem>()->Setup(building, !isFinished);
    }
    _list->SetPlace({0, 0});
    const int done = state.FinishedBuildingSetCount;
    constexpr std::int32_t of = 1800113;
    _buildingCount->SetText(StringReader::GetString(of, done, buildings.size()));

    int low = 0, high = 0;
    for (const int threshold : thresholds) {
        high = std::max(high, threshold);
        if (threshold < low || low == 0) low = threshold;
    }
    const bool isBegun = valid != 0 && done >= low;
    _rewardSlider->SetValueQuietly(!isBegun ? 0
                                   : done >= high
                                       ? 1
                                       : static_cast<float>(done - low) / static_cast<float>(high - low));

    ClearList(*_rewardLine->object, {_rewardItem->object});
    std::map<int, std::size_t> places;  // of the thresholds that bring something
    for (std::size_t place = 0; place < std::min(thresholds.size(), rewards.size()); ++place)
        if (rewards[place] != 0) places[thresholds[place]] = place;
    if (thresholds.empty() || rewards.empty()) return;
    for (int count = low; count <= high; ++count) {
        const auto place = places.find(count);
        if (place == places.end() && count != 0) {
            Object::Create("empty", _rewardLine->object)->GetOrAdd<UIRect>()->SetSizeDelta({0, 0});
            continue;
        }
        Object* chest = _rewardItem->object->Clone(_rewardLine->object);
        chest->SetActive(true);
        // A step without a reward has no place in the table.
        const bool has = place != places.end();
        chest->Get<UIDBSetBuildingsRewardItem>()->Setup(
            theme->Pkey, has ? static_cast<int>(place->second) : -1, count, has ? statusOf(place->second) : 0,
            has ? rewards[place->second] : 0);
    }
}
