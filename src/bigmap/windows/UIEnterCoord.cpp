/*
 * Takes a typed column and row, corrects each when its editing ends, and flies to that cell at the
 * nearest zoom. The button checks both again, since a field may still be empty.
 */
#include "bigmap/windows/UIEnterCoord.h"

#include <algorithm>

#include "bigmap/camera/BigMapCameraAnimation.h"
#include "bigmap/places/BigMapRegion.h"
#include "engine/system/NumberIn.h"
#include "engine/ui/controls/TextField.h"
#include "player/PlayerData.h"
#include "player/PlayerUnit.h"
#include "protocol/BigMapGrid.h"
#include "ui/dialog/UIPromptMessage.h"

COMPONENT(UIEnterCoord);

void UIEnterCoord::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, xcoord, ycoord);
    BIND_HANDLERS(bind, EndEdit, BtnClick_Ok);
}

void UIEnterCoord::Open() {
    xcoord->SetValue("");
    ycoord->SetValue("");
    xcoord->Select();
}

/// What is no number becomes 0.
void UIEnterCoord::EndEdit(int field) {
    TextField& edited = field == 0 ? *xcoord : *ycoord;
    // Read with 64 bits, so that 5000000000 is still a number and is cut to the region's width
    // instead of becoming 0.
    const auto number = NumberIn<std::int64_t>(edited.Value()).value_or(0);
    edited.SetValue(std::to_string(std::clamp<std::int64_t>(number, 0, BigMapGrid::width)));
}

void UIEnterCoord::BtnClick_Ok() {
    constexpr std::int32_t typeNumbers = 1900151;
    const int column = NumberIn<int>(xcoord->Value()).value_or(0),
              row = NumberIn<int>(ycoord->Value()).value_or(0);
    // EndEdit lets 0 through; here it is refused, and the window stays open.
    if (std::min(column, row) < 1 || std::max(column, row) > BigMapGrid::width)
        return UIPromptMessage::CenterMsg(typeNumbers);
    const BigMapRegion* home = BigMapRegion::FindRegion(PlayerData::Of<PlayerUnit>().MapId, false);
    // Typed cells count from 1 and offsets from 0, so (1, 1) is the region's corner.
    const Vector3 cell(column - 1, 0, row - 1);
    if (BigMapCameraAnimation* flight = BigMapCameraAnimation::instance())
        flight->Play(home ? home->pos + cell : cell, 0);
    Close();
}
