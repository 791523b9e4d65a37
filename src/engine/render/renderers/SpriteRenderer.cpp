/*
 * Builds a flat mesh and an unlit material from a sprite and hands both to ModelRenderer, at once
 * in SetSprite or in Created for a sprite that came through Bind.
 */
#include "engine/render/renderers/SpriteRenderer.h"

#include "engine/assets/AssetField.h"

COMPONENT(SpriteRenderer);

void SpriteRenderer::SetSprite(std::shared_ptr<const Sprite> sprite) {
    _sprite = std::move(sprite);
    if (!_sprite) return SetMesh(nullptr);

    const Texture& texture = *_sprite->texture;
    const Rect& area = _sprite->area;
    const Vector2 all(texture.Width(), texture.Height());
    // Half the size, since the mesh is centred on the object: 50 pixels reach from -0.25 to 0.25.
    const float x = area.width / 200, y = area.height / 200;
    const float left = area.x / all.x, right = (area.x + area.width) / all.x;
    // Rows count from the top, so the lower corners take the larger value: 16 rows from row 32 of
    // 64 give 0.5 and 0.75.
    const float top = area.y / all.y, bottom = (area.y + area.height) / all.y;
    auto mesh = std::make_shared<Mesh>();
    mesh->positions = {{-x, -y, 0}, {-x, y, 0}, {x, y, 0}, {x, -y, 0}};
    mesh->uvs = {{left, bottom}, {left, top}, {right, top}, {right, bottom}};
    mesh->indices = {0, 1, 2, 0, 2, 3};
    mesh->Changed();

    auto material = std::make_shared<Material>("Unlit", true);
    material->twoSided = true;
    material->Set("picture", std::shared_ptr<const Texture>(_sprite->texture));
    SetMaterial(std::move(material));
    SetMesh(std::move(mesh));
}

void SpriteRenderer::Bind(Binder& bind) {
    ModelRenderer::Bind(bind);
    bind.AddField("sprite", _sprite);
}

void SpriteRenderer::Created() {
    if (_sprite && !GetMesh()) SetSprite(_sprite);  // a file has set it
}
