/*
 * Keeps which tutorial steps are done as 640 bits in ten words of 64. The client can fetch them
 * all, change one, or skip the whole tutorial, and `Has` reads a single bit. One of the steps
 * gives the village its region on the map, so finishing it or skipping also sends the place.
 */
#include "ivra/player/Lessons.h"

#include <array>

#include <nlohmann/json.hpp>

#include "ivra/core/Network.h"
#include "ivra/core/State.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/OwnVillage.h"

namespace {

using namespace Protocol::Outer;
using Records = std::array<std::uint64_t, 10>;
Records steps{};

const state::Part keptLessons(
    "lessons", [] { return Json(steps); },
    [](const Json& saved) {
        // Without saved data a newcomer starts with no step done, anybody else with all of them.
        if (saved.is_null())
            steps.fill(state::IsNewcomer() ? 0 : ~std::uint64_t{0});
        else
            steps = saved.get<Records>();
    });

const network::On querySelf(15601, "Q_QuerySelf", 0,
                            [](auto&) { network::SendList(NewbieTeach::ePacketId::A_QuerySelf, steps); });

const network::On change(15603, "Q_Change", 4, [](auto& request) {
    const auto step = request.template Read<std::uint16_t>();
    const auto isDone = request.template Read<std::uint8_t>();
    const bool isKnown = step < steps.size() * 64;
    if (isKnown) {
        // Step 130, for example, is bit 2 of `steps[2]`.
        const std::uint64_t bit = std::uint64_t{1} << step % 64;
        steps[step / 64] = isDone ? steps[step / 64] | bit : steps[step / 64] & ~bit;
        state::Changed();
    }
    // The first field is 0 for a known step and 1 for one of 640 or more, which changes nothing.
    network::Send(NewbieTeach::ePacketId::A_Change, std::uint8_t{!isKnown}, step, isDone);
    if (isDone && step == ownvillage::BringsPlace()) ownvillage::TellPlace();
});

const network::On skip(4144, "N_NewbieTeachSkip", 0, [](auto&) {
    // The bits have to be set before `TellPlace`, which reads them through `Region`.
    steps.fill(~std::uint64_t{0});
    state::Changed();
    ownvillage::TellPlace();
});

/// `lesson 48` makes it the next one; the client knows after a new connection.
const Command toLesson("lesson", [](const Words& words) {
    constexpr std::int32_t recordsOfLesson = 10;
    // `lesson 48` gives 480: steps 0 to 479 become done, 480 to 639 open.
    const std::int32_t first = NumberAt(words, 1) * recordsOfLesson;
    for (std::int32_t step = 0; step < static_cast<std::int32_t>(steps.size() * 64); ++step) {
        const std::uint64_t bit = std::uint64_t{1} << step % 64;
        steps[step / 64] = step < first ? steps[step / 64] | bit : steps[step / 64] & ~bit;
    }
    state::Changed();
});

}  // namespace

bool lessons::Has(std::int32_t step) {
    // A negative step turns into a huge number here and fails the range check.
    const auto bit = static_cast<std::size_t>(step);
    return bit < steps.size() * 64 && (steps[bit / 64] >> bit % 64 & 1);
}
