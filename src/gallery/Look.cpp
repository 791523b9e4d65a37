/*
 * Adds four entries to the gallery, each of which empties the stage and loads one file onto it.
 */
#include "engine/core/AtStart.h"
#include "gallery/Gallery.h"

static const AtStart lookWindows([] {
    Gallery::Add("Look", "Controls", [] { Gallery::ShowFile("gallery/Controls"); });
    Gallery::Add("Look", "Letters", [] { Gallery::ShowFile("gallery/Letters"); });
    Gallery::Add("Look", "Symbols", [] { Gallery::ShowFile("gallery/Symbols"); });
    Gallery::Add("Look", "Icons", [] { Gallery::ShowFile("gallery/Icons"); });
});
