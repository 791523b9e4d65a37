#include "engine/render/Texture.h"

std::shared_ptr<Texture> Texture::Make(int width, int height, std::span<const std::uint8_t>) {
    return std::shared_ptr<Texture>(new Texture(0, width, height));
}
std::shared_ptr<Texture> Texture::MakeLetters(int width, int height) {
    return Make(width, height, {});
}
std::shared_ptr<Texture> Texture::Decode(std::string_view) {
    return nullptr;
}
const std::shared_ptr<Texture>& Texture::White() {
    static const auto white = Make(1, 1, {});
    return white;
}
void Texture::Update(int, int, int, int, std::span<const std::uint8_t>) {}
Texture::~Texture() = default;

std::shared_ptr<const Sprite> Atlas::Find(std::string_view sprite) const {
    for (const auto& one : _sprites)
        if (one->name == sprite) return one;
    return nullptr;
}
