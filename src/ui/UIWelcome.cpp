/*
 * Counts clicks and writes the greeting to the bound `title`: first "Hello!", then "Hello, 2
 * times!".
 */
#include "ui/UIWelcome.h"

#include <fmt/core.h>

#include "engine/core/Binder.h"
#include "engine/ui/graphics/Text.h"

COMPONENT(UIWelcome);

void UIWelcome::Bind(Binder& bind) {
    BIND_FIELDS(bind, title);
    BIND_HANDLERS(bind, ClickGreet);
}

void UIWelcome::ClickGreet() {
    title->SetText(++_greetings == 1 ? "Hello!" : fmt::format("Hello, {} times!", _greetings));
}
