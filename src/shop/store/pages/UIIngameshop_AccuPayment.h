/*
 * Declares the page of presents and the entry for one of them: the page fills entries by index and
 * finds them again by key once a present was taken.
 */
#pragma once

#include "engine/core/Binder.h"
#include "shop/store/PaymentItem.h"
#include "ui/lists/LongList.h"

class Button;
class StoreRewards;
class Text;

/// What so many diamonds bought bring.
class IngameshopAccuItem : public Component {
public:
    void UpdateAccuItem(const IngameShopRewardItem& tier);
    std::int32_t GetIngameshopListPKey() const { return _keepPKey; }
    void ShowFlyObjectInChild() const;
    void Bind(Binder& bind) override;

private:
    void BtnClick_GoCashPayMent();
    void BtnClick_GetReward();

    Ref<Text> AccuName;
    Ref<Object> GoPayMentObj;
    Ref<Button> GetRewardBtn;
    Ref<StoreRewards> Rewards;
    // 0 until the first `UpdateAccuItem`; sent with the request and compared by `ShowFlyObject`.
    std::int32_t _keepPKey = 0;
};

/// Presents for what was bought in all.
class UIIngameshop_AccuPayment : public Component {
public:
    void UpdateAccuPayment();
    void ShowFlyObject(std::int32_t ingameShopListPKey) const;
    void Bind(Binder& bind) override;

private:
    void ShowTier(IngameshopAccuItem& item, const int& index);

    Ref<Text> PropagandaTitle, Content;
    // Holds indexes of tiers; `ShowTier` fetches the data.
    LongList<IngameshopAccuItem, int> AccuScroll;
    Ref<Object> DefaultAccuItemObj;
    // Set by the first `UpdateAccuPayment`.
    bool _isInited = false;
};
