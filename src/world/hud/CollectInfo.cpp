// What can be had at the place to gather that the player has chosen.

#include "world/hud/UIBasicControl.h"

void UIBasicControl::ClickCollectInfo() {}
