#pragma once

#include <vector>

#include "engine/core/Panel.h"
#include "protocol/enums/InGameShopType.h"

class Button;
class Picture;
class StoreRewards;
class Text;
struct InGameShopInfo;
struct IngameshopInfo;
struct SingleGiftPackData;

/// A pack that is on offer for a while, in one of the page's two looks.
class IngameshopMainGiftPackItem : public Panel {
public:
    void UpdateChildItemInfo(eInGameShopType type, const InGameShopInfo& page,
                             const SingleGiftPackData& offer, const IngameshopInfo& row);
    void ShowFlyObjectChild() const;
    void Bind(Binder& bind) override;

protected:
    void Shown() override;

private:
    const SingleGiftPackData* Offer() const;
    void SetBuyBtnStatus();
    void countDownTime();
    void BtnClick_BuyPayment();

    Ref<Text> PropagandaTitle, Content;
    Ref<StoreRewards> Rewards;
    Ref<Text> CountDownTimeText, BtnText, RemainBuyCountText;
    Ref<Button> BuyMainGiftBtn;
    std::int32_t _ingameShopInfoPKey = 0;
    eInGameShopType _keepShopType = eInGameShopType::None;
};

/// The page of one such pack.
class UIIngameshop_MainGiftPack : public Component {
public:
    /// Says so when the pack is no longer there.
    void SetSinglePackUIData(std::int32_t ingameShopInfoPKey, eInGameShopType type);
    void ShowFlyObject() const;
    void Bind(Binder& bind) override;

private:
    Ref<Picture> MainBGImg;
    Ref<Object> NoGiftObj;
    std::vector<Ref<IngameshopMainGiftPackItem>> GiftPackItems;  // for land, for animals and clothes
    std::size_t _nowType = 0;
};
