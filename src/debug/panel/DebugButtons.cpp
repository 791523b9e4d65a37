// What the panel's buttons do.

#include <algorithm>
#include <set>

#include "bigmap/BlockImage.h"
#include "bigmap/places/AreaLocks.h"
#include "build/window/UIBuild.h"
#include "buying/adverts/AdMobManager.h"
#include "data/GameDataManager.h"
#include "data/rows/MapRows.h"
#include "debug/Cube.h"
#include "debug/log/SysDebug.h"
#include "debug/panel/UIDebugTool.h"
#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/renderers/Renderer.h"
#include "engine/system/Device.h"
#include "engine/system/Settings.h"
#include "farm/plots/FarmWork.h"
#include "player/CacheLoginData.h"
#include "protocol/BigMapGrid.h"
#include "protocol/PacketIds.h"
#include "protocol/records/SessionRecords.h"
#include "render/GraphicsPreference.h"
#include "render/environment/SceneManager.h"
#include "session/MessageTable.h"
#include "session/StateManager.h"
#include "session/SysPlugin.h"
#include "session/TimeComponent.h"
#include "session/ZORProtocol.h"
#include "ui/TutorialManager2.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/entities/players/PlayerEntity.h"

using Protocol::Outer::Common::ePacketId;

/// For as long as the panel is there. They begin where the game does, and don't ask how things really are.
struct UIDebugTool::Choices {
    bool isPerformanceSustained = false;
    // Next steps before it reads, so starting on the last place makes the first press give the
    // first row: detail 100 and Normal weather.
    std::size_t shaderDetail = 2, weather = 2;  // the last of their rows
    int tenths = 10;                            // of the world's picture
    // A module that is not in here counts as on.
    std::set<GraphicModule> off;
    int samples = 1;
    bool isSmooth = true, hasSky = true, hasInterfaceEffects = false;
    // Remembered so that the next press switches on this very camera instead of looking for one.
    Ref<Camera> camera;  // switched off
    Ref<Object> sea;     // hidden
    // Zero means that the player's own speed has not been noted yet.
    float moveSpeed = 0;
};

namespace {

void Response_A_PacketQueueBlock(const Protocol::Outer::Common::A_PacketQueueBlock& queue) {
    Log::Info("PacketQueueSize:{}", queue.PacketQueueSize);
    Log::Info("LastPacketSn:{}", queue.LastPacketSn);
}
// Ties the answer packet to the function above when the program starts. The PacketQueueBlock
// button sends the question for it.
const RegProtocol answer(ePacketId::A_PacketQueueBlock, &Response_A_PacketQueueBlock);

const char* OnOff(bool isOn) {
    return isOn ? "On" : "Off";
}

// Moves on first, then reads, and wraps at the end: in a row of three, place 2 leads to 0. The
// size comes from the array itself, so rows can grow without a change here.
template <class T, std::size_t size>
const T& Next(const T (&row)[size], std::size_t& place) {
    place = (place + 1) % size;
    return row[place];
}

// The picture

void ResetRenderTexture(float scale) {
    UIManager::instance()->ResetRenderTexture(scale);
}

void ChangeLowTexture() {
    constexpr const char* setting = "ForceLowTexture";
    // Any stored value but 1 counts as off, and the bool is written back as 0 or 1.
    const bool wasLow = Settings::GetInt(setting) == 1;
    Settings::SetInt(setting, !wasLow);
    Assets::HalvePictures(!wasLow);
    UIPromptMessage::CenterMsg(fmt::format("LowTexture {} , Please Restart", OnOff(!wasLow)));
}

void ChangeResolution() {
    const float height = Screen::Size().y;
    // Goes round from 720 to 600 to 480 and back to 720. Any other height, such as 1080, enters
    // the round at 480.
    SysPlugin::SetResolution(height == 480 ? 720 : height == 720 ? 600 : 480);
}

void ChangeScale() {
    const float now = Renderer::RenderScale();
    // Goes from 1 to 0.875 to 0.75 and back to 1. The tests are ranges, so 0.9 leads to 0.75, and
    // a scale below 0.75 is set again as it is.
    const float scale = now >= 1 ? 0.875f : now >= 0.875f ? 0.75f : now >= 0.75f ? 1 : now;
    Log::Info("Screen Scale : {}", scale);
    ResetRenderTexture(scale);
}

void VerifySettings() {
    Log::Info("<color=red>這裡是安卓配置...(新)</color>{} // CPU:{}// GPU: {} // API: {}",
              GraphicsPreference::GetAndroidQuality(), Device::ProcessorSpeed(), Device::GraphicsName(),
              Device::SystemName());
}

// The tier is a template argument, which gives each quality its own function without parameters,
// as Just needs.
template <GraphicQuailty tier>
void SetQuality() {
    GraphicsPreference::SetQuality(static_cast<int>(tier));
}

// The game

/// States that nobody has made yet change nothing.
template <class State>
void GoTo() {
    StateManager::ChangeState<State>();
}

void GoToDungeon() {
    // The condition accepts any row, so this is simply the first dungeon found; without one,
    // neither the id nor the state changes.
    const auto dungeon = GameDataManager::FirstRow<DungeonList>([](const DungeonList&) { return true; });
    if (!dungeon) return;
    // Set before the change of state, so the id is in place by the time StateBasicControl begins.
    CacheLoginData::set_dungeon_id(dungeon->Pkey);
    GoTo<StateBasicControl>();
}

/// A box on each cell around the camera that is taken.
void ShowBlockImage() {
    const auto images = Object::FindAll<BlockImage>();
    const UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (!StateManager::IsState<StateBigMap>() || images.empty() || !camera) return;
    constexpr int side = 50;
    const Vector3 pivot = camera->Pivot()->transform.Position();
    // Cuts the position down to a multiple of 50, so the square is the tile that the camera stands
    // in and not one centred on it: at x = 137 it runs from 100 to 149.
    const int left = static_cast<int>(pivot.x / side) * side, near = static_cast<int>(pivot.z / side) * side;
    // The block image is asked with coordinates wrapped to the grid's width, while the box goes to
    // the unwrapped place, moved by half a unit to sit in the middle of its cell.
    for (int x = left; x < left + side; ++x)
        for (int z = near; z < near + side; ++z)
            if (!images.front()->CheckOk(static_cast<float>(x % BigMapGrid::width),
                                         static_cast<float>(z % BigMapGrid::width)))
                MakeCube(Vector3(x, 0, z) + 0.5f);
}

void UnlockAllAreas() {
    if (AreaLocks* locks = AreaLocks::instance()) locks->UnlocAllArea();
}

void ChangeLog() {
    SysDebug* log = SysDebug::Inst();
    if (!log) return;
    // Anything but 0 counts as on. With exceptions alone, which is 16, the first press therefore
    // silences the log and the second one shows everything.
    log->logFilter() != 0 ? log->NonLogFilter() : log->AllLogFilter();
}

}  // namespace

// The table

namespace {

using Panel = UIDebugTool;
using Choices = UIDebugTool::Choices;

template <GraphicModule module>
void Flip(Panel&, Choices& now) {
    // Erasing tells in one step whether the module was off: 0 removed means that it was on and has
    // to go off now. The first press on a module thus switches it off.
    const bool isOff = now.off.erase(module) == 0;
    if (isOff) now.off.insert(module);
    GraphicsPreference::SetActive(module, !isOff);
}

template <int step>
void ChangeRate(Panel&, Choices& now) {
    // Counting in whole tenths keeps repeated steps exact. The ends hold: 10 plus 1 stays 10, and
    // 1 minus 1 stays 1, so the scale never reaches 0.
    now.tenths = std::clamp(now.tenths + step, 1, 10);
    const float rate = static_cast<float>(now.tenths) / 10;
    // Brings the resolution to 720 first, so that a given rate means the same picture size
    // whatever was chosen before.
    SysPlugin::SetResolution(720);
    ResetRenderTexture(rate);
    Log::Info("UIManager.instance.ResetRenderTexture({});", rate);
}

void ChangeShaderDetail(Panel&, Choices& now) {
    constexpr int details[] = {100, 150, 200};
    const int detail = Next(details, now.shaderDetail);
    GraphicsPreference::SetValue(GraphicModule::SHADER_LOD, static_cast<float>(detail));
    UIPromptMessage::CenterMsg(fmt::format("SHADER_LOD {}", detail));
}

void ChangeSamples(Panel&, Choices& now) {
    // Doubles from 1 through 2 and 4 to 8, then starts again at 1.
    now.samples = now.samples == 8 ? 1 : now.samples * 2;
    GraphicsPreference::SetValue(GraphicModule::MSAA, static_cast<float>(now.samples));
    UIPromptMessage::CenterMsg(fmt::format("MSAA : {}", now.samples));
}

void ChangeWeather(Panel&, Choices& now) {
    using enum SceneStatus::Weather;
    constexpr std::pair<SceneStatus::Weather, const char*> weathers[] = {
        {Normal, "Normal"}, {Dark, "Dark"}, {Rain, "Rain"}};
    const auto forecast = TimeComponent::GetWeatherForecast();
    // Leaves before the choice moves on, so a press without a forecast does not skip a weather.
    if (!forecast || forecast->empty()) return;
    // The forecast's row only supplies the number for the log, 0 if there is no row; the weather
    // that gets set comes from the list above.
    const auto row = GameDataManager::GetData<WeatherAbout>(forecast->front(), Key::Full);
    Log::Info("<color=red> 天氣 WeatherLight 參數 :{}</color>", row ? row->WeatherLight : 0);
    const auto& [weather, name] = Next(weathers, now.weather);
    SceneManager* scene = SceneManager::Instance();
    if (!scene) return;
    // Season and time of day stay the current ones, so that only the weather differs from the
    // running game.
    scene->SetStatus({SceneStatus::Season{TimeComponent::CurrentSeason()},
                      SceneStatus::Time{TimeComponent::CurrentMonent()}, weather});
    UIPromptMessage::CenterMsg(fmt::format("Weather:{}", name));
}

/// All layers below the panel's neighbour.
void ShowWindows(Panel& panel, Choices&) {
    // An empty closeLayer means that nothing is hidden. The first press fills it, with 0 to 3 for
    // a panel on layer 5, and the last loop hides those. The second press empties it while showing
    // them again, which leaves the last loop nothing to do.
    if (panel.closeLayer.empty())
        for (int layer = 0; layer <= panel.uiLayer - 2; ++layer)
            panel.closeLayer.push_back(layer);
    else
        for (const int layer : std::exchange(panel.closeLayer, {}))
            UIManager::instance()->ShowLayer(layer, true);
    for (const int layer : panel.closeLayer)
        UIManager::instance()->ShowLayer(layer, false);
}

void TakeTextsAway(Panel& panel, Choices&) {
    // Nothing here clears the flag again, so a further press repeats the walk over the layers
    // instead of bringing the texts back.
    Panel::noText = true;
    for (int layer = 0; layer <= panel.uiLayer - 2; ++layer)
        panel.CheckNoText(UIManager::instance()->uiLayerTransform(layer));
}

void SwitchCamera(Panel&, Choices& now) {
    // What was remembered decides both the camera and the direction: if there was one, it goes on
    // and is forgotten; if not, the main camera goes off and is remembered.
    const Ref<Camera> hidden = std::exchange(now.camera, nullptr);
    Camera* camera = hidden ? hidden.Get() : Camera::Main();
    if (!camera) return;
    camera->SetOn(hidden);
    if (!hidden) now.camera = camera;
    Log::Info("Main Camera : {}", OnOff(hidden));
}

void SwitchSky(Panel&, Choices& now) {
    now.hasSky = !now.hasSky;
    if (Camera* camera = Camera::Main()) camera->showsSky = now.hasSky;
}

void SwitchSea(Panel&, Choices& now) {
    // A hidden sea is shown again and forgotten. Otherwise it is looked up by name, and if that
    // finds nothing, the next press looks again.
    if (const Ref<Object> sea = std::exchange(now.sea, nullptr)) return sea->SetActive(true);
    now.sea = Object::FindShown("Landscape_001_Ocen");
    if (now.sea) now.sea->SetActive(false);
}

void SmoothPicture(Panel&, Choices& now) {
    now.isSmooth = !now.isSmooth;
    Renderer::SetSmoothWorld(now.isSmooth);
    Log::Info("CameraRenderTextureMode : {}", now.isSmooth ? "True" : "False");
}

void SwitchInterfaceEffects(Panel&, Choices& now) {
    now.hasInterfaceEffects = !now.hasInterfaceEffects;
    Renderer::SetInterfaceEffects(now.hasInterfaceEffects);
    Log::Info("UI Effect {}", OnOff(now.hasInterfaceEffects));
}

/// Only phones have a mode for that.
void SustainPerformance(Panel&, Choices& now) {
    now.isPerformanceSustained = !now.isPerformanceSustained;
    Log::Info("SustainedPerformance : {}, as far as the device can", OnOff(now.isPerformanceSustained));
}

void ChangeSpeed(Panel&, Choices& now) {
    constexpr float fast = 100;
    PlayerEntity* player = PlayerEntity::mainPlayer();
    if (!player) return;
    // A reference, so the assignment at the end changes the player's attributes directly.
    float& speed = player->fightAttribute.moveSpeed;
    // Noted once only, since a later press may find the 100 set here and would take it for the
    // player's own speed.
    if (now.moveSpeed == 0) now.moveSpeed = speed;
    speed = speed == fast ? now.moveSpeed : fast;
}

/// For what needs neither the panel nor its choices.
template <auto act>
void Just(Panel&, Choices&) {
    // The action is part of the type, so every action makes its own plain function with the
    // signature that the table wants. This also works for lambdas, as long as they capture
    // nothing.
    act();
}

// One row for each button, in the order in which they are added. The functions are plain pointers,
// so a row's lambda can't capture; it gets panel and choices when it is pressed.
constexpr struct {
    const char* label;
    void (*press)(Panel& panel, Choices& now);
} buttons[] = {
    {"OpenConsole", [](Panel& panel, Choices&) { panel.ToggleConsole(); }},
    {"PacketQueueBlock", Just<[] { ZORProtocol::Send(ePacketId::Q_PacketQueueBlock, std::uint8_t{0}); }>},
    {"skipteach", Just<[] { TutorialManager2::skipteach({}); }>},
    {"Teach Now", Just<&TutorialManager2::showTeachNow>},
    {"Clear all settings", Just<&Settings::DeleteAll>},
    {"SustainedPerformance", &SustainPerformance},
    {"LowTexture", Just<&ChangeLowTexture>},
    {"FPS30", Just<[] { Panel::SetFPS(30); }>},
    {"FPS60", Just<[] { Panel::SetFPS(60); }>},
    {"Shader LOD", &ChangeShaderDetail},
    {"Weather", &ChangeWeather},
    {"Test New Low +", &ChangeRate<1>},
    {"Test New Low -", &ChangeRate<-1>},
    {"Show UI", &ShowWindows},
    {"No Text", &TakeTextsAway},
    {"LOD", Just<[] {
         // Goes through 0, 1 and 2, then back to 0.
         StateManager::removeLOD = (StateManager::removeLOD + 1) % 3;
         Log::Info("removeLOD : {}", StateManager::removeLOD);
     }>},
    {"Main Camera", &SwitchCamera},
    {"GUPInstance", &Flip<GraphicModule::GRASS_INSTANCING>},
    {"Shadow", &Flip<GraphicModule::SHADOW>},
    {"PostProcess", &Flip<GraphicModule::POST_PROCESS>},
    {"Resolution_TA", Just<[] { SysPlugin::SetResolution(static_cast<int>(Screen::WindowSize().y)); }>},
    {"Resolution", Just<&ChangeResolution>},
    {"Resolution Scale", Just<&ChangeScale>},
    {"Depth Texture", &Flip<GraphicModule::DEPTH_PASS>},
    {"Opaque Pass", &Flip<GraphicModule::OPAQUE_PASS>},
    {"HDR", &Flip<GraphicModule::HDR>},
    {"MSAA", &ChangeSamples},
    {"CameraRenderTextureMode", &SmoothPicture},
    {"Render Feature", &Flip<GraphicModule::RENDER_FEATURE>},
    {"VerifySettings", Just<&VerifySettings>},
    {"Low", Just<&SetQuality<GraphicQuailty::Low>>},
    {"Medium", Just<&SetQuality<GraphicQuailty::Medium>>},
    {"High", Just<&SetQuality<GraphicQuailty::High>>},
    {"Highest", Just<&SetQuality<GraphicQuailty::Highest>>},
    {"SkyBox", &SwitchSky},
    {"Sea", &SwitchSea},
    {"GraphicsPreference",
     Just<[] { StateManager::_EnableGraphicsPreference = !StateManager::_EnableGraphicsPreference; }>},
    {"UIBuild Page", Just<[] { UIManager::OpenUI<UIBuild>(UIBuild::OpenType::OpenBuildByType, 2, 3); }>},
    {"GetPos", Just<[] {
         if (const std::string line = Panel::GetPos(); !line.empty()) Log::Info("{}", line);
     }>},
    {"Speed100", &ChangeSpeed},
    {"PlayVideo", [](Panel& panel, Choices&) { panel.PlayVideo(); }},
    {"UI Effect", &SwitchInterfaceEffects},
    {"Player Auto Sowseed", Just<&FarmWork::AutoSowSeed>},
    {"Player Auto Sowseed2", Just<&FarmWork::AutoSowSeed2>},
    {"Player Auto Reap", Just<&FarmWork::AutoReap>},
    {"StateEmpty", Just<&GoTo<StateEmpty>>},
    {"GoToDungeon", Just<&GoToDungeon>},
    {"StateGuideFarm", Just<&GoTo<StateGuideFarm>>},
    {"StateBigMapTeach", Just<&GoTo<StateBigMapTeach>>},
    {"BolckImage", Just<&ShowBlockImage>},
    {"UnlocAllArea", Just<&UnlockAllAreas>},
    {"Debug Log", Just<&ChangeLog>},
    {"FPS Only", [](Panel& panel, Choices&) { panel.ShowFPSOnly(false); }},
    {"Hierarchy Only", [](Panel& panel, Choices&) { panel.ShowFPSOnly(true); }},
    {"Open AdMob Test", Just<[] { AdMobManager::Instance().ShowRewardedAd(eAdType::NpcReward); }>},
};

}  // namespace

void UIDebugTool::AddButtons() {
    // Has to exist before a button is pressed, because the handlers reach through it. A new set of
    // choices also puts the starting values back.
    _choices = std::make_shared<Choices>();
    for (const auto& button : buttons)
        AddButton(button.label, {this, [this, press = button.press] { press(*this, *_choices); }});
}
