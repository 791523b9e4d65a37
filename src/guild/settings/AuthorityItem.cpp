/*
 * Shows one guild right as a line of marks and lets a player with authority flip them. UpdateItem
 * copies the statuses and draws them; a click changes one place in that copy and raises
 * OnUISetAuthority with the whole line, leaving the rest to whoever listens.
 */
#include "guild/settings/AuthorityItem.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/MapRows.h"
#include "engine/ui/graphics/Text.h"
#include "events/GuildEvents.h"
#include "events/ZOREvent.h"

COMPONENT(AuthorityItem);

using enum AuthorityStatus;

void AuthorityItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, AuthorityName, CheckObj, CheckYes, CheckNo, UnUseObj);
    BIND_HANDLERS(bind, BtnClick_SetMark);
}

void AuthorityItem::UpdateItem(std::int32_t authorityPKey, const std::vector<AuthorityStatus>& statuses,
                               bool hasAuthority) {
    _authorityPKey = authorityPKey;
    status = statuses;
    _hasAuthority = hasAuthority;
    if (const auto row = GameDataManager::GetData<GuildAuthority>(authorityPKey, Key::Full))
        AuthorityName->SetText(StringReader::GetString(row->AuthorityName));
    // Stops at the shorter of the two, so statuses without a mark are skipped. The other three
    // vectors are read at the same index and need as many entries as CheckObj.
    for (std::size_t i = 0; i < CheckObj.size() && i < status.size(); ++i) {
        CheckObj[i]->SetActive(status[i] != NoAuthoority);
        CheckYes[i]->SetActive(status[i] == CanUse);
        CheckNo[i]->SetActive(status[i] == CanNotUse);
        UnUseObj[i]->SetActive(status[i] == NoAuthoority);
    }
}

/// What a rank can't have stays as it is.
void AuthorityItem::BtnClick_SetMark(int index) {
    const auto place = static_cast<std::size_t>(index);
    // A negative index turns into a huge value in the cast, so the one size check covers both
    // ends.
    if (!_hasAuthority || place >= status.size() || status[place] == NoAuthoority) return;
    status[place] = status[place] == CanUse ? CanNotUse : CanUse;
    // The marks aren't redrawn here; the new status shows with the next UpdateItem.
    ZOREvent::Raise(OnUISetAuthority{_authorityPKey, status});
}
