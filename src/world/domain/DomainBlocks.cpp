// The land blocks of a domain: how they come, stay and go.

#include "data/GameDataManager.h"
#include "data/LoadFileManager.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "player/CacheLoginData.h"
#include "render/GrassReaper.h"
#include "world/World.h"
#include "world/domain/Domain.h"
#include "world/domain/DomainBlock.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

// Keyed by slot and shared by all domains. CreateDomainBlock fills it before the block's object
// has loaded, so a slot can be looked up here while GetDomainBlock still gives null for it.
std::map<std::int32_t, SimpleDomainBlockData> simpleDomainBlocks;

// Counted over all domains, and to the end for those that go before their land blocks come
std::int32_t _createDomainBlockCounter = 0;
std::vector<Callback<void()>> _onDomainBlockFinishLoad;

// Has to run once for each rise of the counter, whether the load succeeded or not. One missed call
// would keep the waiting actions from ever running.
void CountLoaded() {
    if (--_createDomainBlockCounter > 0) return;
    // The list is emptied before the actions run, so an action that registers another one adds it
    // to a fresh list and doesn't disturb this loop.
    for (const auto& action : std::exchange(_onDomainBlockFinishLoad, {}))
        Guarded("OnDomainBlockFinishLoad", nullptr, [&] { action(); });
    GrassReaper::GetInstance().SetChanged();
}

}  // namespace

DomainBlock* Domain::GetDomainBlock(std::int32_t index) const {
    const auto block = _domainBlocks.find(index);
    return block == _domainBlocks.end() ? nullptr : block->second.Get();
}

DomainBlock* Domain::GetDomainBlockByPos(Vector3 position) {
    Domain* domain = GetDomainByPos(position);
    return domain ? domain->GetDomainBlock(domain->GetDomainBlockIndexByPos(position)) : nullptr;
}

DomainBlock* Domain::GetCurDomainBlock() {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    return player ? GetDomainBlockByPos(player->position()) : nullptr;
}

// Gives the first block that matches, or null. A level below 1 accepts any level of the group.
DomainBlock* Domain::GetDomainBlockByGroupId(std::uint32_t groupId, std::int32_t level) const {
    for (const auto& [index, block] : _domainBlocks)
        if (block && block->IsOf(groupId, level)) return block;
    return nullptr;
}

bool Domain::CheckAtDomainBlock(std::uint32_t groupId, std::int32_t level) {
    const DomainBlock* block = GetCurDomainBlock();
    return block && block->IsOf(groupId, level);
}

// The pointer leads into the shared map, so don't keep it past ClearDomainBlock or
// ClearUnusedDomainBlockCS, which erase entries.
const SimpleDomainBlockData* Domain::GetSimpleDomainBlockByIndex(std::int32_t index) {
    const auto block = simpleDomainBlocks.find(index);
    return block == simpleDomainBlocks.end() ? nullptr : &block->second;
}

// With no load under way the action runs at once, before this returns. With ignoreCounter it is
// queued even then, and waits until a later load brings the counter back to 0.
void Domain::SetOnCreateDomainBlockFinish(Callback<void()> action, bool ignoreCounter) {
    if (!action) return;
    if (!ignoreCounter && _createDomainBlockCounter == 0) return action();
    _onDomainBlockFinishLoad.push_back(std::move(action));
}

// Announces one slot. Each call notes the slot in _newDomainBlockPool, and
// ClearUnusedDomainBlockCS later removes the slots that weren't announced since its last run. So
// it has to be called for blocks that stay as well, not just for new ones.
void Domain::CreateDomainBlock(const DomainBlockData& data, bool isUnlocked, bool canBeUnlocked) {
    for (const std::int32_t number : {data.index, data.x, data.y, data.width, data.height})
        if (!IsWithinReach(number)) return Log::Error("No land can lie in slot {}", data.index);
    const bool isLocked = !isUnlocked;
    _domainLoaded = true;
    _newDomainBlockPool.push_back(data.index);
    simpleDomainBlocks[data.index] = {data.pkey, data.rotation, isLocked};
    if (DomainBlock* there = GetDomainBlock(data.index)) {
        // The same row with the same turn keeps its object, and nothing is loaded again.
        if (there->blockIndex == data.index && there->_Pkey == data.pkey &&
            there->_Rotation == data.rotation) {
            if (isLocked) there->ShowUnlockNPC(canBeUnlocked);
            return;
        }
        RemoveDomainBlock(data.index);
    }
    // Marks this announcement as the newest of its slot. If slot 3 is announced as 7 and again as
    // 8 before the first load ends, the object of 7 is destroyed on arrival and that of 8 is
    // placed. It must be set before LoadHeightData, which reads it.
    const std::int32_t number = _newest[data.index] = ++_announcements;
    LoadHeightData(data);

    // Row ids start at 1 and slots at 0, so slot 0 reads row 1. A slot without a row counts as
    // open.
    const auto space = GameDataManager::GetData<DomainBlockSpaceNum>(data.index + 1, Key::Row, false);
    const bool canUnlock =
        canBeUnlocked && (!space || space->SpaceOpen != 0) && CacheLoginData::IsSelfVillage();

    // Goes up before the load starts, so that CountLoaded always finds its own load counted.
    ++_createDomainBlockCounter;
    const auto take = [domain = Ref<Domain>(this), serial = _domainBlockClearCounter, number, data, isLocked,
                       canUnlock](DomainBlock* made) {
        // The serial catches a ClearDomainBlock since the start, which leaves _newest as it is.
        // The number catches a newer announcement of the slot, or its removal.
        const bool isWanted =
            domain && serial == domain->_domainBlockClearCounter && domain->_newest[data.index] == number;
        if (made && isWanted) {
            domain->SetDomainBlock(*made, data);
            if (isLocked) made->ShowUnlockNPC(canUnlock);
        } else if (made) {
            made->object->Destroy();
        }
        // Comes last, so that the waiting actions already find the block in its slot.
        CountLoaded();
    };
    // The callback isn't tied to this domain, because the counter must go down even if the domain
    // has gone. That is why it checks the domain itself.
    LoadFileManager::LoadAndInstantiate<DomainBlock>(data.domain._String(), _domainBlockRoot)
        .Completed.Add({Forever(), take});
}

void Domain::SetDomainBlock(DomainBlock& made, const DomainBlockData& block) {
    _domainBlocks[block.index] = &made;
    made.domainID = _DomainID;
    made.blockIndex = block.index;
    made._Pkey = block.pkey;
    made._Rotation = block.rotation;
    // The row may be missing. The block then still stands in its slot, but IsOf is false for every
    // group.
    made.domainBlockList = GameDataManager::GetData<DomainBlockList>(block.pkey, Key::Any);
    made.object->transform.SetLocalPosition(PlaceOf(block));
    made.object->transform.SetLocalRotation(Rotation::FromEuler({0, block.rotation * 90.0f, 0}));
}

/// The middle of the slots that it covers.
Vector3 Domain::PlaceOf(const DomainBlockData& block) const {
    // An odd number of quarter turns swaps the sides: a block of 2 by 1 slots with rotation 1
    // covers 1 by 2.
    const bool isTurned = block.rotation % 2 != 0;
    const auto width = static_cast<float>(isTurned ? block.height : block.width),
               depth = static_cast<float>(isTurned ? block.width : block.height);
    const float slot = _gridSize * static_cast<float>(_width / _DomainBlockCountX);
    // The land's local origin is its middle, so the corner lies half the land back on both axes.
    const Vector3 corner = Vector3(_width, 0, _height) * (-_gridSize / 2);
    // Counted in slots from the corner. With x 1 and y 0, a block of 2 by 1 has its middle at (2,
    // 0.5), and after one quarter turn at (1.5, 1).
    return corner + Vector3(width / 2 + block.x, 0, depth / 2 + block.y) * slot;
}

// Does nothing for an empty slot. A load under way for the slot isn't stopped by this; its number
// in _newest has to change for that.
void Domain::RemoveDomainBlock(std::int32_t index) {
    if (DomainBlock* block = GetDomainBlock(index)) block->object->Destroy();
    _domainBlocks.erase(index);
}

void Domain::ClearUnusedDomainBlockCS() {
    // Taking the pool also empties it, so the next round of announcements starts from nothing.
    const std::vector<std::int32_t> announced = std::exchange(_newDomainBlockPool, {});
    const auto isAnnounced = [&](std::int32_t index) {
        return std::find(announced.begin(), announced.end(), index) != announced.end();
    };
    // Also those on their way: they would come back.
    for (auto& [index, number] : _newest) {
        if (isAnnounced(index)) continue;
        // No longer equal to the number that a load under way holds, so its object is destroyed on
        // arrival and its heights are dropped.
        number = 0;
        RemoveDomainBlock(index);
    }
    // Also those of the village before: maps would show them here.
    std::erase_if(simpleDomainBlocks, [&](const auto& block) { return !isAnnounced(block.first); });
}

void Domain::ClearDomainBlock() {
    _domainBlocks.clear();
    simpleDomainBlocks.clear();
    if (!_domainBlockRoot) return;
    _domainBlockRoot->DestroyChildren();
    // Makes the loads that are still under way unwanted: they hold the old count and destroy what
    // they made.
    ++_domainBlockClearCounter;
}

void Domain::LoadHeightData(const DomainBlockData& block) {
    // The count belongs to the world that is there now: it goes down also when this domain has gone, and
    // never in the next scene's world.
    const Ref<World> world = World::Instance();
    const Tracked* owner = world ? static_cast<Tracked*>(world.Get()) : this;
    if (world) world->SetLoadDomainHeightDataCounter(world->LoadDomainHeightDataCounter() + 1);
    const auto take = [world, domain = Ref<Domain>(this), number = _newest[block.index],
                       block](std::shared_ptr<const Assets::Bytes> heights) {
        const bool isWanted = domain && domain->_newest[block.index] == number;
        if (!heights)
            Log::Error("load height data error");
        else if (isWanted)
            domain->DoNativeFunction("LoadHeightData", NArray::CreateNArray(std::span(*heights)), block,
                                     domain->object->transform.Position().y);
        // Stands before the return below, so failed and overtaken loads leave the count too.
        if (world) world->SetLoadDomainHeightDataCounter(world->LoadDomainHeightDataCounter() - 1);
        if (!heights || !isWanted) return;
        // Read from the table, since the block's object loads on its own and may not be in its
        // slot yet.
        if (const auto row = GameDataManager::GetData<DomainBlockList>(block.pkey, Key::Any))
            UpdateBuildingGlobalPositionByGroupC::Do(domain, row->GroupId);
        if (world && world->LoadDomainHeightDataCounter() == 0)
            ZOREvent::Raise(OnDomainGround{domain->_DomainID});
    };
    LoadFileManager::Load<Assets::Bytes>(block.domain._String() + "_Height").Completed.Add({owner, take});
}
