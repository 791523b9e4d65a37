#pragma once

#include <optional>
#include <vector>

#include "ivra/world/Land.h"

namespace blocks {

/// What an editor makes of the farm: all that it has kept, and the one change that it is at. Until then it is
/// the farm itself.
class Edit {
public:
    /// Forgets everything.
    void Begin() { *this = {}; }
    /// The farm has changed: land was raised, or came with the slot that was opened. What was kept stays.
    void Follow(std::int32_t opened);

    /// What would lie there, the present change included; without bare land.
    const std::vector<land::Block>& Laid() const { return _put ? *_put : Base(); }
    bool HasChanged() const;

    /// Takes the place of the block that was put there last and not kept. What it covers goes where it has
    /// come from, or anywhere when it is new, as near as there is room; else it leaves the farm.
    void Put(const land::Block& block);
    void TakeAt(std::int32_t slot);
    void TakeUnder(const land::Block& block);
    void Keep();
    void Drop();

private:
    using Layout = std::vector<land::Block>;
    const Layout& Kept() const;
    const Layout& Base() const { return _base ? *_base : Kept(); }

    std::optional<Layout> _kept, _base, _put;  // each follows from the one before
};

}  // namespace blocks
