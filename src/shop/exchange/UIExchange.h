#pragma once

#include <vector>

#include "data/rows/ItemsRows.h"
#include "ui/UIBase.h"
#include "ui/lists/LongList.h"

class Button;
class Text;
class UIConsumeItem;
class UIExchangeItem;

/// What a villager exchanges. Each thing that they ask for is handed in by itself, and paid for:
///
///     UIManager::OpenUI<UIExchange>(std::vector{1, 2});   // rows of `ExchangeList`
class UIExchange : public UIBase {
public:
    void Open(const std::vector<std::int32_t>& exchanges);
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;

private:
    void HandleGetExchangeFlags();
    void HandleStorage();
    void ShowRow(UIExchangeItem& row, const ExchangeList& exchange);

    // One thing, to be handed in
    void OpenPop(std::int32_t exchange, int position);
    void BtnClick_ClosePop();
    void BtnClick_Exchange();
    void FlyPayment() const;

    LongList<UIExchangeItem, ExchangeList> exchangeScroll;
    Ref<Object> exchangeScrollItemRect, popObject;
    Ref<UIConsumeItem> consumeItem;
    Ref<Text> priceText, expText;
    Ref<Button> exchangeButton;

    std::int32_t exchangeKey = 0;
    int exchangeIndex = 0;  // an eExchangePosition
    std::int32_t price = 0, exp = 0;
    bool isOK = false;  // the player has as many as are asked for
};
