#include "world/labels/ShowInfoKinds.h"

COMPONENT(ShowInfo_Collection);
