#include "world/AiComponent.h"

COMPONENT(AiComponent);
