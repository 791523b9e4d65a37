/*
 * Shows talents as toggles with name, icon, level and a bar of experience. UITalent listens for
 * OnProfessionsChanged and asks the server; the answer comes back as that event and refreshes the
 * toggles. A toggle joins the talent tables with what ProfessionManager gives for the same _pkey.
 */
#include "player/progress/UITalent.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/BuildingsRows.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Text.h"
#include "events/PlayerEvents.h"
#include "player/progress/ProfessionManager.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(UITalentToggle);
COMPONENT(UITalent);

void UITalentToggle::Bind(Binder& bind) {
    BIND_FIELDS(bind, _name, _icon, _LV, _EXP, _pkey);
}

void UITalentToggle::UpdateUI() {
    const auto talent = GameDataManager::GetDataEX<TalentList>(_pkey, Key::Row);
    if (!talent) return;
    _name->SetText(StringReader::GetStringEX(talent->TalentName));
    _icon->Reload(talent->Talenticon._String());

    const auto profession = ProfessionManager::GetData(_pkey);
    // Name and icon are set by now; level and bar stay as they were.
    if (!profession) return;
    _LV->SetText(StringReader::GetLevel(profession->Level));
    const auto next = GameDataManager::FirstRow<TalentLevel>([&](const TalentLevel& row) {
        // Widened to 64 bits so that adding 1 can't overflow.
        return row.Talentid == _pkey && std::int64_t{row.Talentlv} == std::int64_t{profession->Level} + 1;
    });
    // Without a next level, or with one that asks for 0, there is nothing to divide by and the bar
    // is empty. With 30 of 120 it stands at 0.25.
    const bool leadsOn = next && next->Talentexp >= 1;
    _EXP->SetValueQuietly(leadsOn ? static_cast<float>(profession->Exp) / static_cast<float>(next->Talentexp)
                                  : 0);
}

void UITalent::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _toggles);
}

void UITalent::RegisterEvent() {
    // Listening comes before asking, so an answer that arrives at once isn't missed.
    Listen<OnProfessionsChanged>(&UITalent::UpdateUI);
    ProfessionManager::QuerySelf();
}

void UITalent::UpdateUI() {
    for (const auto& toggle : _toggles)
        toggle->UpdateUI();
}
