#pragma once

#include <map>
#include <vector>

#include "engine/core/Binder.h"

class DomainBlock;

enum class QuestGuidePointType : std::int32_t { Fishing = 50 };

/// A place in a scene or on land to which the player can be led. It is known while it is shown.
class QuestGuidePoint : public Component {
public:
    static const std::map<QuestGuidePointType, std::vector<Ref<QuestGuidePoint>>>& EnabledGuidePoints() {
        return _enabled;
    }

    QuestGuidePointType pointType = QuestGuidePointType::Fishing;
    const Transform& catchTrans() const { return object->transform; }
    /// The land that it belongs to, as it was when somebody first asked; null for none.
    DomainBlock* domainBlock() const;

    void Bind(Binder& bind) override;

protected:
    void Enabled() override;
    void Disabled() override;

private:
    static inline std::map<QuestGuidePointType, std::vector<Ref<QuestGuidePoint>>> _enabled;

    mutable bool _checkedDomainBlock = false;
    mutable Ref<DomainBlock> _domainBlock;
};
