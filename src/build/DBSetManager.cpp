#include "build/DBSetManager.h"

COMPONENT(DBSetManager);
