#pragma once

#include <optional>

#include "data/rows/ProductionRows.h"
#include "engine/core/Binder.h"
#include "farm/production/TimedWork.h"
#include "protocol/records/farm/AnimalRecords.h"

class Animator;
class AutoRawImage;
class Text;

/// One slot of an animal house, and who lives there.
class AnimalStatus : public Component {
public:
    enum Kind { None, Empty, ForSale, Producing, Locked, Waiting };

    int nowType() const { return _nowType; }
    void SetNowType(int kind);
    /// Nothing changes without an animal.
    void SetAnimalProduce(const std::optional<AnimalData>& data);
    /// Diamonds, while it is for sale.
    void SetBuyCost(std::int32_t cost) {
        buyCost = cost;
        UpdateGridPrice();
    }
    void UpdateGridPrice();
    /// A rare animal has moved in.
    void PlayVariation();

    void Bind(Binder& bind) override;

protected:
    void Start() override;
    void Update() override { UpdateAnimalProduce(); }

private:
    WaitTime Time() const;
    void UpdateAnimalProduce();
    void ShowFinished(bool isFinished);
    void onBuyClick();
    void TapLocked();
    void onSpeedUpClick();
    void onRewardClick();

    int _nowType = None;
    std::int32_t buyCost = 0;
    std::optional<AnimalData> _showData;
    std::optional<AnimalList> _tableData;
    bool isUpdate = false;  // until it is seen that its product is there

    Ref<Object> type1, type2, type3, type4, type5, ProduceInfo, oneClickBtn, FinishObj, FinishFx;
    Ref<Text> gridPrice, needTimeText;
    Ref<AutoRawImage> animalcon, RewardIcon;
    Ref<Animator> FinishAni, Variation;
};
