/*
 * Draws one product of a workshop and passes the player's touches on to the UIProduct window,
 * which does the actual work. Show has to come first: it sets the key, the lock and the item that
 * ShowCount, LoadIcon and the touch handlers read later. Two sources of touches are wired once in
 * Created: the drag component for choosing and pulling, and the icon's listener for the lock tip
 * and the closing of tips. Each handler looks the window up when it runs and does nothing without
 * one.
 */
#include "farm/production/slotProductBase.h"

#include "data/StringReader.h"
#include "data/rows/ProductionRows.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "farm/production/ProductIcons.h"
#include "farm/production/UIProduct.h"
#include "player/PlayerData.h"
#include "player/items/PlayerStorage.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/touch/EventListener.h"
#include "ui/touch/FloatDragEvent.h"
#include "ui/widgets/UIGray.h"

COMPONENT(slotProductBase);

void slotProductBase::Bind(Binder& bind) {
    BIND_FIELDS(bind, _icon, _count, _lock, _drag);
}

void slotProductBase::Created() {
    // The lock is tested at the time of the touch, not here, so a later Show changes what these
    // handlers do without wiring them again.
    const auto tell = [this](void (UIProduct::*what)(slotProductBase&)) {
        return Callback<void()>(this, [this, what] {
            if (UIProduct* window = UIProduct::Instance(); window && !_isLocked) (window->*what)(*this);
        });
    };
    const auto tellPlace = [this](void (UIProduct::*what)(Vector2)) {
        return Callback<void(PointerEvent&)>(this, [what](PointerEvent& event) {
            if (UIProduct* window = UIProduct::Instance()) (window->*what)(event.position);
        });
    };
    _drag->_OnDown = tell(&UIProduct::SetMaterial);
    _drag->_OnClick = tell(&UIProduct::TellToPull);
    _drag->_OnBeginDrag = tell(&UIProduct::BeginDrag);
    _drag->_OnDrag = tellPlace(&UIProduct::Drag);
    _drag->_OnEndDrag = {this, [this](PointerEvent* event) {
                             if (UIProduct* window = UIProduct::Instance()) window->EndDrag(*this, event);
                         }};
    EventListener* touch = EventListener::Get(_icon->object);
    touch->onDown = {this, [this](Object*) {
                         if (UIProduct* window = UIProduct::Instance(); window && _isLocked)
                             window->ShowLockTip(*this);
                     }};
    // Tips are hidden for open products as well; only a locked one goes on to name its level.
    touch->onUp = {this, [this](Object*) {
                       if (UIProduct* window = UIProduct::Instance()) window->HideTips();
                       if (_isLocked) UIPromptMessage::StackMsg(StringReader::GetOpensAtLevel(_level));
                   }};
}

void slotProductBase::Show(const ProductList& product, bool isLocked) {
    Pkey = product.Pkey;
    _isLocked = isLocked;
    _level = product.LVlimit;
    _lock->SetActive(isLocked);
    _product = product.ProductId;
    // ShowCount reads _isLocked and _product, so both must be set before this call.
    ShowCount();
    // A locked product gets no direction to be pulled in, besides having its handlers muted.
    _drag->_DirectionType = isLocked ? DirectionType::NONE : DirectionType::UP;
    UIGray::SetUIGray(_icon, false, isLocked);
}

void slotProductBase::ShowCount() {
    const auto owned = PlayerData::Of<PlayerItems>().GetSingleStorageItem(_product).Num;
    _count->SetText(_isLocked ? "" : std::to_string(owned));
}

bool slotProductBase::LoadIcon(Callback<void()> done) {
    std::string address = ProductIcons::AddressOfProduct(Pkey);
    // Clears the picture of the product shown before.
    if (address.empty()) _icon->SetTexture(nullptr);
    // The address alone isn't enough: with the same address but no texture, the picture is loaded
    // again.
    if (address.empty() || (_icon->Address() == address && _icon->GetTexture())) return true;
    _icon->Load(std::move(address), {this, [done = std::move(done)](bool) { done(); }});
    return false;
}
