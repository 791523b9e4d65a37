#include "android/Classes.h"
#include "engine/assets/Assets.h"
#include "engine/core/Object.h"
#include "engine/system/Device.h"
#include "engine/system/ciphers/Crypto.h"
#include "engine/ui/Interface.h"
#include "engine/ui/graphics/Text.h"

namespace Java {
namespace {

constexpr std::int32_t signedIn = 16897;  // the activity's result code

std::string MadeUpToken() {
    return Crypto::ToHex(Crypto::RandomBytes(16));
}

/// The page or app of the account service: signs the player in at once and says so to the activity.
Value SignIn(const Object&, const Arguments& arguments) {
    const Object extras = New("Bundle", "JUX_PASSPORT_TOKEN", MadeUpToken());
    Tell(CurrentActivity()->fields[0].AListener(), "onActivityResult",
         {At(arguments, 0).Int(), signedIn, New("Intent", extras)});
    return {};
}

Value FetchToken(const Object&, const Arguments& arguments) {
    Tell(At(arguments, 0).AListener(), "onComplete", {true, MadeUpToken()});
    return {};
}

Value OpenBrowser(const Object&, const Arguments& arguments) {
    return Device::OpenAddress(At(arguments, 0).Text());
}

/// As the system does it: over everything, for some seconds; the next message takes its place.
Value ShowToast(const Object&, const Arguments& arguments) {
    static Ref<::Object> shown;
    const auto show = [text = At(arguments, 0).Text()](::Object* toast) {
        if (!toast) return;
        if (shown) shown->Destroy();
        shown = toast;
        toast->GetBelow<::Text>()->SetText(text);
        constexpr float seconds = 3.5f;
        toast->Destroy(seconds);
    };
    Assets::Instantiate("widgets/Toast", Interface::Root(), {Interface::Root(), show});
    return {};
}

Value SetResultListener(const Object& self, const Arguments& arguments) {
    self->fields[0] = At(arguments, 0).AListener();
    return {};
}

Value GetExtras(const Object& self, const Arguments&) {
    return self->fields.empty() ? Value() : self->fields[0];
}

/// A bundle is made from keys and values in turn.
Value GetString(const Object& self, const Arguments& arguments) {
    for (std::size_t place = 0; place + 1 < self->fields.size(); place += 2)
        if (self->fields[place].Text() == At(arguments, 0).Text()) return self->fields[place + 1];
    return {};
}

}  // namespace

std::vector<Class> SignInClasses() {
    return {
        {"com.jux.sdk.account.juxpassport.JUXPassportHelper",
         {{"enterWeb", SignIn}, {"enterNativeApp", SignIn}}},
        {"com.jux.sdk.kestrel.JUXNativeUtils",
         {{"openBrowser", OpenBrowser},
          {"fetchGoogleToken", FetchToken},
          {"fetchGoogleTokenLegacy", FetchToken},
          {"showToast", ShowToast}}},
        {"Activity", {{"setActivityResultListener", SetResultListener}}},
        {"Intent", {{"getExtras", GetExtras}}},
        {"Bundle", {{"getString", GetString}}},
    };
}

}  // namespace Java
