#pragma once

#include <span>

#include "engine/core/life/Ref.h"

class Image;

/// Where something may be dropped: its pictures shine while the pointer is over it.
void TintDropZone(std::span<const Ref<Image>> images, bool isOver);
