/*
 * Packs rectangles into square pages by cutting free space in two, again and again. A node is
 * either cut, with two children that share out its rectangle, or a leaf that is free or used.
 * Execute first finds places for the textures, then makes as many pages as that took, and last
 * copies the red bytes in. The nodes handed out belong to the packer and must not be used after it
 * is gone.
 */
#include "render/occlusion/TexturePacker.h"

#include "engine/render/Texture.h"
#include "render/TextureToolkit.h"

bool TexturePacker::Node::Fit(TexParams wanted, bool& perfect) const {
    const int width = static_cast<int>(rect.width), height = static_cast<int>(rect.height);
    perfect = width == wanted.width && height == wanted.height;
    return width >= wanted.width && height >= wanted.height;
}

TexturePacker::Node* TexturePacker::Node::Insert(TexParams wanted) {
    if (children) {
        Node* found = (*children)[0].Insert(wanted);
        return found ? found : (*children)[1].Insert(wanted);
    }
    bool perfect = false;
    if (used || !Fit(wanted, perfect)) return nullptr;
    if (perfect) {
        used = true;
        return this;
    }
    const auto width = static_cast<float>(wanted.width), height = static_cast<float>(wanted.height);
    children = std::make_unique<std::array<Node, 2>>();
    auto& [first, rest] = *children;
    // The cut runs so that the larger remainder stays in one piece. For 100 x 50 in 1000 x 1000 it
    // makes a strip of 1000 x 50, and the insert into that strip cuts off 100 x 50, which fits
    // exactly.
    if (rect.width - width > rect.height - height) {
        first.rect = {rect.x, rect.y, width, rect.height};
        rest.rect = {rect.x + width, rect.y, rect.width - width, rect.height};
    } else {
        first.rect = {rect.x, rect.y, rect.width, height};
        rest.rect = {rect.x, rect.y + height, rect.width, rect.height - height};
    }
    return first.Insert(wanted);
}

TexturePacker::Node* TexturePacker::Insert(TexParams wanted) {
    // Without this, a piece larger than a page would open page after page in vain.
    if (wanted.width > size || wanted.height > size) return nullptr;
    for (int page = 0; page < mostPages; ++page) {
        if (page == static_cast<int>(nodes.size())) {
            nodes.push_back(std::make_unique<Node>());
            nodes.back()->rect = {0, 0, size, size};
        }
        if (Node* found = nodes[page]->Insert(wanted)) {
            found->packID = page;
            return found;
        }
    }
    return nullptr;
}

std::vector<std::shared_ptr<Texture>> TexturePacker::Execute(
    std::span<const std::shared_ptr<const Texture>> textures) {
    std::vector<const Node*> places;
    for (const auto& texture : textures)
        places.push_back(Insert({texture->Width() + padding, texture->Height() + padding}));
    std::vector<std::shared_ptr<Texture>> pages;
    const std::vector<std::uint8_t> white(std::size_t{size} * size, 255);
    while (pages.size() < nodes.size())
        pages.emplace_back(Texture::MakeLetters(size, size))->Update(0, 0, size, size, white);
    for (std::size_t i = 0; i < textures.size(); ++i) {
        // A texture that found no place is left out of the pages.
        if (!places[i]) continue;
        std::vector<std::uint8_t> reds;
        const auto pixels = TextureToolkit::ReadPixels(*textures[i]);
        for (std::size_t red = 0; red < pixels.size(); red += 4)
            reds.push_back(pixels[red]);
        // The place asked for includes the padding once, and the texture starts behind it, so the
        // free strip lies on the sides of lower x and y.
        pages[places[i]->packID]->Update(padding + static_cast<int>(places[i]->rect.x),
                                         padding + static_cast<int>(places[i]->rect.y), textures[i]->Width(),
                                         textures[i]->Height(), reds);
    }
    return pages;
}
