#pragma once

#include <string>
#include <vector>

#include "engine/core/Binder.h"
#include "engine/core/Panel.h"
#include "session/AskedOnce.h"

class Picture;
class ScrollView;
class Slider;
class Text;
class UILineLayout;
struct DomainBlockThemeBuilding;
namespace BlockSetRecords {
struct sUpdateDomainThemeBuilding;
}

/// A building that suits a land.
class UIDBSetBuildingItem : public Component {
public:
    void Setup(std::int32_t buildingKey, bool locked);
    void Bind(Binder& bind) override;

private:
    Ref<Picture> _icon;
    Ref<Text> _name;
    Ref<Object> _lockMark;
};

/// A chest on the way to all of them.
class UIDBSetBuildingsRewardItem : public Component {
public:
    void Setup(std::int32_t themeKey, int index, int count, int status, std::int32_t rewardKey);
    void Bind(Binder& bind) override;

private:
    void BtnClick_Get();

    Ref<Text> _count;
    std::vector<Ref<Object>> _boxes;  // one for each status: too early, ready, taken
    std::int32_t _pkey = 0;
    int _index = 0;
};

/// Part of the editor of the land: the buildings that suit one, which of them stand, and what that brings.
class UIDBSetBuildings : public Panel {
public:
    /// Null while it is hidden.
    static UIDBSetBuildings* _Instance() {
        return _instance && _instance->object->IsShown() ? _instance.Get() : nullptr;
    }

    /// For a land block, by its full key.
    void Setup(std::int32_t pkey);
    void UpdateData();
    /// By the theme's key and the chest's number.
    void TakeReward(std::int32_t themeKey, int index);
    /// Runs with the next reward that was taken.
    Callback<void()> _OnGetChest;

    void Bind(Binder& bind) override;

protected:
    void Shown() override;

private:
    using Theme = DomainBlockThemeBuilding;
    using Progress = BlockSetRecords::sUpdateDomainThemeBuilding;

    void ShowBuildings(const Theme& theme, const Progress& progress);
    void ShowReached(const Theme& theme, const Progress& progress, bool isKnown);
    void ShowChests(const Theme& theme, const Progress& progress);
    void Hide() { object->SetActive(false); }

    static inline Ref<UIDBSetBuildings> _instance;

    Ref<UIDBSetBuildingItem> _item;
    Ref<ScrollView> _list;
    Ref<Slider> _rewardSlider;
    Ref<UILineLayout> _rewardLine;
    Ref<UIDBSetBuildingsRewardItem> _rewardItem;
    Ref<Text> _buildingCount;
    std::int32_t _domainBlockPkey = 0;
    AskedOnce<> _chest{3};  // its answer makes all chests anew
};
