#pragma once

#include "engine/core/Binder.h"
#include "protocol/enums/PlayerEnums.h"

class AutoRawImage;
class Text;
class TipOperate;

/// How much the player has of one currency:
///
///     { "name": "coins", "template": "widgets/UIShopPlayerCurrencyValueItem" }
///
///     coins->setData(Protocol::eCurrencyType::Coin);
class UIShopPlayerCurrencyValueItem : public Component {
public:
    void setData(Protocol::eCurrencyType currencyType);
    /// The amount may be another.
    void renewData();

    void Bind(Binder& bind) override;

private:
    Ref<AutoRawImage> _image;
    Ref<Text> _valText;
    Ref<TipOperate> _tip;  // may be missing
    Protocol::eCurrencyType _currencyType = Protocol::eCurrencyType::Coin;
};
