// What the player reads when the galleon takes nothing.

#include "session/RefusalText.h"

namespace {

using enum Protocol::eErrorId;

const RefusalText galleon[] = {
    {GalleonOrder_State, 1757021},  {GalleonOrder_Item, 1620005}, {GalleonOrder_Done, 1757022},
    {GalleonOrder_Space, 1810104},  {GalleonOrder_Cash, 1723002}, {GalleonOrder_RowCol, lookAgain},
    {GalleonOrder_Data, lookAgain},
};

}  // namespace
