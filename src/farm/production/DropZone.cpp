/*
 * Gives all pictures of a drop zone one colour, opaque under the pointer and translucent
 * otherwise.
 */
#include "farm/production/DropZone.h"

#include "engine/ui/graphics/Image.h"

void TintDropZone(std::span<const Ref<Image>> images, bool isOver) {
    constexpr Color over{95 / 255.f, 254 / 255.f, 255 / 255.f, 1}, away{1, 1, 1, 182 / 255.f};
    for (Image* image : images)
        image->SetColor(isOver ? over : away);
}
