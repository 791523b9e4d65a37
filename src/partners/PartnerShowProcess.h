#pragma once

#include <cstdint>

// Sends what the partner window has changed: which ride is saddled, then one by one who settles in the
// village and who leaves it. The screen is locked meanwhile.

void BeginPartnerShowProcess();
/// The server has answered for one of them; the next one follows. Nothing happens while nothing is being
/// sent.
void PartnerShowProcessing(std::int32_t finishKey);
/// A ride that has been saddled leaves the village. While the partner window has a say in it, that sees to
/// it.
void AutoRemovePartnerShow();
