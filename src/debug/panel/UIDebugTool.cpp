/*
 * Runs the debug panel: it shows and hides its parts, fills its buttons and dropdowns, changes
 * light and season, plays a test film and moves the player. `Init` puts the panel into `_instance`
 * and `Del` takes it out, which is how the static `Video` command finds it. `SetPos` and `GetPos`
 * both build on `PlaceNow` and `LineOf`, so the place that one reports has the form that the other
 * takes.
 */
#include "debug/panel/UIDebugTool.h"

#include <stdexcept>

#include "data/StringReader.h"
#include "debug/panel/FrameCounter.h"
#include "debug/panel/LogConsole.h"
#include "debug/panel/UIOpenDebugBtn.h"
#include "engine/core/AtStart.h"
#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/system/NumberIn.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Text.h"
#include "render/environment/LightController.h"
#include "session/TimeComponent.h"
#include "tutorial/VideoController.h"
#include "ui/touch/EventListener.h"
#include "world/World.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(UIDebugTool);

// Registered without any panel being there, so both handlers are static and have to cope with a
// missing panel, player or camera.
static const AtStart panelCommands([] {
    Script::AddCommand("setpos", &UIDebugTool::SetPos);
    Script::AddCommand("video", &UIDebugTool::Video);
});

void UIDebugTool::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _dropdownTime, _dropdownSeason, _scrollRect, _buttonItem, VersionText, objDebug,
                objHierarchy, objFPS, console, _debugBtnObj, _videoTest);
    BIND_HANDLERS(bind, CloseDebug, PickTime, PickSeason);
}

// Without `_videoTest` the controller stays null, and `PlayVideo` then does nothing.
void UIDebugTool::Created() {
    if (!_videoTest) return;
    EventListener::Get(_videoTest)->onClick = {this, [](Object* view) { view->SetActive(false); }};
    _videoController = _videoTest->GetOrAdd<VideoController>();
    _videoTest->SetActive(false);
}

void UIDebugTool::Init() {
    AddButtons();
    _instance = this;
    VersionText->SetText(StringReader::GetVersion());
    console->object->SetActive(false);
    // Whatever state the scene was saved in, the start is the same: open button shown; panel,
    // frame counter and hierarchy hidden.
    CloseDebug();
}

void UIDebugTool::Del() {
    // Another panel may have taken the place in its own `Init`; that one must stay.
    if (_instance == this) _instance = nullptr;
}

// Copies `_buttonItem` into the scroll list; the label becomes both the copy's name and its text.
// Without list or template the action is dropped silently.
void UIDebugTool::AddButton(const std::string& label, Callback<void()> action) {
    if (!_scrollRect || !_buttonItem) return;
    Object* made = _buttonItem->Clone(_scrollRect->Content()->object);
    made->SetName(label);
    made->SetActive(true);
    made->Get<Button>()->click.Add(std::move(action));
    made->GetBelow<Text>(true)->SetText(label);
}

// What is shown

void UIDebugTool::ShowDebug(bool show) {
    objDebug->SetActive(show);
    objFPS->object->SetActive(show);
    // Hidden when opening as well as when closing; `ShowFPSOnly` switches it on afterwards if
    // asked.
    objHierarchy->SetActive(false);
    if (!show) return;
    // Read anew at each opening, since time and season may have changed while the panel was
    // closed.
    UpdateSeasonTime();
    objFPS->Show({true, true, true});
}

void UIDebugTool::CloseDebug() {
    _debugBtnObj->object->SetActive(true);
    ShowDebug(false);
}

void UIDebugTool::ShowFPSOnly(bool withHierarchy) {
    // Has to come first: it hides the counter and the hierarchy, which the next lines set again.
    CloseDebug();
    objFPS->object->SetActive(true);
    objFPS->Show({true, false, false});
    objHierarchy->SetActive(withHierarchy);
}

void UIDebugTool::ToggleConsole() {
    console->object->SetActive(!console->object->IsShownItself());
}

void UIDebugTool::CheckNoText(Object* root) const {
    // The panel's own object is passed over when it is the root, so that its labels stay readable.
    if (!noText || !root || root == object) return;
    for (TextField* field : root->GetAllBelow<TextField>(true)) {
        field->SetValueQuietly("");
        field->SetOn(false);
    }
    for (Text* text : root->GetAllBelow<Text>(true)) {
        text->SetText("");
        text->SetOn(false);
    }
}

void UIDebugTool::SetFPS(int fps) {
    Screen::SetFrameRate(fps);
    Log::Info("SetFPS {}", fps);
}

// Light

void UIDebugTool::UpdateSeasonTime() {
    // The order counts: the number of the chosen entry is what goes to and comes from
    // `TimeComponent`.
    _dropdownTime->SetEntries({"Dawn", "Day", "Dusk", "Night"});
    _dropdownTime->SetValueQuietly(TimeComponent::CurrentMonent());
    _dropdownSeason->SetEntries({"Spring", "Summer", "Fall", "Winter"});
    _dropdownSeason->SetValueQuietly(TimeComponent::CurrentSeason());
}

// Passes the present season along, so that only the time changes; `PickSeason` does the reverse.
void UIDebugTool::PickTime(int time) {
    TimeComponent::SetSeasonTime(time, TimeComponent::CurrentSeason(), true);
}

void UIDebugTool::PickSeason(int season) {
    TimeComponent::SetSeasonTime(TimeComponent::CurrentMonent(), season, false);
}

void UIDebugTool::SetDayTime(std::int32_t timeType) {
    if (LightController* light = LightController::Instance()) light->SetTimeType(timeType);
}

void UIDebugTool::Update() {
    LightController* light = LightController::Instance();
    if (!light) return;
    const bool isWinter = light->GetSeasonType() == LightController::Winter;
    // Winter turns to spring, and any other season to winter, so a summer doesn't come back on the
    // second press.
    if (Input::KeyWentDown("keypad 0"))
        light->SetSeasonType(isWinter ? LightController::Spring : LightController::Winter);
    // After `Night` it begins again at 0, as the remainder of `Night + 1` by itself.
    if (Input::KeyWentDown("keypad 1")) SetDayTime((light->GetTimeType() + 1) % (LightController::Night + 1));
}

// Films

void UIDebugTool::PlayVideo() {
    if (!_videoController) return;
    _videoController->Setup("Video/" + _videoName, false, {this, [this] { _videoTest->SetActive(false); }});
    _videoController->Play(true);
}

void UIDebugTool::Video(Script::Words words) {
    // The first word is the command itself. The name is kept even without a panel, for the next
    // `PlayVideo`.
    if (words.size() < 2) return;
    _videoName = words[1];
    if (Instance()) Instance()->PlayVideo();
}

// Where the player is

namespace {

/// Whole numbers, in the order of the command's words.
using Place = std::array<int, 5>;

std::optional<Place> PlaceNow() {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    const UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (!player || !camera) return std::nullopt;
    const float numbers[] = {player->position().x, player->position().z, player->direction(),
                             camera->zoom() * 100, camera->direction()};
    Place place;
    // The cast cuts towards zero: 80.9 becomes 80 and -3.7 becomes -3. A zoom of 0.5 is written as
    // 50.
    std::ranges::transform(numbers, place.begin(), [](float number) { return static_cast<int>(number); });
    return place;
}

std::string LineOf(const Place& place) {
    return fmt::format("SetPos {}", fmt::join(place, " "));
}

}  // namespace

std::string UIDebugTool::GetPos() {
    const auto place = PlaceNow();
    return place ? LineOf(*place) : "";
}

// Starts from the present place and overwrites it word by word, so `setpos 80 74` changes only x
// and z. Values not named are still cut to whole numbers, and words after the fifth are ignored.
void UIDebugTool::SetPos(Script::Words words) {
    auto place = PlaceNow();
    if (!place) return;
    for (std::size_t i = 1; i < words.size() && i <= place->size(); ++i) {
        const auto number = NumberIn<int>(words[i]);
        // Thrown before anything has moved, so a mistyped word leaves player and camera as they
        // were.
        if (!number) throw std::invalid_argument("'" + words[i] + "' is no whole number");
        (*place)[i - 1] = *number;
    }
    const auto [x, z, direction, zoom, yaw] = *place;
    const Vector3 ground(x, 0, z);
    // `PlaceNow` has found both player and camera, so neither pointer is null here.
    PlayerEntity& player = *PlayerEntity::mainPlayer();
    // The height isn't typed but taken from the world at that spot.
    player.MoveTo(ground + Vector3(0, World::GetHeightByPosition(ground), 0), 0, false, true);
    player.SetDirection(static_cast<float>(direction));
    UIBasicControlCamera& camera = *UIBasicControlCamera::instance();
    camera.SetZoom(static_cast<float>(zoom) / 100);
    camera.Pivot()->transform.SetRotation(Rotation::FromEuler({0, yaw, 0}));
    Log::Info("{}", LineOf(*place));
}
