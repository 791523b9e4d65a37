#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "bigmap/galleon/GalleonRequests.h"
#include "data/resources/ResData.h"
#include "engine/core/life/Signal.h"

struct GalleonOrderReward;

/// A cell of the galleon's order: so many of one thing, and what the player gets for them.
class PlayerGalleonOrderRequestItemData {
public:
    using GalleonOrderMission = Protocol::Outer::GalleonOrder::GalleonOrderMission;
    /// None for what the tables don't know.
    static std::shared_ptr<PlayerGalleonOrderRequestItemData> Create(std::uint8_t row, std::uint8_t col,
                                                                     const GalleonOrderMission& mission);
    static std::shared_ptr<PlayerGalleonOrderRequestItemData> Create(std::uint8_t row, std::uint8_t col,
                                                                     const ResData& resData, bool isDone);

    std::uint8_t row() const { return _row; }
    std::uint8_t col() const { return _col; }
    const ResData& resData() const { return _resData; }
    bool isDone() const { return _isDone; }
    void setIsDone() { _isDone = true; }
    /// Coins and experience.
    const std::vector<ResData>& completeRewardDatas() const { return _completeRewardDatas; }

private:
    std::uint8_t _row = 0, _col = 0;
    ResData _resData;
    bool _isDone = false;
    std::vector<ResData> _completeRewardDatas;
};

/// What the player gets when so many rows are full. Each level comes on top of those before.
class PlaeyrGalleonOrderRewardItemGroupData {
public:
    using Cell = std::shared_ptr<PlayerGalleonOrderRequestItemData>;
    /// Money is a share of what these cells are worth.
    static PlaeyrGalleonOrderRewardItemGroupData Create(const GalleonOrderReward& row,
                                                        std::span<const Cell> requestItems, bool isDone);
    static std::optional<PlaeyrGalleonOrderRewardItemGroupData> Create(
        std::optional<std::vector<ResData>> resDatas, bool isDone);

    bool isDone() const { return _isDone; }
    void setIsDone() { _isDone = true; }
    const std::vector<ResData>& resDatas() const { return _resDatas; }

private:
    bool _isDone = false;
    std::vector<ResData> _resDatas;
};

/// What the galleon asks for, or will ask for next.
class PlayerGalleonOrderData {
public:
    using eGalleonOrderState = Protocol::Outer::GalleonOrder::eGalleonOrderState;
    using A_QuerySelf = Protocol::Outer::GalleonOrder::A_QuerySelf;
    using GalleonOrderMission = Protocol::Outer::GalleonOrder::GalleonOrderMission;

    static constexpr std::size_t RewardLevelCount = 3, RequestItemGroupCount = 3,
                                 RequestItemCountPerGroup = 3;
    /// A cell may be missing.
    using RequestItemGroup =
        std::array<std::shared_ptr<PlayerGalleonOrderRequestItemData>, RequestItemCountPerGroup>;

    eGalleonOrderState state() const { return _state; }
    bool isCooldown() const { return _state == eGalleonOrderState::Cooldown; }
    /// When it changes: server time in seconds.
    std::uint64_t nextStateTime() const { return _nextStateTime; }
    /// That time has come.
    bool checkChangeStateTimeOut() const;

    /// Three rows while the galleon is there, else none.
    const std::vector<RequestItemGroup>& requestItemDatas() const { return _requestItemDatas; }
    /// Rows that are full.
    std::int32_t completeRequestGroupCount() const;
    /// One for each number of full rows. Those that the tables lack are missing.
    const std::array<std::optional<PlaeyrGalleonOrderRewardItemGroupData>, RewardLevelCount>&
    rewardItemGroupDatas() const {
        return _rewardItemGroupDatas;
    }

    /// The first three things that the next one will ask for, while there is none. Unknown ones are empty.
    const std::vector<ResData>& nextOrderRequestDatas() const { return _nextOrderRequestDatas; }
    /// Diamonds that call it at once.
    std::uint32_t justEndCooldingCostDiamond() const;

    Signal<> onChangeStateEvent;
    /// In the same state again: the player was away for longer than the galleon.
    Signal<> onNextOrderEvent;
    /// Row and column of a cell, and whether its row is full now.
    Signal<int, int, bool> onRequestItemDoneEvent;

    // What the server says

    void updateData(const A_QuerySelf& data, std::span<const GalleonOrderMission> missions);
    void setSingleRequestDone(std::uint8_t row, std::uint8_t col);

private:
    void TakeMissions(std::span<const GalleonOrderMission> missions);

    eGalleonOrderState _state{};
    std::uint64_t _nextStateTime = 0;
    std::vector<RequestItemGroup> _requestItemDatas;
    mutable std::int32_t _completeRequestGroupCount = -1;  // not counted yet
    std::array<std::optional<PlaeyrGalleonOrderRewardItemGroupData>, RewardLevelCount> _rewardItemGroupDatas;
    std::vector<ResData> _nextOrderRequestDatas;
};
