/*
 * Lays out the levels that a building can still reach as pages and asks the world for the next
 * one. Open follows the level table with ChainOf and fills a page per step; pages redo their costs
 * when items or currencies change. A page's Submit passes through the cost check to LevelUp, which
 * sends the static ID. The result arrives as an event at LevelUpListener, which closes the window
 * and runs the stored callback.
 */
#include "build/window/UIBuildLevel.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/RowGroups.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Text.h"
#include "events/BuildingEvents.h"
#include "events/PlayerEvents.h"
#include "events/RegEvent.h"
#include "ui/UIManager.h"
#include "ui/confirm/CheckItemCostUtility.h"
#include "ui/look/AutoRawImage.h"
#include "ui/widgets/UIConsumeItem.h"
#include "world/World.h"

COMPONENT(UIBuildLevel);
COMPONENT(UIBuildLevelPage);

// A page

void UIBuildLevelPage::Bind(Binder& bind) {
    BIND_FIELDS(bind, _buildingName, _buildingContext, _level, _coin, _buildingIcon, _lockMark,
                _nextLavelMark, _noMaterial, _submit, _materialItem);
    BIND_HANDLERS(bind, Submit);
}

void UIBuildLevelPage::Setup(const BuildingListLevel& step, bool isNext) {
    const auto row = GameDataManager::GetData<BuildingListList>(step.BuildingList, Key::Full);
    const auto look = GameDataManager::GetLinked<BuildingListAvatar>(row, &BuildingListList::BuildingModel);
    if (!look) return;
    // The step and both flags are set before ShowCost(), which reads them.
    _levelData = step;
    _isNext = isNext;
    _isAsked = false;
    _buildingName->SetText(StringReader::GetString(row->BuildingNameId));
    _buildingIcon->Reload(look->BuildingIcon._String());
    _level->SetText(StringReader::GetLevel(row->Level));
    _buildingContext->SetText(StringReader::GetString(row->BuildingDescId));
    _lockMark->SetActive(!isNext);
    _nextLavelMark->SetActive(!isNext);
    ShowCost();
}

void UIBuildLevelPage::ShowCost() {
    const std::int32_t price = _levelData.BuildingCoinBuyPrice;
    // Begins with the coins and is lowered by each material that falls short, so it is final only
    // after the fill.
    bool canLevelUp = std::int64_t{Reward::GetPlayerHaveNum(Reward::COIN_ITEM_PKEY)} >= price;
    _coin->SetText(StringReader::GetAmount(price, canLevelUp));
    std::vector<ItemCount> materials;
    for (ItemCount item : ItemsOf(_levelData)) {
        constexpr std::int32_t coins = -1;
        // A pkey of -1 stands for coins and is swapped for the real item pkey, so that the entry
        // is shown and counted like the others. The loop variable is a copy, so _levelData stays
        // as it is.
        if (item.pkey == coins) item.pkey = Reward::COIN_ITEM_PKEY;
        if (item.pkey != 0 && item.count != 0) materials.push_back(item);
    }
    _materialItem.fill(materials, [&](UIConsumeItem& entry, const ItemCount& item) {
        canLevelUp &= std::int64_t{entry.DisplayItem(item)} >= item.count;
    });
    _submit->object->SetActive(_isNext);
    // _isAsked keeps the button off when this runs again after the request, for instance because
    // the player's coins have changed.
    _submit->SetUsable(canLevelUp && !_isAsked);
    _noMaterial->SetActive(_isNext && !canLevelUp);
}

void UIBuildLevelPage::Submit() {
    CheckItemCostUtility::CheckBuildLvUp(_levelData.Pkey, {this, &UIBuildLevelPage::LevelUp});
}

void UIBuildLevelPage::LevelUp() {
    World::Q_LevelUp::Do(World::Instance(), UIBuildLevel::ID());
    _isAsked = true;
    _submit->SetUsable(false);
}

// The window

void UIBuildLevel::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _pageItem, _pageList, _pageLeft, _pageRight, _textLeft, _textRight);
    BIND_HANDLERS(bind, MovePageLeft, MovePageRight);
}

void UIBuildLevel::Init() {
    _pageList->letGo.Add({this, &UIBuildLevel::SettlePage});
}

void UIBuildLevel::RegisterEvent() {
    Listen<OnStorageItemModified, OnAnyCurrencyChanged>(&UIBuildLevel::ShowCosts);
}

void UIBuildLevel::ShowCosts() {
    for (auto* page : object->GetAllBelow<UIBuildLevelPage>())
        page->ShowCost();
}

/// In the order of the table: a step that stands before the one it follows isn't found.
std::vector<BuildingListLevel> UIBuildLevel::ChainOf(std::int32_t pkey) {
    std::vector<BuildingListLevel> chain;
    GameDataManager::LoopTable<BuildingListLevel>([&](const BuildingListLevel& step) {
        // pkey moves on to each building found, so one pass follows the whole chain: with steps
        // from 10 to 11 and from 11 to 12, a start at 10 gives both and a start at 11 only the
        // second.
        if (step.PreBuildingList != pkey) return;
        pkey = step.BuildingList;
        chain.push_back(step);
    });
    return chain;
}

void UIBuildLevel::Open(std::int32_t Pkey, std::uint64_t ID, Callback<void()> OnLevelUp) {
    _Pkey = Pkey;
    _ID = ID;
    // A callback from an earlier call that hasn't run yet is dropped here.
    _OnLevelUp = std::move(OnLevelUp);
    const auto chain = ChainOf(Pkey);
    _pageCount = static_cast<int>(chain.size());
    _pageItem.fill(chain, [](UIBuildLevelPage& page, const BuildingListLevel& step) {
        // _Pkey is static, so the lambda reads it without a capture, and it must be set before the
        // fill.
        page.Setup(step, step.PreBuildingList == _Pkey);
    });
    if (const auto row = GameDataManager::GetData<BuildingListList>(Pkey, Key::Full))
        _startLevel = row->Level;
    _curPage = 0;
    _pageList->SetPlace({0, 0});
    UpdateArrows();
}

void UIBuildLevel::UpdateArrows() {
    _pageLeft->SetActive(_curPage > 0);
    _pageRight->SetActive(_curPage + 1 < _pageCount);
    // The arrows name the neighbours of the page shown, taking each step as one level: from level
    // 3 the first page is for level 4, with 3 on the left and 5 on the right.
    _textLeft->SetText(StringReader::GetLevel(_curPage + _startLevel));
    _textRight->SetText(StringReader::GetLevel(_curPage + _startLevel + 2));
}

void UIBuildLevel::MoveTo(int page) {
    // A single page would make the division below one by zero; with no pages, page >= _pageCount
    // already returns.
    if (page < 0 || page >= _pageCount || _pageCount == 1) return;
    _curPage = page;
    UpdateArrows();
    // An earlier glide is stopped first, so that two don't pull at the list at once. The target is
    // a share from 0 to 1: page 2 of 4, counted from 0, gives 2 / 3.
    _scrolling.Stop();
    _scrolling = StartRoutine(
        ScrollView::GlideTo(_pageList, static_cast<float>(page) / static_cast<float>(_pageCount - 1)));
}

/// Whoever pulls the list sees a whole page in the end, too.
void UIBuildLevel::SettlePage() {
    MoveTo(_pageList->PageAfterPull(_curPage, _pageCount));
}

/// It has reached the next level.
struct LevelUpListener {
    static void Hear(const OnBuildingLevelUp& event) {
        UIManager::CloseUI<UIBuildLevel>();
        // The ID is static and can still be compared after closing. The callback is taken out
        // before it is called, so one that opens the window again can store a new callback without
        // losing it.
        if (event.BuildingID == UIBuildLevel::_ID) std::exchange(UIBuildLevel::_OnLevelUp, {})();
    }
};
static const RegEvent listeners[] = {&LevelUpListener::Hear};
