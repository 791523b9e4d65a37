#include "world/DomainBlock.h"

COMPONENT(DomainBlock);
