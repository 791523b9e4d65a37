#pragma once

#include <cstdint>

class Picture;

/// Shows the back or the front of an emblem: a full key of `GuildEmblem`. One that there isn't changes
/// nothing.
void ShowEmblem(Picture* into, std::int32_t emblemPKey);
