#pragma once

#include <vector>

#include "buying/PlayerShop.h"
#include "engine/core/Binder.h"
#include "shop/window/UIShopPanel_Abstract.h"

class AutoRawImage;
class InfiniteScrollVertical;
class Toggle;

/// The tab of one shop.
class UIShopView_Tab : public Component {
public:
    void init(Callback<void(int)> onClickFunc) { _onClickFunc = std::move(onClickFunc); }
    void setData(int index, const NewShopInfo* shop);
    void setToggle(bool isOn);

    int tabIndex = -1;  // -1 while it shows none

    void Bind(Binder& bind) override;

private:
    void OnToggle(bool isOn);

    Ref<AutoRawImage> _iconRawImage, _bgRawImage;
    Ref<Toggle> _toggle;
    Callback<void(int)> _onClickFunc;
};

/// The shops of the window, one below the other in the order of their `ShopQueue`.
class UIShopPanel_Tab : public UIShopPanel_Abstract<std::vector<NewShopInfo>> {
public:
    void initPanel(UIShopNew& window) override;
    /// Marks it, without opening its page. Ignored for an index that there isn't.
    void setSelectTabByTabIndex(int tabIndex);
    void setSelectTabByShopInfoPKey(std::int32_t key);

    const std::vector<NewShopInfo>& shops() const { return showingShopInfoDatas; }
    int selectTabIndex = -1;
    int lastSelectTabIndex = -1;  // the one before

    void Bind(Binder& bind) override;

protected:
    void onShowPanel(const std::vector<NewShopInfo>& shown) override;

private:
    void OnShopInfoUpdate(int index, Object& cell);
    void onClickTab(int tabIndex);

    Ref<InfiniteScrollVertical> _scrollShopInfo;
    Ref<Object> _shopInfoDefault;
    std::vector<NewShopInfo> showingShopInfoDatas;
};
