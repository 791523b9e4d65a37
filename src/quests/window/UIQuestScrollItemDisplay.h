/*
 * Declares a quest row that keeps the record it shows and hands it to the listener of `clicked`.
 */
#pragma once

#include <vector>

#include "engine/core/Binder.h"
#include "engine/core/life/Callback.h"
#include "protocol/records/QuestRecords.h"

class Picture;
class Text;
class UIMissionRewardIcon;

/// A quest in the quest window.
class UIQuestScrollItemDisplay : public Component {
public:
    using QuestInfo = Protocol::Data::QuestData;

    void Display(const QuestInfo& data);
    QuestInfo QuestData;
    /// The player wants to be led to it.
    Callback<void(const QuestInfo&)> clicked;

    void Bind(Binder& bind) override;

private:
    void OnClicked() { clicked(QuestData); }
    void OnDeleteBtnClicked();
    void OnFinishBtnClicked();

    Ref<Picture> m_npcIconRawImage;
    Ref<Text> m_questTitleText, m_questConditionText;
    // `Display` never changes the number of slots; it shows as many as there are rewards and hides
    // the rest.
    std::vector<Ref<UIMissionRewardIcon>> m_rewards;
    Ref<Object> m_deleteBtnObj, m_finishBtnObj, RedPointObj;
};
