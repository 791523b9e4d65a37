/*
 * Rates the device, picks one of four tiers and passes that tier's settings to the renderer.
 * `VerifySettings` leads through `Rate` to `SetQuality`, which stores the tier and has `Apply`
 * send the preset through `SetActive` and `SetValue`; an event then tells the listeners. Tier,
 * rating text and grass switch are shared by the whole namespace. It also starts, updates and
 * releases the managers of grass, lines and billboards.
 */
#include "render/GraphicsPreference.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include <fmt/core.h>

#include "engine/core/Log.h"
#include "engine/render/Camera.h"
#include "engine/render/Environment.h"
#include "engine/render/PostEffects.h"
#include "engine/render/Screen.h"
#include "engine/render/Sun.h"
#include "engine/system/Device.h"
#include "engine/system/NumberIn.h"
#include "events/RenderEvents.h"
#include "events/ZOREvent.h"
#include "render/CameraBillboardManager.h"
#include "render/environment/SceneManager.h"
#include "render/environment/SkyBoxControl.h"
#include "render/grass/GPUGrassInstancingManager.h"
#include "render/lines/GeometryTool.h"
#include "ui/UIManager.h"

namespace GraphicsPreference {
namespace {

int quality = 0;
std::string rating;
// Written by `ShowGrassInWinter` and read by `Apply`, so the choice outlives a change of tier.
bool showGrass = true;

struct Preset {
    bool shadows, softShadows, postProcess;
    int samples, shaderDetail;
    bool sharpens;  // pictures that lie flat
    int bones;
    float far, sky;
    int removedLevels;  // of detail
    float renderScale, regionScale;
    bool vignette;
};
// The tier is the index, so the rows must keep the order of `GraphicQuailty`, and the values that
// of the fields.
constexpr Preset presets[] = {
    {false, false, false, 1, 150, false, 2, 200, 5, 2, 0.75f, 0.6f, false},
    {false, false, false, 1, 200, true, 2, 300, 10, 1, 0.75f, 1, false},
    {true, false, true, 1, 300, true, 4, 400, 10, 0, 1, 1.5f, true},
    {true, true, true, 2, 300, true, 4, 500, 10, 0, 1, 1.5f, true},
};

bool DrawsInSoftware(const std::string& card) {
    constexpr const char* drivers[] = {"llvmpipe", "softpipe", "SwiftShader"};
    return std::ranges::any_of(drivers, [&](auto driver) { return card.find(driver) != card.npos; });
}

// Reads `quality` besides the preset, so the tier has to be stored before this is called.
void Apply(const Preset& preset) {
    SetActive(GraphicModule::GRASS_INSTANCING,
              quality == static_cast<int>(GraphicQuailty::Highest) && showGrass);
    SetActive(GraphicModule::SHADOW, preset.shadows);
    SetActive(GraphicModule::SOFT_SHADOW, preset.softShadows);
    SetActive(GraphicModule::POST_PROCESS, preset.postProcess);
    SetActive(GraphicModule::HDR, preset.postProcess);
    SetValue(GraphicModule::MSAA, static_cast<float>(preset.samples));
    SetValue(GraphicModule::SHADER_LOD, static_cast<float>(preset.shaderDetail));
    SetActive(GraphicModule::LIGHT, true);
    Environment::SetQuality("bones", static_cast<float>(preset.bones));
    Environment::SetQuality("anisotropy",
                            preset.sharpens && !DrawsInSoftware(Device::GraphicsName()) ? 4 : 1);
    if (Camera* camera = Camera::Main()) camera->far = preset.far;
    SkyBoxControl::SetSkyBoxScale("SkyLow", preset.sky);
    SetValue(GraphicModule::RESOLUTION, preset.renderScale);
    const bool isLowest = quality == static_cast<int>(GraphicQuailty::Low);
    ZOREvent::Raise(OnQualityChanged{isLowest, preset.removedLevels, preset.vignette, preset.regionScale});
}

// Rating: 0 is low, 1 medium, 2 high

int RateProcessor(int speed) {
    // 1599 rates 0, 1600 and 2399 rate 1, 2400 rates 2.
    return speed < 1600 ? 0 : speed < 2400 ? 1 : 2;
}

/// By the number in the card's name, digit by digit. Those that draw in software are low, as are all that
/// aren't known.
int RateGraphics(const std::string& name) {
    // Digits are gathered from the whole name, so a core count joins the model number: "Mali-T760
    // MP4" gives "7604".
    std::string digits;
    std::ranges::copy_if(name, std::back_inserter(digits),
                         [](char letter) { return letter >= '0' && letter <= '9'; });
    // Also guards the reads of the first two digits below.
    if (digits.size() < 2) return 0;
    const int first = digits[0] - '0', second = digits[1] - '0', last = digits.back() - '0';
    const auto has = [&](const char* part) { return name.find(part) != name.npos; };
    if (has("Adreno")) {
        // What follows the series digit: "640" gives 40, which rates 2 in series 6, while "512"
        // gives 12 and rates 1. Eight digits at most always fit an `int`.
        const int rest = NumberIn<int>(digits.substr(1, 8)).value_or(0);
        if (first == 3) return rest < 30 ? 0 : 1;
        if (first == 4) return rest < 20 ? 1 : 2;
        if (first == 5 || first == 6) return rest < 30 ? 1 : 2;
        return 0;
    }
    if (!has("Mali")) return 0;
    if (has("G")) return first < 7 ? 1 : 2;
    if (!has("T")) return 0;
    // `last` is the last digit of the whole name. "Mali-T760" ends in 0 and rates 0; "Mali-T760
    // MP4" ends in 4, has 6 as its second digit and rates 1.
    if (first == 7) return last < 4 || second < 6 ? 0 : 1;
    if (first == 8) return second < 4 ? 0 : 1;
    return first == 6 ? 1 : 0;
}

int RateSystem(std::string_view name) {
    const auto isOneOf = [&](std::initializer_list<std::string_view> versions) {
        return std::ranges::any_of(versions, [&](auto version) { return name.find(version) != name.npos; });
    };
    if (isOneOf({"API-28", "API-29", "API-30"})) return 2;
    return isOneOf({"API-24", "API-25", "API-26", "API-27"}) ? 1 : 0;
}

}  // namespace

// The three ratings index the table in the order processor, graphics, system. 2000 MHz, "Adreno
// 512" and "API-26" give 1, 1, 1 and so `Medium`; `Highest` needs 2 in all three. A 0 for
// processor or graphics means `Low` whatever the rest.
DeviceRating Rate(int processorSpeed, const std::string& graphicsName, std::string_view systemName) {
    using enum GraphicQuailty;
    static constexpr const char* names[] = {"Low", "Medium", "High"};
    static constexpr GraphicQuailty tiers[3][3][3] = {
        {{Low, Low, Low}, {Low, Low, Low}, {Low, Low, Low}},
        {{Low, Low, Low}, {Low, Medium, Medium}, {Medium, High, High}},
        {{Low, Low, Low}, {Low, Medium, High}, {Medium, High, Highest}},
    };
    const int processor = RateProcessor(processorSpeed), graphics = RateGraphics(graphicsName),
              system = RateSystem(systemName);
    return {fmt::format("CPU_{}/GPU_{}/API_{}", names[processor], names[graphics], names[system]),
            tiers[processor][graphics][system]};
}

/// The rating knows phones alone. A computer's own card can do everything.
static bool IsComputersCard(const std::string& name) {
    // An empty name tells nothing about the card, so the tier from the table stands.
    return !Device::IsHandheld() && !name.empty() && !DrawsInSoftware(name);
}

void VerifySettings() {
    Log::Info("<color=red>這裡是安卓裝置(新)</color>");
    const std::string card = Device::GraphicsName();
    auto [text, tier] = Rate(Device::ProcessorSpeed(), card, Device::SystemName());
    // Off screen only pictures are taken: they may take their time.
    if (IsComputersCard(card) || Screen::IsOffscreen()) tier = GraphicQuailty::Highest;
    // The text stays as rated even where the tier was raised above, so the two needn't agree.
    rating = std::move(text);
    SetQuality(static_cast<int>(tier));
}

// What draws by itself

void Init() {
    CameraBillboardManager::GetInstance().Init();
    GPUGrassInstancingManager::GetInstance().Init();
    GeometryTool::GetInstance().Init();
}
// Billboards need no update, since they are turned only when they are added.
void Update() {
    GPUGrassInstancingManager::GetInstance().Update();
    GeometryTool::GetInstance().Update();
}
void Release() {
    CameraBillboardManager::GetInstance().Release();
    GPUGrassInstancingManager::GetInstance().Release();
    GeometryTool::GetInstance().Release();
}

// The tier

void SetQuality(int tier) {
    // Stored first because `Apply` compares it with the highest and lowest tier.
    quality = tier;
    if (tier >= 0 && tier < static_cast<int>(std::size(presets))) Apply(presets[tier]);
}
int GetQuality() {
    return quality;
}
const std::string& GetAndroidQuality() {
    return rating;
}

void ShowGrassInWinter(bool active) {
    // On lower tiers the call is dropped and not remembered; `showGrass` keeps its earlier value.
    if (quality != static_cast<int>(GraphicQuailty::Highest)) return;
    showGrass = active;
    SetActive(GraphicModule::GRASS_INSTANCING, active);
}

void AdjustSkinnedBones(bool active) {
    // Repeats the `bones` column of the presets, 2 up to `Medium` and 4 above, so a change there
    // is needed here too.
    const bool few = active && quality <= static_cast<int>(GraphicQuailty::Medium);
    Environment::SetQuality("bones", few ? 2 : 4);
}

void SetActive(GraphicModule module, bool active) {
    const auto put = [&](const char* name) { Environment::SetQuality(name, active); };
    switch (module) {
        case GraphicModule::GRASS_INSTANCING:
            GPUGrassInstancingManager::GetInstance().SetActive(active);
            return put("grass");
        case GraphicModule::SHADOW:
            Environment::SetQuality("shadowDistance", 29);
            return put("shadows");
        case GraphicModule::SOFT_SHADOW:
            return put("softShadows");
        case GraphicModule::POST_PROCESS:
            return put("postEffects");
        case GraphicModule::HDR:
            PostEffects::GetColorGrading().hdr = active;
            return;
        case GraphicModule::LIGHT:
            // Does nothing while there is no scene or the scene has no main light.
            if (SceneManager* scene = SceneManager::Instance())
                if (Sun* sun = scene->MainLight()) sun->SetOn(active);
            return;
        default:
            return;
    }
}

void SetValue(GraphicModule module, float value) {
    if (module == GraphicModule::MSAA) {
        // Without a graphics card samples take as long as all the rest of the picture.
        const bool isSlow = DrawsInSoftware(Device::GraphicsName());
        // Smoothed edges stand in for samples when drawing in software: a value of 2 gives one
        // sample with smoothing there, and two samples without it on a card.
        Environment::SetQuality("antiAliasing", isSlow ? 1 : value);
        Environment::SetQuality("smoothEdges", isSlow && value > 1);
    }
    // Of the presets only the lowest, with 150, falls below this.
    constexpr float leastForRings = 200;
    if (module == GraphicModule::SHADER_LOD) Environment::SetQuality("rings", value >= leastForRings);
    // Zero or less becomes 0.01, so the scale handed on stays positive. Without a `UIManager` the
    // value is lost, as it isn't stored here.
    if (module == GraphicModule::RESOLUTION)
        if (UIManager* windows = UIManager::instance())
            windows->ResetRenderTexture(value > 0 ? value : 0.01f);
}

}  // namespace GraphicsPreference
