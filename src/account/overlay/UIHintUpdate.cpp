/*
 * Sends the player to the store's page or lets them go on to the download state. A forced update
 * hides the cancel button, so that `OnClickOK` is the only way left on the panel.
 */
#include "account/overlay/UIHintUpdate.h"

#include "engine/system/Device.h"
#include "engine/ui/graphics/Text.h"
#include "session/StateManager.h"

COMPONENT(UIHintUpdate);

void UIHintUpdate::Bind(Binder& bind) {
    BIND_FIELDS(bind, _desc, _Cancel);
    BIND_HANDLERS(bind, OnClickOK, OnClickCancel);
}

void UIHintUpdate::Setup(std::string desc, std::string storeURL, bool force) {
    _storeURL = std::move(storeURL);
    _desc->SetText(std::move(desc));
    _Cancel->SetActive(!force);
}

/// The panel stays: the player may come back without the update.
void UIHintUpdate::OnClickOK() {
    if (!_storeURL.empty()) Device::OpenAddress(_storeURL);
}

void UIHintUpdate::OnClickCancel() {
    object->SetActive(false);
    StateManager::ChangeState<StateDownload>();
}
