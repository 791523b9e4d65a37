/*
 * Shows one village skin as a row: name, icon, state and, if it can be bought, its price. StateOf
 * is also used by UIVillageSkin, so a row and the window's buttons judge a skin by the same rule.
 * Taps go out through the callback given to Show.
 */
#include "bigmap/skins/UIVillageSkinItem.h"

#include "bigmap/skins/VillageSkins.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/ItemPrices.h"
#include "data/resources/Reward.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "ui/look/IconManager.h"
#include "ui/widgets/UIConsumeItem.h"

COMPONENT(UIVillageSkinItem);

void UIVillageSkinItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, nameText, unlockText, skinIcon, selectToggle, lockObj, stateObjs, consumeIcon);
    BIND_HANDLERS(bind, OnToggle);
}

ESkinState StateOf(const PlayerFarmVillageSkin& skin, const Itemlist& item) {
    // The order matters: worn comes before owned, and owned before the level. For an item with
    // minimum level 10, level 9 gives Lock and level 10 gives Buy, but an owned skin is Have even
    // at level 9.
    if (skin.Pkey == VillageSkins::Worn()) return ESkinState::Use;
    if (PlayerData::Of<VillageSkins>().Has(skin.Pkey)) return ESkinState::Have;
    const std::int32_t level = OwnLevel();
    return level < item.ItemMinLevel ? ESkinState::Lock : ESkinState::Buy;
}

void UIVillageSkinItem::Show(const PlayerFarmVillageSkin& skin, bool isChosen,
                             Callback<void(std::int32_t)> choose) {
    constexpr std::int32_t villageSkin = 25;
    const auto item = GameDataManager::GetData<Itemlist>(skin.ItemId, Key::Full);
    // A row whose item is missing or of another type is hidden. The return that follows also
    // protects the uses of item below.
    object->SetActive(item && item->TransformType == villageSkin);
    if (!object->IsShownItself()) return;
    pKey = skin.Pkey;
    _choose = std::move(choose);
    nameText->SetText(StringReader::GetString(item->ItemName));
    IconManager::GetRawImageIcon(skinIcon, item->ItemIcon._String());
    selectToggle->SetValueQuietly(isChosen);
    const ESkinState state = StateOf(skin, *item);
    for (std::size_t i = 0; i < stateObjs.size(); ++i)
        stateObjs[i]->SetActive(i == static_cast<std::size_t>(state));
    lockObj->SetActive(state == ESkinState::Lock);
    unlockText->SetText(StringReader::GetOpensAtLevel(item->ItemMinLevel));
    // The price is worked out only for a skin that can be bought.
    if (state != ESkinState::Buy) return;
    const auto currency = static_cast<Protocol::eCurrencyType>(skin.MoneyType);
    consumeIcon->DisplayItem(
        {Reward::GetCurrencyItemPKey(currency), BuyItemUtility::GetItemBuyPrice(*item, currency)});
}

/// A tap on the one that is chosen leaves it so.
void UIVillageSkinItem::OnToggle(bool isOn) {
    // A tap on the marked row has just switched its toggle off. It is put back quietly, so the
    // mark stays and nothing is chosen anew.
    if (isOn)
        _choose(pKey);
    else
        selectToggle->SetValueQuietly(true);
}
