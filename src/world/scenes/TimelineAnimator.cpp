#include "data/StringReader.h"
#include "engine/core/Binder.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "world/scenes/UITimeline.h"

/// Takes the signals of a cut-scene: its subtitles and its own light.
class TimelineAnimator : public Component {
public:
    void Bind(Binder& bind) override { BIND_HANDLERS(bind, SUB, TM, TS); }

private:
    /// A subtitle by its text's id; 0 for none.
    void SUB(std::int32_t textid) {
        if (auto* window = UIManager::GetUI<UITimeline>())
            window->ShowText(textid == 0 ? "" : StringReader::GetString(textid));
    }
    void TM(std::int32_t val) {
        TimeComponent::_Timeline = true;
        TimeComponent::_TimelineMonent = val;
    }
    void TS(std::int32_t val) {
        TimeComponent::_Timeline = true;
        TimeComponent::_TimelineSeason = val;
    }
};

COMPONENT(TimelineAnimator);
