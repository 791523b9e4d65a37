#pragma once

#include <memory>
#include <vector>

#include "buying/PlayerShop.h"
#include "engine/core/Binder.h"

class AutoRawImage;
class Button;
class Picture;
class RenderTexture;
class Text;
class UIRenderModelTouch;
struct RideList;

/// What a ride that is for sale can do, with its model to turn around.
class UIShopRideGoods : public Component {
public:
    /// Once, before the first ride is shown.
    void InitRenderTexture();
    /// False, and a line in the log, for goods that are no ride.
    bool UpdateRideGoodsInfo(const NewShopGoods& goods);

    void Bind(Binder& bind) override;

private:
    void DisplayRideInfo(const RideList& ride, float moveSpeed);
    void DisplayAdaptTerrain(const RideList& ride);
    void UpdateAdaptTerrainIcon(std::size_t index, std::int32_t terrain);
    void updateBuyBtn(bool hasRide, bool hasItem, bool buyLimit);

    Ref<Text> _rideNameText, _moveSpeedText, _tradeLoadText, _tradeDistanceText, _tradeSpeedText;
    std::vector<Ref<AutoRawImage>> _adaptTerrainRawImages;
    Ref<Picture> _3dModelRawImage;
    Ref<UIRenderModelTouch> _goodsTouch;
    Ref<Button> _buyBtn;
    std::shared_ptr<RenderTexture> _renderTexture;
};
