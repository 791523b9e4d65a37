#pragma once

#include "native/Packed.h"
#include "protocol/Constant.h"
#include "protocol/ErrorId.h"
#include "protocol/PktVariableHeader.h"

// The feasts of these days, and how far the player is in each. Keys are those of `ActivityList` and
// `ActivityCondition`.

namespace Protocol {

enum class eActivityStage : std::uint8_t { Invalid, Standby, Start, End, Reward, Close, Max };

}  // namespace Protocol

namespace Protocol::Data {

struct sActivityObj {
    std::int32_t PKeyActivityList = 0;
    eActivityStage Stage{};
    Bool8 EnableSwitch;
};
static_assert(PackedSize<sActivityObj> == 6);

struct sActivityData {
    std::array<std::int32_t, Constant::cActivityConditionMaxCount>
        FinishCondition{};  // claimed ones; 0: none
    std::uint32_t Score = 0;
};
static_assert(PackedSize<sActivityData> == 44);

}  // namespace Protocol::Data

namespace Protocol::Outer::Activity {

struct A_QueryActivity {
    eErrorId Result{};
    std::int32_t DataVersion = 0;
    PktVariableHeader ActivityObjs;
};
static_assert(PackedSize<A_QueryActivity> == 12);

struct A_PlayerActivityData {
    eErrorId Result{};
    std::int32_t PKey = 0;
    Data::sActivityData ActivityData;
    std::array<std::int32_t, 20> Others{};  // the servers' own
};
static_assert(PackedSize<A_PlayerActivityData> == 132);

struct Q_FinishCondition {
    std::int32_t PKeyActivityList = 0;
    std::int32_t PKeyActivityCondition = 0;
};
static_assert(PackedSize<Q_FinishCondition> == 8);

struct A_FinishCondition {
    eErrorId Result{};
    std::int32_t PKeyActivityList = 0;
    std::int32_t PKeyActivityCondition = 0;
};
static_assert(PackedSize<A_FinishCondition> == 12);

}  // namespace Protocol::Outer::Activity
