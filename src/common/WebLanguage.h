#pragma once

#include <string>

/// The language that the player reads, as web services name it: "en", "zh-CN" or "zh-TW".
std::string WebLanguage();
