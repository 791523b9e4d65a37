/*
 * Fills the cells that show what a trade point wants and what it gives. `deploy` writes the goods
 * to deliver, then chooses between the rewards themselves and the contents of a single treasure
 * box. Both lists go through `FillCells`, which pairs things with cells. For rewards,
 * `DeployRewards` adds the swing of the market to each count and passes it to `ShowSwing` for the
 * sign beside them.
 */
#include <cstdlib>
#include <exception>
#include <functional>

#include <fmt/format.h>

#include "bigmap/trade/TradeDeployTools.h"
#include "bigmap/trade/UIMapTradeItems.h"
#include "data/StringReader.h"
#include "data/resources/ResData.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Text.h"
#include "protocol/TradeRules.h"
#include "protocol/records/bigmap/CaravanRecords.h"

COMPONENT(OrderDataDeployTool);

namespace {

/// Visits a cell for each thing that can be shown; the other cells are hidden.
template <class Fill>
void FillCells(const OrderDataDeployTool::Cells& cells, const std::vector<ResData>& things, Fill fill) {
    // Nothing below turns a cell on again, so `fill` has to do that.
    for (const auto& cell : cells)
        cell->object->SetActive(false);
    std::size_t index = 0;
    for (const ResData& thing : things) {
        if (!thing) continue;
        // Goes on instead of stopping, so each thing that finds no cell is logged.
        if (index >= cells.size()) {
            Log::Error("超出交換物品顯示數量！");
            continue;
        }
        if (!thing.itemListData()) {
            Log::Error("物品需要有 ItemList 資料！{}", TextOf(thing.resType()));
            continue;
        }
        // The index moves only here. Things that were skipped use up no cell, and the row has no
        // gaps.
        UIMapTradeItem& cell = *cells[index++];
        // `std::invoke` takes a method of the cell, as for the goods, as well as a lambda, as for
        // the rewards.
        std::invoke(fill, cell, thing);
    }
}

std::string Colored(const char* color, const std::string& text) {
    return fmt::format("<color={}>{}</color>", color, text);
}

void Write(Text* text, const std::string& words) {
    if (text) text->SetText(words);
}
void SetShown(Object* part, bool isShown) {
    if (part) part->SetActive(isShown);
}

}  // namespace

void OrderDataDeployTool::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_waveObj, m_waveUpTag, m_waveDnTag, m_wavePercent, m_sourceItems, m_rewaredItemContent,
                m_rewardItems, m_rewaredItemContent_treasurebox, m_rewardItems_treasurebox);
}

void OrderDataDeployTool::DeploySourceItems(const Cells& cells, const std::vector<ResData>& toDeliver) {
    try {
        FillCells(cells, toDeliver, &UIMapTradeItem::ShowNeed);
    } catch (const std::exception& error) {
        Log::Error("出現 exception: {}", error.what());
        throw;
    }
}

void OrderDataDeployTool::deploy(const Protocol::Data::sTradeMissionData& mission,
                                 const std::vector<ResData>& toDeliver, const RewardList& reward) {
    DeploySourceItems(m_sourceItems, toDeliver);
    const auto rewards = ResData::NewRewardList(reward);
    // A box is opened only when it is the sole reward. If it has nothing to show, or the window
    // has no part for contents, the box itself is shown as a usual reward.
    const bool isBox = rewards.size() == 1 && rewards[0].resType() == ResType::ItemTreasurebox;
    const auto contents = isBox ? rewards[0].displayRewardItems() : std::vector<ResData>();
    const bool showsContents = !contents.empty() && m_rewaredItemContent_treasurebox;
    m_rewaredItemContent->SetActive(!rewards.empty() && !showsContents);
    SetShown(m_rewaredItemContent_treasurebox, showsContents);
    // `DeployRewards` sets the swing only while it fills a cell, so without this an empty list
    // would keep the one from the point shown before.
    ShowSwing(0);
    if (showsContents)
        DeployRewards(m_rewardItems_treasurebox, contents, mission.Wave);
    else
        DeployRewards(m_rewardItems, rewards, mission.Wave);
}

void OrderDataDeployTool::DeployRewards(const Cells& cells, const std::vector<ResData>& rewards,
                                        std::uint32_t prices) {
    constexpr std::int32_t usual = 100, owned = 1800121;
    // Prices are a percentage around 100: 120 gives 20 and 80 gives -20. The cast comes first,
    // since an unsigned subtraction would wrap around below 100.
    const std::int32_t swing = static_cast<std::int32_t>(prices) - usual;
    FillCells(cells, rewards, [&](UIMapTradeItem& cell, const ResData& thing) {
        cell.Show(thing);
        Write(cell.HaveNumText, StringReader::GetString(owned, thing.playerOwneCount()));
        std::string count = thing.count < 1 ? "" : std::to_string(thing.count);
        if (thing.count >= 1 && swing != 0) {
            // The sign is written by the branch below, so only the size is taken here. A count
            // below 1 stays blank and gets no second line.
            const std::int32_t more = std::abs(TradeRules::Swing(thing.count, prices));
            count += "\n" + (swing > 0 ? Colored("#67C300", fmt::format("+{}", more))
                                       : Colored("#FF0045", fmt::format("-{}", more)));
        }
        cell.ChangeNumText->SetText(count);
        ShowSwing(thing.count < 1 ? 0 : swing);  // the last one decides
    });
}

void OrderDataDeployTool::ShowSwing(std::int32_t percent) {
    SetShown(m_waveObj, percent > 0);
    SetShown(m_waveUpTag, percent > 0);
    SetShown(m_waveDnTag, percent < 0);
    // The colour and the tag tell the direction, so -15 is written as "15%" without a sign.
    const std::string text = fmt::format("{}%", std::abs(percent));
    Write(m_wavePercent, percent == 0 ? "" : Colored(percent > 0 ? "#A3DB00" : "#FF0045", text));
}
