#include "android/StoreQuestion.h"

#include "engine/assets/Assets.h"
#include "engine/core/Object.h"
#include "engine/system/Device.h"
#include "engine/ui/Interface.h"

COMPONENT(StoreQuestion);

void StoreQuestion::Bind(Binder& bind) {
    BIND_HANDLERS(bind, BtnClick_Leave, BtnClick_Open);
}

void StoreQuestion::Ask(const std::string& address) {
    static Ref<StoreQuestion> shown;
    const auto show = [=](Object* made) {
        if (!made) return;
        if (shown) shown->object->Destroy();
        shown = made->Get<StoreQuestion>();
        shown->_address = address;
    };
    Assets::Instantiate("widgets/StoreQuestion", Interface::Root(), {Interface::Root(), show});
}

void StoreQuestion::BtnClick_Open() {
    Device::OpenAddress(_address);
    object->Destroy();
}
