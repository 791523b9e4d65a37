/*
 * Keeps the galleon's order as the server last gave it: rows of cells to fill, reward levels for
 * full rows, and what the next order will ask for. updateData rebuilds all of it: TakeMissions
 * fills either the rows or the preview, depending on the state, then the full rows are counted and
 * the reward levels made from the table. setSingleRequestDone marks one cell in place. Both raise
 * their signals last, so that listeners read finished data. The count of full rows is cached and
 * has to be reset whenever cells change.
 */
#include "bigmap/galleon/PlayerGalleonOrderData.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/MapRows.h"
#include "engine/core/Log.h"
#include "farm/ProduceManager.h"
#include "session/TimeComponent.h"

// A cell

std::shared_ptr<PlayerGalleonOrderRequestItemData> PlayerGalleonOrderRequestItemData::Create(
    std::uint8_t row, std::uint8_t col, const GalleonOrderMission& mission) {
    return Create(row, col, ResData::NewItem(mission.PKeyItem, mission.ItemNum, false), mission.IsDone == 1);
}

std::shared_ptr<PlayerGalleonOrderRequestItemData> PlayerGalleonOrderRequestItemData::Create(
    std::uint8_t row, std::uint8_t col, const ResData& resData, bool isDone) {
    const auto item = resData.itemListData();
    // An item without a row in the table gives no cell, so callers must expect null.
    if (!item) return nullptr;
    auto cell = std::make_shared<PlayerGalleonOrderRequestItemData>();
    cell->_row = row;
    cell->_col = col;
    cell->_resData = resData;
    cell->_isDone = isDone;
    // Both rewards grow with the amount asked: 5 of an item priced at 20 bring 100 coins.
    cell->_completeRewardDatas = {ResData::NewCoin(item->ItemPrice * resData.count),
                                  ResData::NewOther(ResType_Other::PlayerExp, item->ItemExp * resData.count)};
    return cell;
}

// A level of the reward

PlaeyrGalleonOrderRewardItemGroupData PlaeyrGalleonOrderRewardItemGroupData::Create(
    const GalleonOrderReward& row, std::span<const Cell> requestItems, bool isDone) {
    std::int64_t worth = 0;
    // Missing cells and unknown items add nothing. The price is widened before it is multiplied,
    // so the sum is done in 64 bits.
    for (const Cell& cell : requestItems)
        if (const auto item = cell ? cell->resData().itemListData() : std::nullopt)
            worth += std::int64_t{item->ItemPrice} * cell->resData().count;

    enum Type : std::int32_t { None, Item, Currency };
    const std::array<std::array<std::int32_t, 3>, 3> entries{
        {{row.Rewardtype01, row.Reward01Variable01, row.Reward01Variable02},
         {row.Rewardtype02, row.Reward02Variable01, row.Reward02Variable02},
         {row.Rewardtype03, row.Reward03Variable01, row.Reward03Variable02}}};
    std::vector<ResData> rewards;
    for (const auto& [type, key, amount] : entries) {
        // A currency reward is a share in ten-thousandths: with cells worth 5000 and an amount of
        // 1500 the player gets 5000 * 1500 / 10000 = 750. The division drops any fraction.
        constexpr std::int64_t whole = 10000;
        if (type == Item)
            rewards.push_back(ResData::NewItem(key, amount, false));
        else if (type == Currency)
            rewards.push_back(ResData::NewCurrency(Protocol::eCurrencyType{static_cast<std::uint32_t>(key)},
                                                   static_cast<std::int32_t>(worth * amount / whole)));
        else if (type != None)
            Log::Error("例外的帆船訂單獎勵類型：{}", type);
    }
    std::erase_if(rewards, [](const ResData& reward) { return !reward; });
    // Dereferencing is sound here because a list is passed in, and the other overload returns
    // nothing only when there is no list.
    return *Create(std::move(rewards), isDone);
}

std::optional<PlaeyrGalleonOrderRewardItemGroupData> PlaeyrGalleonOrderRewardItemGroupData::Create(
    std::optional<std::vector<ResData>> resDatas, bool isDone) {
    if (!resDatas) return std::nullopt;
    PlaeyrGalleonOrderRewardItemGroupData group;
    group._isDone = isDone;
    group._resDatas = std::move(*resDatas);
    return group;
}

// The order

bool PlayerGalleonOrderData::checkChangeStateTimeOut() const {
    return TimeComponent::GetServerTime() / 1000 >= _nextStateTime;
}

void PlayerGalleonOrderData::updateData(const A_QuerySelf& data,
                                        std::span<const GalleonOrderMission> missions) {
    // The old state and time are kept aside to choose the signal at the end.
    const eGalleonOrderState before = std::exchange(_state, data.State);
    const std::uint64_t timeBefore = std::exchange(_nextStateTime, data.NextStateTime);
    // The cached count belongs to the rows cleared below; left as it was, it would decide which
    // new levels are done.
    _completeRequestGroupCount = -1;
    _requestItemDatas.clear();
    _nextOrderRequestDatas.clear();
    TakeMissions(missions);

    const std::int32_t full = completeRequestGroupCount();
    // Levels are table rows 1 to 3, and level n is done once n rows are full: with 2 full rows,
    // levels 1 and 2 are done and 3 is not.
    for (std::int32_t level = 0; auto& group : _rewardItemGroupDatas) {
        const auto row = GameDataManager::GetData<GalleonOrderReward>(++level, Key::Row);
        group.reset();
        if (!row) continue;
        // Currency shares are reckoned from the first row of cells alone. Without rows the span is
        // empty and the worth is 0.
        const auto cells = _requestItemDatas.empty()
                               ? std::span<const PlaeyrGalleonOrderRewardItemGroupData::Cell>()
                               : _requestItemDatas.front();
        group = PlaeyrGalleonOrderRewardItemGroupData::Create(*row, cells, level <= full);
    }
    // At most one signal goes out, and a change of state comes before a change of time. If both
    // are the same as before, nobody is told, even if the missions differ.
    if (_state != before)
        onChangeStateEvent();
    else if (_nextStateTime != timeBefore)
        onNextOrderEvent();
}

void PlayerGalleonOrderData::TakeMissions(std::span<const GalleonOrderMission> missions) {
    if (missions.empty()) return Log::Error("沒有訂單任務資料！");
    if (_state == eGalleonOrderState::Cooldown) {
        // Always three entries; those beyond the missions sent stay empty.
        _nextOrderRequestDatas.resize(RequestItemCountPerGroup);
        for (std::size_t i = 0; i < std::min(missions.size(), RequestItemCountPerGroup); ++i)
            _nextOrderRequestDatas[i] = ResData::NewItem(missions[i].PKeyItem, missions[i].ItemNum, false);
    } else if (_state == eGalleonOrderState::Doing) {
        _requestItemDatas.resize(RequestItemGroupCount);
        const std::size_t count = std::min(missions.size(), RequestItemGroupCount * RequestItemCountPerGroup);
        for (std::size_t i = 0; i < count; ++i) {
            // The missions are one flat list, row by row: index 5 is row 1, column 2.
            const std::size_t row = i / RequestItemCountPerGroup, col = i % RequestItemCountPerGroup;
            _requestItemDatas[row][col] = PlayerGalleonOrderRequestItemData::Create(
                static_cast<std::uint8_t>(row), static_cast<std::uint8_t>(col), missions[i]);
        }
    } else {
        Log::Error("例外的帆船訂單狀態：{}", TextOf(_state));
    }
}

std::int32_t PlayerGalleonOrderData::completeRequestGroupCount() const {
    if (_completeRequestGroupCount < 0)
        _completeRequestGroupCount = static_cast<std::int32_t>(
            std::ranges::count_if(_requestItemDatas, [](const RequestItemGroup& group) {
                // A cell that could not be made keeps its row from ever counting as full.
                return std::ranges::all_of(group, [](const auto& cell) { return cell && cell->isDone(); });
            }));
    return _completeRequestGroupCount;
}

// Compares the full rows before and after marking the cell, so a cell that was done already
// completes nothing. The signal is raised even if there is no such cell, so listeners have to
// check the row and column themselves.
void PlayerGalleonOrderData::setSingleRequestDone(std::uint8_t row, std::uint8_t col) {
    const std::int32_t before = completeRequestGroupCount();
    if (row < _requestItemDatas.size() && col < RequestItemCountPerGroup)
        if (const auto& cell = _requestItemDatas[row][col]) cell->setIsDone();
    _completeRequestGroupCount = -1;
    const std::int32_t full = completeRequestGroupCount();
    if (full != before)
        if (auto& level = _rewardItemGroupDatas[full - 1]) level->setIsDone();
    onRequestItemDoneEvent(row, col, full != before);
}

std::uint32_t PlayerGalleonOrderData::justEndCooldingCostDiamond() const {
    // The stored time is in seconds and the server's clock in milliseconds. They are compared
    // before subtracting, since an unsigned difference would wrap once the time has passed.
    const std::uint64_t end = _nextStateTime * 1000, now = TimeComponent::GetServerTime();
    return now < end ? ProduceManager::GetSpeedUpCost(ProduceManager::eSpeedUpType::GalleonOrder, end - now)
                     : 0;
}
