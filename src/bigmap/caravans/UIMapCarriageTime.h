#pragma once

#include <optional>

#include "protocol/records/bigmap/CaravanRecords.h"
#include "ui/UIBase.h"

class AutoRawImage;
class PartnerStateIcon;
class Text;
struct OnCaravanModelClicked;
struct OnCaravanTeamIconClicked;
struct OnCaravanUpdated;
struct OnGetMeishi;

/// Tells about the caravan that the player has tapped on the big map, or on its sign: where it goes, whose it
/// is, how long it takes. The window is there as long as the map; its panel comes and goes.
class UIMapCarriageTime : public UIBase {
public:
    void Bind(Binder& bind) override;

    /// Only of the player's own at a station.
    void onClickBtn_goHome();
    void onClickBtn_tradePos();

protected:
    void RegisterEvent() override;
    void LateUpdate() override;

private:
    void Focus(int caravanIndex, bool isSelf, const Protocol::Data::sCaravanMoveData& caravan);
    /// False for one of which nothing is to be told.
    bool Display();
    void Renew();
    void Hide();
    bool FindTarget(std::uint32_t& grid);
    void DisplayTarget(std::uint32_t grid);
    void AskForTarget();
    void DisplayOwnerInfo(const std::string& roleName, std::int32_t pKeyProfile,
                          const std::string& guildName);

    void HandleCaravanUpdated(const OnCaravanUpdated& e);
    void HandleCaravanModelClicked(const OnCaravanModelClicked& e);
    void HandleCaravanTeamIconClicked(const OnCaravanTeamIconClicked& e);
    void HandleGetMeishi(const OnGetMeishi& e);

    Ref<Object> m_mainObj;
    Ref<AutoRawImage> m_rideIconRawImage, m_playerIconRawImage;
    Ref<PartnerStateIcon> m_stateIcon;
    Ref<Text> m_tradeNameText, m_coordinateText, m_playerNameText, m_playerGuildText, m_timeText;
    Ref<Object> m_timeObj, m_goHomeBtn;

    Vector3 m_tradePos{0};  // where it goes, or rests
    bool m_isSelf = false;
    bool m_isGoHome = false;
    int m_focusCaravanIndex = -1;  // -1: there is none
    Protocol::Data::sCaravanMoveData m_caravanMoveData;
    std::optional<Tracked> _asking;  // the newest question for the target's name
};
