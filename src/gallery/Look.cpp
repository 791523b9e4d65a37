#include "gallery/Gallery.h"

[[maybe_unused]] static const bool added =
    (Gallery::Add("Look", "Controls", [] { Gallery::ShowFile("gallery/Controls"); }),
     Gallery::Add("Look", "Letters", [] { Gallery::ShowFile("gallery/Letters"); }),
     Gallery::Add("Look", "Symbols", [] { Gallery::ShowFile("gallery/Symbols"); }),
     Gallery::Add("Look", "Icons", [] { Gallery::ShowFile("gallery/Icons"); }), true);
