#pragma once

#include <vector>

#include "protocol/enums/InGameShopType.h"
#include "ui/UIBase.h"

class IngameshopPageItem;
class ScrollView;
class UIIngameshop_AccuPayment;
class UIIngameshop_BuyCurrency;
class UIIngameshop_CycleGiftPack;
class UIIngameshop_DaySupply;
class UIIngameshop_FirstBuy;
class UIIngameshop_GiftPack;
class UIIngameshop_GrowthFund;
class UIIngameshop_MainGiftPack;
class UIShopPlayerCurrencyValueItem;
struct OnChangeInGameShopPage;
struct OnIngameshopRewardSuccess;
struct OnPaymentSuccess;

/// The top-up store, a tab for each page that has something to offer. `DepositactiveData` opens it, once it
/// has the goods.
class UIIngameshop : public UIBase {
public:
    /// On the page with that key, or on the first of its kind for key 0; for `None` where the store begins.
    void Open(eInGameShopType type, std::int32_t ingameShopInfoPKey);
    /// Not without a page to open on.
    bool Show(bool show, const Opening& open = nullptr) override;
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;

private:
    void initIngameshopUI();
    void initShopPageToggle(eInGameShopType type, std::int32_t ingameShopInfoPKey);
    int FindTab(eInGameShopType type, std::int32_t ingameShopInfoPKey) const;
    void ScrollToTab(int index);
    void OpenSubUI(eInGameShopType type, bool needInit);

    void HandleInitIngameshopUI() { initIngameshopUI(); }
    void HandleGotFirstBuyReward();
    void HandleChangeInGameShopPage(const OnChangeInGameShopPage& change);
    void HandlePaymentSuccess(const OnPaymentSuccess& paid);
    void HandleIngameshopRewardSuccess(const OnIngameshopRewardSuccess& taken);
    void BtnClick_OpenProblemReport();

    std::vector<Ref<UIShopPlayerCurrencyValueItem>> CurrencyList;  // coins, diamonds
    Ref<ScrollView> PageScrollRect;
    Ref<IngameshopPageItem> PageDefaultItem;
    std::vector<Ref<IngameshopPageItem>> _pageList;
    // A look for each kind of page
    Ref<UIIngameshop_FirstBuy> FirstBuyUI;
    Ref<UIIngameshop_GiftPack> GiftPackUI;
    Ref<UIIngameshop_BuyCurrency> BuyCurrencyUI;
    Ref<UIIngameshop_MainGiftPack> MainGiftPackUI;
    Ref<UIIngameshop_DaySupply> DaySupplyUI;
    Ref<UIIngameshop_GrowthFund> GrowthFundUI;
    Ref<UIIngameshop_AccuPayment> AccuPaymentUI;
    Ref<UIIngameshop_CycleGiftPack> CycleGiftPackUI;

    int _nowPageIndex = -1;  // the chosen tab
    std::int32_t _nowIngameShopInfoPKey = 0;
    eInGameShopType _nowShopUIType = eInGameShopType::None;
};
