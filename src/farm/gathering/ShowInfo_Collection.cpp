/*
 * Links a label to its `CollectEntity`: the key comes from the entity's table data, or is 0
 * without it, and showing the label refreshes the entity's icon.
 */
#include "farm/gathering/ShowInfo_Collection.h"

#include "farm/gathering/CollectEntity.h"

COMPONENT(ShowInfo_Collection);

std::int32_t ShowInfo_Collection::GetPKey() const {
    return entity && entity->CollectData ? entity->CollectData->Pkey : 0;
}

void ShowInfo_Collection::OnShow() {
    if (entity) entity->RefreshIcon();
}
