/*
 * Binds one click handler, which switches the session to the state StateBigMapTeach.
 */
#include "bigmap/lesson/UITrade_T1.h"

#include "session/StateManager.h"

COMPONENT(UITrade_T1);

void UITrade_T1::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_HANDLERS(bind, TeachStep_Click);
}

void UITrade_T1::TeachStep_Click() {
    StateManager::ChangeState<StateBigMapTeach>();
}
