/*
 * Converts between cells on a single land block and cells on the whole domain grid of four by four
 * slots, and tells the client which blocks lie there. Both directions look up a block's size in
 * the tables, then allow for its quarter turns and the slot of its corner. ToLocal undoes
 * ToGlobal, so the two turn tables must be changed together. On each update TellChanges announces
 * the domains that report a change.
 */
#include "ivra/world/Land.h"

#include <utility>

#include "data/rows/BuildingsRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/Twins.h"
#include "ivra/session/Village.h"
#include "ivra/tables/Tables.h"
#include "ivra/world/Blocks.h"
#include "ivra/world/Buildings.h"
#include "ivra/world/Domain.h"
#include "ivra/world/Plots.h"

namespace land {

std::bitset<16> SlotsOf(const Block& block) {
    std::bitset<16> slots;
    const auto* row = tables::Find<DomainBlockList>(block.pkey);
    if (!row) return slots;
    std::int32_t width = row->SizeX, depth = row->SizeY;
    if (block.rotation % 2 != 0) std::swap(width, depth);
    for (std::int32_t slot = 0; slot < 16; ++slot) {
        // Column and row relative to the block's corner slot. A block of two by two at index 6 has
        // its corner in column 2, row 1; slot 11 gives x = 1, y = 1 and is covered, slot 8 gives x
        // = -1 and is not. What would reach past the grid is dropped.
        const std::int32_t x = slot % 4 - block.index % 4, y = slot / 4 - block.index / 4;
        slots[slot] = x >= 0 && x < width && y >= 0 && y < depth;
    }
    return slots;
}

void ToGlobal(std::span<const Block> blocks, std::int32_t group, GridTransform& place, std::int32_t width,
              std::int32_t height) {
    for (const Block& block : blocks) {
        const auto* row = tables::Find<DomainBlockList>(block.pkey);
        if (!row || row->GroupId != group) continue;
        // Sizes come in unturned, so a thing on its side swaps them before the far edges are
        // measured. This happens once at most, as the first block of the group ends the loop.
        if (place.rotation % 2 != 0) std::swap(width, height);
        // Its far edges, as seen from a cell that the turn brings to the near ones
        const std::int32_t right = row->SizeX * Domain::blockSize - place.pos.x - width;
        const std::int32_t top = row->SizeY * Domain::blockSize - place.pos.y - height;
        // One entry for each quarter turn of the block. On a block of 20 by 10 cells, a thing of 3
        // by 2 at (4, 1) has right = 13 and top = 7, so its near corner lands on (4, 1), (1, 13),
        // (13, 7) or (7, 4).
        const GridPosition turned[] = {place.pos, {place.pos.y, right}, {right, top}, {top, place.pos.x}};
        const GridPosition cell = turned[block.rotation % 4];
        place.pos = {cell.x + block.index % 4 * Domain::blockSize,
                     cell.y + block.index / 4 * Domain::blockSize};
        place.rotation = (place.rotation + block.rotation) % 4;
        return;
    }
}

Footprint ToGlobal(std::span<const Block> blocks, const sDomainPosition& place, Footprint size) {
    GridTransform there{{place.X, place.Y}, place.AngleType};
    ToGlobal(blocks, place.Group, there, size.sizeX, size.sizeY);
    size.corner = there.pos;
    size.turn = there.rotation;
    return size;
}

std::optional<sDomainPosition> ToLocal(std::span<const Block> blocks, const Footprint& cells) {
    for (const Block& block : blocks) {
        const auto* row = tables::Find<DomainBlockList>(block.pkey);
        // A local place names its block by group alone, so a group that may lie there many times
        // could not be found again.
        if (!row || row->GroupId == meadow) continue;
        const std::int32_t width = row->SizeX * Domain::blockSize, depth = row->SizeY * Domain::blockSize;
        const bool isTurned = block.rotation % 2 != 0;
        Footprint here = cells;
        here.corner = {cells.corner.x - block.index % 4 * Domain::blockSize,
                       cells.corner.y - block.index / 4 * Domain::blockSize};
        if (!here.Fits(isTurned ? depth : width, isTurned ? width : depth)) continue;
        const auto [x, y] = here.corner;
        // Set before Width and Depth are asked, since right and top are measured on the unturned
        // block. Adding 4 keeps the result from going negative: turn 0 on a block with rotation 1
        // gives 3.
        here.turn = (cells.turn - block.rotation + 4) % 4;
        const std::int32_t right = width - here.Width(), top = depth - here.Depth();
        // Undoes the table in ToGlobal: there (4, 1) became (1, 13) after one turn; here right =
        // 20 - 3 = 17, and (17 - 13, 1) is (4, 1) again.
        const GridPosition turned[] = {{x, y}, {right - y, x}, {right - x, top - y}, {y, top - x}};
        const GridPosition corner = turned[block.rotation % 4];
        return sDomainPosition{static_cast<std::uint16_t>(row->GroupId), static_cast<std::int8_t>(corner.x),
                               static_cast<std::int8_t>(corner.y), static_cast<std::uint8_t>(here.turn)};
    }
    return std::nullopt;
}

namespace {

void Announce(const Domain& domain) {
    domain.Call("_setCSInt64", NString{"_DomainID"}, domain.Farm());
    for (const Block& block : domain.blocks) {
        const auto* row = tables::Find<DomainBlockList>(block.pkey);
        if (!row) continue;
        const std::int32_t unlocked = !IsWild(block.pkey),
                           unlockable = !unlocked && blocks::CanOpen(block.index);
        domain.Call("CreateDomainBlock",
                    Domain::DomainBlockData{block.index, block.pkey, block.rotation, block.index % 4,
                                            block.index / 4, row->SizeX, row->SizeY, row->Domain},
                    unlocked, unlockable);
    }
    domain.Call("ClearUnusedDomainBlockCS", std::int32_t{0});
    buildings::Announce(domain);
    plots::Announce(domain);
}

const library::EachUpdate announces([](double) { TellChanges(); });

}  // namespace

void TellChanges() {
    // Goes by index and asks for the list anew each time, so the loop would stay valid if
    // announcing a domain made the list grow.
    for (std::size_t i = 0; i < twins::Live().size(); ++i)
        if (auto* domain = dynamic_cast<Domain*>(twins::Live()[i].get()); domain && domain->TakeChanged())
            Announce(*domain);
}

}  // namespace land
