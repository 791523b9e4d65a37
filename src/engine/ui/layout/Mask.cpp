/*
 * Has the interface repainted when the mask is switched on or off.
 */
#include "engine/ui/layout/Mask.h"

#include "engine/ui/Interface.h"

COMPONENT(Mask);

void Mask::Enabled() {
    Interface::Repaint();
}
void Mask::Disabled() {
    Interface::Repaint();
}
