#pragma once

#include <array>
#include <optional>

#include "bigmap/trade/MapTradeDataManager.h"
#include "protocol/Constant.h"
#include "protocol/records/bigmap/CaravanRecords.h"
#include "ui/UIBase.h"

class AutoRawImage;
class PartnerStateIcon;
class Text;

/// A row of the list: one of the player's caravans that have an animal.
class UICarriageList_Item : public Component {
public:
    using sCaravanFullData = Protocol::Data::sCaravanFullData;

    void init(int index) { caravanIndex = index; }
    void showItem(const sCaravanFullData& caravan);
    void hideItem() { object->SetActive(false); }

    void onClickBtn_goHome();
    void onClickBtn_getReward();
    void onClickBtn_tradePos();

    void Bind(Binder& bind) override;

protected:
    void LateUpdate() override;

private:
    /// False for one of which nothing can be told.
    bool deploy();
    bool DeployRide();
    void DeployTarget(std::uint32_t grid);
    void ShowTrade(const MapTradeDataManager::Data& place);

    Ref<AutoRawImage> _iconImage;
    Ref<Text> _rideName, _rideLevel, _stateInfo, _targetLevel, _targetName, _targetPos, _waitTimer;
    Ref<PartnerStateIcon> _stateIcon;
    Ref<Object> _targetPosIconGo_move, _targetPosIconGo_stay, _goHomeBtnGo, _getRewardBtnGo, _waitTimerGo;

    int caravanIndex = 0;
    sCaravanFullData caravanData;
    std::optional<Vector3> targetPos;  // on the map
};

/// All caravans of the player that are in use: what they do, where, and what there is to do about it.
class UICarriageList : public UIBase {
public:
    bool Show(bool show, const Opening& open = nullptr) override;
    void closeUI() { Close(); }
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;

private:
    void renewItems();

    Ref<UICarriageList_Item> _itemSample;  // the first row
    Ref<Object> _nothing;
    std::array<Ref<UICarriageList_Item>, Protocol::Constant::cBigMapMaxCaravan> _items;
};
