#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "engine/render/Material.h"

/// Changes a value for all who use the material: whoever asks last wins. Materials are only shared as
/// constants so that nobody does this by accident.
inline void SetForAllUsers(const std::shared_ptr<const Material>& material, std::string_view name,
                           ShaderValues::Value value) {
    if (material) std::const_pointer_cast<Material>(material)->Set(name, std::move(value));
}
