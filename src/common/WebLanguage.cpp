/*
 * Turns the stored "lang" setting into a web language tag, with "en" for whatever isn't one of the
 * Chinese values.
 */
#include "common/WebLanguage.h"

#include "engine/system/Device.h"
#include "engine/system/Settings.h"

std::string WebLanguage() {
    using enum Device::Language;
    const Device::Language language{Settings::GetInt("lang")};
    if (language == Chinese || language == ChineseSimplified) return "zh-CN";
    return language == ChineseTraditional ? "zh-TW" : "en";
}
