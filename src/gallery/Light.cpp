/*
 * Adds times of day, seasons and effects to the gallery. A time entry empties the stage and sets
 * the light; an effect entry is a switch that loads its effect or destroys it. The two don't touch
 * each other, so an effect can be seen under different lights.
 */
#include "engine/assets/Assets.h"
#include "engine/core/AtStart.h"
#include "gallery/Gallery.h"
#include "session/TimeComponent.h"

namespace {

constexpr const char* group = "Light";

// Time and season are template arguments because Gallery::Add takes functions without parameters;
// each pair becomes a function of its own.
template <int time, int season>
void ShowTime() {
    Gallery::Stage();
    TimeComponent::SetSeasonTime(time, season, false);
}

/// The same again takes it away.
constexpr const char* effects[] = {"Effect/Rain", "Effect/Snow", "Effect/Leaves", "Effect/Petals",
                                   "Effect/Fireflies"};
template <int effect>
void ShowEffect() {
    // Each effect number has its own copy of this static, so rain and snow are switched
    // separately.
    static Ref<Object> shown;
    if (shown) return shown->Destroy();
    // The reference is set only when the effect has been made. Being static, it can be used in the
    // lambda without a capture.
    Assets::Instantiate(effects[effect], {}, {+[](Object* made) { shown = made; }});
}

const AtStart lightWindows([] {
    Gallery::Add(group, "Dawn", &ShowTime<0, 0>);
    Gallery::Add(group, "Day", &ShowTime<1, 0>);
    Gallery::Add(group, "Dusk", &ShowTime<2, 0>);
    Gallery::Add(group, "Night", &ShowTime<3, 0>);
    Gallery::Add(group, "Summer day", &ShowTime<1, 1>);
    Gallery::Add(group, "Fall dusk", &ShowTime<2, 2>);
    Gallery::Add(group, "Winter day", &ShowTime<1, 3>);
    Gallery::Add(group, "Summer night", &ShowTime<3, 1>);
    Gallery::Add(group, "Fall day", &ShowTime<1, 2>);
    Gallery::Add(group, "Winter dawn", &ShowTime<0, 3>);
    Gallery::Add(group, "Rain", &ShowEffect<0>);
    Gallery::Add(group, "Snow", &ShowEffect<1>);
    Gallery::Add(group, "Drifting leaves", &ShowEffect<2>);
    Gallery::Add(group, "Petals", &ShowEffect<3>);
    Gallery::Add(group, "Fireflies", &ShowEffect<4>);
    Gallery::Add(group, "Season sign", [] { Gallery::ShowFile("widgets/UISeasonTime"); });
});

}  // namespace
