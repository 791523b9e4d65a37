#pragma once

#include "engine/core/Component.h"

class ChatItemData;

/// The bubble over a character that speaks. There are no bubbles yet.
class ShowInfo_ChatBox : public Component {
public:
    /// Shows the line after those that wait already.
    void ShowPop(const ChatItemData& /*itemData*/) {}
};
