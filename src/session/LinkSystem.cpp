/*
 * Makes itself reachable through `instance` once created, adds a `SysPlugin` to its own object and
 * passes settings on to it.
 */
#include "session/LinkSystem.h"

#include "engine/core/Binder.h"
#include "session/SysPlugin.h"

COMPONENT(LinkSystem);

namespace {
Ref<LinkSystem> theSystem;
}

LinkSystem* LinkSystem::instance() {
    return theSystem;
}

void LinkSystem::Created() {
    theSystem = this;
    ScriptObj = object->Add<SysPlugin>();
}

void LinkSystem::Bind(Binder& bind) {
    BIND_HANDLERS(bind, SetLang, SetGraphLow, SetLowPowerMode);
}

void LinkSystem::SetLang(int idx) {
    SysPlugin::Sys_SetLanguage(idx);
}
// Goes through `ScriptObj`, so unlike `SetLang` it needs `Created` to have run.
void LinkSystem::SetGraphLow(bool b) {
    ScriptObj->SetGraphLow(b);
}
void LinkSystem::SetLowPowerMode(bool b) {
    ScriptObj->LowPowerMode(b);
}
