#include "render/occlusion/TexturePacker.h"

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
