#pragma once

#include "ui/UIBase.h"

/// The lowest window of the big map. It carries the touch area over the land (`UIBigMapTouch`).
class UIBigMapControl : public UIBase {};
