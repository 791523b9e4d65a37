#pragma once

/// The player's mount.
namespace PlayerRide {

/// The player is riding.
bool CheckRideEquipState();
/// Mounts the one that is equipped. `autoEquip` equips one first, `showErrWhenFail` says why there is none.
/// It stands where the player's animals are known (`partners/Riding.cpp`).
void SetUpRide(bool autoEquip, bool showErrWhenFail);
/// For what is done on foot, also while the player only gets on. False for who walks anyway.
bool GetOff();
/// What the ride buttons do.
void MountOrDismount();

}  // namespace PlayerRide

namespace ZORProtocol {

/// The player dismounts.
void Request_Q_UnRide();

}  // namespace ZORProtocol
