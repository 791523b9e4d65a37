#include "account/overlay/UIHintAnnouncement.h"

#include "engine/ui/graphics/Text.h"
#include "session/StateManager.h"

COMPONENT(UIHintAnnouncement);

void UIHintAnnouncement::Bind(Binder& bind) {
    BIND_FIELDS(bind, _desc);
    BIND_HANDLERS(bind, OnClickExit);
}

void UIHintAnnouncement::Setup(std::string desc) {
    _desc->SetText(std::move(desc));
}

void UIHintAnnouncement::OnClickExit() {
    object->SetActive(false);
    StateManager::ChangeState<StateDownload>();
}
