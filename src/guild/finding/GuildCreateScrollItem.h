#pragma once

#include <cstdint>

#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"

class Guild;
class Picture;
class Text;

/// A guild in a list, for a player without one. A tap chooses it.
class GuildCreateScrollItem : public Component, public TakesClick {
public:
    void UpdateItem(const Guild& guild, std::uint64_t selectedGuild);
    void SetClickEvent(Callback<void(std::uint64_t guildID)> clicked) { clickAction = std::move(clicked); }

    void Click(PointerEvent&) override { clickAction(_guildID); }
    void Bind(Binder& bind) override;

private:
    Ref<Picture> EmblemBack, EmblemFront;
    Ref<Text> GuildName, GuildPresidentName, GuildLevel, GuildMemberCount, GuildLanguage, LevelLimit,
        JoinRule;
    Ref<Object> IsSelectObj;
    std::uint64_t _guildID = 0;
    Callback<void(std::uint64_t)> clickAction;
};
