/*
 * Puts a loaded or given sprite on the renderer of its own node. Both ways of setting one mark the
 * component as set, so Created then leaves the bound address alone. An address goes through
 * Assets, and HandleLoaded passes the result to the overload that takes a sprite, which also shows
 * it.
 */
#include "ui/look/AutoSpriteRenderer.h"

#include "engine/core/Log.h"
#include "engine/render/renderers/SpriteRenderer.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(AutoSpriteRenderer);

void AutoSpriteRenderer::Bind(Binder& bind) {
    BIND_FIELDS(bind, IconAddress, isLanguage);
}

SpriteRenderer& AutoSpriteRenderer::Image() {
    return *object->GetOrAdd<SpriteRenderer>();
}

void AutoSpriteRenderer::Created() {
    if (!_settedTexture) Reload(IconAddress);
}

void AutoSpriteRenderer::Reload(const std::string& path) {
    _settedTexture = true;
    Hide();
    // Hide has already run, so an empty path still takes away the old sprite and drops its load.
    if (path.empty()) return Log::Write(Log::Level::Warning, "AutoSpriteRenderer 被設定為空路徑！", object);
    _loading = Assets::Load<Sprite>(isLanguage ? AddressForLanguage(path) : path,
                                    {this, &AutoSpriteRenderer::HandleLoaded});
}

void AutoSpriteRenderer::HandleLoaded(std::shared_ptr<const Sprite> sprite) {
    // A failed load brings null and leaves the renderer hidden.
    if (sprite) Reload(std::move(sprite));
}

void AutoSpriteRenderer::Reload(std::shared_ptr<const Sprite> sprite) {
    _settedTexture = true;
    CancelLoad();
    const bool isGiven = sprite != nullptr;
    if (isGiven) Image().SetSprite(std::move(sprite));
    Image().SetOn(isGiven);
}

void AutoSpriteRenderer::Hide() {
    CancelLoad();
    Image().SetOn(false);
}

void AutoSpriteRenderer::CancelLoad() {
    _loading.Drop();
    _loading = {};
}
