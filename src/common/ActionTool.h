#pragma once

#include <utility>

namespace ActionTool {

/// Calls the action that a field holds, if any, and empties the field first: a new action that comes in
/// meanwhile stays.
template <class Action, class... Values>
void DoOnce(Action& action, Values&&... values) {
    if (const Action once = std::exchange(action, nullptr)) once(std::forward<Values>(values)...);
}

}  // namespace ActionTool
