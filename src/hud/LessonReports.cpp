// What the makers learn of lessons, and when the player is asked what they think of the game.

#include "account/InitFlowHelper.h"
#include "account/sdk/BraskData.h"
#include "data/GameDataManager.h"
#include "events/LessonEvents.h"
#include "events/RegEvent.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"

namespace {

// The player's id and level come first, then the event's own values are appended. They are read at
// the moment of the call, so the level is the one the player has now.
void Track(const char* event, const TrackedValues& more) {
    const auto& player = PlayerData::Of<PlayerProfile>();
    TrackedValues values{{"PID", std::to_string(player.PlayerId())},
                         {"Level", std::to_string(player.data.Level)}};
    values.insert(values.end(), more.begin(), more.end());
    InitFlowHelper::SharedInstance().OnGameTrack(event, values, true);
}

void TrackStep(const OnLessonStepFinished& step) {
    Track("Tutorial", {{"RecordIdx", std::to_string(step.RecordIdx)}});
}
void TrackSkip(const OnLessonSkipped& lesson) {
    Track("Tutorial_Skip",
          {{"Tid", std::to_string(lesson.Tid)}, {"RecordIdx", std::to_string(lesson.RecordIdx)}});
}

void AskForRating(const OnLessonRecorded& step) {
    constexpr std::int32_t stepThatAsks = 159;
    // Without the variable the answer is -1, so no step with an ordinary index asks for a rating.
    if (step.RecordIdx == GameDataManager::GetVariableInteger(stepThatAsks, -1))
        BraskData::Instance().AppRating();
}

// Each handler's parameter type tells which event it is for. The objects live as long as the
// program.
const RegEvent listeners[] = {&TrackStep, &TrackSkip, &AskForRating};

}  // namespace
