#pragma once

#include "engine/core/Component.h"

class SysPlugin;

/// Stands in the first scene and brings the `SysPlugin`. Controls of a scene may be linked to its setters.
class LinkSystem : public Component {
public:
    static LinkSystem* instance();
    Ref<SysPlugin> ScriptObj;

    void SetLang(int idx);
    void SetGraphLow(bool b);
    void SetLowPowerMode(bool b);

protected:
    void Created() override;
    void Bind(Binder& bind) override;
};
