/*
 * Walks a copy of the child list, so that destroying entries can't disturb the loop; samples are
 * matched by pointer.
 */
#include "ui/look/ClearList.h"

#include <algorithm>
#include <vector>

#include "engine/core/Object.h"

void ClearList(const Object& list, std::initializer_list<const Object*> samples) {
    for (Object* entry : std::vector(list.Children().begin(), list.Children().end()))
        if (std::ranges::count(samples, entry) == 0) entry->Destroy();
}
