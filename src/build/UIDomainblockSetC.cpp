/*
 * Applies COMPONENT to UIDomainblockSetC, whose library functions the header declares.
 */
#include "build/UIDomainblockSetC.h"

COMPONENT(UIDomainblockSetC);
