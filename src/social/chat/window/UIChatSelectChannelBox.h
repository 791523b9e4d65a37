#pragma once

#include <string>
#include <vector>

#include "engine/core/Binder.h"

/// Asks who is to read of a place of the map.
class UIChatSelectChannelBox : public Component {
public:
    void Init(std::vector<std::string> values);
    void SetActive(bool active) { object->SetActive(active); }

    void Bind(Binder& bind) override;

private:
    void BtnClick_SelectChannel(int type);
    void BtnClick_CloseSelectChannel();

    std::vector<Ref<Object>> GoChannelItems;          // the buttons, by channel; the village has none
    std::vector<std::string> keepChatItemDataValues;  // the parts of the place
};
