#include "engine/script/Seen.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "engine/core/Component.h"
#include "engine/render/Screen.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Text.h"

namespace Seen {
namespace {

bool IsWindow(const Object& object) {
    return std::ranges::any_of(object.Components(),
                               [&](const auto& component) { return component->KindName() == object.Name(); });
}

/// The outermost shown windows, in the order in which they lie over each other. One that still waits for its
/// pictures stands edge-on, and nobody sees it.
void CollectWindows(const Object& below, std::vector<Object*>& windows) {
    for (Object* child : below.Children()) {
        if (!child->IsShown() || (child->Rect() && child->Rect()->IsEdgeOn())) continue;
        if (IsWindow(*child))
            windows.push_back(child);
        else
            CollectWindows(*child, windows);
    }
}

std::vector<Object*> Windows() {
    std::vector<Object*> windows;
    CollectWindows(*Interface::Root(), windows);
    return windows;
}

}  // namespace

bool HasWindow(std::string_view name) {
    return std::ranges::any_of(Windows(), [&](const Object* window) { return window->Name() == name; });
}

/// The first text with these words in it that a person could read.
static Object* FindText(std::string_view words) {
    for (const Text* text : Interface::Root()->GetAllBelow<Text>())
        if (text->IsActive() && text->GetText().find(words) != std::string::npos) return text->object;
    return nullptr;
}

bool HasText(std::string_view words) {
    return FindText(words);
}

std::string DescribeWindows() {
    std::string all;
    for (const Object* window : Windows()) {
        all += window->Name() + "\n";
        for (const Text* text : window->GetAllBelow<Text>())
            if (text->IsActive() && !text->GetText().empty()) all += "    " + text->GetText() + "\n";
    }
    return all;
}

Vector2 TouchPoint(std::string_view path) {
    const std::string name(path);
    constexpr std::string_view byText = "text=";
    Object* node = path.starts_with(byText) ? FindText(path.substr(byText.size())) : Object::FindShown(path);
    if (!node) throw std::runtime_error("no node '" + name + "' is shown");
    if (!node->Rect()) throw std::runtime_error("'" + name + "' doesn't lie in the interface");
    const Vector2 point = node->Rect()->ScreenRect().Center();
    const Rect picture{0, 0, Screen::Size().x, Screen::Size().y};
    if (!picture.Contains(point)) throw std::runtime_error("'" + name + "' lies outside the picture");
    const auto touched = Interface::ObjectsAt(point);
    if (touched.empty()) throw std::runtime_error("'" + name + "' can't be touched");
    Object* front = touched.front();
    if (front != node && !front->IsBelow(node) && !node->IsBelow(front))
        throw std::runtime_error("'" + name + "' lies under '" + front->Path() + "'");
    return point;
}

}  // namespace Seen
