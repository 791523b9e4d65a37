// What the client waits for before the village opens, from features that have no rules here yet: a player
// without any of it. A feature that gets its rules takes its questions out of this list.

#include "ivra/core/Network.h"
#include "protocol/ErrorId.h"
#include "protocol/records/VipRecords.h"

namespace {

using Protocol::eErrorId;
using namespace Protocol::Outer;

const network::On vip(16401, "Q_Information", 4, [](auto&) {
    network::Send(VipInfo::ePacketId::N_Information, VipInfo::N_Information{});
    network::Send(VipInfo::ePacketId::A_Information, eErrorId::Success);
});

}  // namespace
