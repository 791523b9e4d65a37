/*
 * Finds out what the player can trade with on a cell. The cell must lie on the grid and in an open
 * land; strongholds are tried first, then the travelling markets of the player's region. A hidden
 * place without news keeps its key but has no row, so callers have to test the row.
 */
#include "ivra/bigmap/trade/Places.h"

#include <algorithm>

#include "data/rows/MapRows.h"
#include "ivra/bigmap/Lands.h"
#include "ivra/bigmap/Units.h"
#include "ivra/bigmap/trade/News.h"
#include "ivra/player/OwnVillage.h"
#include "ivra/tables/Table.h"
#include "ivra/tables/Tables.h"
#include "protocol/enums/TradeBaseType.h"

namespace {

bool Is(const TradeBaseList& row, eTradeBaseType type) {
    return row.Type == static_cast<std::int32_t>(type);
}

/// What a hidden place offers to those who know of it: another row of its group.
const TradeBaseList* Shown(const TradeBaseList* row, std::int32_t stronghold) {
    if (!row || !Is(*row, eTradeBaseType::IdleStronghold)) return row;
    if (!trade::IsKnown(stronghold)) return nullptr;
    // The first row of the group that isn't idle wins, in the order of the table.
    for (const TradeBaseList& other : tables::Rows<TradeBaseList>())
        if (other.TradebaseGroup == row->TradebaseGroup && !Is(other, eTradeBaseType::IdleStronghold))
            return &other;
    return nullptr;
}

}  // namespace

trade::Place trade::At(std::uint32_t cell) {
    const std::int32_t land = cell != 0 && cell <= Protocol::Constant::cBigMapTotalGrid ? lands::Of(cell) : 0;
    if (land == 0 || !lands::IsOpen(land)) return {};
    // A stronghold on the cell ends the search even if it is hidden or has no base row: no
    // travelling market is looked for behind it.
    for (const MapAreaStronghold& row : tables::Rows<MapAreaStronghold>())
        if (units::CellOf(row) == cell) {
            const auto* base = tables::Find<TradeBaseList>(row.Variable);
            return base ? Place{row.Pkey % tables::rowsPerTable, land, Shown(base, row.Pkey)} : Place();
        }
    const auto markets = units::Markets(ownvillage::Region());
    const auto market = std::ranges::find(markets, cell, &Protocol::Data::sDynUnitData::Grid);
    if (market == markets.end()) return {};
    // The key depends on the land, not on the cell: in land 3 it is 1003 wherever the market
    // stands.
    return {travelling + land, land, tables::Find<TradeBaseList>(market->Param_1)};
}

std::vector<std::uint32_t> trade::Markets() {
    std::vector<std::uint32_t> cells;
    for (const MapAreaStronghold& row : tables::Rows<MapAreaStronghold>())
        if (const auto* base = tables::Find<TradeBaseList>(row.Variable);
            base && Is(*base, eTradeBaseType::FixedStronghold) && base->OrderGroup != 0)
            cells.push_back(units::CellOf(row));
    return cells;
}
