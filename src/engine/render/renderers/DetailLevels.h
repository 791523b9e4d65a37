#pragma once

#include <vector>

#include "engine/render/renderers/ModelRenderer.h"

/// Shows one of several renderings of a thing, by how much of the picture's height it fills.
class DetailLevels : public Component {
public:
    struct Level {
        float fromHeight = 0;  // share of the picture's height from which on the level is shown
        std::vector<Ref<ModelRenderer>> renderers;

        void Bind(Binder& bind);
    };

    /// The finest first. Below the last one's height nothing is shown.
    const std::vector<Level>& Levels() const { return _levels; }
    void SetLevels(std::vector<Level> levels);
    /// The level that is shown; as many as there are levels: none.
    int Shown() const { return _shown; }

    void Bind(Binder& bind) override;

private:
    void LateUpdate() override;
    void Disabled() override;
    int Choose() const;
    void Show(int level);

    std::vector<Level> _levels;
    int _shown = -1;
};
