#pragma once

#include <cstdint>
#include <string_view>

/// The player's name and picture. `OnProfileAnswered` tells what came of it.
namespace ZORProtocol {

/// The new name counts at once; a refusal brings the old one back.
void Response_Q_AlterRoleName(std::string_view changeName);
/// A row of `ProfileList`.
void Response_Q_AlterProfile(std::int32_t profilePKey);

}  // namespace ZORProtocol
