#include "engine/ui/Interface.h"

#include "engine/ui/Painter.h"

namespace Interface {
Object* Root() {
    return nullptr;
}
void Layout() {}
void LayoutNow(Object&) {}
const Painter& Paint() {
    static Painter painter;
    return painter;
}
void Repaint() {}
int PaintCount() {
    return 0;
}
std::vector<Object*> ObjectsAt(Vector2) {
    return {};
}
}  // namespace Interface
