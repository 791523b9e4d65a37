#pragma once

#include "native/Packed.h"
#include "protocol/ErrorId.h"

// What the client and the server tell each other when the player enters a village.

namespace Protocol::Outer::Village {

struct A_EnterVillage {
    eErrorId Result{};
    std::uint32_t VillageId = 0;
    std::uint32_t VillageOwnerId = 0;  // a player
    std::array<std::uint64_t, 8> DomainIdList{};
    std::int32_t PKeyVillageStyle = 0;  // row of `PlayerFarmList`, which names the scene
    std::int32_t StartMonentValue = 0, StartSeasonValue = 0;
    float X = 0, Y = 0;  // where the player stands: the world's x and z
    std::uint32_t BigMapId = 0, BigMapGrid = 0;
};
static_assert(PackedSize<A_EnterVillage> == 104);

struct sVisitorData {
    std::uint32_t Visitor = 0;  // a player, 0: nobody
    std::uint64_t LastVisitTime = 0;
};

struct A_VillageVisitorList {
    eErrorId Result{};
    std::array<sVisitorData, 10> VisitorDatas{};
};
static_assert(PackedSize<A_VillageVisitorList> == 124);

}  // namespace Protocol::Outer::Village
