// What the client waits for before the village opens, from features that have no rules here yet: a player
// without any of it. A feature that gets its rules takes its questions out of this list.

#include <array>

#include "ivra/core/Network.h"
#include "protocol/ErrorId.h"

namespace {

using Protocol::eErrorId;
using namespace Protocol::Outer;

/// Success, the rest zeros.
template <std::size_t Size>
network::On Nothing(std::int32_t question, const char* name, std::int32_t answer) {
    return {question, name, {Size, answer}, [=](auto&) {
                network::Send(answer, std::array<std::uint8_t, Size>{});
            }};
}

const network::On questions[] = {
    Nothing<43>(6038, "Q_Guild", 6039),
};

}  // namespace
