/*
 * Lets the player try village skins on the big map before wearing or buying one. Open fills the
 * list, puts the worn skin on, hides the other entities and flies the camera to the village. A tap
 * on a row comes back through Choose, which sets selectPkey and tries the skin on.
 * SeletcVillageSkin turns selectPkey into the visible panel, the buttons and the price, so the
 * handlers for money, level and ownership call it again. Closing releases the camera, shows the
 * entities and, while reset is set, puts the worn skin back.
 */
#include "bigmap/skins/UIVillageSkin.h"

#include "bigmap/camera/BigMapCameraAnimation.h"
#include "bigmap/skins/VillageSkins.h"
#include "bigmap/units/BigMapEntity.h"
#include "bigmap/view/BigMapView.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/ItemPrices.h"
#include "data/resources/Reward.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "events/BigMapEvents.h"
#include "events/PlayerEvents.h"
#include "events/WorldEvents.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/widgets/UIConsumeItem.h"
#include "world/control/UIBasicControlCamera.h"

COMPONENT(UIVillageSkin);

static constexpr float blendTime = 0.1f;

void UIVillageSkin::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, Coin, Cash, unlockText, skinScroll, skinScrollItemRect, stateObjs, changeSkinButton,
                buySkinButton, consumeIcon);
    BIND_HANDLERS(bind, BtnClick_Change, BtnClick_Buy);
}

void UIVillageSkin::Init() {
    skinScroll.SetUp(this, skinScrollItemRect, &UIVillageSkin::OnSkinScrollItemChanged);
}

void UIVillageSkin::RegisterEvent() {
    Listen<OnGetVillageSkin, OnPlayerUnitChanged>(&UIVillageSkin::HandleGetVillageSkin);
    Listen(&UIVillageSkin::HandleCoinChanged);
    Listen(&UIVillageSkin::HandleCashChanged);
    Listen<OnLevelChanged>(&UIVillageSkin::HandleLevelChanged);
    // Neighbours that come into view meanwhile
    BigMapEntity::infoChanged.Add({WhileShown(), [](BigMapEntity& unit) {
                                       // Open hides the entities once; a village whose info
                                       // changes later would appear again, so it is hidden here.
                                       // The player's own village is left alone, since the skin is
                                       // tried on there.
                                       const bool isNeighbour =
                                           unit.SelfUnit.Type == eBigMapUnitType::Village;
                                       if (isNeighbour && &unit != BigMapEntity::mainPlayer() && unit.show())
                                           unit.SetShow(false);
                                   }});
}

void UIVillageSkin::Open() {
    // An earlier BtnClick_Change may have left this false, and then closing would not take off
    // what is tried on.
    reset = true;
    const auto& currency = PlayerData::Of<PlayerMoney>().currency;
    Coin->SetText(std::to_string(currency.Coin));
    Cash->SetText(std::to_string(currency.Cash));
    std::vector<PlayerFarmVillageSkin> skins;
    GameDataManager::LoopTable<PlayerFarmVillageSkin>(
        [&](const PlayerFarmVillageSkin& skin) { skins.push_back(skin); });
    // Cleared before the list is filled, so that the rows mark the worn skin and not the choice of
    // an earlier visit.
    SeletcVillageSkin(0);
    skinScroll.Show(std::move(skins));
    VillageSkins::TryOn(VillageSkins::Worn());
    BigMapView::ShowEntities(false);
    const BigMapEntity* village = BigMapEntity::mainPlayer();
    if (BigMapCameraAnimation* flight = BigMapCameraAnimation::instance(); flight && village)
        flight->Play(village->position(), 0, {}, {WhileShown(), [this] { LookClosely(); }});
}

/// The flight is over: until then it moves the camera itself.
void UIVillageSkin::LookClosely() {
    UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    // Without this node under the camera's pivot the view stays where the flight ended.
    const Object* eye = camera ? camera->Pivot()->FindDeep("BigmapSet_MyHouse") : nullptr;
    if (eye) camera->LockToGlobal(eye->transform.Position(), eye->transform.LocalRotation(), blendTime);
}

void UIVillageSkin::UnregisterEvent() {
    if (UIBasicControlCamera* camera = UIBasicControlCamera::instance()) camera->Unlock(blendTime);
    // Skipped after BtnClick_Change, so the chosen skin stays on the village.
    if (reset) VillageSkins::TryOn(VillageSkins::Worn());
    BigMapView::ShowEntities(true);
}

// The list

void UIVillageSkin::OnSkinScrollItemChanged(UIVillageSkinItem& cell, const PlayerFarmVillageSkin& skin) {
    // With nothing chosen and skin 3 worn, row 3 is marked; after a tap on row 5, only row 5 is.
    const std::int32_t chosen = selectPkey != 0 ? selectPkey : VillageSkins::Worn();
    cell.Show(skin, skin.Pkey == chosen, {this, &UIVillageSkin::Choose});
}

void UIVillageSkin::Choose(std::int32_t key) {
    SeletcVillageSkin(key);
    VillageSkins::TryOn(key);
}

// What is chosen

void UIVillageSkin::SeletcVillageSkin(std::int32_t key) {
    selectPkey = key;
    // The rows read selectPkey while they are refreshed, so it has to be set first.
    skinScroll.Refresh();
    const auto show = [this](ESkinState state) {
        for (std::size_t i = 0; i < stateObjs.size(); ++i)
            stateObjs[i]->SetActive(i == static_cast<std::size_t>(state));
    };
    // A key whose item is not found returns below with this state still set, not with the panel of
    // the earlier choice.
    show(ESkinState::Total);
    // No choice means that the worn skin is being looked at.
    if (key == 0) return show(ESkinState::Use);
    const auto skin = GameDataManager::GetData<PlayerFarmVillageSkin>(key, Key::Full);
    const auto item = GameDataManager::GetLinked<Itemlist>(skin, &PlayerFarmVillageSkin::ItemId);
    if (!item) return;
    const ESkinState state = StateOf(*skin, *item);
    show(state);
    // The button handlers switch their button off after sending; choosing again, or an event that
    // leads here, makes it usable once more.
    if (state == ESkinState::Have) changeSkinButton->SetUsable(true);
    if (state == ESkinState::Lock) unlockText->SetText(StringReader::GetOpensAtLevel(item->ItemMinLevel));
    if (state != ESkinState::Buy) return;
    buySkinButton->SetUsable(true);
    ShowPrice(*item, skin->MoneyType);
}

void UIVillageSkin::ShowPrice(const Itemlist& item, std::int32_t moneyType) {
    const auto currency = static_cast<Protocol::eCurrencyType>(moneyType);
    if (currency > Protocol::eCurrencyType::Coupon) return;
    const ItemCount cost{Reward::GetCurrencyItemPKey(currency),
                         BuyItemUtility::GetItemBuyPrice(item, currency)};
    price = cost.count;
    // The amount returned by the widget is kept for BtnClick_Buy, which compares it with the
    // price.
    playerNum = consumeIcon->DisplayItem(cost);
}

void UIVillageSkin::BtnClick_Change() {
    // Has to be cleared before Close, because UnregisterEvent tests it. The key is copied first as
    // well, so the request does not depend on the window's fields after closing.
    reset = false;
    const std::int32_t chosen = selectPkey;
    Close();
    ZORProtocol::VillageSkin_Q_ChangeSkin(chosen);
    changeSkinButton->SetUsable(false);
}

void UIVillageSkin::BtnClick_Buy() {
    constexpr std::int32_t notEnough = 1900138;
    // With a price of 300, holding 200 gives only the message, while exactly 300 is enough.
    if (playerNum < price) return UIPromptMessage::CenterMsg(notEnough);
    ZORProtocol::VillageSkin_Q_BuySkin(selectPkey);
    // Keeps a second tap from sending the request again before the state is refreshed.
    buySkinButton->SetUsable(false);
}

// What changes meanwhile

void UIVillageSkin::HandleGetVillageSkin() {
    // A skin just bought moves from Buy to Have here, which swaps the buy button for the change
    // button.
    SeletcVillageSkin(selectPkey);
    if (selectPkey != 0) VillageSkins::TryOn(selectPkey);
}

void UIVillageSkin::HandleCoinChanged(const OnCoinChanged& change) {
    Coin->SetText(StringReader::GetCurrencyString(change.NewCoin));
    // Run again so that the price panel and playerNum follow the new balance.
    SeletcVillageSkin(selectPkey);
}

void UIVillageSkin::HandleCashChanged(const OnCashChanged& change) {
    Cash->SetText(StringReader::GetCurrencyString(change.NewCash));
    SeletcVillageSkin(selectPkey);
}
