/*
 * Fills the panel of a ride that is for sale. The item's Variable01 leads to a RideList row, whose
 * BiologyId leads to the BiologyList row with the name, speed and model. The model is drawn
 * elsewhere: a raised RequestRender3DModel carries its path and _renderTexture, which
 * InitRenderTexture has to have made by then.
 */
#include "shop/window/UIShopRideGoods.h"

#include <fmt/format.h>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/PlayerHas.h"
#include "data/rows/CreaturesRows.h"
#include "data/rows/MapRows.h"
#include "engine/core/Log.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/RenderRequests.h"
#include "events/ZOREvent.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/partners/PlayerPartners.h"
#include "render/Render3DModel.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/TipOperate.h"
#include "world/control/UIRenderModelTouch.h"

COMPONENT(UIShopRideGoods);

void UIShopRideGoods::Bind(Binder& bind) {
    BIND_FIELDS(bind, _rideNameText, _moveSpeedText, _tradeLoadText, _tradeDistanceText, _tradeSpeedText,
                _adaptTerrainRawImages, _3dModelRawImage, _goodsTouch, _buyBtn);
}

void UIShopRideGoods::InitRenderTexture() {
    _renderTexture = Render3DModel::MakeTexture(*_3dModelRawImage);
}

// Both rows are looked up ahead of the first SetText, so on false the panel keeps what it showed
// before.
bool UIShopRideGoods::UpdateRideGoodsInfo(const NewShopGoods& goods) {
    const Itemlist& item = goods.ItemTableData;
    const auto ride = GameDataManager::GetData<RideList>(item.Variable01, Key::Full, false);
    if (!ride) {
        Log::Error("itemList.Variable01 指定的 RideList PKey 不存在資料：{} => {}", item.Pkey,
                   item.Variable01);
        return false;
    }
    const auto creature = GameDataManager::GetData<BiologyList>(ride->BiologyId, Key::Full, false);
    if (!creature) {
        Log::Error("rideListData 指定的 BiologyId PKey 不存在資料：{} => {}", ride->Pkey, ride->BiologyId);
        return false;
    }
    _rideNameText->SetText(StringReader::GetString(creature->BiologyNameId));
    DisplayRideInfo(*ride, creature->MoveSpeed);
    DisplayAdaptTerrain(*ride);
    _goodsTouch->GoodsModelPath = creature->UIbiologyModel._String();
    ZOREvent::Raise(RequestRender3DModel{_goodsTouch->GoodsModelPath, _renderTexture, {0, 0, 0}});
    // Having the ride already and holding its item both rule out buying; the ride is looked up by
    // its own Pkey, the item by the item's.
    updateBuyBtn(PlayerData::Of<PlayerPartners>().CheckHasPartnerByPKey(ride->Pkey),
                 PlayerHas(Owned::Item, item.Pkey) > 0, goods.checkBuyLimit());
    return true;
}

void UIShopRideGoods::DisplayRideInfo(const RideList& ride, float moveSpeed) {
    // Cuts the fraction off instead of rounding: 12.9 is shown as 12. The move speed doesn't go
    // through this, so 4.5 stays 4.5.
    const auto whole = [](float number) { return std::to_string(static_cast<std::int32_t>(number)); };
    _moveSpeedText->SetText(fmt::format("{}", moveSpeed));
    _tradeLoadText->SetText(std::to_string(ride.Cargo));
    _tradeDistanceText->SetText(whole(PlayerPartners::GetRideDist(ride, true)));
    _tradeSpeedText->SetText(whole(PlayerPartners::GetRideTradeSpeed(ride, true)));
}

/// A terrain without a row leaves its place empty.
void UIShopRideGoods::DisplayAdaptTerrain(const RideList& ride) {
    // Or a ride with fewer terrains would keep some pictures of the one before.
    for (const auto& picture : _adaptTerrainRawImages)
        picture->Hide();
    std::size_t index = 0;
    // Zeros take up no place, and terrains beyond the last picture are dropped: with 2 pictures,
    // 3, 0, 7, 8 puts 3 in place 0 and 7 in place 1.
    for (const std::int32_t terrain : ListOf<std::int32_t>(ride.AdaptEnvirenment))
        if (terrain != 0 && index < _adaptTerrainRawImages.size()) UpdateAdaptTerrainIcon(index++, terrain);
}

void UIShopRideGoods::UpdateAdaptTerrainIcon(std::size_t index, std::int32_t terrain) {
    const auto row = GameDataManager::GetData<MapAreaTerrain>(terrain, Key::Full);
    if (!row) return;
    AutoRawImage& picture = *_adaptTerrainRawImages[index];
    picture.Reload(row->TerrainIcon._String());
    if (auto* tip = picture.object->Get<TipOperate>())
        tip->UpdateTipData(TipType::Text_OnlyContent, "", StringReader::GetString(row->Tips));
}

void UIShopRideGoods::updateBuyBtn(bool hasRide, bool hasItem, bool buyLimit) {
    // buyLimit is the answer of checkBuyLimit and has to be true for the button to work.
    _buyBtn->SetUsable(!hasRide && !hasItem && buyLimit);
}
