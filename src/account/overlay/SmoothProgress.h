#pragma once

#include <string>

#include "engine/core/life/Ref.h"

class Slider;
class Text;

/// Lets a progress bar glide to a share, within so many seconds, while its caption follows. The caption is a
/// format with a place for the percentage. At once for 0 seconds; then an empty caption is hidden.
void SetSmoothProgress(Ref<Slider> bar, Ref<Text> caption, std::string text, float rate, float smoothTime);
