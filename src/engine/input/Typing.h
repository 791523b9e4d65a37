#pragma once

#include <string_view>

#include "engine/math/Vector.h"

class Component;

/// A component that a person may type into. At most one gets what is typed.
struct TakesTyping {
    virtual void TypeText(std::string_view text) = 0;
    /// A key went down, or repeats while it is held.
    virtual void TypeKey(std::string_view key) = 0;
    /// It gets no more: something else was pressed or typed into.
    virtual void TypingEnded() = 0;

protected:
    ~TakesTyping() = default;
};

namespace Typing {

/// Ends the typing elsewhere. The component must take typing.
void Begin(Component& taker);
void End();
/// Who gets what is typed now, or none.
Component* Taker();
/// Tells the system where the caret stands in the picture, so that its own list of characters lies beside it.
void ShowAt(const Rect& caret);

}  // namespace Typing
