// The looks of players, and how one changes the own.

#include "ivra/player/people/Looks.h"

#include <algorithm>

#include "data/rows/CreaturesRows.h"
#include "ivra/avatar/Wardrobe.h"
#include "ivra/core/Network.h"
#include "ivra/core/State.h"
#include "ivra/player/Profile.h"
#include "ivra/player/people/People.h"
#include "ivra/player/things/Items.h"
#include "ivra/tables/Tables.h"
#include "protocol/ErrorId.h"

namespace {

using Protocol::eErrorId;
using Protocol::Data::Avatar;
using Protocol::Data::PlayerLooks;
using namespace Protocol::Outer;

// The player's own looks come from the profile. Any other id must be known to people::Of first,
// where id 0 means nobody; an unknown player is still answered, with the error and default looks.
const network::On question(8001, "Q_Avatar", PackedSize<eErrorId> + 4 + PackedSize<PlayerLooks> + 8,
                           [](network::Request& request) {
                               const auto player = request.Read<std::uint32_t>();
                               const bool isSelf = player == TheProfile().data.PlayerId;
                               const bool isKnown = isSelf || people::Of(player).id != 0;
                               const PlayerLooks seen = isSelf    ? TheProfile().looks
                                                        : isKnown ? looks::Of(player)
                                                                  : PlayerLooks();
                               network::Send(Character::ePacketId::A_Avatar,
                                             isKnown ? eErrorId::Success : eErrorId::PlayerLooks_NotFound,
                                             player, seen, std::uint64_t{1});
                           });

/// Bodies are those of a man or of a woman.
std::uint32_t SexOf(const Avatar& avatar) {
    // The body, at index 0, decides the sex. If its row is missing or its SexType is neither 1 nor
    // 2, the present gender stays.
    const auto* body = tables::Find<AvatarList>(avatar.StyleData[0]);
    const std::int32_t sex = body ? body->SexType : 0;
    return sex == 1 || sex == 2 ? static_cast<std::uint32_t>(sex) : TheProfile().looks.Gender;
}

/// Above a level, another face or other colours cost a thing.
eErrorId Alter(const Avatar& wanted) {
    Avatar& now = TheProfile().looks.Avatar;
    const std::uint32_t sex = SexOf(wanted);
    const bool isOtherSex = sex != TheProfile().looks.Gender;
    // All checks come before the payment and the first write, so a refusal leaves the looks as
    // they were. With another sex even the unchanged parts are checked, since clothes worn until
    // now may not fit it.
    for (std::size_t part = 0; part < now.StyleData.size(); ++part) {
        if (wanted.StyleData[part] == now.StyleData[part] && !isOtherSex) continue;
        const bool isNeeded = part < 3;  // body, face and hair
        if (wanted.StyleData[part] == 0 && isNeeded) return eErrorId::PlayerWardrobe_Failed;
        const eErrorId why = wanted.StyleData[part] == 0
                                 ? eErrorId::Success
                                 : wardrobe::WhyNotWear(wanted.StyleData[part], part, sex);
        if (why != eErrorId::Success) return why;
    }
    // A changed colour needs a row whose ColorType equals its index. Unlike an empty style part, a
    // 0 is not let through here.
    for (std::size_t type = 0; type < now.ColorData.size(); ++type) {
        if (wanted.ColorData[type] == now.ColorData[type]) continue;
        const auto* color = tables::Find<AvatarColor>(wanted.ColorData[type]);
        if (!color || static_cast<std::size_t>(color->ColorType) != type) return eErrorId::PlayerLooks_Style;
    }
    // The level of the variable itself is still free: with 10 there, level 10 pays nothing and
    // level 11 pays.
    const bool isFree = std::int64_t{TheProfile().data.Level} <= tables::Variable(28, 0);
    const bool costs = isOtherSex || wanted.FaceData != now.FaceData || wanted.ColorData != now.ColorData;
    // Other clothes or hair alone cost nothing. The thing is taken only after every check has
    // passed, and if there is none, nothing has been written yet.
    if (costs && !isFree && !items::Take(tables::Variable(35, 0), 1)) return eErrorId::PlayerItem_NotEnough;
    now.FaceData = wanted.FaceData;
    now.StyleData = wanted.StyleData;
    now.ColorData = wanted.ColorData;
    if (isOtherSex) {
        TheProfile().looks.Gender = sex;
        // Goes out before A_AlterAvatar, because Alter runs while that answer is being put
        // together.
        network::Send(Refresh::ePacketId::N_RefreshGender, sex);
    }
    state::Changed();
    return eErrorId::Success;
}

const network::On alter(8003, "Q_AlterAvatar", 4, [](network::Request& request) {
    network::Send(Character::ePacketId::A_AlterAvatar, Alter(request.Read<Avatar>()));
});

}  // namespace
