#include "engine/ui/TextLayout.h"

TextLayout LayOutText(std::string_view, const TextStyle&) {
    return {};
}
Vector2 CaretPlace(std::string_view, const TextStyle&, int) {
    return {};
}
