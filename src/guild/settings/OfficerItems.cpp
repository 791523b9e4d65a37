/*
 * Shows guild posts with their holders, and the members who can be dragged onto them. Both kinds
 * of row draw the person through RankedMember::ShowMember. When a drag ends, the member's row
 * searches the objects under the pointer for an OfficerItem and raises OnSetOfficer with its post
 * and the stored member id; it doesn't change either row itself.
 */
#include "guild/settings/OfficerItems.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/MapRows.h"
#include "engine/ui/Interface.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/GuildEvents.h"
#include "events/ZOREvent.h"
#include "player/guild/GuildData.h"
#include "ui/look/IconManager.h"
#include "ui/touch/FloatDragEvent.h"

COMPONENT(OfficerItem);
COMPONENT(OfficerScrollItem);

static std::string NameOf(OfficerType post) {
    const auto row =
        GameDataManager::GetData<GuildOfficer>(static_cast<std::int32_t>(post), Key::Full, false);
    return row ? StringReader::GetString(row->OfficerName) : std::string();
}

// Both

void RankedMember::Bind(Binder& bind) {
    BIND_FIELDS(bind, OfficerName, PlayerIcon, Level, RoleName, RankName);
}

void RankedMember::ShowMember(const GuildMember& member) {
    IconManager::GetRawImageIcon(PlayerIcon, member.PKeyProfile);
    Level->SetText(std::to_string(member.PlayerLevel));
    RoleName->SetText(member.RoleName);
    RankName->SetText(GuildData::GetRankName(member.Rank));
}

// A post

void OfficerItem::Bind(Binder& bind) {
    RankedMember::Bind(bind);
    BIND_FIELDS(bind, DetailObj);
}

void OfficerItem::UpdateOfficer(::OfficerType type, const GuildMember* member) {
    OfficerType = type;
    OfficerName->SetText(NameOf(type));
    // With nobody on the post the details are hidden, and the last holder's texts stay behind them
    // untouched until ShowMember runs again.
    DetailObj->SetActive(member);
    if (member) ShowMember(*member);
}

// Who could have one

void OfficerScrollItem::Bind(Binder& bind) {
    RankedMember::Bind(bind);
    BIND_FIELDS(bind, OfficerObj);
}

void OfficerScrollItem::UpdateItem(const GuildMember& member, bool canBeMoved) {
    _memberID = member.PlayerId;
    OfficerObj->SetActive(member.OfficerType != OfficerType::None);
    OfficerName->SetText(NameOf(member.OfficerType));
    ShowMember(member);
    auto* drags = object->Get<FloatDragEvent>();
    // Set on every update in both cases, so a row reused for another member doesn't keep the
    // earlier direction.
    drags->_DirectionType = canBeMoved ? DirectionType::UP : DirectionType::NONE;
    drags->_OnEndDrag = {this, &OfficerScrollItem::OnEndDropEvent};
}

void OfficerScrollItem::OnEndDropEvent(PointerEvent* event) {
    // A drag that ends without an event counts as a drop beside the posts, and nothing is raised.
    const OfficerType post = event ? RaycastFocusOfficer(*event) : OfficerType::None;
    if (post != OfficerType::None) ZOREvent::Raise(OnSetOfficer{post, _memberID});
}

OfficerType OfficerScrollItem::RaycastFocusOfficer(const PointerEvent& event) const {
    // Hits are tried in the order given, and the first with an OfficerItem above it wins, so a
    // drop on a picture or text inside a post counts for that post.
    for (const Object* hit : Interface::ObjectsAt(event.position, true))
        if (const auto* post = hit->GetAbove<OfficerItem>()) return post->OfficerType;
    return OfficerType::None;
}
