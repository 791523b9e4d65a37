#include "farm/fishing/UIFishingTool.h"

COMPONENT(UIFishingTool);
