#pragma once

#include "engine/core/Binder.h"
#include "engine/core/Panel.h"
#include "protocol/enums/PlayerEnums.h"

class AutoRawImage;
class Text;
class TipOperate;

/// How much the player has of one currency, now and whenever that changes:
///
///     { "name": "coins", "template": "widgets/UIShopPlayerCurrencyValueItem" }
///
///     coins->setData(Protocol::eCurrencyType::Coin);
class UIShopPlayerCurrencyValueItem : public Panel {
public:
    void setData(Protocol::eCurrencyType currencyType);

    void Bind(Binder& bind) override;

protected:
    void Shown() override;

private:
    void renewData();

    Ref<AutoRawImage> _image;
    Ref<Text> _valText;
    Ref<TipOperate> _tip;  // may be missing
    Protocol::eCurrencyType _currencyType = Protocol::eCurrencyType::Coin;
};
