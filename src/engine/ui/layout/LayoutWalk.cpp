/*
 * Repeats three steps until no change is marked: it fits sizes from the children up, places from
 * the parent down, then calls the listeners of rectangles that got another size. The marks
 * _changed and _changedBelow steer both walks past branches where nothing happened. FitSizes
 * leaves them standing, since PlaceContent still needs them and clears them.
 */
#include "engine/ui/layout/LayoutWalk.h"

#include <optional>

#include "engine/core/Log.h"
#include "engine/core/life/Guarded.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/layout/ChildLayout.h"
#include "engine/ui/layout/ContentSize.h"

const UIRect* LayoutWalk::_placing = nullptr;

namespace {

constexpr int mostRounds = 10;

/// What the children need when something places them, else what the object itself shows.
std::optional<Vector2> SizeOfContent(const Object& object, float width) {
    // Several graphics give the larger size on each axis. A size from something that places
    // children replaces them all, wherever it stands among the components.
    std::optional<Vector2> shown;
    for (const auto& component : object.Components()) {
        if (!component->IsOn()) continue;
        if (const auto* places = dynamic_cast<const PlacesChildren*>(component.get()))
            if (const auto size = places->SizeOfChildren()) return size;
        if (const auto* graphic = dynamic_cast<const Graphic*>(component.get()))
            shown = glm::max(shown.value_or(Vector2(0)), graphic->PreferredSize(width));
    }
    return shown;
}

}  // namespace

void LayoutWalk::Run(UIRect& top) {
    for (int round = 0; top._changed || top._changedBelow; ++round) {
        // Listeners and placing code can mark new changes in every round, so the loop needs an
        // end.
        if (round == mostRounds) return ReportUnsettled(top);
        FitSizes(top);
        // The notices wait until the whole tree is placed, as a listener may change it. The Ref is
        // checked before each call because an earlier listener may have removed the rectangle.
        std::vector<Ref<UIRect>> resized;
        PlaceContent(top, resized);
        for (const auto& rect : resized)
            if (rect) Guarded("notice of a changed size", rect->object, [&] { rect->sizeChanged(); });
    }
}

void LayoutWalk::FitSizes(UIRect& rect) {
    for (Object* child : rect.object->Children()) {
        UIRect* below = child->Rect();
        if (below && child->IsShownItself() && (below->_changed || below->_changedBelow)) FitSizes(*below);
    }
    // Comes after the children, whose sizes go into this one.
    if (rect._changed) Fit(rect);
}

void LayoutWalk::Fit(UIRect& rect) {
    const Object& object = *rect.object;
    const auto* fit = object.Get<ContentSize>();
    if (fit && !fit->IsOn()) fit = nullptr;
    const auto* around = object.Parent() && !rect.IsFree() ? object.Parent()->Get<ChildLayout>() : nullptr;
    if (around && !around->IsOn()) around = nullptr;
    // Such a layout sets the size in PlaceIn, so a fitted one would be lost.
    if (around && around->SizesChildren()) return;
    // Without a ContentSize in use, only a child of a row or column that has no size of its own is
    // fitted.
    if (!fit && (!around || rect.HasOwnSize())) return;

    // What grows gets its size along the row from the row.
    const int growing = around && rect.Grow() > 0 ? around->GrowingAxis() : -1;
    const bool width = (!fit || fit->Width()) && growing != 0;
    const bool height = (!fit || fit->Height()) && growing != 1;
    Vector2 size = rect.Size();
    // Where the width follows the content, it is first measured with 0 for the width. If the
    // result is wider than the room, it is measured again: 500 in a room of 300 is asked for anew
    // with 300.
    auto content = SizeOfContent(object, width ? 0 : size.x);
    if (!content) return;
    const float room = around && !fit && width ? around->WidthForChildren() : 0;
    if (room > 0 && content->x > room) content = SizeOfContent(object, room);
    const auto* own = room > 0 ? object.Get<ChildLayout>() : nullptr;
    // A row leaves growing children out of its measured width, so here it takes the whole room for
    // them to grow into.
    if (own && own->FillsWidth()) content->x = room;
    if (width) size.x = content->x;
    if (height) size.y = content->y;
    rect.TakeSize(size);
    // Lets PlaceContent see whether the parent has since given it another size, which calls for a
    // second fit.
    rect._fittedSize = size;
}

void LayoutWalk::PlaceContent(UIRect& rect, std::vector<Ref<UIRect>>& resized) {
    // Cleared before the placing, so that a mark set during it stays for the next round.
    const bool changed = std::exchange(rect._changed, false);
    rect._changedBelow = false;
    if (changed) {
        if (rect.Size() != rect._fittedSize) Fit(rect);  // a new width wraps its text anew
        // Put back afterwards, so that a walk started from within a placement doesn't lose the
        // outer rectangle.
        const UIRect* outer = std::exchange(_placing, &rect);
        for (std::size_t i = 0; i < rect.object->Components().size(); ++i) {
            Component* component = rect.object->Components()[i].get();
            auto* places = component->IsOn() ? dynamic_cast<PlacesChildren*>(component) : nullptr;
            if (places) Guarded("placing children", rect.object, [&] { places->PlaceChildren(); });
        }
        _placing = outer;
        // The new size is noted even when nobody listens, so a later listener isn't told of an old
        // change.
        if (std::exchange(rect._toldSize, rect.Size()) != rect.Size() && !rect.sizeChanged.Empty())
            resized.emplace_back(&rect);
    }
    for (int i = 0; i < rect.object->ChildCount(); ++i) {  // placing may add and remove some
        Object* child = rect.object->Child(i);
        UIRect* below = child->Rect();
        if (below && child->IsShownItself() && (below->_changed || below->_changedBelow))
            PlaceContent(*below, resized);
    }
}

void LayoutWalk::ReportUnsettled(const UIRect& top) {
    const UIRect* rect = &top;
    // Finds the first child that is still marked; following it down leads to the innermost
    // culprit.
    const auto next = [&]() -> const UIRect* {
        for (const Object* child : rect->object->Children())
            if (child->Rect() && child->IsShownItself() &&
                (child->Rect()->_changed || child->Rect()->_changedBelow))
                return child->Rect();
        return nullptr;
    };
    while (const UIRect* below = next())
        rect = below;
    static int lastReported = 0;  // it comes again in every frame
    if (std::exchange(lastReported, rect->object->Id()) == rect->object->Id()) return;
    Log::Write(Log::Level::Warning, "the layout doesn't settle: " + rect->object->Path(), rect->object);
}
