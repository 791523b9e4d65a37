// What the player reads when something on the big map isn't done. Why the village can't move is told by its
// own dialog.

#include "session/RefusalText.h"

namespace {

using enum Protocol::eErrorId;

constexpr std::int32_t lookAgain = 1810056, cantBeKept = 1754203;

const RefusalText places[] = {
    {BigMap_BookMarkFail_Idx, lookAgain},
    {BigMap_BookMarkFail_Grid, cantBeKept},
    {BigMap_BookMarkFail_Type, cantBeKept},
    {BigMap_BookMarkFail, cantBeKept},
};

const RefusalText looks[] = {
    {VillageSkin_PKey, lookAgain},      {VillageSkin_Item, 1900114},     {VillageSkin_ItemPrice, lookAgain},
    {VillageSkin_AlreadyHave, 1754201}, {VillageSkin_DontHave, 1754202}, {VillageSkin_Money, 1900138},
};

}  // namespace
