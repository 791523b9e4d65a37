/*
 * Keeps two views of one setting in step: a bit mask in the log handler, which decides what
 * passes, and a bool field for each level. Created must come first, since the other steps use the
 * handler it installs. Enabled then lets exceptions alone through, and Start puts the mask from
 * the file in its place if there is a good one. Later changes go from mask to fields in
 * setLogFilter, or from fields to mask in updateFilterByThis.
 */
#include "debug/log/SysDebug.h"

#include <ctime>
#include <stdexcept>

#include "engine/core/Binder.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/Json.h"

COMPONENT(SysDebug);

using Handler = SysDebugLogHandler;

// Both directions of the conversion loop over this table, so a level left out of it would lose its
// bit whenever the fields are applied.
static constexpr std::pair<Handler::Bit, bool SysDebug::*> toggles[] = {
    {Handler::Error, &SysDebug::logError},         {Handler::Assert, &SysDebug::logAssert},
    {Handler::Warning, &SysDebug::logWarning},     {Handler::Plain, &SysDebug::logLog},
    {Handler::Exception, &SysDebug::logException},
};

SysDebug* SysDebug::Inst() {
    // Null still comes back after the message, so callers have to check.
    if (!instance()) Log::Error("不存在 SysDebug 物件！必要時，改成繼承 QuenbySingleton 類別");
    return instance();
}

void SysDebug::Bind(Binder& bind) {
    BIND_FIELDS(bind, applySetting, showLogNumber, logError, logAssert, logWarning, logLog, logException,
                tagFilter);
}

void SysDebug::Created() {
    sysDebugLogHandler = SysDebugLogHandler::Install();
    SceneSingleton::Created();
}

void SysDebug::Enabled() {
    setLogFilter(Handler::Exception, true);
}

// The file

SysDebug::ConfJson SysDebug::ReadConfJson() {
    constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
    auto text = Files::Read("conf.json");
    if (!text) throw std::runtime_error("no file");
    if (text->starts_with(byteOrderMark)) text->erase(0, byteOrderMark.size());
    const Json file = ParseJson(*text);
    if (!file.is_object()) throw std::runtime_error("no object");
    const std::int64_t filter = file.contains("logFilter") ? JsonInt(file["logFilter"]) : 0;
    // The cast must not change the number: 31 passes, while -1 would turn into 4294967295 and
    // throws, as does anything wider than 32 bits.
    if (filter != static_cast<std::uint32_t>(filter)) throw std::out_of_range("no filter");
    return {static_cast<std::uint32_t>(filter)};
}

void SysDebug::Start() {
    try {
        confJson = ReadConfJson();
        setLogFilter(confJson->logFilter, true);
        // A filter of 0 counts as a good file, so confJson stays, but no log file is opened.
        if (confJson->logFilter == 0) return;
        const std::tm now = Device::LocalTime(std::time(nullptr));
        // The tm struct counts years from 1900 and months from 0, so December 2025 arrives as 125
        // and 11.
        const int year = now.tm_year + 1900, month = now.tm_mon + 1;
        sysDebugLogHandler->SetLogPath(
            Files::PathOf(fmt::format("log_{}_{}_{}.txt", year, month, now.tm_mday)).string());
        sysDebugLogHandler->LogToFile(fmt::format("{}-{:02}-{:02} {:02}:{:02}:{:02}", year, month,
                                                  now.tm_mday, now.tm_hour, now.tm_min, now.tm_sec));
    } catch (const std::exception&) {
        confJson.reset();  // most players have no such file
    }
}

// The filter

void SysDebug::setLogFilter(std::uint32_t filter, bool updateThisFields) {
    if (updateThisFields)
        for (const auto& [bit, shown] : toggles)
            this->*shown = filter & bit;
    sysDebugLogHandler->logFilter = 0x7fffffff;  // this line is always seen
    Log::Write(Log::Level::Log, fmt::format("設定 LogFilter：{:b}", filter), object);
    sysDebugLogHandler->logFilter = filter;
}

// Rebuilds the whole mask from the fields, so bits outside the table are dropped: 0xffffffff
// becomes 31 at most.
void SysDebug::SetLogFilter(Log::Level level, bool show) {
    for (const auto& [bit, shown] : toggles)
        if (bit == Handler::BitOf(level)) this->*shown = show;
    updateFilterByThis();
}

void SysDebug::SetShowLineNumber(bool show) {
    showLogNumber = sysDebugLogHandler->showLogNumber = show;
}

void SysDebug::SetTagFilter(TagEnum tags) {
    tagFilter = tags;
    TagLog<>::SetTagLogFilter(tags);
}

void SysDebug::updateFilterByThis() {
    TagLog<>::SetTagLogFilter(tagFilter);
    sysDebugLogHandler->showLogNumber = showLogNumber;
    std::uint32_t filter = 0;
    for (const auto& [bit, shown] : toggles)
        if (this->*shown) filter |= bit;
    setLogFilter(filter, false);
}

void SysDebug::Update() {
    // The flag is cleared as it is read, so setting it once applies the fields once.
    if (std::exchange(applySetting, false)) updateFilterByThis();
}
