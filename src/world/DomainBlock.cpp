/*
 * Registers the land block component and exposes its size, build data, domain, slot, key and
 * rotation to the library under fixed names.
 */
#include "world/DomainBlock.h"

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
