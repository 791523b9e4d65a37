#pragma once

#include <utility>
#include <vector>

#include "engine/core/life/Ref.h"

class ModelRenderer;
class Object;

/// Models that aren't seen while this lives. What rays meet stays, and nothing grows anew afterwards.
class HiddenModels {
public:
    HiddenModels() = default;
    HiddenModels(HiddenModels&& other) noexcept : _models(std::exchange(other._models, {})) {}
    HiddenModels& operator=(HiddenModels&& other) noexcept {
        _models.swap(other._models);
        return *this;
    }
    ~HiddenModels();

    void Hide(ModelRenderer& model);
    /// All that the thing shows now.
    void HideAll(const Object& thing);

private:
    std::vector<Ref<ModelRenderer>> _models;
};
