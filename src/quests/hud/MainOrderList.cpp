#include "quests/hud/MainOrderList.h"

COMPONENT(MainOrderList);
