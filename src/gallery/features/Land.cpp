#include "build/blocks/UIBlockMaker.h"
#include "build/blocks/UIDomainblockSetNew.h"
#include "build/blocks/oldeditor/UIConsume2.h"
#include "build/blocks/oldeditor/UIDomainblockSetC.h"
#include "gallery/Gallery.h"
#include "ui/UIManager.h"

namespace {

constexpr const char* group = "Land";

[[maybe_unused]] const bool added = [] {
    Gallery::Add(group, "Lay out the land", [] { UIManager::OpenUI<UIDomainblockSetNew>(); });
    Gallery::Add(group, "The older editor", [] { UIManager::OpenUI<UIDomainblockSet>(); });
    Gallery::Add(group, "Clear a place", [] { UIManager::OpenUI<UIConsume2>(); });
    Gallery::Add(group, "Block maker", [] {
        UIManager::OpenUI<UIBlockMaker_Background>();
        UIManager::OpenUI<UIBlockMaker>();
    });
    return true;
}();

}  // namespace
