#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "data/log/FieldLog.h"
#include "engine/core/Log.h"
#include "engine/core/life/Signal.h"

/// What a line of the log is about, one bit each.
enum class TagEnum : std::int32_t { api = 1, Brue = 2, galleon = 4 };

constexpr TagEnum operator|(TagEnum a, TagEnum b) {
    return static_cast<TagEnum>(static_cast<std::int32_t>(a) | static_cast<std::int32_t>(b));
}
constexpr TagEnum operator&(TagEnum a, TagEnum b) {
    return static_cast<TagEnum>(static_cast<std::int32_t>(a) & static_cast<std::int32_t>(b));
}

/// Lines that are written only while one of their tags is switched on, with its name in front:
///
///     GalleonLog::Log("the ship is late");
///     GalleonLog::Logs(row, column, "is full");
///     if (kxLog::CheckTagActive()) ...  // what only serves such a line
///
/// A release has none of them. `TagLog<>` takes the tags with each call.
template <class T = void>
class TagLog;

template <>
class TagLog<void> {
public:
    static inline TagEnum TagLogFilter{};
    /// Told with the new filter.
    static Signal<TagEnum>& OnChangeTagEvent();

    static void SetTagLogFilter(TagEnum tags);
    static bool CheckTagActive(TagEnum tags) { return (tags & TagLogFilter) != TagEnum{}; }
    /// As it stands in front of a line; empty for no known tag.
    static std::string GetEnumName(TagEnum tags);

    static void Log(TagEnum tags, const auto& value, const Object* context = nullptr) {
        DealLog(tags, ::Log::Level::Log, value, context);
    }
    static void LogWar(TagEnum tags, const auto& value, const Object* context = nullptr) {
        DealLog(tags, ::Log::Level::Warning, value, context);
    }
    static void LogErr(TagEnum tags, const auto& value, const Object* context = nullptr) {
        DealLog(tags, ::Log::Level::Error, value, context);
    }
    static void Logs(TagEnum tags, const auto&... values) { DealLogs(tags, ::Log::Level::Log, values...); }
    static void LogsWar(TagEnum tags, const auto&... values) {
        DealLogs(tags, ::Log::Level::Warning, values...);
    }
    static void LogsErr(TagEnum tags, const auto&... values) {
        DealLogs(tags, ::Log::Level::Error, values...);
    }
    /// All that is in the target, down to so many layers.
    static void LogObj(TagEnum tags, const auto& target, int maxLayer, const Object* context = nullptr) {
        DealLogObj(tags, target, "", maxLayer, context);
    }
    static void LogObj(TagEnum tags, const auto& target, std::string_view message, int maxLayer,
                       const Object* context = nullptr) {
        DealLogObj(tags, target, message, maxLayer, context);
    }

    static void DealLog(TagEnum tags, ::Log::Level level, const auto& value, const Object* context) {
        if (IsWritten(tags)) Write(tags, level, TextOf(value), context);
    }
    static void DealLogs(TagEnum tags, ::Log::Level level, const auto&... values) {
        if (!IsWritten(tags)) return;
        std::string text;
        ((text += (text.empty() ? "" : " ") + TextOf(values)), ...);
        Write(tags, level, text, nullptr);
    }
    static void DealLogObj(TagEnum tags, const auto& target, std::string_view message, int maxLayer,
                           const Object* context) {
        if (!IsWritten(tags)) return;
        const std::string dump = FieldLog::GetFieldLoopLog(target, maxLayer);
        Write(tags, ::Log::Level::Log, std::string(message) + "\n" + dump, context);
    }

private:
    static bool IsWritten([[maybe_unused]] TagEnum tags) {
#ifdef NDEBUG
        return false;
#else
        return CheckTagActive(tags);
#endif
    }
    static void Write(TagEnum tags, ::Log::Level level, std::string_view text, const Object* context);
};

/// Base of the lines with one tag, which the class itself names: `class GalleonLog : public
/// TagLog<GalleonLog>`.
template <class T>
class TagLog : public TagLog<> {
public:
    static const T& Inst() {
        static const T& made = *new T;
        return made;
    }
    virtual TagEnum tagEnum() const = 0;
    static TagEnum Tag() { return Inst().tagEnum(); }
    static bool CheckTagActive() { return TagLog<>::CheckTagActive(Tag()); }

    static void Log(const auto& value, const Object* context = nullptr) {
        TagLog<>::Log(Tag(), value, context);
    }
    static void LogWar(const auto& value, const Object* context = nullptr) {
        TagLog<>::LogWar(Tag(), value, context);
    }
    static void LogErr(const auto& value, const Object* context = nullptr) {
        TagLog<>::LogErr(Tag(), value, context);
    }
    static void Logs(const auto&... values) { TagLog<>::Logs(Tag(), values...); }
    static void LogsWar(const auto&... values) { TagLog<>::LogsWar(Tag(), values...); }
    static void LogsErr(const auto&... values) { TagLog<>::LogsErr(Tag(), values...); }
    static void LogObj(const auto& target, int maxLayer, const Object* context = nullptr) {
        TagLog<>::LogObj(Tag(), target, maxLayer, context);
    }
    static void LogObj(const auto& target, std::string_view message, int maxLayer,
                       const Object* context = nullptr) {
        TagLog<>::LogObj(Tag(), target, message, maxLayer, context);
    }

protected:
    ~TagLog() = default;
};

/// Requests and their answers.
class ApiLog final : public TagLog<ApiLog> {
public:
    TagEnum tagEnum() const override { return TagEnum::api; }
    /// Also while the tag is off, and in a release.
    static void LogApiErr(std::int32_t apiType, std::string_view message) {
        ::Log::Error("{} {}", message, apiType);
    }
};

class GalleonLog final : public TagLog<GalleonLog> {
public:
    TagEnum tagEnum() const override { return TagEnum::galleon; }
};

/// For whoever is looking for a fault.
class kxLog final : public TagLog<kxLog> {
public:
    TagEnum tagEnum() const override { return TagEnum::Brue; }
    static void LogBug(const auto& value, const Object* context = nullptr) { LogErr(value, context); }
    static void LogBugObj(const auto& target, std::string_view message, int maxLayer,
                          const Object* context = nullptr) {
        LogObj(target, message, maxLayer, context);
    }
    /// A place for a debugger to stop at.
    static int BreakPoint(int value) { return value; }
};
