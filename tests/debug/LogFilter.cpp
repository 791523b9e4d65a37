/*
 * Checks which log lines SysDebug lets through, both to the handler that was there before it and
 * to the day's file. The fixture puts in its own handler, then Start makes a SysDebug and runs a
 * frame, after which the filter from conf.json holds. LogAll writes a line at four levels, and the
 * tests compare what reached `printed` and the file. The filter is a set of bits: 1 is errors, 4
 * warnings, 8 plain lines and 16 exceptions.
 */
#include <gmock/gmock.h>

#include "debug/log/SysDebug.h"
#include "engine/Frame.h"
#include "engine/system/Files.h"
#include "engine/system/Paths.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;
using Lines = std::vector<std::string>;

Lines printed;  // by whoever had the log before the first `SysDebug`

class LogFilter : public testing::Test {
protected:
    LogFilter() {
        // Has to be in place before a SysDebug is made, since that passes its lines on to the
        // earlier handler. Lines that start with "asset" are left out because the tests compare
        // whole lists.
        before = Log::SetHandler([](Log::Level, std::string_view text, const Object*) {
            if (!text.starts_with("asset")) printed.emplace_back(text);
        });
    }
    ~LogFilter() override {
        Log::SetHandler(before);
        RemoveFiles();
    }

    static void RemoveFiles() {
        Files::Delete("conf.json");
        for (const auto& file : std::filesystem::directory_iterator(Paths::Data()))
            if (file.path().filename().string().starts_with("log_")) std::filesystem::remove(file);
    }
    /// The day's file, line by line.
    static Lines LogFile() {
        Lines lines;
        for (const auto& file : std::filesystem::directory_iterator(Paths::Data())) {
            const std::string name = file.path().filename().string();
            if (!name.starts_with("log_")) continue;
            std::istringstream text(Files::Read(name).value());
            for (std::string line; std::getline(text, line);)
                lines.push_back(line);
        }
        return lines;
    }

    static SysDebug& Start() {
        printed.clear();
        auto* made = Object::Create("log")->Add<SysDebug>();
        Frame::Run(0.1, false);
        return *made;
    }
    static void LogAll() {
        // The argument looks like a placeholder itself, which shows that a finished text isn't
        // formatted a second time on its way.
        Log::Info("plain {}", "{0}");
        Log::Warning("careful");
        Log::Error("wrong");
        Log::Write(Log::Level::Exception, "thrown");
    }
    static Lines Take() { return std::exchange(printed, {}); }

    Log::Handler before;
};

TEST_F(LogFilter, FollowsTheFileInTheDataFolder) {
    const std::string bom = "\xEF\xBB\xBF";
    // 10000 is set in every case and stays when the file is missing, isn't JSON or holds a number
    // too big for 32 bits, such as 4294967296. JSON without the key gives 0, which silences
    // everything. The filters are logged in binary, so 8 reads 1000.
    const struct {
        std::optional<std::string> file;
        Lines filters, seen;
    } cases[] = {
        {std::nullopt, {"10000"}, {"thrown"}},
        {"no json", {"10000"}, {"thrown"}},
        {R"({"logFilter": 4294967296})", {"10000"}, {"thrown"}},
        {R"({"other": 3})", {"10000", "0"}, {}},
        {R"({"logFilter": 8})", {"10000", "1000"}, {"plain {0}"}},
        {bom + R"({"logFilter": 31})", {"10000", "11111"}, {"plain {0}", "careful", "wrong", "thrown"}},
    };
    for (const auto& [file, filters, seen] : cases) {
        // The day's file is added to, so lines from the case before would spoil the count.
        RemoveFiles();
        if (file) Files::Replace("conf.json", *file);
        SysDebug& log = Start();
        Lines wanted;
        for (const std::string& filter : filters)
            wanted.push_back("設定 LogFilter：" + filter);
        EXPECT_EQ(Take(), wanted);
        LogAll();
        EXPECT_EQ(Take(), seen) << file.value_or("no file");
        // Only a filter from conf.json other than 0 leads to a file. The file starts with a line
        // of its own, so 31 gives 4 + 1 lines.
        const bool keepsFile = filters.size() > 1 && filters[1] != "0";
        EXPECT_EQ(LogFile().size(), keepsFile ? seen.size() + 1 : 0) << file.value_or("no file");
        log.object->Destroy();
    }
}

TEST_F(LogFilter, KeepsTheDayInOneFile) {
    // 25 is 11001 in binary: exceptions, plain lines and errors. The warning is held back and uses
    // up no number, so "wrong" gets 1; the exception is shown without one.
    Files::Replace("conf.json", R"({"logFilter": 25})");
    SysDebug& log = Start();
    log.SetShowLineNumber(true);
    Take();
    LogAll();
    EXPECT_THAT(Take(), ElementsAre("<color=grey>0    </color>plain {0}", "<color=grey>1    </color>wrong",
                                    "thrown"));
    log.object->Destroy();
    Start().object->Destroy();
    // The second start adds its heading to the same file, without another byte order mark. The
    // literal is split before "20" because \xBF20 would be read as a single escape.
    EXPECT_THAT(LogFile(),
                ElementsAre(StartsWith("\xEF\xBB\xBF"
                                       "20"),
                            "Log\tplain {0}", "Error\twrong", "Exception\tthrown", StartsWith("20")));
}

TEST_F(LogFilter, ChangesWhileItRuns) {
    SysDebug& log = Start();
    log.AllLogFilter();
    EXPECT_EQ(log.logFilter(), 0xffffffff);
    // AllLogFilter sets all 32 bits, but changing one level leaves only the five low ones in use:
    // 31 - 4 = 27, or 11011.
    log.SetLogFilter(Log::Level::Warning, false);
    EXPECT_EQ(log.logFilter(), 0b11011u);
    log.logError = false;
    // The changed flag is taken over in a frame once this is set; 27 - 1 then gives 11010.
    log.applySetting = true;
    Frame::Run(0.1, false);
    EXPECT_EQ(log.logFilter(), 0b11010u);
    log.NonLogFilter();
    Take();
    LogAll();
    EXPECT_THAT(Take(), IsEmpty());
    log.object->Destroy();
    log.AllLogFilter();
    Take();
    EXPECT_EQ(SysDebug::Inst(), nullptr);
    EXPECT_THAT(Take(), ElementsAre(StartsWith("不存在 SysDebug 物件")));
}

}  // namespace
