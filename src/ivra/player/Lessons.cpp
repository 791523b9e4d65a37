#include "ivra/player/Lessons.h"

#include <array>

#include <nlohmann/json.hpp>

#include "ivra/core/Network.h"
#include "ivra/core/State.h"
#include "ivra/player/OwnVillage.h"

namespace {

using namespace Protocol::Outer;
using Words = std::array<std::uint64_t, 10>;
Words steps{};

const state::Part part(
    "lessons", [] { return Json(steps); },
    [](const Json& saved) {
        if (!saved.is_null()) return void(steps = saved.get<Words>());
        steps.fill(state::IsNewcomer() ? 0 : ~std::uint64_t{0});
    });

const network::On querySelf(15601, "Q_QuerySelf", 0,
                            [](auto&) { network::SendList(NewbieTeach::ePacketId::A_QuerySelf, steps); });

const network::On change(15603, "Q_Change", 4, [](auto& request) {
    const auto step = request.template Read<std::uint16_t>();
    const auto isDone = request.template Read<std::uint8_t>();
    const bool isKnown = step < steps.size() * 64;
    if (isKnown) {
        const std::uint64_t bit = std::uint64_t{1} << step % 64;
        steps[step / 64] = isDone ? steps[step / 64] | bit : steps[step / 64] & ~bit;
        state::Changed();
    }
    network::Send(NewbieTeach::ePacketId::A_Change, std::uint8_t{!isKnown}, step, isDone);
    if (isDone && step == ownvillage::BringsPlace()) ownvillage::TellPlace();
});

const network::On skip(4144, "N_NewbieTeachSkip", 0, [](auto&) {
    steps.fill(~std::uint64_t{0});
    state::Changed();
    ownvillage::TellPlace();
});

}  // namespace

bool lessons::Has(std::int32_t step) {
    const auto bit = static_cast<std::size_t>(step);
    return bit < steps.size() * 64 && (steps[bit / 64] >> bit % 64 & 1);
}
