#pragma once

#include "engine/system/JsonFwd.h"

namespace JUX {

/// The SDK's settings that came with the program, read anew. Throws when there are none.
Json ReadSettingsFile();

}  // namespace JUX
