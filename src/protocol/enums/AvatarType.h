#pragma once

/// The parts of a character, in the order of `StyleData`. The face bears the skeleton that all others follow.
enum class eAvatarType { Body, Face, Hair, Hat, Mask, Back, Waist, Total };
