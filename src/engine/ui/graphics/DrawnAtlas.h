#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/render/Texture.h"

/// Makes an atlas whose sprites are drawn from a description, a JSON object with one member a sprite:
///
///     "coin": { "size": [48, 48], "shapes": [
///         { "dot": [0, 0, 20], "color": "#f6c445", "bottom": "#e09a2b" },
///         { "dot": [0, 0, 14], "ring": 2.5, "color": "#fff1b8" } ] }
///
/// Places are pixels from the middle, y up. A shape is a `dot` (x, y, radius), a `box` (x, y of its middle,
/// width, height), a `line` or an `area` (x, y of one point after the other). It may have `round` edges, be
/// `smooth` through its points (a point given twice stays a corner), be only a `ring` of a width, have a
/// `soft` edge of a width, and `cut` what lies below instead of covering it. `border` is the
/// sprite's. The engine's own atlas "ui" is drawn from `ui/sprites.json`.
/// Atlases and pictures of the game may be files of the same kind, with the ending `.drawn`.
std::shared_ptr<const Atlas> DrawAtlas(std::string name, std::string_view description);

/// One picture, described like one sprite.
std::shared_ptr<Texture> DrawPicture(std::string_view description);
