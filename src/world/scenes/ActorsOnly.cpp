#include <utility>
#include <vector>

#include "engine/core/Binder.h"
#include "world/creatures/NpcEntity.h"
#include "world/entities/Inhabitants.h"
#include "world/entities/players/PlayerEntity.h"

/// While it is on, nobody is seen but the actors of the cut-scene: else the same people would be there twice.
class ActorsOnly : public Component {
public:
    void Enabled() override {
        const auto hide = [this](ObjectEntity& one) {
            if (!one.show()) return;
            one.SetShow(false);
            _hidden.emplace_back(&one);
        };
        Inhabitants::Each<PlayerEntity>(hide);
        Inhabitants::Each<NpcEntity>(hide);
    }
    void Disabled() override {
        for (ObjectEntity* one : std::exchange(_hidden, {}))
            if (one) one->SetShow(true);
    }

private:
    std::vector<Ref<ObjectEntity>> _hidden;
};

COMPONENT(ActorsOnly);
