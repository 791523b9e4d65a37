#include "avatar/UIAvatarSet.h"

#include "data/GameDataManager.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"
#include "world/entities/players/AvatarMessages.h"

COMPONENT(UIAvatarSet);

void UIAvatarSet::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, playButton, nameInput);
    BIND_HANDLERS(bind, BtnClick_Play);
}

void UIAvatarSet::BtnClick_Play() {
    if (nameInput->Value().empty()) return;
    playButton->SetUsable(false);
    Protocol::Data::PlayerLooks looks;
    looks.RoleName = nameInput->Value();
    looks.Gender = 1;
    ZORProtocol::Q_CreateRole(looks);
}
