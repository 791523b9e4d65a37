/*
 * Draws one caravan as an icon: the partner id leads to the player's ride, the ride to its row,
 * and the row to the creature whose picture is shown. Drawing ends by clearing the selection, so a
 * caller that wants the icon selected must call SetSelect afterwards.
 */
#include "bigmap/caravans/UIMapCarriageTeamIcon.h"

#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Picture.h"
#include "player/PlayerData.h"
#include "player/partners/PartnerService.h"
#include "player/partners/PartnerStateIcon.h"
#include "player/partners/PlayerPartners.h"
#include "ui/look/IconManager.h"

COMPONENT(UIMapCarriageTeamIcon);

void UIMapCarriageTeamIcon::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_iconRawImage, m_selectImage, m_stateIcon);
}

void UIMapCarriageTeamIcon::Display(const Protocol::Data::sCaravanFullData& caravan) {
    const std::int32_t id = caravan.MoveData.PartnerId;
    const auto* ride = PlayerData::Of<PlayerPartners>().TryGetPartnerData(id);
    // Each lookup needs the one before it. Where one fails, the picture, state and selection keep
    // what they had.
    if (!ride) return Log::Error("PartnerData id = {}", id);
    const auto row = PlayerData::Of<PartnerService>().rideData.GetListData(*ride);
    if (!row) return Log::Error("RideList Group = {} ,Level = {} not exist", id, ride->Level);
    const auto creature = GameDataManager::GetData<BiologyList>(row->BiologyId, Key::Full);
    if (!creature) return Log::Error("biologyList id = {} not exist", row->BiologyId);
    IconManager::GetRawImageIcon(m_iconRawImage, creature->BiologyIcon._String());
    m_stateIcon->setCaravanData(caravan.MoveData, caravan.StayGrid);
    SetSelect(false);
}

void UIMapCarriageTeamIcon::SetSelect(bool isSelect) {
    m_selectImage->SetActive(isSelect);
}
