#pragma once

#include <cstdint>

/// The parts of a player's look: `AvatarList.AvatarType`.
enum class eAvatarType : std::int32_t { Body, Face, Hair, Hat, Mask, Back, Waist, Total };
