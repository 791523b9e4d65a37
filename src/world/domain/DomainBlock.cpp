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

void DomainBlock::Bind(Binder& bind) {
    BIND_FIELDS(bind, _size_x, _size_y, _UnlockNPCs);
}

bool DomainBlock::IsOf(std::uint32_t groupId, std::int32_t level) const {
    return domainBlockList && static_cast<std::uint32_t>(domainBlockList->GroupId) == groupId &&
           (level < 1 || domainBlockList->DomainLevel == level);
}

void DomainBlock::ShowUnlockNPC(bool show) {
    for (const Ref<Object>& character : _UnlockNPCs)
        if (character) character->SetActive(show);
}
