#pragma once

#include <cstdint>

class Slider;
class Text;

/// "12/60", and as much of the bar; all of it when nothing is needed.
void ShowProgress(Slider& bar, Text& text, std::int64_t done, std::int64_t needed);
