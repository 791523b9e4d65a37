#pragma once

#include <vector>

#include "player/progress/PlayerQuests.h"
#include "quests/hud/UIMainQuestScrollItem.h"
#include "ui/UIBase.h"
#include "ui/badges/RedPointBase.h"
#include "ui/look/CloneList.h"

class MainOrderList;
class ScrollView;
class UIRect;
struct OnQuestCompleted;

/// What the player has to do, beside the village: the quests of the story, and the orders. A tap on one leads
/// there, or hands it in.
class UIMainQuestAndOrderDetail : public UIBase {
public:
    /// None while it isn't loaded.
    static UIMainQuestAndOrderDetail* Instance() { return _instance; }

    // The lists can be slid away

    bool IsDisplayDetail() const { return m_detailObj->IsShownItself(); }
    void OnDetailObjAvtiveBtnClicked();
    void ForceDisplayDetail();
    /// The quests, whatever was on show.
    void ForceShowQuestDetail();

    /// As they are listed.
    const std::vector<QuestDataForUIMain>& nowPlayeQuests() const { return m_nowPlayeQuests; }

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;

private:
    using QuestData = Protocol::Data::QuestData;
    enum class eDetail { Quest, Order };

    void OnQuestDetailBtnClicked();
    void OnOrderDetailBtnClicked();
    void OnQuestItemClicked(const QuestData& quest);

    void DisplayDetail();
    static std::vector<QuestDataForUIMain> GetSortQuests();
    void DisplayQuestScrollItems(bool resetPos);
    void CheckResetQuests(bool resetPos);
    void HandleQuestRefresh() { CheckResetQuests(true); }
    void HandleQuestCompleted(const OnQuestCompleted& answer);
    void cbQuestProcess(RedPointResults results);
    void cbOrderProcess(RedPointResults results);

    static inline Ref<UIMainQuestAndOrderDetail> _instance;

    Ref<Object> m_detailObj, HideBGObj, QuestRedPoint, OrderRedPoint;
    Ref<ScrollView> m_questScrollView;
    CloneList<UIMainQuestScrollItem> m_questPrototype;
    Ref<MainOrderList> m_orderScrollView;
    Ref<Object> m_questBtnBGFocusImage, m_questBtnBGUnFocusImage, m_orderBtnBGFocusImage,
        m_orderBtnBGUnFocusImage;
    Ref<UIRect> m_hideObj, m_hideArrowRectTransform;

    eDetail m_nowShowDetail = eDetail::Quest;
    std::vector<QuestDataForUIMain> m_nowPlayeQuests;
    std::int32_t m_reportQuestPKey = 0;  // handed in from here last
};
