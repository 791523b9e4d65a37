#pragma once

#include <array>
#include <memory>
#include <span>
#include <vector>

#include "engine/math/Vector.h"

class Texture;

/// Finds room for pictures on pages.
class TexturePacker {
public:
    struct TexParams {
        int width = 0, height = 0;
    };

    /// A part of a page: free, taken, or cut in two.
    struct Node {
        Rect rect;
        bool used = false;
        int packID = 0;  // its page
        std::unique_ptr<std::array<Node, 2>> children;

        /// Null when it doesn't fit.
        Node* Insert(TexParams wanted);
        bool Fit(TexParams wanted, bool& perfect) const;
    };

    static constexpr int size = 1024;  // of a page, each way
    static constexpr int padding = 2;  // added to each picture's width and height
    static constexpr int mostPages = 6;

    /// Null for one that is larger than a page, or fits on none.
    Node* Insert(TexParams wanted);
    std::size_t PageCount() const { return nodes.size(); }
    /// Puts the red of all pictures on white pages, which have one byte a pixel.
    std::vector<std::shared_ptr<Texture>> Execute(std::span<const std::shared_ptr<const Texture>> textures);

private:
    std::vector<std::unique_ptr<Node>> nodes;  // the pages
};
