/*
 * Opens and closes the building window and decides which of its parts are seen. Open leads either
 * to the list, with its mode, page and sub page, or to the group of buttons for a building in
 * hand; SetBuildMode swaps the two. ApplyModeSwitch and ApplyButtonRule work out the buttons from
 * _mode, _editMode, _fullEditMode and whether the list node is active, so they have to run after a
 * change to these. Update follows the held building, and UnregisterEvent lets go of the building,
 * the focus on the domain and the camera.
 */
#include "build/window/UIBuild.h"

#include "build/window/UIBuildTouch.h"
#include "build/window/UIBuildingAvatar.h"
#include "build/window/UIBuildingCard.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/math/Rotation.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "events/BuildingEvents.h"
#include "events/PlayerEvents.h"
#include "events/RegEvent.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/badges/UIRedPointCount.h"
#include "world/domain/Building.h"
#include "world/domain/BuildingFocus.h"
#include "world/domain/Domain.h"
#include "world/domain/DomainBlock.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/labels/UISync3DPosition.h"

// Opening and closing, the views and their buttons, badges.

COMPONENT(UIBuild);

static void OpenPage(const RequestBuildPage& wanted) {
    UIManager::OpenUI<UIBuild>(UIBuild::OpenType::OpenBuildByType, wanted.Page, wanted.SubPage);
}
static const RegEvent listener = &OpenPage;

void UIBuild::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, GroupRedPoints, PageRedPoints, GotoStorageRedPoint, GotoShopdRedPoint);
    BIND_FIELDS(bind, _BlockMask, _fullMask, _buildTouch, _list, _scrollView, _itemBase_Build,
                _itemBase_Locked, _itemBase_Storage, _itemBase_End, _nothingHere, _togglePages,
                _toggleSubPages, _subPageNames, _switchShop, _switchStorage, _btnViewSwitch, _btnExitBuild);
    BIND_FIELDS(bind, _buildButtonsRoot, _btnBuildOK, _btnBuildRotate, _btnBuildRemove,
                _btnBuildSelectConnect, _btnBuildSell, _btnAvatar, _textNotOK, _whyNotOK, _btnFullEditMode,
                _btnExitFullEditMode, _btnFullEditModeStorage, _buildingAvatar);
    BIND_HANDLERS(bind, ChoosePage, ChooseSubPage, ShowShop, ShowStorage, OnBtnViewSwitch, OnBtnExitBuild);
    BIND_HANDLERS(bind, OnBtnBuildOK, OnBtnBuildCancel, OnBtnBuildRotate, OnBtnBuildRemove,
                  OnBtnBuildSelectConnect, OnBtnBuildSell, OnBtnAvatar, OnBtnFullEditMode,
                  OnBtnExitFullEditMode, OnBtnFullEditModeStorage);
}

void UIBuild::Init() {
    _instance = this;
}

bool UIBuild::Show(bool show, const Opening& open) {
    // A window that is already in the wanted state returns here, so `open` isn't run for it.
    if (show == isShow()) return show;
    if (!show) return UIBase::Show(false);
    _instance = this;
    UIManager::CloseUI(UIManager::HashOf("UIInteract"));  // the list of quests may have led here over a talk
    if (PlayerEntity* player = PlayerEntity::mainPlayer()) player->StopMove(true);
    // The domain has to be in focus before the window is shown; if that fails, the window stays
    // closed.
    if (!Domain::SetFocusDomain(true)) {
        Log::Warning("Not on any Domain !");
        return false;
    }
    const auto usual = [](UIBase& window) { static_cast<UIBuild&>(window).Open(OpenType::OpenBuild); };
    return UIBase::Show(true, open ? open : Opening(usual));
}

// For Edit, `first` is the connect type; otherwise `first` and `second` are page and sub page and
// count only as a pair. OpenBuildByType with 2 and 1 shows the shop at page 2, sub page 1, from
// the top of the list. OpenBuildByType without the pair goes on with the last mode, page and list
// position.
void UIBuild::Open(OpenType type, std::optional<int> first, std::optional<int> second) {
    if (type == OpenType::Edit) {
        SetBuildMode(true, true, MayTurn(first.value_or(0)));
        SetMode(Mode::Storage, false);
    } else {
        SetBuildMode(false, false, true);
        const bool isPageNamed = first && second;
        const bool isAsBefore = type == OpenType::OpenBuildByType && !isPageNamed;
        SetMode(isAsBefore ? _mode : Mode::Shop, false);
        if (!isAsBefore) SetPageIndex(isPageNamed ? *first : 0, isPageNamed ? *second : 0);
        UpdateList(!isAsBefore);
        SwitchOn(_pageIndex, _pageSubIndex);
    }
    LockCamera(true);
}

bool UIBuild::MayTurn(std::int32_t connectType) {
    using enum Building::ConnectType;
    const auto type = static_cast<Building::ConnectType>(connectType);
    return type == None || type == RotateObject;
}

void UIBuild::RegisterEvent() {
    _fullEditMode = _BuyingCoinCash = false;
    ListenToBadges();
    Listen(&UIBuild::HandleCurrency);
    Listen<OnBuildingStarted>(&UIBuild::ShowWhetherOK);
    Listen(&UIBuild::HandleLooks);
    Listen(&UIBuild::HandleBlockMask);
    Listen<OnBuildingListChanged, OnLevelChanged>(&UIBuild::UpdateCreateBuildingList);
    // The front of _leaving is the one that has waited longest, so an answer is counted for that
    // one without looking at its kind.
    ZOREvent::Register<OnBuildingStorageChanged>(WhileShown(), [this] {
        if (!_leaving.empty()) _leaving.pop_front();
        // On a slow line the player may have taken it up again before it went.
        const BuildingFocus* focus = BuildingFocus::Current();
        // In edit mode with nothing in hand any more, the buttons have no building to act on.
        if (_editMode && focus && !focus->FocusBuilding()) LeaveBuilding(false);
        if (_mode == Mode::Storage) CreateStorageList(false);
    });
    ZOREvent::Register<OnBuildingPlacingEnded>(WhileShown(), [] { SetBuildMode(false, false, false); });
}

void UIBuild::UnregisterEvent() {
    // The position has to be kept before ClearList takes the cards away.
    if (IsListShown()) KeepListPos();
    _leaving.clear();  // whose answers aren't heard any more
    ClearList();
    ClearPageBadges();
    ShowBlockMask(false);
    ShowBuildingAvatar(false);
    // Closed by the back key or by a change of place, it still holds a building.
    if (BuildingFocus* focus = BuildingFocus::Current(); focus && focus->FocusBuilding())
        focus->RemoveFocus(true);
    Domain::SetFocusDomain(false);
    LockCamera(false);
}

void UIBuild::Update() {
    if (!Domain::GetMyDomain()) return Close();
    if (_maskIsBrief && !UIManager::instance()->_IsLoading()) ShowBlockMask(false);
    // The library may have made it anew, with another look, or moved it.
    const BuildingFocus* focus = BuildingFocus::Current();
    Building* held = focus ? focus->FocusBuilding() : nullptr;
    // The check of the place runs only when cell or turn differ from the last Update. A move from
    // cell 4, 7 to 5, 7 asks again; standing still doesn't. With nothing in hand the three values
    // are zero.
    const std::array place{held ? held->x : 0, held ? held->y : 0, held ? held->rotateType : 0};
    if (std::exchange(_heldAt, place) != place) UpdateButtonOK();
    // Set anew with each Update, because a building that was made anew has another model to
    // follow.
    SetFocusBuildObject(held);
}

void UIBuild::LockCamera(bool lock) {
    _buildTouch->LockCamera(lock);
}

// What is seen when

bool UIBuild::IsListShown() const {
    return _list->IsShownItself();
}

// `enable` hides the list and shows the group of buttons, or the other way round. It does nothing
// while there is no window.
void UIBuild::SetBuildMode(bool enable, bool editMode, bool rotation) {
    if (!_instance) return;
    UIBuild& window = *_instance;
    // Asked before the nodes are switched, since IsListShown reads the list's own active state.
    if (enable && window.IsListShown()) window.KeepListPos();
    window._buildButtonsRoot->object->SetActive(enable);
    for (Object* node : {window._list.Get(), window._btnViewSwitch.Get(), window._btnExitBuild.Get(),
                         window._fullMask.Get()})
        node->SetActive(!enable);
    window._btnBuildRemove->SetActive(editMode);
    window._btnBuildRotate->SetActive(rotation);
    window._editMode = editMode;
    // Comes after _editMode and the rotate button are set: for a building in edit mode the rule
    // replaces `rotation` by its own answer.
    window.ApplyButtonRule();
    if (editMode) UpdateButtonOK();
}

void UIBuild::ApplyModeSwitch() {
    _switchShop->SetActive(_mode == Mode::Storage && IsListShown());
    // The switch to the other mode is offered only beside a visible list; with the list folded
    // away both are hidden.
    _switchStorage->SetActive(_mode != Mode::Storage && IsListShown());
    _togglePages.back()->object->SetActive(_mode == Mode::Storage);
    // The arrow points to where the list goes.
    _btnViewSwitch->Child(0)->transform.SetLocalRotation(
        Rotation::FromEuler({0, 0, IsListShown() ? -90 : 90}));
}

void UIBuild::ApplyButtonRule() {
    ApplyModeSwitch();
    const bool isEditing = !IsListShown() && _editMode;
    _btnFullEditMode->SetActive(isEditing && !_fullEditMode);
    _btnExitFullEditMode->SetActive(isEditing && _fullEditMode);
    _btnFullEditModeStorage->SetActive(isEditing && _fullEditMode);
    for (const auto& button : {_btnBuildSelectConnect, _btnBuildSell, _btnAvatar})
        button->SetActive(false);

    const BuildingFocus* focus = BuildingFocus::Current();
    Building* building = focus ? focus->FocusBuilding() : nullptr;
    // A new building that is being placed keeps the buttons as SetBuildMode left them, with
    // connect, sell and looks hidden.
    if (!_editMode) return;
    if (!building) return _buildButtonsRoot->object->SetActive(false);
    // Without a row, selling and looks stay hidden.
    if (const auto row = building->Row()) {
        _btnBuildSell->SetActive(row->BuildingSellPrice > 0);
        _btnAvatar->SetActive(row->AvatarGroup != 0);
    }
    using enum Building::ConnectType;
    const auto type = building->connectType;
    // A single piece of one of these types, with no further buildings in focus, can't be turned
    // but may take in its neighbours. Once FocusBuildingList has entries this is false: the
    // connect button goes and the rotate button comes back.
    const bool isPieceOfRow = (type == ConnectBlock || type == LinkingTile || type == LinkingBlock) &&
                              focus->FocusBuildingList().empty();
    _btnBuildSelectConnect->SetActive(isPieceOfRow && focus->CheckNearFocusConnectBuilding());
    _btnBuildRotate->SetActive(!isPieceOfRow);
}

void UIBuild::SetFocusBuildObject(Building* building) {
    if (!_instance) return;
    UISync3DPosition &group = *_instance->_buildButtonsRoot, &whyNot = *_instance->_textNotOK;
    // Both the buttons and the refusal text hang on the same model; null lets go of both.
    group._TargetObject = whyNot._TargetObject = building ? building->ModelRoot() : nullptr;
    if (building) return;
    group.object->transform.SetLocalPosition({0, group._offset2D.y, 0});
    whyNot.object->SetActive(false);
}

// Picks the text for a refused place. On land whose row has Space above 0 the cause is put down to
// missing room; with no land there, no row or a Space of 0, to the ground itself. Nothing in hand
// counts as missing room.
static std::int32_t WhyNotThere() {
    constexpr std::int32_t noRoom = 1723008, notForBuilding = 1723006;
    const BuildingFocus* focus = BuildingFocus::Current();
    const Building* held = focus ? focus->FocusBuilding() : nullptr;
    if (!held) return noRoom;
    const DomainBlock* land = Domain::GetDomainBlockByPos(held->object->transform.Position());
    const bool hasSpace = land && land->domainBlockList && land->domainBlockList->Space > 0;
    return hasSpace ? noRoom : notForBuilding;
}

void UIBuild::UpdateButtonOK() {
    if (!IsOpen()) return;
    // Without a domain of one's own the place isn't checked and the button stays usable.
    const bool mayStand = !Domain::GetMyDomain() || BuildingFocus::CheckFocusBuildingPlace();
    _instance->_btnBuildOK->SetUsable(mayStand);
    _instance->_textNotOK->object->SetActive(!mayStand);
    if (!mayStand) _instance->_whyNotOK->SetText(StringReader::GetString(WhyNotThere()));
}

void UIBuild::OnBtnViewSwitch() {
    _list->SetActive(!IsListShown());
    // Has to follow the change, since the arrow and the mode buttons depend on whether the list is
    // shown.
    ApplyModeSwitch();
}

void UIBuild::OnBtnExitBuild() {
    // In full edit mode, leaving the list leads back to editing; the window closes only outside of
    // it.
    if (!_fullEditMode) return Close();
    SetBuildMode(true, true, true);
}

// Pages

void UIBuild::SetMode(Mode mode, bool updateList) {
    _mode = mode;
    ApplyModeSwitch();
    // The last tab is the storage page: with four tabs its index is 3. Going from there to the
    // shop falls back to page 0, as does a page of -1. Other pages are kept when the mode changes.
    const int storageOnly = static_cast<int>(_togglePages.size()) - 1;
    if (_pageIndex < 0 || (mode == Mode::Shop && _pageIndex == storageOnly)) {
        _pageIndex = _pageSubIndex = 0;
        SwitchOn(0, 0);
    }
    // Needs the corrected page, because names and badges are looked up by it.
    UpdateSubPageToggles();
    ApplyBadgeRule();
    if (updateList) UpdateList(true);
}

// Changes the page but doesn't make the list anew; that is left to the caller, who follows with
// UpdateList.
void UIBuild::SetPageIndex(int index, int subIndex) {
    const bool isOther = std::exchange(_pageIndex, index) != index;
    _pageSubIndex = subIndex;
    if (isOther) UpdateSubPageToggles();
}

/// Shows which page it is without turning to it.
void UIBuild::SwitchOn(int page, int subPage) {
    const auto switchOn = [](const std::vector<Ref<Toggle>>& toggles, int index) {
        // An index outside the row of toggles is passed over, such as the -1 of a page not yet
        // chosen.
        if (index >= 0 && index < std::ssize(toggles)) toggles[index]->SetValueQuietly(true);
    };
    switchOn(_togglePages, page);
    switchOn(_toggleSubPages, subPage);
}

void UIBuild::ChoosePage(int page) {
    // The page that is open already is ignored, so its list isn't made twice and its sub page
    // isn't lost.
    if (page < 0 || page == _pageIndex) return;
    SetPageIndex(page, 0);
    UpdateList(true);
    SwitchOn(page, 0);
}

void UIBuild::ChooseSubPage(int subPage) {
    if (subPage < 0 || subPage == _pageSubIndex) return;
    Log::Info("_pageSubIndex={}", subPage);
    _pageSubIndex = subPage;
    UpdateList(true);
}

void UIBuild::UpdateSubPageToggles() {
    // The map sorts the names by BuildingGroupSort, and emplace keeps the first name for a place.
    // Rows with the places 1, 2, 2 and 3 give three names.
    std::map<std::int32_t, std::int32_t> names;  // by their place
    GameDataManager::LoopTable<BuildingListList>([&](const BuildingListList& row) {
        // Pages count from 0 but groups from 1, so page 0 shows group 1.
        if (row.BuildingGroup == _pageIndex + 1)
            names.emplace(row.BuildingGroupSort, row.BuildingGroupSortName);
    });
    auto name = names.begin();
    // Toggle 0 stands for the whole page and is left alone, so toggle i takes its text from
    // _subPageNames[i - 1]. Toggles without a name are hidden.
    for (std::size_t i = 1; i < _toggleSubPages.size(); ++i) {
        _toggleSubPages[i]->object->SetActive(name != names.end());
        if (name != names.end()) _subPageNames[i - 1]->SetText(StringReader::GetString((name++)->second));
    }
    ShowPageBadges();
}

// Badges

void UIBuild::ListenToBadges() {
    const auto show = [&](auto node, UIRedPointCount* badge) {
        node->AddCallback({WhileShown(), [badge](RedPointResults results) { badge->ShowResults(results); }},
                          true);
    };
    show(RedPointBuildMainType::Get(Mode::Shop), GotoShopdRedPoint);
    show(RedPointBuildMainType::Get(Mode::Storage), GotoStorageRedPoint);
    for (int page = 1; page <= std::ssize(GroupRedPoints); ++page) {
        show(RedPointBuildPage::Get(page), GroupRedPoints[page - 1]);
        // The key is page times 100 plus sub page, with pages from 1: page 2, sub page 3 is 203.
        // The callback ignores its result and reads the states again, because the change may
        // belong to a page that isn't open.
        for (int sub = 0; sub < std::ssize(PageRedPoints); ++sub)
            RedPointBuildPage::AddItemCallBack(
                page * 100 + sub, {WhileShown(), [this](RedPointResults) { ShowPageBadges(); }}, false);
    }
}

/// Those of the page that is open.
void UIBuild::ShowPageBadges() {
    const int storageOnly = static_cast<int>(_togglePages.size()) - 1;
    for (int sub = 0; sub < std::ssize(PageRedPoints); ++sub) {
        // The shop has badges on pages before the storage page; storage has one, on its own page
        // at sub page 0. Elsewhere the badge is put out without asking.
        const bool isKnown = _mode == Mode::Shop ? _pageIndex >= 0 && _pageIndex < storageOnly
                                                 : _pageIndex == storageOnly && sub == 0;
        const bool isLit = isKnown && RedPointBuildPage::GetStatusForCall((_pageIndex + 1) * 100 + sub);
        PageRedPoints[sub]->ShowRedPoint(isLit, "");
    }
}

/// Each badge lies in a holder of its own, which is hidden where it doesn't count.
void UIBuild::ApplyBadgeRule() {
    const auto showHolder = [](UIRedPointCount& badge, bool show) {
        badge.object->Parent()->SetActive(show);
    };
    const bool isShop = _mode == Mode::Shop;
    for (const auto& badge : GroupRedPoints)
        showHolder(*badge, isShop != (badge == GroupRedPoints.back()));
    for (const auto& badge : PageRedPoints)
        showHolder(*badge, isShop || badge == PageRedPoints.front());
}

/// What was new on the page has been seen.
void UIBuild::ClearPageBadges() const {
    const int page = _pageIndex + 1;
    // An unlit page has nothing to clear, which saves the walk through the table.
    if (page < 1 || page > RedPointBuildPage::MAX_PAGE_COUNT || !RedPointBuildPage::GetStatusForCall(page))
        return;
    const bool isStorage = _mode == Mode::Storage;
    if (isStorage && page != RedPointBuildPage::MAX_PAGE_COUNT) return;
    GameDataManager::LoopTable<BuildingListList>([&](const BuildingListList& row) {
        // Storage is marked by the row with group 0 and place 0; in the shop the rows of the
        // page's group with a place above 0 are cleared.
        const bool isOfPage = isStorage ? row.BuildingGroup == 0 && row.BuildingGroupSort == 0
                                        : row.BuildingGroup == page && row.BuildingGroupSort > 0;
        if (isOfPage) RedPointBuildUnit::SetStatusForCall(row.Pkey, false);
    });
}

// What lies over it

void UIBuild::ShowBlockMask(bool show) {
    if (!_instance) return;
    _instance->_BlockMask->SetActive(show);
    // An outright call ends the brief state, so a mask shown this way stays until it is hidden by
    // another call.
    _instance->_maskIsBrief = false;
}

void UIBuild::ShowBlockMaskWhileLoading() {
    ShowBlockMask(true);
    // Set after ShowBlockMask, which clears it. Update then lifts the mask as soon as nothing is
    // loading.
    if (_instance) _instance->_maskIsBrief = true;
}

void UIBuild::HandleBlockMask(const RequestBuildingBlockMask& request) {
    ShowBlockMask(request.IsShown);
}

void UIBuild::ShowBuildingAvatar(bool show) {
    if (!_instance) return;
    UIBuildingAvatar& panel = *_instance->_buildingAvatar;
    panel.object->SetActive(show);
    const BuildingFocus* focus = BuildingFocus::Current();
    const Building* building = focus ? focus->FocusBuilding() : nullptr;
    // Filled only when it is shown with a building in hand; hiding it leaves its contents as they
    // are.
    if (show && building) panel.Setup(building->BuildingID, building->BuildingPkey);
}

void UIBuild::HandleLooks(const RequestBuildingLooks& request) {
    ShowBuildingAvatar(request.IsShown);
}
