/*
 * Shows one workshop: a paged list of what it can make, its queue slots, and a drop area that
 * products are pulled onto. Open stores the building's ID and Setup fills the window from it;
 * listeners and UpdateUI refresh parts of it later. A new list stays hidden until its pictures
 * have reported, then ShowList uncovers it. A drag runs through BeginDrag, Drag and EndDrag, which
 * hands the product's key to Produce.
 */
#include "farm/production/UIProduct.h"

#include <algorithm>
#include <tuple>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/RowGroups.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/ProductionRows.h"
#include "engine/core/Log.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "events/BuildingEvents.h"
#include "events/LessonEvents.h"
#include "events/PlayerEvents.h"
#include "events/RegEvent.h"
#include "farm/ProduceManager.h"
#include "farm/ProduceTip.h"
#include "farm/production/DropZone.h"
#include "farm/production/UIProductQueueItem.h"
#include "farm/production/slotProductBase.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/items/PlayerStorage.h"
#include "player/progress/PlayerBuffs.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "ui/confirm/CheckItemCostUtility.h"
#include "ui/dialog/ScreenLock.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/domain/Building.h"

COMPONENT(UIProduct);
COMPONENT(UIProductPage);
COMPONENT(UIProduceLockTip);

void UIProduceLockTip::Bind(Binder& bind) {
    BIND_FIELDS(bind, _title, _desc);
}

// The item is looked up through the product, so the check on it has to stand for both rows.
void UIProduceLockTip::Setup(std::int32_t productPkey) {
    const auto product = GameDataManager::GetData<ProductList>(productPkey, Key::Full);
    const auto item = GameDataManager::GetLinked<Itemlist>(product, &ProductList::ProductId);
    if (!item) return;
    _title->SetText(StringReader::GetString(item->ItemName));
    _desc->SetText(StringReader::GetOpensAtLevel(product->LVlimit));
}

void UIProductPage::Bind(Binder& bind) {
    BIND_FIELDS(bind, entries);
}

void UIProduct::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _textTitle, _level, _produceBasePage, _listProduce, _tip, _tipLock, _pageButtonL,
                _pageButtonR, _openLevelUp, _switchBuildingR, _switchBuildingL, _dropArea, _dropAreaImages,
                _queueItems);
    BIND_HANDLERS(bind, MovePageLeft, MovePageRight, ShowNext, OpenLevelUp);
}

void UIProduct::Init() {
    _instance = this;
    _listProduce->letGo.Add({this, &UIProduct::SettlePage});
}

// A building

void UIProduct::RegisterEvent() {
    HideTips();
    ShowSwitches();
    Listen<OnBuffsChanged>(&UIProduct::ShowSwitches);
    Listen<OnStorageItemModified>(&UIProduct::ShowCounts);
    Listen(&UIProduct::HandleBuilding);
    Listen<OnLevelChanged>(&UIProduct::CreateProduceList);
}

/// A bonus brings them.
void UIProduct::ShowSwitches() {
    const bool canSwitch =
        PlayerData::Of<PlayerBuffs>().CheckHaveBuffByServer(eBuffType::Buff_ProduceBuildingQuickSwitch);
    _switchBuildingR->SetActive(canSwitch);
    _switchBuildingL->SetActive(canSwitch);
}

void UIProduct::UnregisterEvent() {
    _FocusBuildingID = 0;
    _camera.LockCamera(0);
    // The window may go while pictures are still loading, before ShowList has lifted the lock.
    _iconLock = nullptr;
}

void UIProduct::Open(std::uint64_t buildingID) {
    _FocusBuildingID = buildingID;
    Setup();
}

void UIProduct::Setup() {
    if (_FocusBuildingID == 0) return Close();
    // Has to come before CreateProduceList, which puts the new list off while it finds the drop
    // area shown.
    _dropArea->SetActive(false);
    CreateProduceList();
    HideMaterial();
    CreateQueueList();
    _camera.LockCamera(_FocusBuildingID);
    const Building* building = Building::GetBuildingByID(_FocusBuildingID);
    const auto row = building ? building->Row() : std::nullopt;
    if (!row) return;
    _textTitle->SetText(StringReader::GetString(row->BuildingNameId));
    SetupLevelUp(row->Pkey, *_level, *_openLevelUp);
}

/// It has been made anew, as when it has got another level.
void UIProduct::HandleBuilding(const OnBuildingStarted& event) {
    if (event.Started && event.Started->BuildingID == _FocusBuildingID) Setup();
}

void UIProduct::SetupLevelUp(std::int32_t buildingPkey, Text& levelText, Object& levelUpButton) {
    const auto row = GameDataManager::GetData<BuildingListList>(buildingPkey, Key::Full);
    if (!row) return;
    levelText.SetText(StringReader::GetLevel(row->Level));
    levelText.object->SetActive(row->Level > 0);
    // The next level is a row that names this one as its predecessor: for key 20, one with
    // PreBuildingList 20.
    const auto next = GameDataManager::FirstRow<BuildingListLevel>(
        [&](const BuildingListLevel& step) { return step.PreBuildingList == row->Pkey; });
    levelUpButton.SetActive(next.has_value());
}

void UIProduct::OpenLevelUp() {
    if (Building* building = Building::GetBuildingByID(_FocusBuildingID)) building->OpenLevelUp();
}

void UIProduct::UpdateUI() {
    if (!_instance || !_instance->isShow()) return;
    _instance->CreateProduceList();
    _instance->HideMaterial();
    _instance->CreateQueueList();
}

void UIProduct::SelectNextBuilding(bool next) {
    if (!_instance) return;
    using Place = std::tuple<std::int32_t, std::int32_t, std::uint64_t>;
    // Tuples compare from left to right: tag, then row key, then ID, which settles the order of
    // two workshops of the same kind.
    std::vector<Place> workshops;
    for (const Building* building : Building::GetBuildingByBuildingType(eBuildingType::Produce)) {
        const auto row = building->Row();
        if (row && building->GetModelStatus() == Building::ModelStatus::Final)
            workshops.emplace_back(row->BuildingTag, row->Pkey, building->BuildingID);
    }
    if (workshops.size() < 2) return;
    std::ranges::sort(workshops);
    const auto idOf = [](const Place& place) { return std::get<2>(place); };
    const auto now = std::ranges::find(workshops, _instance->_FocusBuildingID, idOf);
    if (now == workshops.end()) return;
    // A step back adds size - 1, because taking 1 from an unsigned 0 would wrap. With three
    // workshops, back from place 0 gives (0 + 2) % 3 = 2, and on from place 2 gives (2 + 1) % 3 =
    // 0.
    const auto place = static_cast<std::size_t>(now - workshops.begin()) + (next ? 1 : workshops.size() - 1);
    _instance->Open(idOf(workshops[place % workshops.size()]));
}

void UIProduct::ShowNext(bool next) {
    SelectNextBuilding(next);
}

// What it makes

std::vector<std::int32_t> UIProduct::FindProducts() const {
    const Building* building = Building::GetBuildingByID(_FocusBuildingID);
    const auto row = building ? building->Row() : std::nullopt;
    if (!row || building->BuildingType != eBuildingType::Produce) return {};
    std::vector<std::int32_t> products;
    std::size_t rare = 0;  // listed first, and only while the player has what they are made of
    GameDataManager::LoopTable<ProductList>([&](const ProductList& product) {
        // ShowLevel decides whether a product is listed, LVlimit whether it is locked: with 5 and
        // 8, a player at level 6 sees it locked.
        if (product.ProductgroupId != row->BuildingTypeVariable || product.ShowLevel > OwnLevel()) return;
        if (product.ProductType != 1) return products.push_back(product.Pkey);
        // Goes behind the rare ones already in front and before the ordinary ones, so the table's
        // order holds until the reversal below.
        if (PlayerData::Of<PlayerItems>().HasItem(product.MaterialId1))
            products.insert(products.begin() + static_cast<std::ptrdiff_t>(rare++), product.Pkey);
    });
    // Each of them was put in front of its page when it was added: there they stand the other way round.
    for (std::size_t page = 0; page < rare; page += Pager::onOne)
        std::reverse(products.begin() + static_cast<std::ptrdiff_t>(page),
                     products.begin() + static_cast<std::ptrdiff_t>(std::min(rare, page + Pager::onOne)));
    return products;
}

/// What the player pulls up stays what it is, whatever an answer brings meanwhile.
void UIProduct::CreateProduceList() {
    // A shown drop area is taken as a drag going on. The flag makes EndDrag call this again once
    // the area is hidden.
    _isListOld = _dropArea->IsShownItself();
    if (_isListOld) return;
    _products.Fill(FindProducts());
    _products.ToFirst();
    const int build = ++_build;
    _pendingIcons = 0;
    _produceBasePage.fill(_products.Pages(), [&](UIProductPage& page, std::span<const std::int32_t> keys) {
        // Goes over the places and not the keys: with three keys and five places, the last two
        // find no product and are hidden.
        for (std::size_t place = 0; place < page.entries.size(); ++place) {
            slotProductBase& entry = *page.entries[place];
            const auto product = place < keys.size()
                                     ? GameDataManager::GetData<ProductList>(keys[place], Key::Full)
                                     : std::nullopt;
            entry.object->SetActive(product.has_value());
            if (!product) continue;
            entry.Show(*product, OwnLevel() < product->LVlimit);
            // Counted when LoadIcon returns false. HandleIcon takes one off for each report, so a
            // report has to come after its count here.
            if (!entry.LoadIcon({this, [this, build] { HandleIcon(build); }})) ++_pendingIcons;
        }
    });
    if (_pendingIcons == 0) return ShowList();
    _listProduce->object->SetActive(false);
    if (!_iconLock) _iconLock = std::make_unique<ScreenLock>(Callback<void()>(), true);
}

/// There or not, each picture reports once. Those of an older list don't count any more.
void UIProduct::HandleIcon(int build) {
    // The order of the tests matters: when list 2 reports late while list 3 waits for four
    // pictures, && skips the countdown and the four stay.
    if (build == _build && --_pendingIcons == 0) ShowList();
}

void UIProduct::ShowList() {
    _iconLock = nullptr;
    _listProduce->object->SetActive(true);
    _products.ToFirst();
    UpdatePageButtons();
    _listProduce->SetPlace({0, 0});
}

void UIProduct::ShowCounts() {
    for (auto* entry : _listProduce->object->GetAllBelow<slotProductBase>())
        entry->ShowCount();
}

// Its pages

static void LockPages(const RequestLockPages& request) {
    if (request.List == RequestLockPages::Of::Products) UIProduct::SetLockScrollView(request.Lock);
}
static const RegEvent pageListeners[] = {&LockPages};

void UIProduct::SetLockScrollView(bool lock) {
    // The flag is static and set even without a window, so one that is loaded later still finds it
    // in UpdatePageButtons.
    _LockScrollView = lock;
    if (_instance) _instance->UpdatePageButtons();
}

void UIProduct::UpdatePageButtons() {
    _pageButtonL->SetActive(!_LockScrollView && _products.HasLeft());
    _pageButtonR->SetActive(!_LockScrollView && _products.HasRight());
}

void UIProduct::MovePage(int by) {
    if (by < 0 ? !_products.HasLeft() : !_products.HasRight()) return;
    _products.Turn(by);
    UpdatePageButtons();
    HideMaterial();
    GlideToPage();
}

/// Whoever pulls the list sees a whole page in the end, too.
void UIProduct::SettlePage() {
    // With a single page there is nowhere to glide, and GlideToPage would divide by 0.
    if (!_products.IsSeveral()) return;
    const auto pages = static_cast<int>(_products.Pages().size());
    // Turn takes a difference: from page 1 to 2 it gets 1. If the page stays the same it gets 0,
    // and the glide just straightens the list.
    _products.Turn(_listProduce->PageAfterPull(_products.Page(), pages) - _products.Page());
    UpdatePageButtons();
    GlideToPage();
}

void UIProduct::GlideToPage() {
    // A glide still running would pull the list towards its old target at the same time.
    _scrolling.Stop();
    const auto last = static_cast<float>(_products.Pages().size() - 1);
    // The target is a share of the whole way: with three pages last is 2, so page 1 glides to 0.5.
    _scrolling = StartRoutine(ScrollView::GlideTo(_listProduce, static_cast<float>(_products.Page()) / last));
}

// Tips

static void PlaceAbove(Object* tip, const slotProductBase& entry) {
    const Rect card = entry.object->Rect()->ScreenRect();
    UIManager::SetLocalPositionByScreen(tip, {card.x + card.width / 2, tip->transform.Position().y});
}

void UIProduct::SetMaterial(slotProductBase& entry) {
    const auto product = GameDataManager::GetData<ProductList>(entry.Pkey, Key::Full);
    if (!product) return;
    // Places that the product doesn't need stay 0. ItemsOf must give no more than four, since its
    // size ends the loop.
    std::array<std::int32_t, 4> materials{}, counts{};
    const auto needs = ItemsOf(*product);
    for (std::size_t i = 0; i < needs.size(); ++i)
        std::tie(materials[i], counts[i]) = std::tuple(needs[i].pkey, needs[i].count);
    _tip->ShowProduceTip(product->ProductId, materials, counts, product->Producttime);
    PlaceAbove(_tip->object, entry);
}

void UIProduct::HideMaterial() {
    _tip->CloseTip();
}

void UIProduct::TellToPull(slotProductBase& entry) {
    constexpr std::int32_t takesTheseAndAPull = 1749014;
    HideMaterial();
    const auto product = GameDataManager::GetData<ProductList>(entry.Pkey, Key::Full);
    if (!product) return;
    const auto made = GameDataManager::GetData<Itemlist>(product->ProductId, Key::Full);
    const std::string name = made ? StringReader::GetString(made->ItemName) : "";
    UIPromptMessage::CenterMsg(
        StringReader::GetString(takesTheseAndAPull, NamesAndCounts(ItemsOf(*product)), name));
}

void UIProduct::ShowLockTip(slotProductBase& entry) {
    _tipLock->Setup(entry.Pkey);
    _tipLock->object->SetActive(true);
    PlaceAbove(_tipLock->object, entry);
}

void UIProduct::HideTips() {
    HideMaterial();
    _tipLock->object->SetActive(false);
}

// Pulled up

void UIProduct::BeginDrag(slotProductBase&) {
    HideMaterial();
    // Being shown also tells CreateProduceList that a drag is on.
    _dropArea->SetActive(true);
    TintDropZone(_dropAreaImages, false);
}

bool UIProduct::RaycastDragArea(Vector2 pointer) const {
    return _dropArea->Rect()->ContainsScreenPoint(pointer);
}

void UIProduct::Drag(Vector2 pointer) {
    TintDropZone(_dropAreaImages, RaycastDragArea(pointer));
}

void UIProduct::EndDrag(slotProductBase& entry, PointerEvent* event) {
    constexpr std::int32_t letGoAbove = 1749007;
    HideMaterial();
    const bool isOver = event && RaycastDragArea(event->position);
    Log::Info("RaycastMyBuilding {}", isOver);
    // Copied before the rebuild, which may fill this entry with another product.
    const std::int32_t product = entry.Pkey;
    // Hidden before the rebuild, or CreateProduceList would take the drag for still running and
    // put the list off again.
    _dropArea->SetActive(false);
    if (_isListOld) CreateProduceList();
    if (isOver) return Produce(product);
    if (event) UIPromptMessage::CenterMsg(letGoAbove);
}

void UIProduct::Produce(std::int32_t product) {
    constexpr std::int32_t allBusy = 1810109;
    ProduceManager* manager = ProduceManager::_instance();
    if (!manager) return;
    if (ProduceManager::CheckQueueFullC::Ask(manager, _FocusBuildingID) > 0)
        return UIPromptMessage::CenterMsg(allBusy);
    // For the workshop that the player saw, whatever the window shows by then
    const auto produce = [building = _FocusBuildingID, product] {
        ProduceManager::Q_Produce::Do(ProduceManager::_instance(), building, product);
    };
    CheckItemCostUtility::CheckWithProductMaterial(product, {this, produce});
}

// Its queue

void UIProduct::CreateQueueList() {
    // A slot needs both a control and a price: six controls and eight prices make six slots, and
    // without prices none show.
    const auto prices = GameDataManager::GetVariableIntegerArray(slotPrices);
    const std::size_t count = std::min(_queueItems.size(), prices ? prices->size() : 0);
    const auto queue = ProduceManager::QueueOf(_FocusBuildingID);
    constexpr std::int32_t freeSlots = 76;
    // Held to the size of slots, because queue.slots[i] is read for each shown index below open.
    // While the queue isn't known, a game variable gives the number and those slots are drawn
    // empty.
    const std::int32_t open = queue.isKnown
                                  ? std::min(queue.open, static_cast<std::int32_t>(queue.slots.size()))
                                  : GameDataManager::GetVariableInteger(freeSlots, 0);
    const std::uint64_t now = TimeComponent::GetServerTime();
    int unfinished = 0;
    for (std::size_t i = 0; i < _queueItems.size(); ++i) {
        UIProductQueueItem& item = *_queueItems[i];
        item.object->SetActive(i < count);
        if (i >= count) continue;
        const auto index = static_cast<std::int32_t>(i);
        if (index >= open) {
            // The first slot past the open ones can be unlocked next: with three open that is
            // index 3, while 4 and later are just locked.
            item.SetData(std::nullopt, false, index == open, index);
            continue;
        }
        const auto slot = queue.isKnown ? queue.slots[i] : UIProductQueueItem::ProduceSlotData();
        // The first slot still unfinished is the one in the making: for finished, running,
        // running, empty the count goes 0, 1, 2, 2, and the second slot alone gets true. An empty
        // slot right after the first running one gets true as well, but SetData settles empty and
        // finished slots before it looks at making.
        if (slot.PKeyProduce != 0 && now < slot.FinishTime) ++unfinished;
        item.SetData(slot, unfinished == 1, false, index);
    }
}
