/*
 * Tells whether an object is itself one of the window's drop zones; a child of one doesn't count,
 * nor does null.
 */
#include "ui/touch/UIDragCheck.h"

#include <algorithm>

void UIDragCheck::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, dropZoneList);
}

bool UIDragCheck::isDropZone(const Object* target) const {
    return target && std::any_of(dropZoneList.begin(), dropZoneList.end(),
                                 [=](const Ref<Object>& zone) { return zone == target; });
}
