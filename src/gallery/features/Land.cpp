/*
 * Registers two gallery entries that open the land editors, the new one and the older one, with no
 * data prepared for them.
 */
#include "build/blocks/UIDomainblockSetNew.h"
#include "build/blocks/oldeditor/UIDomainblockSetC.h"
#include "engine/core/AtStart.h"
#include "gallery/Gallery.h"
#include "ui/UIManager.h"

namespace {

constexpr const char* group = "Land";

const AtStart landWindows([] {
    Gallery::Add(group, "Lay out the land", [] { UIManager::OpenUI<UIDomainblockSetNew>(); });
    Gallery::Add(group, "The older editor", [] { UIManager::OpenUI<UIDomainblockSet>(); });
});

}  // namespace
