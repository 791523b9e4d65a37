#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "common/SceneSingleton.h"
#include "data/log/TagLog.h"
#include "debug/log/SysDebugLogHandler.h"

/// Says what of the log is seen: exceptions alone, unless the data folder has a `conf.json`. With
/// `{ "logFilter": 31 }` everything is, and a file `log_2025_12_24.txt` beside it keeps it. Each level is one
/// bit (`SysDebugLogHandler::Bit`).
class SysDebug : public SceneSingleton<SysDebug> {
public:
    struct ConfJson {
        std::uint32_t logFilter = 0;
    };

    /// None, with a line in the log, when there isn't one.
    static SysDebug* Inst();

    std::uint32_t logFilter() const { return sysDebugLogHandler->logFilter; }
    void setLogFilter(std::uint32_t filter, bool updateThisFields);
    void SetLogFilter(Log::Level level, bool show);
    void AllLogFilter() { setLogFilter(0xffffffff, true); }
    void NonLogFilter() { setLogFilter(0, true); }
    void SetShowLineNumber(bool show);

    /// Which tagged lines are seen (`data/log/TagLog.h`).
    void SetTagFilter(TagEnum tags);
    void AddTagFilter(TagEnum tags) { SetTagFilter(tagFilter | tags); }

    /// Takes over what the fields below say. A frame does so, too, when `applySetting` is set.
    void updateFilterByThis();
    bool applySetting = false;
    bool showLogNumber = false;
    bool logError = true, logAssert = true, logWarning = true, logLog = true, logException = true;
    TagEnum tagFilter{};

    /// What the file said; none without a good one.
    std::optional<ConfJson> confJson;

    /// A place for a debugger to stop at.
    static int BreakPoint(int n) { return n; }

    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Enabled() override;
    void Start() override;
    void Update() override;

private:
    static ConfJson ReadConfJson();

    std::shared_ptr<SysDebugLogHandler> sysDebugLogHandler;
};
