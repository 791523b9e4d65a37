#pragma once

#include <optional>

#include "data/rows/QuestsRows.h"
#include "engine/core/Binder.h"
#include "engine/core/Panel.h"

class Picture;
class Text;
struct OnGetActivityPlayerData;
struct PlayerActivityItemData;

/// What a feast's page shows whatever is done at it: subtitle, banner, and when it is. It comes and goes with
/// the tab; the rest follows when the server has said how far the player is.
class UIEventPage : public Panel {
public:
    void Show(const ActivityList& activity);
    virtual void Close();
    void ShowSubTitle(bool show);
    void Event_OnGetActivityPlayerData(const OnGetActivityPlayerData& event);

    /// Leads to where points for a step are to be had. The window closes.
    static void Guide(const ActivityCondition& step);

    void Bind(Binder& bind) override;

protected:
    void Shown() override;
    /// Only once how far the player is.
    virtual void SetPageInfo() = 0;

    /// How far the player is; null before it is known.
    const PlayerActivityItemData* State() const;
    const ActivityList& Data() const { return *data; }

private:
    void SetInfo();
    void SetRemainTime();

    Ref<Text> TxtSubTitle, TxtDateTime, TxtRemainTime;
    Ref<Picture> ImgBanner;
    Ref<Object> GoRemainTime;
    std::optional<ActivityList> data;
};
