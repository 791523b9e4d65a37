#include "engine/ui/Painter.h"

void Painter::PushClip(Rect) {}
void Painter::PopClip() {}
void Painter::Quad(const Rect&, const std::shared_ptr<const Texture>&, const Rect&,
                   const std::array<Color, 4>&) {}
void Painter::Picture(const Rect&, const Sprite&, Color) {}
void Painter::Text(Vector2, const TextLayout&, Color, Color) {}
void Painter::Clear() {}
