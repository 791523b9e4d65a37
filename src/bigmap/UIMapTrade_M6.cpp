/*
 * Answers every call for the trade window with a centred message.
 */
#include "bigmap/UIMapTrade_M6.h"

#include "ui/dialog/UIPromptMessage.h"

void UIMapTrade_M6::ShowUIMapTrade(Vector3, std::uint32_t, bool) {
    constexpr std::int32_t notOpenYet = 1900108;
    UIPromptMessage::CenterMsg(notOpenYet);
}
