/*
 * Lists interface nodes under tags so that lessons can find them. A mark is added when it is
 * enabled and stays listed while hidden, until it is destroyed.
 */
#include "tutorial/marks/TeachMark.h"

#include "engine/core/Binder.h"
#include "engine/core/Log.h"
#include "ui/widgets/TeachMarkItemInterface.h"

COMPONENT(TeachMark);
COMPONENT(TeachMarkItem);

void TeachMark::Bind(Binder& bind) {
    BIND_FIELDS(bind, teachTag, itemType);
}

void TeachMark::Enabled() {
    // An empty tag, or one of spaces only, is logged and not listed.
    if (teachTag.find_first_not_of(' ') == std::string::npos)
        return Log::Error("Teach Tag Error {}", object->Path());
    TutorialManager2::AddTagObj(teachTag, *this);
}

void TeachMark::Destroyed() {
    TutorialManager2::removeTagObj(teachTag, *this);
}

void TeachMarkItem::Bind(Binder& bind) {
    TeachMark::Bind(bind);
    BIND_FIELDS(bind, TargetComponent);
}

std::int32_t TeachMarkItem::GetCheckPKey() const {
    const Object& named = TargetComponent ? *TargetComponent : *object;
    const auto* item = named.GetAbove<TeachMarkItemInterface>();
    // Without a key it gives 0, as a plain mark does.
    return item ? item->GetPKey() : 0;
}
