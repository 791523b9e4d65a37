// What the player reads when an animal doesn't come along. The client gets off by itself also without one:
// nobody hears that there was none.

#include "session/RefusalText.h"

namespace {

using enum Protocol::eErrorId;

constexpr std::int32_t notYours = 1900066;
const RefusalText refusals[] = {
    {PlayerPartner_PartnerNotExist, notYours},
    {PlayerPartner_PartnerNotOwned, notYours},
    {PlayerPartner_PartnerOwned, 1880026},
};

}  // namespace
