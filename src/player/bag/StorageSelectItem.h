#pragma once

#include <cstdint>
#include <string>

#include "data/rows/ItemsRows.h"
#include "engine/core/Binder.h"

class AutoRawImage;
class Button;
class Text;
class TextField;

/// The chosen item of a storage: what it is, and the button that uses it. What can't be used is sold, as many
/// as the player says.
class StorageSelectItem : public Component {
public:
    void UpdateItemUI(const Itemlist& row);
    /// The player may have another number of it. False when the chosen stack may have moved: the item is
    /// gone, or fills whole stacks now.
    bool HandleUpdateCount();

    // Where points and coins begin to fly
    Ref<AutoRawImage> ItemIcon;
    Ref<Object> SellCoinObj;

    void Bind(Binder& bind) override;

private:
    bool IsUsable() const { return _nowItemData.ItemCanUse == 1; }
    void ShowCount();
    std::uint16_t Possible(int count) const;
    void SetSellCount(int count);
    void ShowSellPrice(std::uint16_t count);

    void BtnClick_ItemProcess();
    void BtnClick_AddSellCount();
    void BtnClick_ReduceSellCount();
    void BtnClick_OpenTreasureBox();
    void OnSellCountEntered(std::string text);
    void ShowPriceOfTyped(std::string text);

    Ref<Text> ItemName, ItemDesc, ItemCountText, BtnText, ItemSellPrice;
    Ref<Object> BtnObj, TreasureInfoObj, SellItemObj;
    Ref<TextField> ItemSellCount;
    Ref<Button> less, more;
    Itemlist _nowItemData;
    std::uint16_t _nowItemCount = 0, _nowSellCount = 1;
};
