#include "sdk/modules/account/login/JUXLoginType.h"

#include <algorithm>
#include <array>
#include <iterator>

namespace JUX {
namespace {

/// In the order of the types.
constexpr std::array<std::string_view, 13> names{
    "none", "guest",   "googleplus", "applegamecenter", "facebook",   "wechat", "amazon",
    "vk",   "twitter", "line",       "instagram",       "juxaccount", "apple"};

}  // namespace

std::string_view JUXLoginTypeHelper::GetLoginTypeName(JUXLoginType type) {
    const auto place = static_cast<std::size_t>(type);
    return names[place < names.size() ? place : 0];
}

JUXLoginType JUXLoginTypeHelper::GetLoginType(std::string_view name) {
    const auto found = std::find(names.begin(), names.end(), name);
    return found == names.end() ? JUXLoginType::None
                                : static_cast<JUXLoginType>(std::distance(names.begin(), found));
}

}  // namespace JUX
