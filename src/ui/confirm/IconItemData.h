#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "ui/tips/TipType.h"

struct AddressableLoading;
struct Itemlist;
class ResData;
struct Reward;
class TipOperate;

namespace ConfirmBoxUI {

/// What the tip of an icon tells.
struct TipData {
    TipType tipType = TipType::None;
    std::string tipTitle, tipContent;
    std::int32_t tipRewardOrItemPkey = 0;

    static TipData Create_TextOnly(std::string tipTitle, std::string tipContent);
    static TipData Create_OnlyTitle(std::string title);
    static TipData Create_OnlyContent(std::string content);
    static TipData Create_Item(std::int32_t itemPKey);
    static TipData Create_Reward(std::int32_t rewardPKey);
    /// Tells of the item that stands for the reward.
    static TipData Create_Reward(const Reward& reward);

    void UpdateTip(TipOperate& tipOperate) const;
};

/// One icon of a confirm page: a picture's address, what stands below, and a tip. Those made from rows that
/// the tables lack are empty.
struct IconItemData {
    std::string iconName;
    std::string text;  // may hold colours
    std::optional<TipData> tipData;

    static IconItemData Create(std::string iconName, std::string text, std::optional<TipData> tipData);
    static IconItemData Create_Item(std::int32_t itemListPKey, std::string text);
    static IconItemData Create_Item(const Itemlist& itemData, std::string text);
    /// With its count, in a colour if one is given.
    static IconItemData CreateItem(const ResData& resData, const std::string& colorStr);
    static std::vector<IconItemData> Create_ResDatas(const std::vector<ResData>& resDatas);
    static IconItemData Create_Biology(std::int32_t biologyPKey);
    static IconItemData Create_Avatar(std::int32_t avatarListPKey);
    static IconItemData Create_Diamond(std::int32_t diamondNum);
    static IconItemData Create_Addressable(std::int32_t addressableLoadingPKey);
    static IconItemData Create_Addressable(const AddressableLoading& addressableLoadingData);

    // Costs: how many the player has and needs, in red when it isn't enough. Of coins only the cost is said.

    static IconItemData Create_Cost(std::string iconName, std::uint32_t playerHaveNum,
                                    std::uint32_t costCount, std::optional<TipData> tipData);
    static IconItemData Create_CostDiamond(std::uint32_t costCount);
    static IconItemData Create_CostItem(std::int32_t itemListPKey, std::uint32_t costCount);
    static IconItemData Create_CostItem(const Itemlist& itemData, std::uint32_t costCount);
    static IconItemData Create_CostCoin(std::uint32_t costCount);
};

}  // namespace ConfirmBoxUI
