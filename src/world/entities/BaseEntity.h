#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/core/Component.h"

/// Whatever stands or walks in a village or on the big map. Its registry knows it by its id.
class BaseEntity : public Component {
public:
    std::int64_t entityID = 0;
    /// Address of its model.
    std::string modelName;

    /// False while its model is on the way.
    virtual bool isLoaded() const { return _isLoaded; }
    virtual bool Load(std::optional<std::string> /*modelName*/, Object* /*entityObj*/ = nullptr) {
        return false;
    }
    virtual void Unload() {}

protected:
    bool _isLoaded = true;
};
