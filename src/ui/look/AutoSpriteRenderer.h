#pragma once

#include <memory>
#include <string>

#include "engine/assets/Assets.h"
#include "engine/core/Binder.h"

class SpriteRenderer;
struct Sprite;

/// Loads the sprite of a renderer in the world from an address and hides it until it is there.
class AutoSpriteRenderer : public Component {
public:
    void Reload(const std::string& path);
    /// Null hides it.
    void Reload(std::shared_ptr<const Sprite> sprite);
    void Hide();
    void CancelLoad();

    void Bind(Binder& bind) override;

protected:
    void Created() override;

private:
    SpriteRenderer& Image();
    void HandleLoaded(std::shared_ptr<const Sprite> sprite);

    std::string IconAddress;
    bool isLanguage = false;
    bool _settedTexture = false;  // by code: the address of the file no longer counts
    Assets::Loading _loading;
};
