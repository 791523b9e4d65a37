// For trying what the partner window can do, but has no button for yet: with the window open, `feed` opens
// its feed page, and `stroke` strokes the chosen animal.

#include <stdexcept>

#include "engine/core/AtStart.h"
#include "engine/core/Object.h"
#include "engine/script/Script.h"
#include "partners/UIPartnerNew.h"
#include "partners/window/UIPartnerPanel_Interact.h"
#include "ui/UIManager.h"

static UIPartnerPanel_Interact& Care() {
    const auto* window = UIManager::GetUI<UIPartnerNew>();
    if (!window || !window->isShow()) throw std::runtime_error("the partner window isn't open");
    return *window->object->GetBelow<UIPartnerPanel_Interact>(true);
}

static const AtStart partnerCommands([] {
    Script::AddCommand("feed", [](const std::string&) { Care().onClickBtn_feed(); });
    Script::AddCommand("stroke", [](const std::string&) { Care().onClickBtn_touch(); });
});
