#pragma once

/// The player's mount. There are none yet.
namespace PlayerRide {

/// Mounts the one that is equipped. `autoEquip` equips one first, `showErrWhenFail` says why there is none.
inline void SetUpRide(bool /*autoEquip*/, bool /*showErrWhenFail*/) {}

}  // namespace PlayerRide

namespace ZORProtocol {

/// The player dismounts.
void Request_Q_UnRide();

}  // namespace ZORProtocol
