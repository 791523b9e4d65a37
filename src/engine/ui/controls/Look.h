#pragma once

#include <string>
#include <string_view>

#include "engine/math/Vector.h"

class Image;
class Object;
class Text;

/// What the standard controls are built of. Parts have names in brackets, so that no field of a window is
/// taken to mean them.
namespace Look {

/// Room around a part, within its parent.
struct Margins {
    float left = 0, bottom = 0, right = 0, top = 0;
};

inline constexpr Color white{1, 1, 1, 1};
/// A colour of the theme; white for a name that it hasn't.
Color Themed(std::string_view name);

/// The size of a control whose file gives none.
void UsualSize(Object& node, Vector2 size);
/// Shows a sprite of the atlas "ui", unless the node shows something already.
void Face(Object& node, std::string_view sprite, Color color = white);

/// A child that fills its parent but for the margins.
Object& Part(Object& parent, std::string name, Margins margins = {});
Image& Picture(Object& part, std::string_view sprite, Color color = white);
Text& Label(Object& part, std::string text);

/// Puts a part at a point of its parent, given in shares of it, with a size of its own.
void Pin(Object& part, Vector2 share, Vector2 size, Vector2 offset = {0, 0});

}  // namespace Look
