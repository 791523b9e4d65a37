#include "bigmap/areas/BigMapAreaOutside.h"

COMPONENT(BigMapAreaOutside);
