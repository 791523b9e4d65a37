#include "sdk/modules/account/JUXUserProfile.h"

#include "engine/system/Json.h"
#include "sdk/core/foundation/UniformLogger.h"

namespace JUX {

JUXUserBindingProfile JUXUserBindingProfile::Read(const Json& binding) {
    JUXUserBindingProfile profile;
    profile.SetTypeValue(JUXLoginTypeHelper::GetLoginType(JsonText(binding.at("type"))));
    profile.SetHasBound(true);
    const Json& key = binding.at("key");
    profile.SetKey(key.is_null() ? "" : JsonText(key));  // a device has none
    if (!binding.contains("label") || binding["label"].is_null()) return profile;
    if (const std::string label = JsonText(binding["label"]); !label.empty()) profile.SetDisplayName(label);
    return profile;
}

std::optional<JUXUserBindingProfile> JUXUserBindingProfile::Create(const Json& response) {
    try {
        return Read(response.at("data"));
    } catch (const std::exception& error) {
        UniformLogger::Exception("JUXUserBindingProfile", "", error);
        return std::nullopt;
    }
}

}  // namespace JUX
