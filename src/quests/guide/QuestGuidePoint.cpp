/*
 * Enabled points register themselves by type in a shared map and leave it when disabled; the
 * owning land is looked up once, then remembered.
 */
#include "quests/guide/QuestGuidePoint.h"

#include <utility>

#include "world/domain/DomainBlock.h"

COMPONENT(QuestGuidePoint);

void QuestGuidePoint::Bind(Binder& bind) {
    BIND_FIELDS(bind, pointType);
}

void QuestGuidePoint::Enabled() {
    _enabled[pointType].emplace_back(this);
}

void QuestGuidePoint::Disabled() {
    // It searches under the present type, so pointType must not change while enabled.
    std::erase_if(_enabled[pointType],
                  [this](const QuestGuidePoint* point) { return !point || point == this; });
}

DomainBlock* QuestGuidePoint::domainBlock() const {
    if (!std::exchange(_checkedDomainBlock, true) && object->Parent())
        _domainBlock = object->Parent()->GetAbove<DomainBlock>();
    return _domainBlock;
}
