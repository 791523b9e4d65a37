#include "build/blocks/UIDomainblockSetNew.h"
#include "build/blocks/oldeditor/UIDomainblockSetC.h"
#include "gallery/Gallery.h"
#include "ui/UIManager.h"

namespace {

constexpr const char* group = "Land";

[[maybe_unused]] const bool added = [] {
    Gallery::Add(group, "Lay out the land", [] { UIManager::OpenUI<UIDomainblockSetNew>(); });
    Gallery::Add(group, "The older editor", [] { UIManager::OpenUI<UIDomainblockSet>(); });
    return true;
}();

}  // namespace
