#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/render/Material.h"

/// What somebody works with. An animator beside it puts it into the hand, and takes it away again:
/// `"entered": "Hold models/Axe", "left": "Drop models/Axe"`.
class HandTool : public Component {
public:
    void Hold(std::string model);
    void Drop(std::string model);

    void Bind(Binder& bind) override;

protected:
    void Disabled() override;

private:
    void Show();

    std::string hand = "Bip/body/armRight";
    std::shared_ptr<const Material> material;  // of all tools: as light at night as the hand
    std::vector<std::string> _held;            // who works on and on takes it up anew before it is dropped
    Ref<Object> _tool;
};
