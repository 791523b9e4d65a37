#pragma once

#include <cstdint>
#include <string_view>

namespace JUX {

/// How a player signs in.
enum class JUXLoginType : std::int32_t {
    None,
    Guest,  // by the device
    GooglePlus,
    GameCenter,
    Facebook,
    Wechat,
    Amazon,
    VK,
    Twitter,
    Line,
    Instagram,
    JUXAccount,  // the maker's own account
    Apple
};

/// The names that requests, answers and the stored settings use.
namespace JUXLoginTypeHelper {
std::string_view GetLoginTypeName(JUXLoginType type);
/// `None` for a name that isn't known; letter case counts.
JUXLoginType GetLoginType(std::string_view name);
}  // namespace JUXLoginTypeHelper

}  // namespace JUX
