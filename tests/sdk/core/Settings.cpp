/*
 * Checks how the settings file is parsed and how one of its games becomes the current
 * configuration. Load writes a variant of a sound file, points the assets at its folder and parses
 * it. The configuration tests then select a game by id through the fixture's Configure.
 */
#include <filesystem>
#include <fstream>

#include "engine/assets/Assets.h"
#include "engine/system/Files.h"
#include "engine/system/Paths.h"
#include "sdk/core/SdkTest.h"

namespace JUX {
namespace {

/// The settings file in other forms.
class SdkSettings : public SdkTest {
protected:
    // The asset folder is global, so it must point back to the real one before other tests read
    // assets.
    ~SdkSettings() override { Assets::SetFolder(Paths::Assets()); }

    // Replaces the first occurrence of a text in the sound file, so "{" changes only the outermost
    // brace. The text must occur in it, otherwise the replacement itself throws std::out_of_range.
    static JUXConfigurationLoader Load(const std::string& change, const std::string& to) {
        std::string text = R"({"family": "Solvane", "in_mainland_china": true,
            "remote_notification_service_plan": "PreferedADM", "use_uuid_forcefully": false,
            "games": [{"id": "A", "key": "a", "regional_data_center": "TW"},
                      {"id": "B", "key": "b", "regional_data_center": "EU"}]})";
        if (!change.empty()) text.replace(text.find(change), change.size(), to);
        Files::Replace("assets/JUXSDK/conf.json", text);
        Assets::SetFolder(Files::PathOf("assets"));
        return JUXConfigurationLoader::Instance();
    }
};

TEST_F(SdkSettings, AreReadStrictly) {
    const JUXConfigurationLoader loader = Load("", "");
    EXPECT_EQ(loader.Family, Family::Solvane);
    EXPECT_EQ(loader.GameConfigs.at("B").SecreKey, "b");
    EXPECT_EQ(loader.GameConfigs.at("B").RegionalCenter, IDC::EU);
    // The quotes stay, so the file now says "family": "1": a family may be given by its number in
    // text as well.
    EXPECT_EQ(Load("Solvane", "1").Family, Family::Solvane);
    // In turn: a wrong letter case, the same game id twice, a missing key, a missing family and an
    // array in place of the object.
    const std::pair<const char*, const char*> broken[] = {{"Solvane", "solvane"},
                                                          {"\"B\"", "\"A\""},
                                                          {"\"key\"", "\"kye\""},
                                                          {"family", "familiy"},
                                                          {"{", "["}};
    for (const auto& [change, to] : broken)
        EXPECT_THROW(Load(change, to), std::exception) << to;
    Files::Delete("assets/JUXSDK/conf.json");
    EXPECT_THROW(JUXConfigurationLoader::Instance(), std::runtime_error);
}

TEST_F(SdkSettings, OneConfigurationServesEverybody) {
    Load("", "");
    // Taken before Configure on purpose: the reference must show the new values, because the one
    // object is refilled and not replaced.
    const JUXConfiguration& configuration = JUXConfigurationManager::SharedInstance().GetConfiguration();
    Configure("B");
    EXPECT_EQ(configuration.SecretKey, "b");
    EXPECT_EQ(configuration.RegionalDataCenter, IDC::EU);
    EXPECT_THROW(Configure("C"), std::out_of_range);
    // The game id is already set when the search for its settings fails, so a failed call leaves
    // the new id behind.
    EXPECT_EQ(configuration.GameId, "C");
    EXPECT_EQ(&configuration.QuenbyBehaviour(), behaviour);
    behaviour->Destroy();
    EXPECT_THROW(configuration.QuenbyBehaviour(), std::runtime_error);
}

}  // namespace
}  // namespace JUX
