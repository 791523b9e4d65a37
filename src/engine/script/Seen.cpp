/*
 * Tells what windows and texts are on the screen and where a finger can reach a node. The window
 * questions share one walk down from the interface's root, the text questions one search through
 * its active texts. For a touch, the candidates are gathered by path or by words and tested one
 * after the other until one gives a point. Nothing is kept between calls, so an answer holds only
 * for the moment of asking.
 */
#include "engine/script/Seen.h"

#include <algorithm>
#include <stdexcept>
#include <variant>
#include <vector>

#include "engine/core/Component.h"
#include "engine/input/Input.h"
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
        // This leaves out the whole branch: a window below a hidden or edge-on object isn't found
        // either.
        if (!child->IsShown() || (child->Rect() && child->Rect()->IsEdgeOn())) continue;
        // The walk ends at a window, so one that lies inside another isn't listed by itself.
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

/// All texts with these words in them that a person could read.
static std::vector<Object*> FindTexts(std::string_view words) {
    std::vector<Object*> found;
    // The match goes by bytes: the case of letters counts, and part of a word is enough, as "ell"
    // finds "Hello".
    for (const Text* text : Interface::Root()->GetAllBelow<Text>())
        if (text->IsActive() && text->GetText().find(words) != std::string::npos)
            found.push_back(text->object);
    return found;
}

bool HasText(std::string_view words) {
    return !FindTexts(words).empty();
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

/// Where to touch it, or why nobody can.
static std::variant<Vector2, std::string> Touch(Object* node) {
    if (!node->Rect()) return " doesn't lie in the interface";
    // Only the middle is tried. A node whose middle is covered counts as covered, even if its edge
    // is free.
    const Vector2 point = node->Rect()->ScreenRect().Center();
    const Rect picture{0, 0, Screen::Size().x, Screen::Size().y};
    if (!picture.Contains(point)) return " lies outside the picture";
    const auto touched = Interface::ObjectsAt(point);
    if (touched.empty()) return " can't be touched";
    Object* front = touched.front();
    // The front object may be a part of the node, such as the label on a button, or the node a
    // part of it.
    if (front != node && !front->IsBelow(node) && !node->IsBelow(front))
        return " lies under '" + front->Path() + "'";
    // Asked of the front object and not of the node, since the two may differ here.
    if (Input::IsTooNew(*front)) return " has only just come up";
    return point;
}

Vector2 TouchPoint(std::string_view path) {
    const std::string name(path);
    constexpr std::string_view byText = "text=";
    std::vector<Object*> nodes;
    if (path.starts_with(byText))
        nodes = FindTexts(path.substr(byText.size()));
    else if (Object* node = Object::FindShown(path))
        nodes = {node};
    if (nodes.empty()) throw std::runtime_error("no node '" + name + "' is shown");
    std::string why;  // of the last: a name over somebody's head comes before the windows
    // If the first of two texts lies outside the picture and the second is free, the second one's
    // point is returned. If both fail, the error gives the second one's reason.
    for (Object* node : nodes) {
        const auto touch = Touch(node);
        if (const auto* point = std::get_if<Vector2>(&touch)) return *point;
        why = std::get<std::string>(touch);
    }
    throw std::runtime_error("'" + name + "'" + why);
}

}  // namespace Seen
