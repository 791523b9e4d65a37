/*
 * Counts an object as a row if a GuildPersonItem, member or applicant, is above it.
 */
#include "guild/members/GuildMemberInteractionEvent.h"

#include "guild/members/GuildMemberItems.h"

COMPONENT(GuildMemberInteractionEvent);

bool GuildMemberInteractionEvent::IsRow(const Object& beneath) const {
    return beneath.GetAbove<GuildPersonItem>();
}
