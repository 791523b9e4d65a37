#pragma once

#include <optional>

#include "data/rows/BuildingsRows.h"
#include "native/NativeComponent.h"

/// One land block of a domain, as it lies in the world.
class DomainBlock : public NativeComponent {
public:
    /// Cells of a slot, along both axes.
    static constexpr std::int32_t _BlockSize = 20;

    std::string GetNativeComponentName() const override { return "DomainBlockComponent"; }

    // Set by its template
    std::int32_t _size_x = 1, _size_y = 1;
    std::vector<std::uint32_t> _blockBuildIntData;

    std::uint64_t domainID = 0;
    std::int32_t blockIndex = 0;  // slot, 0 to 15
    std::int32_t _Pkey = 0;       // row id in `DomainBlockList`
    std::int32_t _Rotation = 0;   // quarter turns, 0 to 3
    std::optional<DomainBlockList> domainBlockList;

    /// Whether it is of that group, and from level 1 on of that level.
    bool IsOf(std::uint32_t groupId, std::int32_t level) const;
    /// Those who stand on it while it is locked and may be unlocked.
    const std::vector<Ref<Object>>& UnlockNPCs() const { return _UnlockNPCs; }
    void ShowUnlockNPC(bool show);

    void Bind(Binder& bind) override;

private:
    std::vector<Ref<Object>> _UnlockNPCs;
};
