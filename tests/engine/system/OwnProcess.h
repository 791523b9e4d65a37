#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

/// Runs that part of a test in a process of its own. Only there may it change the environment, which no other
/// thread reads yet.
template <class Part>
void RunInOwnProcess(const Part& part) {
    const auto run = [&] {
        part();
        _exit(testing::Test::HasFailure());
    };
    EXPECT_EXIT(run(), testing::ExitedWithCode(0), "");
}
