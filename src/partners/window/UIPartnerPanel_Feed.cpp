/*
 * Lists the foods that the chosen ride likes and sends one as a gift when it is dropped on the
 * drop area. A changed selection rebuilds `_foodItemsDatas` from the ride's tastes, and
 * `setItemViewPageIndex` copies one page of that list into the slots. A drag sets
 * `_dragingItemView`, which holds back redrawing until the drag ends. The drop sends the request,
 * and its answer plays the animation, drops a used-up food and draws the page again.
 */
#include "partners/window/UIPartnerPanel_Feed.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/PlayerHas.h"
#include "data/rows/CreaturesRows.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Text.h"
#include "events/PartnerEvents.h"
#include "events/ZOREvent.h"
#include "native/Read.h"
#include "partners/UIPartnerNew.h"
#include "partners/window/UIPartnerDeployBaseDetailTool.h"
#include "player/PlayerData.h"
#include "player/partners/PartnerRequests.h"
#include "player/partners/PartnerService.h"
#include "player/partners/PlayerPartners.h"
#include "ui/confirm/CheckItemCostUtility.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/tips/UITips.h"
#include "ui/touch/UIDragItem.h"
#include "ui/touch/UIDragManager.h"

COMPONENT(UIPartnerPanel_Feed);

void UIPartnerPanel_Feed::Bind(Binder& bind) {
    BIND_FIELDS(bind, _baseDetail, _feedNumText, _nonItemMes, _leftBtn, _rightBtn, _dropAreaGo,
                _foodItemViews, CustomDGManager);
    BIND_HANDLERS(bind, click_Page);
}

void UIPartnerPanel_Feed::onPartnerUIInit(UIPartnerNew& window) {
    UIPartnerPanel_Abstract::onPartnerUIInit(window);
    _dropAreaGo->SetActive(false);
    CustomDGManager->Init({this, &UIPartnerPanel_Feed::onBeginDragItemView}, {},
                          {this, &UIPartnerPanel_Feed::onEndDragItemView}, {});
    for (std::size_t i = 0; i < _foodItemViews.size(); ++i) {
        // `IDX` is the slot's place in `_foodItemViews`, the same number by which
        // `onBeginDragItemView` looks the slot up.
        auto* item = _foodItemViews[i]->iconGo()->Get<UIDragItem>();
        item->IDX = static_cast<int>(i);
        CustomDGManager->AddDragItem(*item);
    }
}

void UIPartnerPanel_Feed::Shown() {
    // A drag left over from an earlier showing would make `setItemViewPageIndex` return at once,
    // and the first fill below would draw nothing.
    _dragingItemView = nullptr;
    ZOREvent::Register<OnResponse_A_Gift>(WhileShown(), [this](const auto& answer) { OnResponse(answer); });
    partnerUI()->nowData.onChangeSelectPartnerDataEvent.Add(
        {WhileShown(),
         [this](bool samePartnerPKey, bool) { onChangeSelectPartnerDataEvent(samePartnerPKey); }});
    // The first fill. False makes it collect the foods anew and begin at page 0.
    onChangeSelectPartnerDataEvent(false);
}

// With the same key the collected foods and the page stay, and just the number of gifts and the
// slots are drawn again.
void UIPartnerPanel_Feed::onChangeSelectPartnerDataEvent(bool samePartnerPKey) {
    const UIPartnerData& data = partnerUI()->nowData;
    if (data.partnerType != PartnerType::Ride)
        return Log::Error("例外的夥伴類型：{}", static_cast<std::int32_t>(data.partnerType));
    _baseDetail->deploy_ride(data);
    renewFeedNum();
    if (samePartnerPKey) return setItemViewPageIndex(_foodItemViewPageIndex);
    // Cleared before the tastes are looked up, so a ride without a `PartnerList` row shows an
    // empty page and not the foods of the one before.
    _foodItemsDatas.clear();
    if (data.select.partnerListData) CollectFood(*data.select.partnerListData);
    setItemViewPageIndex(0);
}

// Food: each only once, with the most hearts that it has anywhere

void UIPartnerPanel_Feed::CollectFood(const PartnerList& tastes) {
    // The order decides the hearts: `seen` is shared by all the calls and the first to name a food
    // wins. One that is in both `FavoriteItem03` and `FavoriteGroup01` is met at level 3 first,
    // and the later call at level 1 passes over it.
    const auto keys = [](const NArray& list) { return ListOf<std::int32_t>(list); };
    std::set<std::int32_t> seen;
    addFeedItemByGroup(3, keys(tastes.FavoriteGroup03), seen);
    addFeedItemByPKey(3, keys(tastes.FavoriteItem03), seen);
    addFeedItemByGroup(2, keys(tastes.FavoriteGroup02), seen);
    addFeedItemByPKey(2, keys(tastes.FavoriteItem02), seen);
    addFeedItemByGroup(1, keys(tastes.FavoriteGroup01), seen);
    addFeedItemByPKey(1, keys(tastes.FavoriteItem01), seen);
    addFeedItemByGroup(0, keys(tastes.OrdinaryGroup), seen);
}

void UIPartnerPanel_Feed::addFeedItemByGroup(int favoriteLevel, const Keys& groups,
                                             std::set<std::int32_t>& seen) {
    const auto& foods = PlayerData::Of<ItemListService>().itemMap_partnerGiftGroup_datas;
    for (const std::int32_t group : groups) {
        // Keys of 0 or less name no group and are passed over without a log entry.
        if (group <= 0) continue;
        const auto found = foods.find(group);
        if (found == foods.end()) {
            Log::Error("PartnerList 填的 ItemGroup 目標不存在 ItemList 表中：{}", group);
            continue;
        }
        for (const Itemlist& item : found->second) {
            if (!seen.insert(item.Pkey).second)
                Log::Info("重複檢查食物：{}", item.Pkey);
            else if (PlayerHas(Owned::Item, item.Pkey) > 0)
                _foodItemsDatas.push_back({item, favoriteLevel});
        }
    }
}

/// What is named by itself is there also when the player has none: it can be bought.
void UIPartnerPanel_Feed::addFeedItemByPKey(int favoriteLevel, const Keys& items,
                                            std::set<std::int32_t>& seen) {
    for (const std::int32_t key : items) {
        if (key <= 0) continue;
        const auto item = GameDataManager::GetData<Itemlist>(key, Key::Full, false);
        if (!item)
            Log::Error("PartnerList 填的 ItemList PKey 目標不存在 ItemList 表中：{}", key);
        else if (seen.insert(item->Pkey).second)
            _foodItemsDatas.push_back({*item, favoriteLevel});
        else
            Log::Info("重複加入食物：{}", key);
    }
}

void UIPartnerPanel_Feed::renewFeedNum() {
    // A key for `GetVariableInteger`, not the number itself. Without care data the old text stays.
    constexpr std::int32_t most = 105;
    const auto left =
        PlayerData::Of<PlayerPartners>().TryGetPartnerCareData(partnerUI()->nowData.partnerType);
    if (left)
        _feedNumText->SetText(
            StringReader::GetSomeOfAll(left->Gift, GameDataManager::GetVariableInteger(most, 0)));
}

/// Not while some food is being dragged: another would take its place, or none.
void UIPartnerPanel_Feed::setItemViewPageIndex(int index) {
    if (_dragingItemView) return;
    const int size = static_cast<int>(_foodItemViews.size()),
              count = static_cast<int>(_foodItemsDatas.size());
    // Rounds up. With 6 slots, 13 foods give (13 + 5) / 6 - 1 = 2, so pages 0 to 2; 12 foods give
    // 1. No food gives -1, which is raised to 0. There must be at least one slot, as `size` is the
    // divisor.
    const int last = std::max(0, (count + size - 1) / size - 1);
    // Callers may ask for a page that isn't there: `click_Page` adds its step unchecked, and the
    // last page can vanish when its one food is used up.
    const int page = std::clamp(index, 0, last);
    if (std::exchange(_foodItemViewPageIndex, page) != page) UITips::CloseTip();
    _leftBtn->SetActive(page > 0);
    _rightBtn->SetActive(page < last);
    for (int i = 0; i < size; ++i) {
        // On page 2 with 6 slots, slot 0 shows food 12. If there are 13 foods, slots 1 to 5 are
        // past the end and are emptied.
        const int food = i + size * page;
        _foodItemViews[static_cast<std::size_t>(i)]->setData(
            food < count ? std::optional(_foodItemsDatas[static_cast<std::size_t>(food)]) : std::nullopt);
    }
    constexpr std::int32_t nothingForPeople = 1900069, nothingForAnimals = 1900070;
    const bool isPerson = partnerUI()->nowData.partnerType == PartnerType::Npc;
    _nonItemMes->SetText(StringReader::GetString(isPerson ? nothingForPeople : nothingForAnimals));
    _nonItemMes->object->SetActive(count == 0);
}

// Feeding

void UIPartnerPanel_Feed::onBeginDragItemView(int index) {
    _dropAreaGo->SetActive(true);
    _dragingItemView = _foodItemViews[static_cast<std::size_t>(index)];
    UITips::CloseTip();
}

void UIPartnerPanel_Feed::onEndDragItemView(int /*index*/, PointerEvent* event, Object* target) {
    const bool isGiven = target && target == _dropAreaGo;
    _dropAreaGo->SetActive(false);
    // Let go of first, or the redraw below would be held back as if the drag still went on.
    const UIPartnerItem_Food* dragged = std::exchange(_dragingItemView, nullptr).Get();
    // A copy, taken before the redraw, which may put another food into the same slot.
    const auto food = dragged ? dragged->foodData : std::nullopt;
    setItemViewPageIndex(_foodItemViewPageIndex);  // an answer may have come meanwhile
    const UIPartnerData& data = partnerUI()->nowData;
    if (!food) return;
    if (!event) return Log::Error("eventData == null !!");
    if (!isGiven) return;
    const auto left = PlayerData::Of<PlayerPartners>().TryGetPartnerCareData(data.partnerType);
    if (!left) return;
    if (left->Gift == 0) return UIPromptMessage::CenterMsg(UIPartnerNew::NoGiftsLeft(data.partnerType));
    // Ride and food are held by value, so the request names what was dropped even if the selection
    // or the list has changed when the callback runs.
    const auto give = [partner = data.selectPartnerId, item = food->item.Pkey] {
        ZORProtocol::Request_Q_Gift(partner, item);
    };
    CheckItemCostUtility::Check(food->item.Pkey, 1, false, true, {this, give});
}

void UIPartnerPanel_Feed::OnResponse(const OnResponse_A_Gift& answer) {
    constexpr std::int32_t fed = 109;
    constexpr std::array<const char*, 4> Fx_ClosenessNames{
        "", "Effect/SystemFeatures/Closeness/FX_Closeness_Lv1",
        "Effect/SystemFeatures/Closeness/FX_Closeness_Lv2",
        "Effect/SystemFeatures/Closeness/FX_Closeness_Lv3"};
    const auto food = std::ranges::find(_foodItemsDatas, answer.ItemPKey,
                                        [](const ItemFoodData& one) { return one.item.Pkey; });
    if (food == _foodItemsDatas.end()) return Log::Error("沒有對應的食物資料！");
    // Must come before the erase, which makes `food` invalid. `CollectFood` gives levels 0 to 3,
    // which fit the four names.
    partnerUI()->play3DModelAnim(fed, Fx_ClosenessNames[static_cast<std::size_t>(food->favoriteLevel)]);
    if (PlayerHas(Owned::Item, answer.ItemPKey) == 0) _foodItemsDatas.erase(food);
    renewFeedNum();
    // Pulls the page back if the erase emptied the last one. During a drag this does nothing, and
    // `onEndDragItemView` makes up for it.
    setItemViewPageIndex(_foodItemViewPageIndex);
}
