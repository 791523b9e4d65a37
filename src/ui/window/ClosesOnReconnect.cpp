/*
 * Closes each shown window whose own object carries this mark; marks without a window are passed
 * over.
 */
#include "ui/window/ClosesOnReconnect.h"

#include "ui/UIBase.h"

COMPONENT(ClosesOnReconnect);

void ClosesOnReconnect::CloseAll() {
    for (const ClosesOnReconnect* mark : Object::FindAll<ClosesOnReconnect>(true))
        if (auto* window = mark->object->Get<UIBase>(); window && window->isShow()) window->Close();
}
