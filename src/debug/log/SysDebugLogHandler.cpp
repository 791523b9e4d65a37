/*
 * Filters each log line by its level's bit, appends what passes to the open file, if any, and
 * hands it on to the earlier handler. A file that fails is let go without stopping that last step.
 */
#include "debug/log/SysDebugLogHandler.h"

#include <filesystem>
#include <system_error>

#include <fcntl.h>

#include "engine/system/OpenFile.h"

struct SysDebugLogHandler::Writer {
    std::filesystem::path path;
    // Reads path, so it has to be declared after it. Append mode puts each write at the end of
    // what earlier runs left.
    OpenFile file{open(path.c_str(), O_WRONLY | O_APPEND | O_CREAT | O_CLOEXEC, 0600), path};
};

static const char* NameOf(Log::Level level) {
    constexpr const char* names[] = {"Log", "Warning", "Error", "Exception"};
    return names[static_cast<int>(level)];
}

std::shared_ptr<SysDebugLogHandler> SysDebugLogHandler::Install() {
    // Must come before the new handler is set; otherwise this class would find itself as the
    // earlier one and forward lines in a circle.
    m_DefaultLogHandler();
    auto made = std::make_shared<SysDebugLogHandler>();
    Log::SetHandler([made](Log::Level level, std::string_view text, const Object* context) {
        if (level == Log::Level::Exception) return made->LogException(text, context);
        made->LogFormat(level, context, text);
    });
    return made;
}

/// The engine's own, which was there before the first of this class.
const Log::Handler& SysDebugLogHandler::m_DefaultLogHandler() {
    static const Log::Handler& before = *[] {
        // Setting a handler returns the one before, so it is taken out with null and put straight
        // back. The copy is never freed and stays usable while statics are destroyed.
        auto* found = new Log::Handler(Log::SetHandler(nullptr));
        Log::SetHandler(*found);
        return found;
    }();
    return before;
}

void SysDebugLogHandler::LogFormat(Log::Level level, const Object* context, std::string_view text) {
    if (!(logFilter & BitOf(level))) return;
    LogToFile(fmt::format("{}\t{}", NameOf(level), text));
    if (!showLogNumber) return m_DefaultLogHandler()(level, text, context);
    // Pads the number to five places, and moves it on only for lines that got this far.
    m_DefaultLogHandler()(level, fmt::format("<color=grey>{:<5}</color>{}", logNumber++, text), context);
}

void SysDebugLogHandler::LogException(std::string_view exception, const Object* context) {
    if (!(logFilter & Exception)) return;
    LogToFile(fmt::format("{}\t{}", NameOf(Log::Level::Exception), exception));
    m_DefaultLogHandler()(Log::Level::Exception, exception, context);
}

void SysDebugLogHandler::SetLogPath(const std::string& path) {
    constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
    sw.reset();
    try {
        sw.reset(new Writer{path});
        // Only an empty file gets the mark, so a second start on the same day doesn't put one in
        // the middle.
        if (std::filesystem::file_size(path) == 0) sw->file.Write(byteOrderMark);
    } catch (const std::system_error&) {
        sw.reset();
    }
}

void SysDebugLogHandler::LogToFile(std::string_view text) {
    if (!sw) return;
    try {
        sw->file.Write(std::string(text) + '\n');
    } catch (const std::system_error&) {
        sw.reset();  // the disk may be full: the terminal still has it
    }
}
