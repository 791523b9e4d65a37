/*
 * Checks what is kept on disk: plain files, JSON, settings and the protected store. The tests
 * write through one interface and often read the raw file through another, so they see both the
 * value and its form on disk. Load stands for a restart, since it replaces what is in memory with
 * what was written. Settings and the store are shared by the whole program, so a test can find
 * values of earlier ones there. Damaged files have to survive under another name while the program
 * goes on without their values.
 */
#include <filesystem>
#include <fstream>
#include <map>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/system/Files.h"
#include "engine/system/Json.h"
#include "engine/system/Paths.h"
#include "engine/system/Settings.h"
#include "engine/system/WholeFile.h"
#include "engine/system/ciphers/ProtectedStore.h"

namespace {

using testing::HasSubstr;
using testing::Not;
namespace fs = std::filesystem;

// Keeps just the permission bits of the group and of others, and expects none of them to be set.
// The owner's bits don't matter here.
void ExpectPrivate(std::string_view name) {
    const fs::perms others = fs::perms::group_all | fs::perms::others_all;
    EXPECT_EQ(fs::status(Files::PathOf(name)).permissions() & others, fs::perms::none) << name;
}

TEST(Files, AreReplacedAppendedAndCounted) {
    EXPECT_EQ(Files::Read("logs/day"), std::nullopt);
    // A folder that doesn't exist yet counts as empty instead of throwing.
    EXPECT_EQ(Files::Size("logs"), 0u);
    Files::Append("logs/day", "one");
    Files::Append("logs/day", "two");
    EXPECT_EQ(Files::Read("logs/day"), "one\ntwo\n");
    // A full path is accepted too if it lies in the data folder, and the folder "deep" is made on
    // the way. The zero byte has to be counted: 8 bytes of "one\ntwo\n" and these 3 make 11.
    // Append ends each text with a newline, Replace adds nothing.
    Files::Replace((Paths::Data() / "logs/deep/day").string(), std::string("a\0b", 3));
    EXPECT_EQ(Files::Size("logs"), 11u);
    Files::Replace("logs/day", "new");
    EXPECT_EQ(Files::Read("logs/day"), "new");
    ExpectPrivate("logs/day");
    ExpectPrivate("logs/deep/day");
    EXPECT_EQ(std::distance(fs::directory_iterator(Files::PathOf("logs")), {}), 2)
        << "no temporary file stays";
    // A file can't take the place of a folder. The count after it shows that the failed attempt
    // leaves no temporary file behind either.
    EXPECT_THROW(Files::Replace("logs/deep", "a folder is in the way"), std::system_error);
    EXPECT_EQ(std::distance(fs::directory_iterator(Files::PathOf("logs")), {}), 2);
}

TEST(Files, NamesStayInTheDataFolder) {
    // This path begins with the same characters as the data folder but lies next to it, so
    // comparing the beginnings of the texts wouldn't be enough.
    const std::string beside = Paths::Data().string() + "-other/file";
    // The last name holds a zero byte at which the system would stop reading. It has to be refused
    // as a whole, not shortened to "file".
    for (const std::string& name :
         {std::string(), std::string("."), std::string("../file"), beside, std::string("logs/../../file"),
          std::string("/etc/passwd"), std::string("file\0/../../x", 13)}) {
        EXPECT_THROW(Files::Read(name), std::invalid_argument) << name;
        EXPECT_THROW(Files::Replace(name, ""), std::invalid_argument) << name;
    }
}

TEST(Json, ReadsNumbersAndTextsEitherWay) {
    const Json json =
        ParseJson(R"({"int": 42, "text": "42", "float": 1.5, "big": 18446744073709551615, "flag": true,
                                    "word": "4x", "none": null, "list": [1], "huge": 1e300})");
    EXPECT_EQ(JsonText(json["int"]), "42");
    EXPECT_EQ(JsonText(json["flag"]), "true");
    EXPECT_EQ(JsonInt(json["text"]), 42);
    // 1.5 is rounded to 2, not cut off to 1.
    EXPECT_EQ(JsonInt(json["float"]), 2);
    // "big" is 2^64 - 1 and "huge" is 1e300, both outside an int. A flag has a text but is no
    // number.
    for (const char* key : {"big", "word", "none", "list", "flag", "huge"})
        EXPECT_THROW(JsonInt(json[key]), std::runtime_error) << key;
    for (const char* key : {"none", "list"})
        EXPECT_THROW(JsonText(json[key]), std::runtime_error) << key;
}

TEST(Json, RefusesWhatNobodyCouldWalkThrough) {
    // Each level is one bracket opened and closed. The limit lies somewhere between the two depths
    // tried below, and meeting it gives an exception instead of an exhausted stack.
    const auto nested = [](int levels) { return std::string(levels, '[') + std::string(levels, ']'); };
    EXPECT_NO_THROW(ParseJson(nested(200)));
    EXPECT_THROW(ParseJson(nested(50'000)), std::runtime_error);
}

TEST(Settings, SurviveARestart) {
    Settings::DeleteAll();
    Settings::SetInt("quality", 3);
    Settings::SetFloat("volume", 1);
    Settings::SetText("name", "村 \"\n");
    Settings::SetText("gone", "x");
    Settings::Delete("gone");
    Settings::Write();
    // Changed after Write and therefore in memory alone. Load has to bring back the 3.
    Settings::SetInt("quality", 1);
    Settings::Load();
    EXPECT_EQ(Settings::GetInt("quality"), 3) << "what wasn't written is lost with a crash";
    EXPECT_EQ(Settings::GetFloat("volume"), 1);
    // The volume was set as the float 1, and it is still a float after the round trip through the
    // file, so the default 7 comes back.
    EXPECT_EQ(Settings::GetInt("volume", 7), 7) << "a float isn't a whole number";
    EXPECT_EQ(Settings::GetText("name"), "村 \"\n");
    EXPECT_FALSE(Settings::Has("gone"));
    EXPECT_FALSE(Settings::Has("Quality")) << "keys are exact";
}

TEST(Settings, AreWrittenAtTheProgramsEnd) {
    Settings::Load();
    const auto end = [] {
        // Nothing calls Write here. std::exit still runs what is registered for the program's end,
        // which _exit would skip. The parent then loads what the child has left on disk.
        Settings::SetInt("last", 42);
        std::exit(0);
    };
    EXPECT_EXIT(end(), testing::ExitedWithCode(0), "");
    Settings::Load();
    EXPECT_EQ(Settings::GetInt("last"), 42);
}

TEST(Settings, ABrokenFileIsKept) {
    Settings::Write();
    std::map<std::filesystem::path, std::string> kept;
    // The first text is cut off in the middle. The second is valid JSON but a list, where named
    // values are needed.
    for (const char* broken : {"{ \"quality\": ", "[1]"}) {
        // The name is asked for before Load moves the broken file there. The second round has to
        // get a different name, or the map would end with one entry instead of two.
        kept[WholeFile::AsideOf(Files::PathOf("settings.json"))] = broken;
        Files::Replace("settings.json", broken);
        testing::internal::CaptureStderr();
        Settings::Load();
        EXPECT_THAT(testing::internal::GetCapturedStderr(), HasSubstr("settings.json"));
        EXPECT_FALSE(Settings::Has("quality"));
    }
    // Writing new settings afterwards must not touch the files that were set aside.
    Settings::SetInt("quality", 2);
    Settings::Write();
    EXPECT_EQ(kept.size(), 2u);
    for (const auto& [file, broken] : kept)
        EXPECT_EQ(WholeFile::Read(file), broken);
}

TEST(ProtectedStore, KeepsTextsFromOtherEyes) {
    ProtectedStore::Set("accessKey", "open sesame");
    ExpectPrivate("protected");
    ExpectPrivate("device.key");
    EXPECT_THAT(Files::Read("protected").value(), Not(HasSubstr("sesame")));
    // No separate write comes before this, so Set must have reached the disk by itself. The same
    // holds for Delete below.
    ProtectedStore::Load();
    EXPECT_EQ(ProtectedStore::Get("accessKey"), "open sesame");
    ProtectedStore::Delete("accessKey");
    ProtectedStore::Load();
    EXPECT_EQ(ProtectedStore::Get("accessKey"), "");
}

TEST(ProtectedStore, TakesAnOldPlainValueOverOnce) {
    Settings::SetText("oldKey", "plain secret");
    Settings::Write();
    // Reading a key that the store doesn't have takes the value from the settings, protects it and
    // removes the plain one, from settings.json as well.
    EXPECT_EQ(ProtectedStore::Get("oldKey"), "plain secret");
    EXPECT_THAT(Files::Read("settings.json").value(), Not(HasSubstr("secret")));
    ProtectedStore::Load();
    EXPECT_EQ(ProtectedStore::Get("oldKey"), "plain secret");
    ProtectedStore::Set("oldKey", "newer");
    // Now both places have a value. The protected one wins, and reading it clears the plain one
    // away.
    Settings::SetText("oldKey", "left behind");
    EXPECT_EQ(ProtectedStore::Get("oldKey"), "newer");
    EXPECT_FALSE(Settings::Has("oldKey"));
}

TEST(ProtectedStore, ADamagedFileIsKept) {
    ProtectedStore::Set("accessKey", "open sesame");
    std::string damaged = Files::Read("protected").value();
    // A single changed bit in the last byte makes the whole file unreadable, so the store starts
    // empty and the damaged bytes are kept aside as they were.
    damaged.back() ^= 1;
    Files::Replace("protected", damaged);
    // Asked for before Load, while the name it will use is still free.
    const auto aside = WholeFile::AsideOf(Files::PathOf("protected"));
    testing::internal::CaptureStderr();
    ProtectedStore::Load();
    EXPECT_THAT(testing::internal::GetCapturedStderr(), HasSubstr("protected.broken"));
    EXPECT_EQ(ProtectedStore::Get("accessKey"), "");
    EXPECT_EQ(WholeFile::Read(aside), damaged);
}

}  // namespace
