#pragma once

#include "native/Packed.h"
#include "protocol/Constant.h"
#include "protocol/ErrorId.h"

// The gifts of the day: those of the first week, then a cycle of a few. Times are the server's, in
// milliseconds.

namespace Protocol::Data {

struct sPersonalCheckIn {
    std::array<std::int32_t, 2> Flag{};  // a bit of the first word for each day that was taken
    std::uint64_t BeginCheckInTime = 0;  // of the first day

    bool IsTaken(std::int32_t day) const { return day >= 0 && day < 32 && (Flag[0] >> day & 1) != 0; }
};
static_assert(PackedSize<sPersonalCheckIn> == 16);

struct sDailyCheckIn {
    std::uint64_t NextCheckInTime = 0;  // when the next gift can be taken
    std::uint32_t NextPosition = 0;     // today's place in the cycle
    std::int32_t Group = 0;
};
static_assert(PackedSize<sDailyCheckIn> == 16);

}  // namespace Protocol::Data

namespace Protocol::Outer::CheckIn {

struct A_PersonalData {
    eErrorId Result{};
    Data::sPersonalCheckIn CheckInData;
};
static_assert(PackedSize<A_PersonalData> == 20);
using A_PersonalCheckIn = A_PersonalData;

struct A_PersonalMakeUp {
    eErrorId Result{};
    std::uint32_t MakeUpPosition = 0;
    Data::sPersonalCheckIn CheckInData;
};
static_assert(PackedSize<A_PersonalMakeUp> == 24);

/// Rows of `ActivityDailyLogin`, one for each day of the cycle.
using GroupPKeys = std::array<std::int32_t, Constant::cDailyCheckInLength>;

struct A_DailyData {
    eErrorId Result{};
    Data::sDailyCheckIn CheckInData;
    CheckIn::GroupPKeys GroupPKeys{};
};
static_assert(PackedSize<A_DailyData> == 40);
using A_DailyCheckIn = A_DailyData;

}  // namespace Protocol::Outer::CheckIn
