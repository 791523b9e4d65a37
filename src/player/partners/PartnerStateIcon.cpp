/*
 * Turns the state of a ride or a caravan into one picture, or hides the whole object. For an owned
 * ride the caravan that uses it decides first, and the saddle counts only when there is none. Both
 * public setters end in `deploy`, which takes an address key and whether the reward effect shows.
 */
#include "player/partners/PartnerStateIcon.h"

#include "data/AddressReader.h"
#include "engine/core/Log.h"
#include "player/PlayerData.h"
#include "player/caravans/PlayerCaravans.h"
#include "player/partners/PartnerShowing.h"
#include "player/partners/PlayerPartners.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(PartnerStateIcon);

/// Keys of `AddressableLoading`.
enum StateIcon { None = -1, Leaves = 55, ComesBack, Rests, HasReward, MustLeave, IsSaddled };

void PartnerStateIcon::Bind(Binder& bind) {
    BIND_FIELDS(bind, _iconState, _iconStateRewardFxGo);
}

void PartnerStateIcon::setPlayerPartnerData(PartnerType type, std::int32_t partnerId) {
    if (!PlayerData::Of<PlayerPartners>().CheckHasPartnerByPartnerId(partnerId)) return deploy(None, false);
    if (type != PartnerType::Ride) return Log::Error("例外的夥伴類型：{}", static_cast<std::int32_t>(type));
    const auto* caravan = PlayerData::Of<PlayerCaravans>().TryGetPlayerCaravanDataByRideGroup(partnerId);
    if (caravan) return setCaravanData(caravan->MoveData, caravan->StayGrid);
    // Asks for the window's choice, so the icon follows a ride picked there before the server has
    // confirmed it.
    const bool isSaddled = PlayerData::Of<PartnerShowing>().CheckRideEquipedInUIPartner(partnerId);
    deploy(isSaddled ? IsSaddled : None, false);
}

void PartnerStateIcon::setCaravanData(const Protocol::Data::sCaravanMoveData& data,
                                      std::uint32_t playerCaravanStayGrid) {
    if (data.PartnerId < 1) return deploy(None, false);
    using enum Protocol::eBigMapCaravanState;
    switch (data.CaravanState) {
        case Idle: {
            // Grid 0 passes without a check. For another grid, `checkCanStay` decides between key
            // 57 (`Rests`) and 59 (`MustLeave`), as the enum counts up from 55.
            const bool mayStay = playerCaravanStayGrid == 0 ||
                                 PlayerData::Of<PlayerCaravans>().checkCanStay(playerCaravanStayGrid);
            return deploy(mayStay ? Rests : MustLeave, false);
        }
        case Leave:
        case ToStay:
            return deploy(Leaves, false);
        case Back:
            return deploy(ComesBack, false);
        // A failed trip shows the same picture and effect as a successful one.
        case Success:
        case Fail:
            return deploy(HasReward, true);
    }
    Log::Error("例外的狀態：{}", static_cast<int>(data.CaravanState));
    deploy(None, false);
}

void PartnerStateIcon::deploy(std::int32_t addressPKey, bool showFx) {
    // The whole object is switched, so a key below 1, such as `None`, hides picture and effect
    // together and loads nothing.
    object->SetActive(addressPKey >= 1);
    if (addressPKey < 1) return;
    _iconStateRewardFxGo->SetActive(showFx);
    _iconState->Reload(AddressReader::GetAddress(addressPKey));
}
