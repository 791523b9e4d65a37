// What the library keeps of a player, on a full disk and with a device whose clock is changed.

#include <fstream>

#include "data/StringReader.h"
#include "engine/system/Json.h"
#include "engine/system/WholeFile.h"
#include "player/OfflineWindows.h"
#include "player/progress/ActionPoints.h"
#include "session/TimeComponent.h"
#include "ui/dialog/UIPromptMessage.h"

namespace {

using testing::Contains;

class Saving : public OfflineWindows {
protected:
    Saving() { TimeComponent::_Instance(); }
    std::filesystem::path File() const {
        return std::filesystem::path(folder) / fmt::format("player-{}.json", account);
    }
    /// Times that are more than a hundred days away, in seconds or milliseconds. Counts of a day that isn't
    /// today begin anew.
    static Texts FarAhead(const Json& saved) {
        const std::uint64_t first = TimeComponent::GetServerTime() + 100ull * 24 * 60 * 60 * 1000,
                            last = 2 * first;
        Texts found;
        const Json flat = saved.flatten();
        for (const auto& [name, value] : flat.items()) {
            const std::uint64_t time = value.is_number_unsigned() ? value.get<std::uint64_t>() : 0;
            if (name.ends_with("/day")) continue;
            if ((time > first && time < last) || (time > first / 1000 && time < last / 1000))
                found.push_back(name + " " + value.dump());
        }
        return found;
    }
    static std::int64_t Zone() {
        return static_cast<std::int64_t>(TimeComponent::GetServerTime()) -
               static_cast<std::int64_t>(TimeComponent::GetUTCTime());
    }
};

TEST_F(Saving, ThePlayerReadsWhenItFails) {
    const std::string noSpace = StringReader::GetString(1750021);
    const auto inTheWay = File().string() + ".new";
    std::filesystem::create_directories(inTheWay + "/full");
    Do("addmoney 1 5");
    Run(3);
    EXPECT_THAT(Seen<UIPromptMessage>(), Contains(noSpace));
    const std::uint32_t coins = Coins();

    std::filesystem::remove_all(inTheWay);
    Run(30);
    Enter(account + 1);
    Enter(account);
    EXPECT_EQ(Coins(), coins) << "saved as soon as it could be";
}

TEST_F(Saving, WaitsDontChangeWithTheDevicesClock) {
    const std::string before = std::getenv("TZ") ? std::getenv("TZ") : "";
    const std::int64_t zone = Zone();
    Do("day 365");
    Enter(account += 2);
    Do("addmoney 1 5");

    setenv("TZ", "XXX-5:30", 1);
    tzset();
    Enter(account + 1);
    EXPECT_NEAR(Zone(), 19800'000, 5) << "a new account's days are those of the device";
    Do("day 0");
    Enter(account);
    EXPECT_NEAR(Zone(), zone, 5);
    EXPECT_LE(PlayerData::Of<ActionPoints>().ActionPtRemainTime(), 3600);
    Do("addmoney 1 5");
    EXPECT_EQ(FarAhead(ParseJson(*WholeFile::Read(File()))), Texts());
    before.empty() ? unsetenv("TZ") : setenv("TZ", before.c_str(), 1);
    tzset();
}

}  // namespace
