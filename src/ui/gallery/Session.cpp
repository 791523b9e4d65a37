/*
 * Adds entries under "Light" to the gallery at program start: seven set up the stage and switch to
 * a fixed pair of time and season, and one shows the season widget from its file.
 */
#include "session/TimeComponent.h"
#include "ui/gallery/Gallery.h"

namespace {

// As template arguments the two numbers give each entry a function of its own that takes no
// parameters.
template <int time, int season>
void ShowTime() {
    Gallery::Stage();
    TimeComponent::SetSeasonTime(time, season, false);
}

[[maybe_unused]] const bool added = [] {
    constexpr const char* light = "Light";
    Gallery::Add(light, "Dawn", &ShowTime<0, 0>);
    Gallery::Add(light, "Day", &ShowTime<1, 0>);
    Gallery::Add(light, "Dusk", &ShowTime<2, 0>);
    Gallery::Add(light, "Night", &ShowTime<3, 0>);
    Gallery::Add(light, "Summer day", &ShowTime<1, 1>);
    Gallery::Add(light, "Fall dusk", &ShowTime<2, 2>);
    Gallery::Add(light, "Winter day", &ShowTime<1, 3>);
    Gallery::Add(light, "Season sign", [] { Gallery::ShowFile("widgets/UISeasonTime"); });
    return true;
}();

}  // namespace
