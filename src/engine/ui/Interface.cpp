/*
 * Keeps the tree of interface objects, the sorted list of graphics it shows, and the painter
 * filled from that list. Repaint only marks both as old; the list is rebuilt when Paint or
 * ObjectsAt next asks, the painter when Paint does. Painting walks the list from the back and hit
 * tests walk it from the front, so both agree on what lies on top.
 */
#include "engine/ui/Interface.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "engine/render/Screen.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/layout/LayoutWalk.h"
#include "engine/ui/layout/Mask.h"
#include "engine/ui/layout/UICanvas.h"

namespace {

/// A graphic that is shown, with what its masks leave of the picture.
struct Shown {
    Graphic* graphic;
    int order;
    std::optional<Rect> clip;
};

struct State {
    Ref<Object> root;
    std::vector<Shown> shown;  // back to front
    bool shownIsOld = true;
    bool paintIsOld = true;
    int paintCount = 0;
    float sharpness = 1;
    Painter painter;
};

State& state = *new State;  // outlives every static object that still holds components

Rect Cut(const Rect& area, const std::optional<Rect>& by) {
    // Areas that don't meet give a size of 0 rather than a negative one, and Collect then skips
    // all below. {0, 0, 100, 100} cut by {50, 50, 100, 100} leaves {50, 50, 50, 50}.
    if (!by) return area;
    const float x = std::max(area.x, by->x), y = std::max(area.y, by->y);
    return {x, y, std::max(std::min(area.x + area.width, by->x + by->width) - x, 0.0f),
            std::max(std::min(area.y + area.height, by->y + by->height) - y, 0.0f)};
}

/// Appends what an object and all below it show. `around` holds the order and clip that it lies in.
void Collect(const Object& object, Shown around, std::vector<Shown>& shown) {
    if (!object.IsShown()) return;
    const std::size_t first = shown.size();
    std::optional<Rect> clipBelow = around.clip;
    for (const auto& component : object.Components()) {
        if (auto* graphic = dynamic_cast<Graphic*>(component.get())) {
            if (graphic->IsActive() && object.Rect()) shown.push_back({graphic, around.order, around.clip});
        } else if (const auto* canvas = dynamic_cast<const UICanvas*>(component.get())) {
            // A canvas that is off takes back what this object has already added, and returning
            // here leaves out its children too.
            if (!canvas->IsOn()) return shown.resize(first);
            around.order = canvas->Order();
        } else if (component->IsActive() && object.Rect() && dynamic_cast<const Mask*>(component.get())) {
            // Only the children are cut by a mask: graphics of the same object keep the clip from
            // around it, whichever component comes first.
            clipBelow = Cut(object.Rect()->ScreenRect(), around.clip);
        }
    }
    for (std::size_t i = first; i < shown.size(); ++i)
        shown[i].order = around.order;  // its canvas may come after its graphics
    around.clip = clipBelow;
    if (clipBelow && (clipBelow->width <= 0 || clipBelow->height <= 0)) return;
    for (const Object* child : object.Children())
        Collect(*child, around, shown);
}

const std::vector<Shown>& AllShown() {
    if (!state.shownIsOld) return state.shown;
    state.shownIsOld = false;
    state.shown.clear();
    Collect(*Interface::Root(), {}, state.shown);
    // Stable, so that within one order the tree decides: children stay in front of their parent,
    // later siblings in front of earlier ones.
    std::stable_sort(state.shown.begin(), state.shown.end(),
                     [](const Shown& a, const Shown& b) { return a.order < b.order; });
    return state.shown;
}

void PaintOne(const Shown& shown, Painter& painter) {
    Object& object = *shown.graphic->object;
    if (object.Rect()->IsEdgeOn()) return;
    if (shown.clip) {
        // The clip is in picture units already, while PushClip places its area by the current
        // matrix, so that has to be the identity here. PaintAt sets the object's own matrix
        // afterwards.
        painter.SetMatrix(Matrix(1));
        painter.PushClip(*shown.clip);
    }
    shown.graphic->PaintAt(object.transform.ToWorld(), painter);
    if (shown.clip) painter.PopClip();
}

}  // namespace

Object* Interface::Root() {
    if (state.root) return state.root;
    Object* root = Object::Create("Interface");
    state.root = root;
    root->KeepOverScenes();
    auto* rect = root->Add<UIRect>();
    rect->SetAnchors({0, 0}, {0, 0});
    rect->SetPivot({0, 0});
    rect->SetSize(Screen::Size());
    return root;
}

void Interface::Layout() {
    UIRect& top = *Root()->Rect();
    if (top.Size() != Screen::Size()) top.SetSize(Screen::Size());
    LayoutWalk::Run(top);
    // Stores the new sharpness and compares the old one with it. Text is snapped to window pixels
    // while it is painted, so another sharpness needs a new painting.
    if (std::exchange(state.sharpness, Screen::Sharpness()) != Screen::Sharpness()) Repaint();
}

void Interface::LayoutNow(Object& object) {
    if (object.Rect()) LayoutWalk::Run(*object.Rect());
}

const Painter& Interface::Paint() {
    if (!state.paintIsOld) return state.painter;
    state.paintIsOld = false;  // whoever changes while it is painted is painted again in the next frame
    state.painter.Clear(Screen::Size());
    for (const Shown& shown : AllShown())
        PaintOne(shown, state.painter);
    ++state.paintCount;
    return state.painter;
}

void Interface::Repaint() {
    // Touches neither list, so a graphic may call this while it is being painted.
    state.paintIsOld = true;
    state.shownIsOld = true;
}

int Interface::PaintCount() {
    return state.paintCount;
}

std::vector<Object*> Interface::ObjectsAt(Vector2 point, bool all) {
    std::vector<Object*> found;
    const auto& drawn = AllShown();
    for (auto shown = drawn.rbegin(); shown != drawn.rend(); ++shown) {
        Object* object = shown->graphic->object;
        if (!(all || shown->graphic->touchable) || !shown->graphic->IsAlive()) continue;
        if (shown->clip && !shown->clip->Contains(point)) continue;
        if (!object->Rect()->ContainsScreenPoint(point)) continue;
        // An object with several graphics is listed once, at the place of its frontmost one that
        // was hit.
        if (std::find(found.begin(), found.end(), object) == found.end()) found.push_back(object);
    }
    return found;
}
