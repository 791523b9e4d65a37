/*
 * Registers the component through which UIConsume2 reaches the library.
 */
#include "build/blocks/oldeditor/UIConsume2C.h"

COMPONENT(UIConsume2C);
