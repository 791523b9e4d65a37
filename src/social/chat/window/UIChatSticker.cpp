/*
 * Shows stickers by group and passes the chosen one's id to the callback given to `Init`. That
 * sorts the table's rows into groups and makes a tab for each; a tab that is switched on fills the
 * one shared list with its group. A click goes from the item up to the sheet, which sends and then
 * closes.
 */
#include "social/chat/window/UIChatSticker.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "shop/vip/PlayerVip.h"
#include "ui/look/IconManager.h"

COMPONENT(UIChatStickerItem);
COMPONENT(UIChatSticker);

// A sticker

void UIChatStickerItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, ImgSticker, TxtVipUnlock, GoVipUnlock);
    BIND_HANDLERS(bind, BtnClick_Select);
}

void UIChatStickerItem::SetInfo(const ChatStickerList& row) {
    constexpr std::int32_t fromLevel = 1811334;
    constexpr Color ClrGray(0.53f, 0.53f, 0.53f, 1);
    _sticker = row.Pkey;
    // Locked while the player's level is below the row's: level 2 doesn't open a sticker of level
    // 3, level 3 does. `cmp_less` compares rightly even if one side is signed and the other isn't.
    isLock = std::cmp_less(PlayerData::Of<PlayerVip>().VIP(), row.Viplevel);
    GoVipUnlock->SetActive(isLock);
    TxtVipUnlock->SetText(StringReader::GetString(fromLevel, row.Viplevel));
    ImgSticker->SetColor(isLock ? ClrGray : Color(1, 1, 1, 1));
    IconManager::GetRawImageIcon(ImgSticker, row.ItemIcon._String());
}

void UIChatStickerItem::BtnClick_Select() {
    if (!isLock) object->GetAbove<UIChatSticker>()->Select(_sticker);
}

// All of them

void UIChatSticker::Bind(Binder& bind) {
    BIND_FIELDS(bind, ItemPrototype, FirstToggle);
}

void UIChatSticker::Init(Callback<void(std::int32_t)> send) {
    SendMsgDelegate = std::move(send);
    // Groups stand in the order in which the table first names them: rows of groups 2, 1, 2 give
    // the tabs 2 and 1. Rows are appended, so this is to run once.
    GameDataManager::LoopTable<ChatStickerList>([this](const ChatStickerList& row) {
        auto group = std::ranges::find(groupStickersDic, row.Group, &Group::number);
        if (group == groupStickersDic.end()) group = groupStickersDic.insert(group, {row.Group, {}});
        group->stickers.push_back(row);
    });
    // Tabs are made only when all groups are there, since an insertion can move the groups in
    // memory. The handlers keep the index for the same reason. A group is created together with
    // its first row, so `stickers[0]` exists.
    for (std::size_t i = 0; i < groupStickersDic.size(); ++i) {
        Group& group = groupStickersDic[i];
        Object* tab = FirstToggle->object;
        group.tab = i == 0 ? FirstToggle.Get() : tab->Clone(tab->Parent())->Get<Toggle>();
        group.tab->change.Add({this, [this, i](bool isOn) {
                                   if (isOn) SetItemList(groupStickersDic[i]);
                               }});
        // Its first sticker stands for the group.
        IconManager::GetRawImageIcon(group.tab->object->GetBelow<Picture>(true),
                                     group.stickers[0].ItemIcon._String());
    }
}

void UIChatSticker::SetActive(bool active) {
    object->SetActive(active);
    if (!active || groupStickersDic.empty()) return;
    // Set quietly, so that the tabs' handlers don't fill the list as well; it is filled once,
    // below.
    for (const Group& group : groupStickersDic)
        group.tab->SetValueQuietly(&group == &groupStickersDic[0]);
    SetItemList(groupStickersDic[0]);
}

void UIChatSticker::SetItemList(const Group& group) {
    ItemPrototype.fill(group.stickers,
                       [](UIChatStickerItem& item, const ChatStickerList& row) { item.SetInfo(row); });
    object->GetBelow<ScrollView>()->SetPlaceQuietly({0, 1});
}

void UIChatSticker::Select(std::int32_t sticker) {
    SendMsgDelegate(sticker);
    SetActive(false);
}
