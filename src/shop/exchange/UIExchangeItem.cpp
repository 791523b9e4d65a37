/*
 * Draws one exchange and tells a tap on an icon from a finger that rests on it.
 * `UIExchangeItem::Show` turns the flags into the state of each icon and of the claim button. An
 * icon that is still open gets a callback that carries its position back to the list, while the
 * finished exchange is claimed from here. A press runs from `PointerDown` through `Update` to
 * `EndPress`, and `Click` then reads whether it was a long one.
 */
#include "shop/exchange/UIExchangeItem.h"

#include <utility>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "data/resources/RowGroups.h"
#include "engine/core/time/Clock.h"
#include "engine/ui/graphics/Text.h"
#include "events/FlyToRequests.h"
#include "events/ShopEvents.h"
#include "events/ZOREvent.h"
#include "player/items/ItemRoom.h"
#include "shop/exchange/ExchangeManager.h"
#include "shop/exchange/ExchangeRequests.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/TipOperate.h"
#include "ui/tips/UITips.h"
#include "world/control/InputManager.h"

COMPONENT(UIExchangeIcon);
COMPONENT(UIExchangeItem);

// A thing

void UIExchangeIcon::Bind(Binder& bind) {
    BIND_FIELDS(bind, itemIcon, itemNumber, okObject, tip);
}

void UIExchangeIcon::Show(std::int32_t item) {
    itemID = item;
    tip->UpdateTipItemData(TipType::Text_ItemPKey, itemID);
    const auto row = GameDataManager::GetData<Itemlist>(itemID, Key::Any);
    itemIcon->Reload(row ? row->ItemIcon._String() : "");
}

void UIExchangeIcon::Reload(std::int32_t item, std::int32_t itemCount, Callback<void()> clicked) {
    Show(item);
    onClick = std::move(clicked);
    // Needs the new `onClick`: an icon that can be handed in switches its tip off, so that a tap
    // has one meaning.
    tip->SetOn(!onClick);
    const bool isAsked = itemCount > 0;
    const bool hasEnough = isAsked && std::int64_t{Reward::GetPlayerHaveNum(itemID)} >= itemCount;
    itemNumber->SetText(isAsked ? StringReader::GetAmount(itemCount, hasEnough) : "");
    // An empty place has key 0 and gets no mark, though nothing is asked for there either.
    okObject->SetActive(itemID != 0 && !isAsked);
}

void UIExchangeIcon::PointerDown(PointerEvent&) {
    isPress = itemID != 0;
    isLongPress = false;
    PressTime = 0;
}

void UIExchangeIcon::Update() {
    if (!isPress || isLongPress) return;
    PressTime += Clock::Delta();
    // Time adds up frame by frame and must exceed the limit: with a limit of 0.5 and frames of
    // 0.2, the tip opens on the third, at 0.6. Setting `isLongPress` then keeps it from opening
    // again.
    if (PressTime <= InputManager::LongPressMaxTime) return;
    isLongPress = true;
    UITips::ShowTip(TipType::Text_ItemPKey, object, itemID);
}

void UIExchangeIcon::EndPress() {
    // `PointerUp`, `Click` and `Disabled` all end here, and clearing `isPress` lets just the first
    // of them close the tip. `isLongPress` stays set until the next press, as `Click` reads it
    // afterwards.
    if (std::exchange(isPress, false) && isLongPress) UITips::CloseTip();
}

void UIExchangeIcon::PointerUp(PointerEvent&) {
    EndPress();
}

void UIExchangeIcon::Click(PointerEvent&) {
    EndPress();
    if (!isLongPress) onClick();  // who has read what it is doesn't hand it over by that
}

// An exchange

void UIExchangeItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, icons, reward, rewardName, complateMask, exchangedObject, exchangeButton);
    BIND_HANDLERS(bind, BtnClick_Claim);
}

void UIExchangeItem::Show(const ExchangeList& exchange, const Callback<void(int)>& open) {
    _exchange = exchange;
    const auto wanted = ItemsOf(exchange);
    bool isAllDone = true;
    for (std::size_t i = 0; i < icons.size() && i < wanted.size(); ++i) {
        const int position = static_cast<int>(i) + 1;
        icons[i]->object->SetActive(wanted[i].pkey != 0);
        // Unused places count as done, so an exchange that wants two things needs only the flags
        // of positions 1 and 2.
        const bool isDone = wanted[i].pkey == 0 || ExchangeManager::GetFlag(exchange.Pkey, position);
        isAllDone &= isDone;
        if (isDone)
            icons[i]->Reload(wanted[i].pkey, 0);
        else
            icons[i]->Reload(wanted[i].pkey, wanted[i].count, {this, [=] { open(position); }});
    }
    reward->Show(exchange.ExchangeItem);
    const auto thing = GameDataManager::GetData<Itemlist>(exchange.ExchangeItem, Key::Any);
    rewardName->SetText(thing ? StringReader::GetString(thing->ItemName) : "");
    const auto own = static_cast<std::int32_t>(eExchangePosition::ExchangeItem);
    // One of three states results: things are missing and neither shows, all are handed in and the
    // button shows, or it is claimed and the mask shows.
    const bool isClaimed = isAllDone && ExchangeManager::GetFlag(exchange.Pkey, own);
    complateMask->SetActive(isClaimed);
    exchangedObject->SetActive(isClaimed);
    exchangeButton->SetActive(isAllDone && !isClaimed);
}

void UIExchangeItem::BtnClick_Claim() {
    // Comes before everything else: without room nothing is raised, sent or flown, and the button
    // stays.
    if (!ItemRoom::CheckStorageSizeEnought(_exchange.ExchangeItem, 1, true)) return;
    ZOREvent::Raise(OnExchangeClaimed{_exchange.Pkey});
    ZORProtocol::Exchange_Q_Exchange(_exchange.Pkey, eExchangePosition::ExchangeItem);
    RequestFlyObjectByItems things;
    things.Items = {{_exchange.ExchangeItem, 0}};
    things.FlyObjPositionType = eFlyObjPositionType::UIObj;
    things.FromPositions = {reward->object->transform.Position()};
    things.IsSameTime = true;
    ZOREvent::Raise(things);
    // Hidden before the answer, so it can't be tapped again meanwhile. The answer raises
    // `OnGetExchangeFlags` even when refused, and `Show` then decides by the flags.
    exchangeButton->SetActive(false);
}
