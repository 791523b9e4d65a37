/*
 * Checks how the player's settings are stored, shown and applied, from the bare store up to the
 * open window. Values lie in one store shared by the whole process, and resetting or changing them
 * also reaches the mixer, the player's HUD and the graphics quality. The fixtures therefore clear
 * the store before and after each test, and restore the usual values before the last clearing. The
 * window's tests store their values first and open it afterwards, because its controls take their
 * state from the store. The last two tests need no window: one rates devices from their
 * descriptions, the other looks at what each quality tier switches on.
 */
#include "engine/system/Settings.h"

#include <gmock/gmock.h>

#include "account/sdk/VantleInstance.h"
#include "data/LoadedTables.h"
#include "engine/core/Object.h"
#include "engine/render/Environment.h"
#include "engine/sound/Mixer.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "hud/settings/UISetting.h"
#include "hud/settings/UISettingKey.h"
#include "render/GraphicsPreference.h"
#include "sdk/modules/AccountTest.h"
#include "ui/UIManager.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

using testing::ElementsAre;

struct StoredSettings : testing::Test {
    StoredSettings() { Settings::DeleteAll(); }
    // Resetting comes first because it also brings back the volumes and the HUD; it writes values
    // while doing so, so the store is emptied after it.
    ~StoredSettings() override {
        UISetting::ResetAllSetting(true);
        Settings::DeleteAll();
    }
};

TEST_F(StoredSettings, BeginWithTheirUsualValuesAndKeepWhatIsThere) {
    const std::pair<const char*, int> usual[] = {{"vol_bg", 80},       {"vol_env", 80},     {"vol_npc", 80},
                                                 {"vol_ui", 80},       {"ctrl_rotate", 1},  {"ctrl_move", 1},
                                                 {"camera_rotate", 1}, {"camera_scale", 1}, {"show_hud", 1}};
    // Zero is a stored value like any other: a gentle reset must go by whether the key is there,
    // not by whether its value is zero.
    Settings::SetInt("vol_env", 0);
    Settings::SetInt("show_hud", 0);
    UISetting::ResetAllSetting(false);
    for (const auto& [key, value] : usual) {
        // The comparison needs a std::string on one side, since two `const char*` would be
        // compared by address.
        const bool isOwn = key == std::string("vol_env") || key == std::string("show_hud");
        EXPECT_EQ(Settings::GetInt(key, -1), isOwn ? 0 : value) << key;
    }
    // A quality is always chosen, though no fixed number is expected of it, while the language is
    // left open.
    EXPECT_TRUE(Settings::Has("quality"));
    EXPECT_FALSE(Settings::Has("lang"));
    // The mixer's level is the setting less 80: 0 gives -80 and the usual 80 gives 0.
    EXPECT_EQ(Mixer::Volume(Mixer::Group::Surroundings), -80);
    EXPECT_EQ(Mixer::Volume(Mixer::Group::Interface), 0);
    EXPECT_FALSE(PlayerEntity::showHUD());

    UISetting::ResetAllSetting(true);
    for (const auto& [key, value] : usual)
        EXPECT_EQ(Settings::GetInt(key), value) << key;
    EXPECT_TRUE(PlayerEntity::showHUD());
    // An unknown key has nothing to expect; the call has only to return.
    UISetting::ResetSetting("unknown");
}

TEST_F(StoredSettings, TakeWhatAnyControlGives) {
    Object* node = Object::Create("settings");
    auto* whole = node->Add<UISettingInt>();
    auto* number = node->Add<UISettingFloat>();
    auto* text = node->Add<UISettingString>();
    std::string told;
    UISettingKey* all[] = {whole, number, text};
    // Every change that is stored adds its key to `told`, so the letters show which of the three
    // reacted and in what order.
    for (UISettingKey* setting : all)
        setting->onChange = {setting, [&](const std::string& key) { told += key; }};
    whole->key = "w", number->key = "n", text->key = "t";
    // Taking `told` with std::exchange empties it, so each line reports only the changes since the
    // one before.
    const auto stored = [&] {
        return fmt::format("{} {} {} {}", Settings::GetInt("w"), Settings::GetFloat("n"),
                           Settings::GetText("t"), std::exchange(told, {}));
    };
    for (UISettingKey* setting : all)
        setting->ChangeFloat(-2.75f);
    // The whole number is cut towards zero: -2.75 becomes -2, not -3.
    EXPECT_EQ(stored(), "-2 -2.75 -2.75 wnt");
    for (UISettingKey* setting : all)
        setting->ChangeInt(3);
    EXPECT_EQ(stored(), "3 3 3 wnt");
    for (UISettingKey* setting : all)
        setting->ChangeString("12x");
    // Text that is only partly a number is refused outright instead of being read as 12. The two
    // numbers keep their 3 and tell nobody.
    EXPECT_EQ(stored(), "3 3 12x t") << "no number";
    EXPECT_EQ(whole->value, 0);
    // Switching off stores nothing. Of several toggles that share a key, the one switched off must
    // not overwrite what the one switched on has stored.
    for (UISettingKey* setting : all)
        setting->ChangeBool(false);
    EXPECT_EQ(stored(), "3 3 12x ");
    // Switching on stores the control's own `value`, not 1. This is how one toggle stands for one
    // choice of several.
    whole->value = 5;
    whole->ChangeBool(true);
    EXPECT_EQ(stored(), "5 3 12x w");
    node->Destroy();
}

/// The window, with the account service behind it.
class SettingsWindow : public JUX::AccountTest {
protected:
    // The reset has to come before the two values set after it, or it would overwrite them, and
    // both have to be stored before the window opens. They differ from the usual 80 and 1, so a
    // control that ignored the store would be noticed.
    SettingsWindow() {
        Settings::DeleteAll();
        Settings::SetInt("lang", 10);
        LoadedTables::StartLibrary();
        // The tables stay loaded for the whole process, so only the first test pays for loading
        // them.
        if (!GameDataManager::IsLoaded()) GameDataManager::LoadData(nullptr);
        LoadedTables::RunFrames();
        VantleInstance::SetConfigurationProvider(Provider("1001"));
        VantleInstance::Get();
        Start();
        UISetting::ResetAllSetting(true);
        Settings::SetInt("vol_bg", 40);
        Settings::SetInt("camera_scale", 2);
        UIManager::OpenUI<UISetting>();
        FramesUntil([] { return UIManager::IsShow<UISetting>(); });
    }
    // The window goes first, so that none of its controls is left to react while the settings are
    // reset and deleted.
    ~SettingsWindow() override {
        UIManager::instance()->UnloadOther();
        UISetting::ResetAllSetting(true);
        Settings::DeleteAll();
        VantleInstance::Reset("");
    }
    static Object& Node(const char* name) { return *UIManager::GetUI<UISetting>()->object->FindDeep(name); }
    /// The control of a setting that stands for a value.
    template <class Control>
    static Control& Of(const std::string& key, int value = 0) {
        for (const auto* setting : UIManager::GetUI<UISetting>()->object->GetAllBelow<UISettingInt>(true)) {
            auto* control = setting->object->Get<Control>();
            if (setting->key == key && control && (value == 0 || setting->value == value)) return *control;
        }
        throw std::runtime_error("no control for " + key);
    }
};

TEST_F(SettingsWindow, ShowsWhatIsStoredAndStoresWhatIsChosen) {
    EXPECT_EQ(Of<Slider>("vol_bg").Value(), 40);
    EXPECT_EQ(Settings::GetInt("vol_bg"), 40) << "showing it changes nothing";
    Of<Slider>("vol_bg").SetValue(60);
    EXPECT_EQ(Settings::GetInt("vol_bg"), 60);
    // 60 less 80 is -20, so moving the slider reaches the mixer at once, without closing the
    // window.
    EXPECT_EQ(Mixer::Volume(Mixer::Group::Background), -20);

    EXPECT_TRUE(Of<Toggle>("camera_scale", 2).Value());
    // Choosing one toggle switches its neighbour off, and that must not write the old 2 back over
    // the new 1.
    Of<Toggle>("camera_scale", 1).SetValue(true);
    EXPECT_EQ(Settings::GetInt("camera_scale"), 1);
    EXPECT_FALSE(Of<Toggle>("camera_scale", 2).Value());

    auto& quality = *Node("qualityDropdown").Get<Dropdown>();
    EXPECT_EQ(quality.Value(), Settings::GetInt("quality"));
    quality.SetValue(3);
    EXPECT_EQ(Settings::GetInt("quality"), 3);
    EXPECT_EQ(GraphicsPreference::GetQuality(), 3);
}

TEST_F(SettingsWindow, OffersTheLanguagesThatThereAre) {
    auto& languages = *Node("langDropdown").Get<Dropdown>();
    EXPECT_THAT(languages.Entries(), ElementsAre("English", "简体中文", "繁體中文"));
    EXPECT_EQ(languages.Value(), 0);
    // Calls the handler directly with the entry already in use. The store holds 10 for English,
    // not the entry's position 0, so the handler has to translate before it compares.
    languages.change(0);
    EXPECT_TRUE(UIManager::IsShow<UISetting>()) << "it is English already";
    EXPECT_EQ(Settings::GetInt("lang"), 10);
}

TEST_F(SettingsWindow, ShowsWhatThePlayerHasAgreedTo) {
    Node("TabToggleAreaMore").Get<Toggle>()->SetValue(true);
    FramesUntil([] { return Node("TermsOfServiceObj").IsShown(); });
    EXPECT_EQ(Node("TermsOfServiceName").Get<Text>()->GetText(), "Terms of service");
    EXPECT_TRUE(Node("PrivacyPolicyObj").IsShown());
    EXPECT_FALSE(Node("TermsOfSubscriptionObj").IsShown());
}

// In these cases one Low part is enough for the lowest tier. Without any, three times High gives
// Highest, one Medium gives High and two give Medium. A graphics chip without a model number and a
// system without an API level both count as Low.
TEST(GraphicsQuality, FollowsTheDevice) {
    using enum GraphicQuailty;
    const struct {
        int speed;
        const char *graphics, *system, *rating;
        GraphicQuailty tier;
    } cases[] = {
        {2000, "Adreno (TM) 640", "Android OS 10 / API-29", "CPU_Medium/GPU_High/API_High", High},
        {2800, "Mali-G76", "Android OS 11 / API-30", "CPU_High/GPU_High/API_High", Highest},
        {2800, "Mali-T760", "API-30", "CPU_High/GPU_Low/API_High", Low},
        {2800, "Mali-T880", "API-27", "CPU_High/GPU_Medium/API_Medium", Medium},
        {2800, "PowerVR Rogue GE8320", "API-30", "CPU_High/GPU_Low/API_High", Low},
        {1599, "Adreno (TM) 540", "API-30", "CPU_Low/GPU_High/API_High", Low},
        {2400, "Adreno", "API-30", "CPU_High/GPU_Low/API_High", Low},
        {3000, "llvmpipe (LLVM 15.0.6, 256 bits)", "Linux 6", "CPU_High/GPU_Low/API_Low", Low},
    };
    for (const auto& one : cases) {
        const auto rated = GraphicsPreference::Rate(one.speed, one.graphics, one.system);
        EXPECT_EQ(rated.text, one.rating) << one.graphics;
        EXPECT_EQ(rated.tier, one.tier) << one.graphics;
    }
}

TEST(GraphicsQuality, SwitchesWhatThePictureCosts) {
    // Sets a tier and lists, in a fixed order, the features whose quality isn't zero.
    const auto costs = [](int tier) {
        GraphicsPreference::SetQuality(tier);
        std::string on;
        for (const char* name : {"shadows", "softShadows", "postEffects", "grass"})
            if (Environment::Quality(name) != 0) on += std::string(name) + " ";
        return on;
    };
    costs(3);
    GraphicsPreference::ShowGrassInWinter(true);
    EXPECT_EQ(costs(0), "");
    EXPECT_EQ(costs(2), "shadows postEffects ");
    // This is said in tier 2, where it has no effect, so the grass is still there after the change
    // to tier 3. Said again in tier 3, it takes the grass away.
    GraphicsPreference::ShowGrassInWinter(false);
    EXPECT_EQ(costs(3), "shadows softShadows postEffects grass ") << "winter counts in the highest tier only";
    GraphicsPreference::ShowGrassInWinter(false);
    EXPECT_EQ(costs(3), "shadows softShadows postEffects ");
    GraphicsPreference::ShowGrassInWinter(true);
    // Tier 7 leaves the switches as tier 3 set them, but the number itself is kept and read back.
    EXPECT_EQ(costs(7), "shadows softShadows postEffects grass ") << "no tier changes nothing";
    EXPECT_EQ(GraphicsPreference::GetQuality(), 7);
}

}  // namespace
