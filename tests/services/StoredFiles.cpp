// What becomes of each stored file that was damaged, or can't be opened.

#include <filesystem>
#include <functional>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/system/DataLock.h"
#include "engine/system/Json.h"
#include "engine/system/Paths.h"
#include "engine/system/Settings.h"
#include "engine/system/WholeFile.h"
#include "engine/system/ciphers/ProtectedStore.h"
#include "player/OfflinePlayer.h"
#include "services/Accounts.h"
#include "services/ReceivedEvents.h"
#include "services/Records.h"

namespace {

namespace fs = std::filesystem;
using testing::HasSubstr;

// Lists the stored files with ways to fill, reload and change them, so that the tests below can
// put each file through the same damage.
class StoredFiles : public OfflinePlayer {
protected:
    struct Stored {
        fs::path file;
        std::function<void()> fill;     // writes something worth keeping
        std::function<bool()> isThere;  // after a fresh start
        std::function<void()> change;   // writes again
    };

    fs::path PlayerFile() const { return fs::path(folder) / fmt::format("player-{}.json", account); }

    // The steps are returned as functions and run later, when a test has put the file into the
    // state it wants.
    std::vector<Stored> All() {
        const auto setSetting = [](int value) {
            return [=] {
                Settings::SetInt("worth", value);
                Settings::Write();
            };
        };
        const auto addEvent = [](const char* name) {
            return [=] {
                // The packet is JSON within JSON: it is sent as a text in the field data. The
                // doubled braces are fmt's way of writing single ones.
                const std::string packet =
                    fmt::format(R"({{"event": {{"name": "{}"}}, "context": {{"udid": "me"}}}})", name);
                ReceivedEvents().Take(
                    Json{{"batch", name}, {"records", {{{"stream", "game"}, {"data", packet}}}}}.dump());
            };
        };
        const auto addCoins = [this] { Do("addmoney 0 7"); };
        return {
            {Paths::Data() / "settings.json", setSetting(42),
             [] {
                 Settings::Load();
                 return Settings::GetInt("worth") == 42;
             },
             setSetting(43)},
            {Paths::Data() / "protected", [] { ProtectedStore::Set("worth", "secret"); },
             [] {
                 ProtectedStore::Load();
                 return ProtectedStore::Get("worth") == "secret";
             },
             [] { ProtectedStore::Set("worth", "other"); }},
            {Paths::Data() / "service/accounts.json", [] { Accounts().Bind("guest me", "77"); },
             [] { return Accounts().Find("guest me") == "77"; }, [] { Accounts().FindOrAdd("guest other"); }},
            {Paths::Data() / "service/records.json", [] { Records().Tell("realname 2"); },
             [] { return Records().GetRealName().state == 2; }, [] { Records().Tell("realname 0"); }},
            {Paths::Data() / "service/events.json", addEvent("worth"),
             [] {
                 // Expect throws when the event hasn't been received, which is turned into a plain
                 // false here.
                 try {
                     ReceivedEvents().Expect("worth");
                     return true;
                 } catch (const std::runtime_error&) {
                     return false;
                 }
             },
             addEvent("other")},
            {PlayerFile(), addCoins,
             [this, coins = Coins() + 7] {
                 // Entering loads the account anew. The expected sum was fixed when the list was
                 // built, before fill adds its 7 coins: with 100 at that time, 107 must be found.
                 Enter(account);
                 return Coins() == coins;
             },
             addCoins},
        };
    }

    /// The file, emptied, cut, and with each value in turn as one of another kind.
    static std::vector<std::string> Damaged(const std::string& text) {
        // These three are made of any file, whatever its format. The last one is valid JSON but an
        // array instead of an object.
        std::vector<std::string> all{"", text.substr(0, text.size() / 2), "[1]"};
        // Parses without exceptions. A file that isn't a JSON object gets no more than the three
        // damages above.
        const Json document = Json::parse(text, nullptr, false);
        if (!document.is_object()) return all;
        for (const auto& [key, value] : document.items()) {
            Json changed = document;
            // Swaps in a value of another kind, true for most and a text where true would fit.
            // From {"a": {"x": 1}} come {"a": true} and then {"a": {"x": true}}.
            changed[key] = value.is_boolean() ? Json("odd") : Json(true);
            all.push_back(changed.dump());
            if (!value.is_structured() || value.empty()) continue;
            // Puts the value back first, so that the second damage touches just its first element.
            changed[key] = value;
            *changed[key].begin() = value.begin()->is_boolean() ? Json("odd") : Json(true);
            all.push_back(changed.dump());
        }
        return all;
    }
};

TEST_F(StoredFiles, AreWholeOrLieBesideTheNewOnes) {
    for (const Stored& stored : All()) {
        stored.fill();
        const std::string whole = WholeFile::Read(stored.file).value();
        for (const std::string& damaged : Damaged(whole)) {
            // Asked for before the file is loaded, since loading may itself put a file at this
            // path.
            const fs::path aside = WholeFile::AsideOf(stored.file);
            WholeFile::Replace(stored.file, damaged);
            const bool isThere = stored.isThere();
            // Damage may be passed over if the value survived and nothing was set aside. Otherwise
            // the file set aside must hold the damaged text unchanged.
            if (!isThere || fs::exists(aside)) {
                EXPECT_EQ(WholeFile::Read(aside), damaged) << stored.file << ": " << damaged.substr(0, 300);
            }
            // The next damage starts from a whole file again, and the module must be able to load
            // it after the broken one.
            WholeFile::Replace(stored.file, whole);
            EXPECT_TRUE(stored.isThere()) << stored.file;
        }
    }
}

TEST_F(StoredFiles, AreLeftAloneWhenTheyCantBeOpened) {
    for (const Stored& stored : All()) {
        stored.fill();
        fs::rename(stored.file, stored.file.string() + ".hidden");
        // Opening a link to itself fails for every user, whereas root could still open a file
        // without permissions.
        fs::create_symlink(stored.file, stored.file);  // leads nowhere, also for root
        // Failing to open the file may be reported as a system_error. Any other exception still
        // fails the test.
        const auto attempt = [](const std::function<void()>& work) {
            try {
                work();
            } catch (const std::system_error&) {
            }
        };
        attempt([&] { stored.isThere(); });
        attempt(stored.change);
        // Had the load or the change written a new file in this place, the link would be gone. The
        // hidden file then returns with its content still readable.
        EXPECT_TRUE(fs::is_symlink(stored.file)) << stored.file;
        fs::remove(stored.file);
        fs::rename(stored.file.string() + ".hidden", stored.file);
        EXPECT_TRUE(stored.isThere()) << stored.file;
    }
}

TEST_F(StoredFiles, OneBadPartCostsNoOther) {
    Do("addmoney 0 7");
    const auto coins = Coins();
    Json all = Json::parse(WholeFile::Read(PlayerFile()).value());
    // Two parts get values of the wrong kind while the money stays intact. The coins must survive,
    // and the counts fall back to what a newcomer has.
    all["lessons"] = "none";
    all["items"]["counts"] = 3;
    WholeFile::Replace(PlayerFile(), all.dump());
    Enter(account);
    EXPECT_EQ(Coins(), coins);
    EXPECT_GT(Count(pie), 0) << "as a newcomer has it";
}

TEST_F(StoredFiles, WhatThePlayerHasSeenIsSaved) {
    console->Do("addmoney 0 7");
    const auto before = Coins();
    // Runs the game in steps of a hundredth until the coins show. The file is read right after
    // that step, so the sum must have been saved by the time it can be seen.
    while (Coins() == before)
        Ivra::Call.Ivra_Update(0.01f);
    const Json all = Json::parse(WholeFile::Read(PlayerFile()).value());
    EXPECT_EQ(all["money"][0], Coins());
}

TEST_F(StoredFiles, ALostListOfAccountsGivesNobodyAnothersVillage) {
    // The village exists but the list that knew its owner is emptied. A new account must pass over
    // 10005000 and get 10005001.
    const fs::path village = Paths::Data() / "player-10005000.json";
    WholeFile::Replace(village, "{}");
    WholeFile::Replace(Paths::Data() / "service/accounts.json", "");
    EXPECT_EQ(Accounts().FindOrAdd("guest new"), "10005001");
    // Left in place, the village would keep its number taken for later tests.
    fs::remove(village);
}

TEST_F(StoredFiles, BelongToOneClient) {
    {
        // Holds the folder until the block ends. A second lock must throw and name the option
        // --data.
        const DataLock mine;
        try {
            const DataLock second;
            ADD_FAILURE() << "two clients on one folder";
        } catch (const std::runtime_error& error) {
            EXPECT_THAT(error.what(), HasSubstr("--data"));
        }
    }
    // Succeeds because the first lock was given back at the end of its block; an exception here
    // would fail the test.
    const DataLock next;
}

}  // namespace
