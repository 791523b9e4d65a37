/*
 * Switches its own object off once a manager exists and nothing is loading.
 */
#include "ui/window/HideUIManager.h"

#include "ui/UIManager.h"

COMPONENT(HideUIManager);

void HideUIManager::Update() {
    const UIManager* manager = UIManager::instance();
    if (manager && !manager->_IsLoading()) object->SetActive(false);
}
