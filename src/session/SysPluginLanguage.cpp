// Which language the player reads.

#include "common/enums/EnumUtility.h"
#include "data/GameDataManager.h"
#include "data/LangList.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Log.h"
#include "engine/system/Device.h"
#include "engine/system/Settings.h"
#include "protocol/PacketIds.h"
#include "protocol/records/SessionRecords.h"
#include "session/SysPlugin.h"
#include "session/ZORProtocol.h"

namespace {
constexpr std::int32_t defaultLanguage = static_cast<std::int32_t>(LangList::Default);
}

std::int32_t SysPlugin::Sys_GetLanguage() {
    return Settings::GetInt("lang");
}

bool SysPlugin::Sys_SetLanguage(std::int32_t lang) {
    // The texts are switched first and the choice is stored only if that worked, so a failed
    // switch leaves the old setting alone.
    if (!GameDataManager::SwitchLang(LangList{lang})) return false;
    Settings::SetInt("lang", lang);
    Log::Info("lang : {}", NameOf(LangList{lang}));
    return true;
}

std::optional<LanguageSetting> SysPlugin::Sys_LanguageSetting(std::int32_t language) {
    // Replaced before the row number is worked out, so the row is that of the stored choice.
    if (language == static_cast<std::int32_t>(Device::Language::Unknown)) language = Sys_GetLanguage();
    // Language 10, for example, is looked up as row 3010010.
    return GameDataManager::GetData<LanguageSetting>(3'010'000 + language, Key::Row);
}

void SysPlugin::Sys_ReadLastLanguage() {
    if (!EnumUtility::IsDefined<LangList>(Sys_GetLanguage(), false))
        Settings::SetInt("lang", defaultLanguage);
}

void SysPlugin::Sys_InitialLanguage() {
    const std::int32_t lang = Sys_GetLanguage();
    // A stored default doesn't settle it: the device's language is tried next. Another stored
    // choice ends the search if its texts can be loaded.
    if (lang != defaultLanguage && Sys_SetLanguage(lang)) return;
    const auto setting = Sys_LanguageSetting(static_cast<std::int32_t>(Device::SystemLanguage()));
    if (!setting) return;
    // The row may name a language that `LangList` doesn't have. Then, or when its texts can't be
    // loaded, the default is taken.
    const bool hasTexts = EnumUtility::IsDefined<LangList>(setting->LanguageId, false);
    if (hasTexts && Sys_SetLanguage(setting->LanguageId)) return;
    Sys_SetLanguage(defaultLanguage);
}

// Reads the stored choice, so a new language must have gone through `Sys_SetLanguage` before this
// is sent.
void ZORProtocol::Q_SetLanguage() {
    const std::int32_t language = SysPlugin::Sys_GetLanguage();
    Log::Info("Q_SetLanguage lang is:{}", NameOf(LangList{language}));
    Send(Protocol::Outer::Login::ePacketId::Q_SetLanguage,
         Protocol::Outer::Login::Q_SetLanguage{static_cast<std::uint16_t>(language)});
}
