// Features that the player unlocks step by step.

#include <array>

#include "data/rows/BuildingsRows.h"
#include "data/rows/QuestsRows.h"
#include "ivra/core/HandOver.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/core/Twin.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/Profile.h"
#include "ivra/player/Progress.h"
#include "ivra/player/things/Cost.h"
#include "ivra/player/things/Effects.h"
#include "ivra/tables/Tables.h"
#include "protocol/records/RefreshRecords.h"

namespace {

using Protocol::eCurrencyType;
using Protocol::eErrorId;
using namespace Protocol::Outer;

// Room for 16 * 64 = 1024 flags, 0 to 1023. Flag 70 is bit 6 of the second number, as 70 / 64 is 1
// and 70 % 64 is 6.
std::array<std::uint64_t, 16> flags{};  // by `UnlockResourseList.UnlockFlag`, the lowest bit first

const state::Kept keptUnlocks("unlocks", flags);

struct NativePlayerDataManager : Twin {
    // Counted in flags, not in numbers of the array.
    void GetUnlockListSize(std::uint64_t& size) { size = flags.size() * 64; }
};
TWIN(NativePlayerDataManager) {
    twins.Function("GetUnlockListSize", &NativePlayerDataManager::GetUnlockListSize);
}

bool IsUnlocked(const UnlockResourseList& step) {
    // The cast makes a negative flag huge, so the check of the range below catches it too, and
    // such a step counts as locked.
    const auto flag = static_cast<std::size_t>(step.UnlockFlag);
    return flag < flags.size() * 64 && (flags[flag / 64] >> (flag % 64) & 1);
}

const network::On question(6015, "Q_Unlock",
                           {PackedSize<Protocol::eErrorId>, Information::ePacketId::A_Unlock},
                           [](network::Request&) {
                               // The answer itself says only that it went well; the flags take
                               // this other way and go first.
                               HandOver("NativePlayerDataManager", "GetUnlockFlags", flags);
                               network::Send(Information::ePacketId::A_Unlock, eErrorId::Success);
                           });

// The flag must be below 1024. Nothing checks it here before the array is written, so each caller
// does so first.
void Set(const UnlockResourseList& step) {
    const auto flag = static_cast<std::uint16_t>(step.UnlockFlag);
    flags[flag / 64] |= std::uint64_t{1} << (flag % 64);
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshUnlockFlag, Refresh::RefreshUnlockFlag{flag, true});
    Effect::Do(step.TransformType, step.Variable01, step.Variable02);  // many only set their flag
}

/// A step for nothing, whatever should come before it.
const Command forNothing("unlock", [](const Words& words) {
    const auto* step = tables::Find<UnlockResourseList>(NumberAt(words, 1));
    if (step && static_cast<std::size_t>(step->UnlockFlag) < flags.size() * 64) Set(*step);
});

// All the checks stand before the payment, so a step that they refuse costs nothing, and the flag
// is set only once the price is paid.
eErrorId Unlock(std::int32_t key) {
    const auto* step = tables::Find<UnlockResourseList>(key);
    if (!step || static_cast<std::size_t>(step->UnlockFlag) >= flags.size() * 64)
        return eErrorId::Unlock_NotExist;
    if (IsUnlocked(*step)) return eErrorId::Unlock_AlreadyDone;
    // A row names the step after it, not the one before, so the whole table is searched for rows
    // that lead here. If steps 3 and 4 both name 7, then 7 needs both; a step that no row names
    // has nothing before it.
    for (const UnlockResourseList& before : tables::Rows<UnlockResourseList>())
        if (before.Nextstep == step->Pkey && !IsUnlocked(before)) return eErrorId::Unlock_FrontFailed;
    if (static_cast<std::int64_t>(TheProfile().data.Level) < step->RequireLevel)
        return eErrorId::Unlock_LevelNotEnough;
    // A quest number without a row in QuestList is no condition.
    if (tables::Find<QuestList>(step->Quest) && !quests::IsDone(step->Quest))
        return eErrorId::Unlock_QuestFailed;

    // Negative amounts are turned away before any of them gets into the cost.
    if (step->Coin < 0 || step->CurencyVariable02 < 0) return eErrorId::Unlock_UnlockDataFailed;
    Cost cost{step->Item01, step->Item02, step->Item03, step->Item04};
    cost.Add(eCurrencyType::Coin, step->Coin);
    cost.Add(eCurrencyType{static_cast<std::uint32_t>(step->CurencyVariable01)}, step->CurencyVariable02);
    if (const eErrorId paid = cost.Pay(eErrorId::Unlock_ItemDataFailed); paid != eErrorId::Success)
        return paid;

    Set(*step);
    return eErrorId::Success;
}

const network::On unlock(11001, "Q_Unlock", 8, [](network::Request& request) {
    const auto key = request.Read<std::int32_t>();
    // The key goes back with the result, whether the step was unlocked or refused.
    network::Send(Unlock::ePacketId::A_Unlock, Unlock(key), key);
});

}  // namespace

bool unlocks::Has(std::int32_t step) {
    const auto* row = tables::Find<UnlockResourseList>(step);
    // Step 0 passes even without a row; any other step without one counts as locked.
    return step == 0 || (row && IsUnlocked(*row));
}
