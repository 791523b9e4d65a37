#pragma once

#include <optional>

#include "shop/UIShopNew.h"

/// A part of the shop window that is filled when it is shown: a page of goods, the tabs, the title.
template <class T>
class UIShopPanel_Abstract : public Component {
public:
    /// Once, with the window.
    virtual void initPanel(UIShopNew& window) { shopUI = &window; }

    bool showing() const { return _whileShowing.has_value(); }
    /// False when it no longer shows that: while it was filled, something else took its place.
    bool showPanel(const T& shown) {
        hidePanel();
        const Life life = _whileShowing.emplace().GetLife();
        onShowPanel(shown);
        if (!life.Alive()) return false;
        object->SetActive(true);
        return true;
    }
    void hidePanel() {
        if (!showing()) return;
        _whileShowing.reset();
        onHidePanel();
        object->SetActive(false);
    }

protected:
    virtual void onShowPanel(const T& shown) = 0;
    virtual void onHidePanel() {}
    /// An owner that goes when it is hidden, for events and answers; none while it is hidden.
    const Tracked* WhileShowing() const { return _whileShowing ? &*_whileShowing : nullptr; }

    Ref<UIShopNew> shopUI;

private:
    std::optional<Tracked> _whileShowing;
};
