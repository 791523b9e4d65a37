#pragma once

#include <cstdint>

class Slider;
class Text;

/// "12/60", and as much of the bar; "1600" and all of it on the last level, where nothing more is needed.
void ShowProgress(Slider& bar, Text& text, std::int64_t done, std::int64_t needed);
