/*
 * Shows one choice as a text with an icon and keeps the callback handed over with it, which a
 * click on the button then runs.
 */
#include "quests/talk/UIInteractSelectionItem.h"

#include "engine/ui/graphics/Text.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(UIInteractSelectionItem);

void UIInteractSelectionItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, text, icon);
    BIND_HANDLERS(bind, OnClicked);
}

void UIInteractSelectionItem::Display(const InteractSelection& selection, Callback<void()> onChosen) {
    text->SetText(selection.text);
    icon->Reload(selection.icon);
    _chosen = std::move(onChosen);
}
