// Creatures carry out the commands of their group, one after the other: the first one that belongs to the
// state in which the creature is, and whose condition holds. A deed that is done leads on to the next state;
// any other is tried again after the command's delay.

#include <vector>

#include "data/rows/CreaturesRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/Twin.h"
#include "ivra/player/things/Drops.h"
#include "ivra/tables/Tables.h"
#include "native/Read.h"

namespace {

struct AiComponent : Twin {
    void LoadC(std::int32_t& group, std::int32_t& result) {
        const auto* row = tables::Find<AiGroup>(group);
        _commands = row ? ListOf<std::int32_t>(row->Commands) : std::vector<std::int32_t>();
        _state = 0;
        _waitsUntil = 0;
        result = row != nullptr;
    }

    void Update(float seconds) override {
        if (library::Seconds() < _waitsUntil) return;
        for (const std::int32_t key : _commands) {
            const auto* command = tables::Find<AiCmd>(key);
            if (!command || command->NowState != _state) continue;
            if (command->ConditionProbability > 0 && !drops::Happens(command->ConditionProbability)) continue;
            if (std::get<0>(Call("NCheck", std::int32_t{0}, *command)) == 0) continue;
            _waitsUntil = library::Seconds() + command->DelayTime;
            if (std::get<0>(Call("NDo", std::int32_t{0}, *command, seconds)) != 0)
                _state = command->NextState;
            return;
        }
    }

private:
    std::vector<std::int32_t> _commands;
    std::int32_t _state = 0;
    double _waitsUntil = 0;
};
TWIN(AiComponent) {
    twins.Function("LoadC", &AiComponent::LoadC);
}

}  // namespace
