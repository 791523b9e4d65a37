/*
 * Lets the player pick an item to ask the guild for and sends that request. Choosing a tab fetches
 * the page's list, selects its first item and fills the scroll; a tap on a row moves the
 * selection, the detail panel and the highlight together through _selected. Lists are built on
 * first use and dropped when events are unregistered, so the owned counts in them are as old as
 * the showing.
 */
#include "guild/help/UIRequestList.h"

#include <algorithm>
#include <tuple>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Log.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/GuildEvents.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/bag/UIWarehouseNew.h"
#include "player/guild/GuildShareRequests.h"
#include "player/items/PlayerStorage.h"
#include "ui/look/IconManager.h"
#include "ui/widgets/UIItemIcon.h"

COMPONENT(UIRequestSelectItem);
COMPONENT(UIRequestList);

static std::uint16_t CountOf(std::int32_t itemKey) {
    return PlayerData::Of<PlayerItems>().GetSingleStorageItem(itemKey).Num;
}

// The chosen one

void UIRequestSelectItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, ImgIcon, TextName, TextDesc, TextStoreageCount);
    BIND_HANDLERS(bind, BtnClick_OnClickRequest);
}

void UIRequestSelectItem::SetInfo(const Itemlist& row) {
    constexpr std::int32_t owned = 1810313;
    _item = row.Pkey;
    TextName->SetText(StringReader::GetString(row.ItemName));
    TextDesc->SetText(StringReader::GetString(row.ItemDesc));
    IconManager::GetRawImageIcon(ImgIcon, row.ItemIcon._String());
    TextStoreageCount->SetText(fmt::format("{} {}", StringReader::GetString(owned), CountOf(row.Pkey)));
}

void UIRequestSelectItem::BtnClick_OnClickRequest() {
    // The key is the one the last SetInfo stored. The window closes as soon as the request is
    // sent, without waiting for an answer.
    ZORProtocol::Request_Q_CreateHelp(_item);
    if (auto* window = object->GetAbove<UIRequestList>()) window->Close();
}

// The list

void UIRequestList::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, Toggles, Scroll, ItemSample, NoItemObj, SelectItem);
    BIND_HANDLERS(bind, Toggle_SelectPage, BtnClick_Close);
}

void UIRequestList::Init() {
    Scroll.SetUp(this, ItemSample, &UIRequestList::OnItemUpdated);
}

void UIRequestList::RegisterEvent() {
    Listen<OnGuildGone>(&UIRequestList::BtnClick_Close);
    // The first toggle is marked while ShowAll is loaded below, so the two have to stand for the
    // same page.
    for (std::size_t i = 0; i < Toggles.size(); ++i)
        Toggles[i]->SetValueQuietly(i == 0);
    SelectPage(WarehousePage::ShowAll);
}

void UIRequestList::SelectPage(WarehousePage page) {
    const auto& items = GetItemlist(page);
    SelectItem->object->SetActive(!items.empty());
    NoItemObj->SetActive(items.empty());
    // The list keeps only key and count, so the row is looked up again for the panel. This comes
    // before Scroll.Show because OnItemUpdated compares each key with _selected; in the other
    // order the rows would be drawn with the old highlight.
    if (!items.empty())
        if (const auto row = GameDataManager::GetData<Itemlist>(items[0].PKeyItem, Key::Full))
            SelectItemOf(*row);
    Scroll.Show(items);
}

/// What the player has least of comes first.
const std::vector<ItemData>& UIRequestList::GetItemlist(WarehousePage page) {
    // A new page gets an empty vector at once, so a page without items is remembered too and the
    // table isn't scanned again. The returned reference survives the adding of other pages, as
    // std::map doesn't move its entries, but not the clearing of the map.
    const auto [place, isNew] = _itemDataDic.try_emplace(page);
    if (!isNew) return place->second;
    std::vector<std::tuple<std::uint16_t, std::int32_t, std::int32_t>> found;  // count, level, key
    const std::int32_t level = OwnLevel();
    GameDataManager::LoopTable<Itemlist>([&](const Itemlist& row) {
        const bool isOnPage = page == WarehousePage::ShowAll || WarehousePage{row.ItemTab} == page;
        if (isOnPage && row.RequestCount >= 1 && level >= row.LevelLimit)
            found.emplace_back(CountOf(row.Pkey), row.LevelLimit, row.Pkey);
    });
    // Tuples compare from left to right: count, then level limit, then key. So (0, 10, 7) comes
    // before (0, 20, 3), and both come before (2, 1, 1).
    std::ranges::sort(found);
    for (const auto& [count, limit, key] : found)
        place->second.push_back({key, count});
    return place->second;
}

void UIRequestList::OnItemUpdated(UIItemIcon& icon, const ItemData& item) {
    icon.SetClickEvent({this, &UIRequestList::OnItemClicked});
    icon.SetItem(item.PKeyItem, item.Num);
    icon.SetSelect(item.PKeyItem == _selected);
}

void UIRequestList::OnItemClicked(UIItemIcon& icon) {
    // Id 0 means there is no item to look up, so the tap is dropped without an error in the log.
    if (icon.ItemId() == 0) return;
    const auto row = GameDataManager::GetData<Itemlist>(icon.ItemId(), Key::Full);
    if (!row) return Log::Error("UIRequestList Click item data is null,data.ItemId is:{}", icon.ItemId());
    SelectItemOf(*row);
    // The highlight is worked out from _selected in OnItemUpdated, so the rows have to be gone
    // through again once it has changed.
    Scroll.Refresh();
}

void UIRequestList::SelectItemOf(const Itemlist& row) {
    _selected = row.Pkey;
    SelectItem->SetInfo(row);
}
