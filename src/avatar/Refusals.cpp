// What the player reads when clothes or a name aren't taken.

#include "session/RefusalText.h"

namespace {

using enum Protocol::eErrorId;

const RefusalText refusals[] = {
    {PlayerWardrobe_Owned, 1880026},       {PlayerWardrobe_Failed, 1744011},
    {PlayerWardrobe_Sex, 1744012},         {PlayerWardrobe_NotWardrobe, 1811355},
    {PlayerWardrobe_NotExist, lookAgain},  {PlayerWardrobe_NotFound, lookAgain},
    {PlayerWardrobe_DataError, lookAgain}, {PlayerLooks_Style, lookAgain},
    {PlayerLooks_NotFound, lookAgain},     {EnterGame_SensitiveRoleName, 1810086},
};

}  // namespace
