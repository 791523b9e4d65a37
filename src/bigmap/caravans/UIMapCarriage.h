#pragma once

#include <vector>

#include "protocol/records/bigmap/CaravanRecords.h"
#include "ui/UIBase.h"

class Text;
class UIMapCarriageTeamIcon;
struct OnCaravanModelClicked;
struct OnCaravanUpdated;

/// The player's caravans that are away, beside the big map: a tap looks for one, or collects what it has
/// brought.
class UIMapCarriage : public UIBase {
public:
    bool Show(bool show, const Opening& open = nullptr) override;
    void Bind(Binder& bind) override;

    /// The icon of that number.
    void OnTeamIconBtnCLicked(int caravanIndex);
    void onClickBtn_showList();

protected:
    void Init() override;
    void RegisterEvent() override;

private:
    using sCaravanFullData = Protocol::Data::sCaravanFullData;

    static bool isOnTrade(Protocol::eBigMapCaravanState state);
    static bool isStayAtTradePoint(const sCaravanFullData& caravan);

    void InitData();
    void renewCountText();
    void DisplayCaravan(UIMapCarriageTeamIcon& icon, const sCaravanFullData& caravan);
    void Focus(int caravanIndex);

    void Renew();
    void HandleCaravanUpdated(const OnCaravanUpdated& e);
    void HandleUnFocusCaravan();
    void HandleCaravanModelClicked(const OnCaravanModelClicked& e);

    Ref<Object> _infoContent;
    Ref<Text> m_countTxt;
    std::vector<Ref<UIMapCarriageTeamIcon>> m_teamIcons;  // by the caravans' numbers
    int m_focusCaravanIndex = -1;                         // -1: none
};
