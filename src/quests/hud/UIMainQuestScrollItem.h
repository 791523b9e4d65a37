/*
 * A row keeps its own copy of the quest last displayed and passes that copy on when tapped.
 */
#pragma once

#include "engine/core/Binder.h"
#include "engine/core/life/Callback.h"
#include "player/progress/PlayerQuests.h"

class Image;
class Text;

/// A quest in the list beside the village.
class UIMainQuestScrollItem : public Component {
public:
    void Display(const QuestDataForUIMain& data);
    Protocol::Data::QuestData PlayerQuestData;
    // The owning list sets it before Display, on each fill.
    Callback<void(const Protocol::Data::QuestData&)> clicked;

    void Bind(Binder& bind) override;

private:
    void OnClicked() { clicked(PlayerQuestData); }

    Ref<Text> m_titleText, m_contentText;
    Ref<Image> m_bgImage;
    Ref<Object> RedPoint;
};
