#pragma once

#include <memory>
#include <string_view>

#include "engine/core/TypeName.h"
#include "engine/core/life/Tracked.h"

/// One stretch of the game: its start-up, its login, the village. `StateManager` leads from one to the next
/// and makes a fresh object for each. A state may own callbacks; they do nothing once it has ended. Its
/// routines run on `StateCoroutine`.
///
/// One line in the source file makes it known: `STATE(StateLaunch);`
class StateBase : public Tracked {
public:
    /// Once, when the state has become the current one and no more than one scene is loaded. `preState` came
    /// before it; null at first and when the same state begins anew.
    virtual void Init([[maybe_unused]] StateBase* preState) {}
    /// Once, when it ends; also when it never came to its `Init`.
    virtual void Del() {}
    /// Starts again in place.
    virtual void Reset() {}
    /// Each frame after `Init`.
    virtual void Update() {}

    /// The class's own name.
    std::string_view Name() const { return _name; }

private:
    friend class StateManager;
    std::string_view _name;
};

void RegisterState(std::string_view name, std::unique_ptr<StateBase> (*make)());

#define STATE(Kind)                                                                              \
    [[maybe_unused]] static const bool registered##Kind =                                        \
        (RegisterState(TypeName<Kind>(),                                                         \
                       []() -> std::unique_ptr<StateBase> { return std::make_unique<Kind>(); }), \
         true)
