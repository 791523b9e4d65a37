// Textures, atlases and their sprites. An atlas "Icons/Coins" is the picture `Icons/Coins.png` beside
// `Icons/Coins.atlas`, which says where its sprites lie: { "coin": [x, y, width, height] } in pixels from the
// top left. Four more numbers are the borders that keep their size: left, bottom, right, top.
//
// Pictures and atlases may be drawn from a description instead, in a file that ends in `.drawn`
// (`engine/ui/graphics/DrawnAtlas.h`).

#include <stdexcept>

#include "engine/assets/Assets.h"
#include "engine/core/AtStart.h"
#include "engine/render/Png.h"
#include "engine/render/Texture.h"
#include "engine/system/Json.h"
#include "engine/ui/graphics/DrawnAtlas.h"

namespace {

bool halves = false;

/// Large ones take too long for a frame.
std::shared_ptr<Texture> DecodePng(const Assets::Bytes& bytes) {
    constexpr int many = 256 * 256;
    const auto size = PngSize(bytes);
    if (!size || size->first * size->second < many) return Texture::Decode(bytes);
    return Texture::MakeBeside(size->first, size->second, [bytes] {
        auto read = ReadPng(bytes);
        if (!read) throw std::runtime_error("the file is broken");
        return std::move(read->bytes);
    });
}

std::shared_ptr<const Texture> DecodeTexture(const Assets::Bytes& bytes, const std::string& address) {
    const bool isPng = bytes.starts_with("\x89PNG");
    auto texture = isPng ? DecodePng(bytes) : DrawPicture(bytes);
    if (!texture) return nullptr;
    texture->name = address.substr(address.rfind('/') + 1);
    if (halves) texture->Halve();
    return texture;
}

std::shared_ptr<const Sprite> MakeSprite(const std::string& name, const Json& numbers,
                                         const std::shared_ptr<Texture>& texture) {
    const auto at = [&](std::size_t i) { return i < numbers.size() ? numbers[i].get<float>() : 0; };
    if (!numbers.is_array() || (numbers.size() != 4 && numbers.size() != 8))
        throw std::runtime_error("sprite '" + name + "' needs 4 or 8 numbers");
    return std::make_shared<const Sprite>(
        Sprite{name, texture, {at(0), at(1), at(2), at(3)}, {at(4), at(5), at(6), at(7)}});
}

std::shared_ptr<Texture> TextureOf(const std::string& address) {
    // Nobody changes a loaded texture; sprites may also be cut from one that is drawn into.
    auto texture = std::const_pointer_cast<Texture>(Assets::LoadNow<Texture>(address));
    if (!texture) throw std::runtime_error("it has no picture");
    return texture;
}

std::shared_ptr<const Atlas> DecodeAtlas(const Assets::Bytes& bytes, const std::string& address) {
    const Json areas = ParseJson(bytes);
    const std::string ownName = address.substr(address.rfind('/') + 1);
    if (!areas.empty() && areas.front().is_object()) return DrawAtlas(ownName, bytes);
    const auto texture = TextureOf(address);
    std::vector<std::shared_ptr<const Sprite>> sprites;
    for (const auto& [name, numbers] : areas.items())
        sprites.push_back(MakeSprite(name, numbers, texture));
    return std::make_shared<const Atlas>(ownName, std::move(sprites));
}

/// "Icons/Coins[coin]" is one of an atlas, "Icons/Coin" a whole picture.
Assets::AnyAsset FindSprite(const std::string& address) {
    const auto bracket = address.find('[');
    if (bracket == std::string::npos) {
        const auto texture = TextureOf(address);
        return std::make_shared<const Sprite>(
            Sprite{texture->name,
                   texture,
                   {0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())},
                   {}});
    }
    const auto atlas = Assets::LoadNow<Atlas>(address.substr(0, bracket));
    if (!atlas) throw std::runtime_error("its atlas is missing");
    const auto sprite = atlas->Find(address.substr(bracket + 1, address.size() - bracket - 2));
    if (!sprite) throw std::runtime_error("its atlas has no such sprite");
    return sprite;
}

const AtStart pictureKinds([] {
    Assets::RegisterAssetKind<Texture>({".png", ".drawn"}, DecodeTexture);
    Assets::RegisterAssetKind<Atlas>({".atlas", ".drawn"}, DecodeAtlas);
    Assets::RegisterAnyKind(typeid(Sprite), FindSprite);
});

}  // namespace

bool Assets::IsComing(std::type_index kind, const AnyAsset& asset) {
    if (!asset) return false;
    if (kind == typeid(Texture)) return static_cast<const Texture*>(asset.get())->IsComing();
    if (kind == typeid(Sprite)) return static_cast<const Sprite*>(asset.get())->texture->IsComing();
    return kind == typeid(Atlas) && static_cast<const Atlas*>(asset.get())->IsComing();
}

void Assets::HalvePictures(bool halve) {
    halves = halve;
}
