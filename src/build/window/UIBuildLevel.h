#pragma once

#include "data/rows/BuildingsRows.h"
#include "engine/core/time/Routine.h"
#include "ui/UIBase.h"
#include "ui/look/CloneList.h"

class AutoRawImage;
class Button;
class ScrollView;
class Text;
class UIConsumeItem;

/// One level that the building may still reach.
class UIBuildLevelPage : public Component {
public:
    /// Only the next one can be reached now.
    void Setup(const BuildingListLevel& step, bool isNext);
    /// Again when the player has more or less.
    void ShowCost();
    void Bind(Binder& bind) override;

private:
    void Submit();
    void LevelUp();

    BuildingListLevel _levelData;
    bool _isNext = false, _isAsked = false;
    Ref<Text> _buildingName, _buildingContext, _level, _coin;
    Ref<AutoRawImage> _buildingIcon;
    Ref<Object> _lockMark, _nextLavelMark, _noMaterial;
    Ref<Button> _submit;
    CloneList<UIConsumeItem> _materialItem;
};

/// The levels that a building may still reach, a page each:
///
///     UIManager::OpenUI<UIBuildLevel>(building.BuildingPkey, building.BuildingID);
class UIBuildLevel : public UIBase {
public:
    /// `OnLevelUp` is called once, when it has reached the next one; also when the window was closed
    /// meanwhile.
    void Open(std::int32_t Pkey, std::uint64_t ID, Callback<void()> OnLevelUp = {});
    static std::uint64_t ID() { return _ID; }

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;

private:
    friend struct LevelUpListener;

    void ShowCosts();

    static std::vector<BuildingListLevel> ChainOf(std::int32_t pkey);
    void MovePageLeft() { MoveTo(_curPage - 1); }
    void MovePageRight() { MoveTo(_curPage + 1); }
    void MoveTo(int page);
    void SettlePage();
    void UpdateArrows();

    // They outlive the window
    static inline std::int32_t _Pkey = 0;
    static inline std::uint64_t _ID = 0;
    static inline Callback<void()> _OnLevelUp;

    int _curPage = 0, _pageCount = 0;
    std::int32_t _startLevel = 0;
    RoutineHandle _scrolling;
    CloneList<UIBuildLevelPage> _pageItem;
    Ref<ScrollView> _pageList;
    Ref<Object> _pageLeft, _pageRight;
    Ref<Text> _textLeft, _textRight;
};
