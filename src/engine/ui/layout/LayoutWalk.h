#pragma once

#include <vector>

#include "engine/core/life/Ref.h"

class UIRect;

/// Lays out what has changed at or below a rectangle: sizes from the innermost out, then places from the
/// outermost in, then the notices of changed sizes; all again for as long as these change something.
class LayoutWalk {
public:
    static void Run(UIRect& top);

    /// Its children are being placed just now: that they change is no news.
    static bool IsPlacing(const UIRect& rect) { return &rect == _placing; }

private:
    static void FitSizes(UIRect& rect);
    static void Fit(UIRect& rect);
    static void PlaceContent(UIRect& rect, std::vector<Ref<UIRect>>& resized);
    static void ReportUnsettled(const UIRect& top);

    static const UIRect* _placing;
};
