/*
 * Polls the domain on each update, but touches the button only on a change.
 */
#include "build/window/UIBuildButton.h"

#include "world/domain/Domain.h"

COMPONENT(UIBuildButton);

void UIBuildButton::Update() {
    const bool show = Domain::GetMyDomain();
    if (std::exchange(_isShown, show) != show) _button->SetActive(show);
}
