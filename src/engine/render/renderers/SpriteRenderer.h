#pragma once

#include "engine/render/Texture.h"
#include "engine/render/renderers/ModelRenderer.h"

/// A sprite that stands in the world, seen from both sides. A hundred of its pixels are one unit.
class SpriteRenderer : public ModelRenderer {
public:
    /// Null shows nothing.
    void SetSprite(std::shared_ptr<const Sprite> sprite);
    const std::shared_ptr<const Sprite>& GetSprite() const { return _sprite; }

    void Bind(Binder& bind) override;

private:
    void Created() override;

    std::shared_ptr<const Sprite> _sprite;
};
