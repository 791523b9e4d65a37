#pragma once

#include <cstdint>

#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"
#include "protocol/enums/GuildEnums.h"

class GuildMember;
class Picture;
class Text;

/// A member with a rank, on a post or in the strip of those who could have one.
class RankedMember : public Component {
public:
    void Bind(Binder& bind) override;

protected:
    void ShowMember(const GuildMember& member);

    Ref<Text> OfficerName;

private:
    Ref<Picture> PlayerIcon;
    Ref<Text> Level, RoleName, RankName;
};

/// A post, and who holds it.
class OfficerItem : public RankedMember {
public:
    /// Null for nobody.
    void UpdateOfficer(::OfficerType type, const GuildMember* member);
    void Bind(Binder& bind) override;

    ::OfficerType OfficerType{};

private:
    Ref<Object> DetailObj;
};

/// Somebody who can be dragged on a post.
class OfficerScrollItem : public RankedMember {
public:
    void UpdateItem(const GuildMember& member, bool canBeMoved);
    void Bind(Binder& bind) override;

private:
    void OnEndDropEvent(PointerEvent* event);
    /// The post under the pointer, or none.
    OfficerType RaycastFocusOfficer(const PointerEvent& event) const;

    Ref<Object> OfficerObj;  // the post that they hold
    std::uint32_t _memberID = 0;
};
