/*
 * Registers a land block's fields by name in a member table, binds the ones its template sets, and
 * tells which group and level the block belongs to.
 */
#include "world/domain/DomainBlock.h"

#include "engine/core/Binder.h"

COMPONENT(DomainBlock);

REACHED_BY_LIBRARY(DomainBlock) {
    table.Member("_size_x", &DomainBlock::_size_x);
    table.Member("_size_y", &DomainBlock::_size_y);
    table.Member("_blockBuildIntData", &DomainBlock::_blockBuildIntData);
    table.Member("domainID", &DomainBlock::domainID);
    table.Member("blockIndex", &DomainBlock::blockIndex);
    table.Member("_Pkey", &DomainBlock::_Pkey);
    table.Member("_Rotation", &DomainBlock::_Rotation);
}

/// No other class has such numbers in its files.
template <>
struct FieldTraits<std::uint32_t> {
    static void Read(std::uint32_t& field, const Json& value, const FieldReader&) {
        // The number passes through a signed int and is cast back, so -1 becomes 4294967295.
        int number = 0;
        ReadValue(value, number);
        field = static_cast<std::uint32_t>(number);
    }
    static void Copy(std::uint32_t& field, std::uint32_t from, const LinkMap&) { field = from; }
};

void DomainBlock::Bind(Binder& bind) {
    BIND_FIELDS(bind, _size_x, _size_y, _blockBuildIntData, _UnlockNPCs);
}

// A block without a row is of no group. Level 0 accepts any level of the group, while level 2
// needs a row whose DomainLevel is 2.
bool DomainBlock::IsOf(std::uint32_t groupId, std::int32_t level) const {
    return domainBlockList && static_cast<std::uint32_t>(domainBlockList->GroupId) == groupId &&
           (level < 1 || domainBlockList->DomainLevel == level);
}

void DomainBlock::ShowUnlockNPC(bool show) {
    for (const Ref<Object>& character : _UnlockNPCs)
        if (character) character->SetActive(show);
}
