/*
 * Keeps trial layouts of the farm's land in layers, each of which falls back on the one below: the
 * present change, what was taken away for it, what has been kept, and at last the real farm.
 * Putting a block starts again from the base each time, so trying several places in a row doesn't
 * add up. Taking land away changes the base and discards the block being tried. Keeping folds the
 * upper layers into the kept one, dropping clears them, and none of this touches the farm itself.
 */
#include "ivra/build/blocks/Edit.h"

#include <algorithm>
#include <cstdlib>

#include "data/rows/BuildingsRows.h"
#include "ivra/world/Blocks.h"

namespace blocks {
namespace {

std::bitset<16> SlotsOf(const std::vector<land::Block>& laid) {
    std::bitset<16> slots;
    for (const land::Block& block : laid)
        slots |= land::SlotsOf(block);
    return slots;
}

}  // namespace

const Edit::Layout& Edit::Kept() const {
    return _kept ? *_kept : TheState().laid;
}

void Edit::Follow(std::int32_t opened) {
    Drop();
    if (!_kept) return;
    for (land::Block& block : *_kept) {
        // A kept block that may no longer be laid is exchanged for the one of its group that the
        // player owns now, with its place and turn unchanged.
        const auto* row = MayLay(block.pkey) ? nullptr : RowOf(block.pkey);
        if (const auto* owned = row ? OwnedOf(row->GroupId) : nullptr) block.pkey = owned->Pkey % 1'000'000;
    }
    if (opened < 0) return;
    const auto taken = SlotsOf(*_kept);
    // The land that came with an opened slot joins the kept layout if nothing kept lies on any of
    // its slots.
    for (const land::Block& block : TheState().laid)
        if (const auto slots = land::SlotsOf(block);
            slots[static_cast<std::size_t>(opened)] && (slots & taken).none())
            _kept->push_back(block);
}

bool Edit::HasChanged() const {
    const Layout& laid = TheState().laid;
    // With equal sizes it is enough that each kept block is on the farm; their order doesn't
    // matter. A change that isn't kept yet doesn't count.
    return Kept().size() != laid.size() || !std::ranges::all_of(Kept(), [&](const land::Block& block) {
               return std::ranges::find(laid, block) != laid.end();
           });
}

void Edit::Put(const land::Block& block) {
    const auto* row = RowOf(block.pkey);
    if (!row) return;
    Layout laid = Base();
    std::bitset<16> left;  // by the block, if it lay here
    std::erase_if(laid, [&](const land::Block& one) {
        const auto* other = RowOf(one.pkey);
        if (!other || other->GroupId != row->GroupId) return false;
        left |= land::SlotsOf(one);
        return true;
    });
    if (left.none()) left.set();  // it is new: there is room all over the farm
    std::vector<land::Block> covered;
    std::erase_if(laid, [&](const land::Block& one) {
        const bool isUnder = (land::SlotsOf(one) & land::SlotsOf(block)).any();
        if (isUnder) covered.push_back(one);
        return isUnder;
    });
    laid.push_back(block);
    // The new block and those that moved before are already in the layout, so no two get the same
    // room.
    for (const land::Block& one : covered) {
        if (!MayLay(one.pkey)) continue;  // a rent that is over ends here
        std::optional<land::Block> nearest;
        // Steps along the 4 by 4 slots: from 5 at (1, 1) to 10 at (2, 2) it is 2. Among equally
        // near slots the lowest wins.
        const auto steps = [&](const land::Block& to) {
            return std::abs(to.index % 4 - one.index % 4) + std::abs(to.index / 4 - one.index / 4);
        };
        for (std::int32_t slot = 0; slot < 16; ++slot) {
            const land::Block there{slot, one.pkey, one.rotation};
            const auto slots = land::SlotsOf(there);
            if (!Fits(there) || (slots & ~left).any() || (slots & SlotsOf(laid)).any()) continue;
            if (!nearest || steps(there) < steps(*nearest)) nearest = there;
        }
        if (nearest) laid.push_back(*nearest);
    }
    _put = std::move(laid);
}

void Edit::TakeAt(std::int32_t slot) {
    Layout laid = Base();
    std::erase_if(laid, [&](const land::Block& one) { return one.index == slot; });
    _base = std::move(laid);
    _put.reset();
}

void Edit::TakeUnder(const land::Block& block) {
    Layout laid = Base();
    std::erase_if(laid,
                  [&](const land::Block& one) { return (land::SlotsOf(one) & land::SlotsOf(block)).any(); });
    _base = std::move(laid);
    _put.reset();
}

void Edit::Keep() {
    // Has to come before the drop, which clears the layers that Laid reads.
    _kept = Laid();
    Drop();
}

void Edit::Drop() {
    _base.reset();
    _put.reset();
}

}  // namespace blocks
