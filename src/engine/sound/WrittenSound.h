#pragma once

#include <string_view>
#include <vector>

/// Makes the samples that a `.sound` file describes, left and right in turn; throws when it is none.
std::vector<float> ReadWrittenSound(std::string_view text);
