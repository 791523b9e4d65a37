#pragma once

#include "engine/core/Component.h"

class Text;

/// Shows a text of the interface where its object is in the world, behind all windows.
class NameTag : public Component {
public:
    /// Lies below the object in files, and in the interface once it is there.
    Ref<Text> label;

    void SetText(const std::string& text);

    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void LateUpdate() override;
    void Disabled() override;
    void Destroyed() override;
};
