#include "bigmap/WorldList.h"

#include "ui/dialog/UIPromptMessage.h"

bool ZORProtocol::Q_QueryWorldList() {
    constexpr std::int32_t mapIsClosed = 1900002;
    UIPromptMessage::CenterMsg(mapIsClosed);
    return false;
}
