/*
 * Keeps which page of the store a tab stands for: UpdatePageInfo stores the key and type, the
 * getters give them back, and until its first call they are 0 and None.
 */
#pragma once

#include "engine/core/Binder.h"
#include "protocol/enums/InGameShopType.h"

class Text;
class Toggle;
struct InGameShopInfo;

/// The tab of a page of the store. `OnChangeInGameShopPage` tells that it was chosen.
class IngameshopPageItem : public Component {
public:
    void UpdatePageInfo(const InGameShopInfo& page, bool isSelected);
    std::int32_t GetKeepShopPKey() const { return _keepShopPKey; }
    eInGameShopType GetKeepType() const { return _keepShopType; }
    Ref<Toggle> PageToggle;

    void Bind(Binder& bind) override;

private:
    void ToggleIsOn(bool isOn);
    void ShowTitle(bool isSelected);

    Ref<Text> SelectdText, NoSelectText;
    Ref<Object> RedPointObj;
    std::int32_t _keepShopPKey = 0;
    eInGameShopType _keepShopType = eInGameShopType::None;
};
