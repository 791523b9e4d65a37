#pragma once

#include <cstdint>
#include <vector>

#include "data/resources/RowGroups.h"
#include "data/rows/ItemsRows.h"
#include "protocol/records/PlayerRecords.h"
#include "ui/UIBase.h"

class AutoRawImage;
class Button;
class Text;

/// One thing of a gift pack.
class UIGiftPackItem : public Component {
public:
    /// An unknown item shows nothing.
    void UpdatePackItem(std::int32_t itemPKey, std::int32_t rewardCount);
    void UpdateSelectStatus(bool selected);

    std::optional<Itemlist> itemData;

    void Bind(Binder& bind) override;

private:
    Ref<AutoRawImage> ItemIcon;
    Ref<Text> RewardCount;
    Ref<Object> SelectedObj;
};

/// Shows what is in a gift pack: things to choose one from, things that luck has brought, or those of a day.
class UIGiftPack : public UIBase {
public:
    using Drops = Protocol::Outer::Treasure::N_Random_Result;

    /// The player chooses from the pack, which is used up then.
    static void OpenSelectPack(const Drops& choice, std::int32_t itemPKey);
    /// The player has these already.
    static void OpenRandomPack(const Drops& drops);
    static void OpenDailyReward(std::int32_t rewardListKey);

    void Open(GiftPackType type, std::vector<ItemCount> things, std::int32_t itemPKey);
    void Bind(Binder& bind) override;

protected:
    void RegisterEvent() override;
    void UnregisterEvent() override;

private:
    const std::vector<Ref<UIGiftPackItem>>& Slots() const;
    void FlyToBag(std::size_t first, std::size_t end) const;

    void BtnClick_SelectIndex(int slot);
    void BtnClick_Confirm();
    void HandleUseSelectPackResult();
    void StopWaiting() { _waitServerFlag = false; }

    Ref<Object> RandBox, SelectBox;
    Ref<Button> ConfirmBtn;
    std::vector<Ref<UIGiftPackItem>> RandGiftPacks, SelectGiftPacks;
    GiftPackType _giftPackType{};
    std::vector<ItemCount> _things;  // one a slot; key 0 for an empty one
    std::int32_t _giftPackItemPKey = 0;
    int _selectIndex = -1;  // the chosen slot; -1 for none
    bool _waitServerFlag = false;
};
