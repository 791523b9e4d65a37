/*
 * Keeps one flag for each area key, true while the area is closed, and answers lookups from these
 * flags. An answer from the server may come in several messages, whose words gather in
 * queryLockAreaTemp and replace the flags only when complete. Later notices clear single flags,
 * and listeners hear of it through changed.
 */
#include "bigmap/places/AreaLocks.h"

#include "bigmap/places/BigMapRegion.h"
#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "protocol/PacketIds.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"

COMPONENT(AreaLocks);

using Protocol::Outer::BigMap::ePacketId;

constexpr std::size_t bitsOfWord = 64;

void AreaLocks::Attached() {
    _instance = this;
    MessageTable::On(ePacketId::A_QueryLockArea, this, &AreaLocks::A_QueryLockArea);
    MessageTable::On(ePacketId::N_UnlockArea, this, &AreaLocks::N_UnlockArea);
}

bool AreaLocks::IsInLockedArea(float x, float z) {
    return IsInLockedArea(BigMapRegion::GetAreaKey(x, z));
}

bool AreaLocks::IsInLockedArea(std::int32_t areaKey) {
    if (areaKey <= 0 || !_instance || !_instance->areaLock) return true;
    const auto& locks = *_instance->areaLock;
    const auto key = static_cast<std::size_t>(GameDataManager::HalfKey(areaKey));
    // Key 0 and keys beyond the received flags count as locked, so nothing is read past the end.
    return key == 0 || key >= locks.size() || locks[key];
}

void AreaLocks::Q_QueryLockArea() {
    queryLockAreaTemp.Take();  // an answer that was refused halfway
    ZORProtocol::Send(ePacketId::Q_QueryLockArea);
}

void AreaLocks::A_QueryLockArea(const ResultList& answer, const std::vector<std::uint64_t>& words) {
    Log::Info("A_QueryLockArea");
    if (!SysPluginNet::CheckSuccess(answer.Res) || !queryLockAreaTemp.Add(answer.Data, words)) return;
    std::vector<bool> locks;
    // The lowest bit comes first: bit 5 of the second word is area 64 + 5 = 69.
    for (const std::uint64_t word : queryLockAreaTemp.Take())
        for (std::size_t bit = 0; bit < bitsOfWord; ++bit)
            locks.push_back((word >> bit & 1) != 0);
    areaLock = std::move(locks);
    changed(false);
}

void AreaLocks::OpenUnknown() {
    Log::Error("get areaLock Error");
    // Areas from 64 on lie past these flags and therefore stay locked.
    areaLock.emplace(bitsOfWord, false);
    changed(false);
}

void AreaLocks::N_UnlockArea(const ResultList& notice, const std::vector<std::uint32_t>& areaKeys) {
    Log::Info("N_UnlockArea");
    // Without flags there is nothing to clear, so a notice that comes before them is dropped.
    if (!SysPluginNet::CheckSuccess(notice.Res) || areaKeys.empty() || !areaLock) return;
    for (const std::uint32_t key : areaKeys)
        if (key < areaLock->size()) (*areaLock)[key] = false;
    changed(true);
}

void AreaLocks::UnlocAllArea() {
    if (areaLock) areaLock->assign(areaLock->size(), false);
    changed(true);
}
