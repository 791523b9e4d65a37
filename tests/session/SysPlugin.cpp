/*
 * Runs the system plugin beside a live LinkSystem and checks frame rates, the choice of language,
 * the Ivra library's log callbacks and the copying of native number arrays. The fixture puts
 * LinkSystem on an object of its own and empties the log, so a test reads only the lines it
 * caused. A change of language reaches the texts only after some frames, so the tests run these
 * before they read a string.
 */
#include "session/SysPlugin.h"

#include <gmock/gmock.h>

#include "data/LangList.h"
#include "data/LoadedTables.h"
#include "data/StringReader.h"
#include "data/rows/SystemRows.h"
#include "engine/render/Screen.h"
#include "engine/system/Device.h"
#include "engine/system/Settings.h"
#include "session/LinkSystem.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class SystemPlugin : public LoadedTables {
protected:
    SystemPlugin() {
        _object->Add<LinkSystem>();
        Frame::Run(0.1, false);
        log.clear();
    }
    ~SystemPlugin() override {
        // Both callbacks are taken back before the object goes. The stored language is deleted
        // before it is read again, so the next test starts from the default one.
        Ivra::Call.GameLog_SettingLogCB(nullptr);
        Ivra::Call.GameLog_SettingLogPackedErrorIDCB(nullptr);
        _object->Destroy();
        Settings::Delete("lang");
        SysPlugin::Sys_ReadLastLanguage();
        GameDataManager::SwitchLang(LangList::Default);
        RunFrames();
    }
    // Acts out a start with a stored language: the setting has to be written before
    // Sys_ReadLastLanguage picks it up.
    static void Start(std::int32_t language) {
        Settings::SetInt("lang", language);
        SysPlugin::Sys_ReadLastLanguage();
        SysPlugin::Sys_InitialLanguage();
        RunFrames();
    }

private:
    Object* _object = Object::Create("system");
};

TEST_F(SystemPlugin, FrameRates) {
    SysPlugin* plugin = SysPlugin::instance();
    EXPECT_EQ(Screen::FrameRate(), 30);
    LinkSystem::instance()->SetLowPowerMode(true);
    // An explicit rate holds even in low power mode; DefaultFPS is what looks at the mode and goes
    // to 20.
    SysPlugin::SetFPS(60);
    EXPECT_EQ(Screen::FrameRate(), 60);
    plugin->DefaultFPS();
    EXPECT_EQ(Screen::FrameRate(), 20);
    plugin->LowPowerMode(false);
    EXPECT_EQ(Screen::FrameRate(), 30);
}

TEST_F(SystemPlugin, TheLanguageIsThePlayersThenTheDevices) {
    Start(40);
    EXPECT_EQ(StringReader::GetString(1800306), "春");
    EXPECT_EQ(SysPlugin::Sys_LanguageSetting(42)->Pkey, 3010040);

    Start(5);  // no language
    // The expected value comes from the machine the test runs on; a device language without a row
    // gives 6.
    const auto device = SysPlugin::Sys_LanguageSetting(static_cast<std::int32_t>(Device::SystemLanguage()));
    EXPECT_EQ(SysPlugin::Sys_GetLanguage(), device ? device->LanguageId : 6);

    EXPECT_TRUE(SysPlugin::Sys_SetLanguage(10));
    EXPECT_FALSE(SysPlugin::Sys_SetLanguage(40)) << "the texts are on their way";
    EXPECT_EQ(SysPlugin::Sys_GetLanguage(), 10);
    RunFrames();
    EXPECT_EQ(StringReader::GetString(1800306), "Spring");
}

TEST_F(SystemPlugin, TheLibrarysLogIsOurs) {
    SysPlugin::instance()->Init();
    GameDataManager::_instance()->DoNativeFunction("Nothing");
    EXPECT_THAT(TakeLog(), ElementsAre("SysPlugin.Init", "GameDataManager has no function Nothing"));
    SysPlugin::_OnGameLog(3, "unknown level");
    SysPlugin::_OnGameLogPackedErrorID(0);
    EXPECT_THAT(log, IsEmpty());
    SysPlugin::_OnGameLogPackedErrorID(101001);
    SysPlugin::_OnGameLogPackedErrorID(7);
    EXPECT_THAT(log, ElementsAre("Net Error : 101001(LoginFirst_AlreadyLogin)", "Net Error : 7(7)"));
}

TEST_F(SystemPlugin, AFailedStartOfTheLibraryIsLogged) {
    // The entry is put back right after Init, because later tests call through the same table.
    auto& start = const_cast<Ivra::EntryPoints&>(Ivra::Call).Ivra_Init;
    const auto before = std::exchange(start, [] { return 0; });
    SysPlugin::instance()->Init();
    start = before;
    EXPECT_THAT(log, ElementsAre("SysPlugin.Init", "Ivra_Init failed"));
}

TEST_F(SystemPlugin, NumbersAreCopiedWithTheirSign) {
    const std::uint16_t numbers[] = {1, 0x8000};
    // 0x8000 is 32768, which as a signed 16-bit number is 32768 - 65536 = -32768.
    EXPECT_THAT(*SysPlugin::IntPtrToUInt16ConvertIntArray(2, numbers), ElementsAre(1, -32768));
    // A count of 0 gives no array at all, not an empty one.
    EXPECT_FALSE(SysPlugin::IntPtrToIntArray(0, numbers));
}

}  // namespace
