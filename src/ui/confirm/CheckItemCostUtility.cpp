/*
 * Decides whether a cost can be met and tells the caller through callbacks. Check first turns down
 * costs without item data, then amounts the player lacks, and last may ask before a harvest is
 * used up. Where the action goes on, onContinue runs before onResult. Nothing is taken from the
 * player here.
 */
#include "ui/confirm/CheckItemCostUtility.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/rows/ProductionRows.h"
#include "engine/core/Log.h"
#include "ui/UIManager.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/confirm/UIConfirmBoxPage.h"

using namespace ConfirmBoxUI;

namespace CheckItemCostUtility {

namespace {

// Signed 64 bits let the subtraction in ShowMissing go below zero when the player has more than
// enough.
std::int64_t Owned(const ResData& resData) {
    return resData.playerOwneCount();
}

bool IsHarvest(const ResData& resData) {
    const auto isIt = [&](const FarmProductList& crop) { return crop.HarvestItem == resData.itemListPKey(); };
    return GameDataManager::FirstRow<FarmProductList>(isIt).has_value();
}

/// Nothing can be bought here yet.
void ShowMissing(const std::vector<ResData>& datas) {
    constexpr std::int32_t notEnough = 1620005, close = 1800007;
    std::vector<IconItemData> icons;
    // With 5 needed and 3 owned, the icon shows a red 2. Costs that are covered are left out.
    for (const ResData& resData : datas)
        if (const auto missing = resData.count - Owned(resData); missing > 0)
            icons.push_back(IconItemData::CreateItem(resData.clone(static_cast<int>(missing)), "red"));
    UIConfirmBox::Show_Text_TextItems_1Btn(notEnough, {}, icons,
                                           BtnData_Text::CreateWithCloseFunc(true, close));
}

}  // namespace

bool JustCheck(const std::vector<ResData>& resDatas) {
    // An empty list counts as paid for.
    return std::all_of(resDatas.begin(), resDatas.end(),
                       [](const ResData& resData) { return resData && Owned(resData) >= resData.count; });
}

void Check(const std::vector<ResData>& datas, std::optional<bool> autoBuyGeneralElseGuildGoods,
           bool showCountWillBeZeroMes, Callback<void()> onContinue,
           Callback<void(CheckCostItemResult)> onResult) {
    // This comes before JustCheck, which is also false for an entry without data and would have it
    // reported as NotEnought.
    for (const ResData& resData : datas) {
        if (resData) continue;
        Log::Error("要求消耗的物件沒有物品資料：{}", resData.ToString());
        return onResult(CheckCostItemResult::DataError);
    }
    if (!JustCheck(datas)) {
        // Tests whether a value was given, not which one: true and false both open the window.
        if (autoBuyGeneralElseGuildGoods) ShowMissing(datas);
        return onResult(CheckCostItemResult::NotEnought);
    }
    // Holds harvests whose stock equals the cost, such as 4 owned and 4 needed.
    std::vector<IconItemData> lastOnes;
    for (const ResData& resData : datas)
        if (showCountWillBeZeroMes && Owned(resData) == resData.count && IsHarvest(resData))
            lastOnes.push_back(IconItemData::CreateItem(resData, ""));
    // Copies both callbacks, since the player may answer after Check has returned.
    const auto goOn = [=] {
        onContinue();
        onResult(CheckCostItemResult::ContinueCost);
    };
    // Without a question the callbacks run before Check returns.
    if (lastOnes.empty()) return goOn();
    constexpr std::int32_t useTheLast = 1800047;
    UIConfirmBox::Show_CostItems(lastOnes, useTheLast,
                                 {UIManager::instance(),
                                  [=](UIConfirmBoxPage& page) {
                                      page.closePage();
                                      onResult(CheckCostItemResult::CancelCost);
                                  }},
                                 {UIManager::instance(), [=](UIConfirmBoxPage& page) {
                                      page.closePage();
                                      goOn();
                                  }});
}

}  // namespace CheckItemCostUtility
