/*
 * Keeps a badge's state and carries its changes up the tree. `SetStatus` marks the badge and
 * queues it with the manager; `ProcessRedPoint` later works out what it shows, tells the callbacks
 * and marks the badges above. `Write` adjusts the totals of those above by the difference, so none
 * of them walks its children. Badges below are held by shared pointer, those above by uid, looked
 * up through the manager.
 */
#include "ui/badges/RedPointBase.h"

#include <algorithm>
#include <stdexcept>

#include "ui/badges/RedPointManager.h"

using namespace RedPointSlot;

std::uint32_t RedPointBase::s_alive_uid = 0;

std::uint32_t RedPointBase::GenerateUID() {
    constexpr std::uint32_t mostBadges = 100'000;
    if (s_alive_uid >= mostBadges) throw std::runtime_error("RedPointBase UID out of range");
    return ++s_alive_uid;
}

RedPointBase::RedPointBase(RedPointRule rule, std::int32_t key, std::int32_t count)
    : _uid(GenerateUID()), _rule(rule), _results{false, false, count, key} {}

// Its state

bool RedPointBase::SetStatus(std::int32_t status) {
    const bool isOn = _rule == RedPointRule::Count ? status > 0 : status != 0;
    if (_rule != RedPointRule::Count && _results[Status] == isOn) return false;
    _results[Status] = isOn;
    // The number counts at once, but `Shown` keeps its old value until processing: from 0 to 3,
    // those above gain nothing before then.
    if (_rule == RedPointRule::Count) Write(GetStatus(), status);
    SetFlags();
    return true;
}

void RedPointBase::SetStatusForce(bool status) {
    _results[Status] = status;
    Write(status, _results[Count]);
}

/// Everything that the badges above count goes through here.
void RedPointBase::Write(bool shown, std::int32_t count) {
    const Lit before = Share();
    _results[Shown] = shown;
    _results[Count] = count;
    const Lit after = Share();
    if (before.badges == after.badges && before.count == after.count) return;
    // A lit badge going from 2 to 5 takes {1, 2} from each total and adds {1, 5}: the count grows
    // by 3, the lit badges stay the same.
    for (const std::uint32_t uid : _rel_RedPoints)
        if (const RedPoint above = RedPointManager::Instance()->GetRedPoint(uid)) {
            above->AddBelow(before, -1);
            above->AddBelow(after, +1);
        }
}

RedPointBase::Lit RedPointBase::Share() const {
    return GetStatus() ? Lit{1, _results[Count]} : Lit();
}

void RedPointBase::AddBelow(Lit share, int sign) {
    _below.badges += sign * share.badges;
    _below.count += sign * share.count;
}

bool RedPointBase::V_ProcessRedPoint() {
    const bool looksBelow = _rule == RedPointRule::Any || _rule == RedPointRule::Sum;
    const bool shown = _results[Status] || (looksBelow && _below.badges > 0);
    const std::int32_t count = _rule == RedPointRule::Sum ? _below.count : _results[Count];
    // Compared before `Write`, which overwrites the old values.
    const bool changed = shown != GetStatus() || count != _results[Count];
    Write(shown, count);
    return changed || _rule == RedPointRule::Count || _rule == RedPointRule::Signal;
}

void RedPointBase::SetFlags() {
    // A marked badge is already queued, so it isn't added twice.
    if (Flags()) return;
    _flags |= F_NOTICE;
    RedPointManager::Instance()->AddChangedRedPoint(shared_from_this());
}

void RedPointBase::ProcessRedPoint() {
    // Cleared first, so that a callback that changes this badge can queue it again.
    _flags &= ~F_NOTICE;
    if (!V_ProcessRedPoint()) return;
    _callbacks(_results);
    for (const std::uint32_t uid : _rel_RedPoints)
        if (const RedPoint above = RedPointManager::Instance()->GetRedPoint(uid)) above->SetFlags();
}

void RedPointBase::AddCallback(CBRedPointChanged callback, bool isInit) {
    if (!callback) return;
    _callbacks.Add(callback);
    if (isInit) callback(_results);
}

// The tree

bool RedPointBase::AddRefRedPoint(std::int32_t id, const RedPoint& child) {
    if (!child) return false;
    if (!_ref_RedPoints.emplace(id, child).second) return true;
    SetFlags();
    child->AddRelation(_uid);
    // `Write` passes on only later differences, so the child's present share is added here.
    AddBelow(child->Share(), +1);
    // Children find this badge by uid through the manager, so it registers with its first link.
    if (!registed() && RedPointManager::Instance()->RegistRedPoint(shared_from_this())) _flags |= F_REGISTED;
    return true;
}

bool RedPointBase::RemoveRefRedPoint(std::int32_t id) {
    const auto found = _ref_RedPoints.find(id);
    if (found == _ref_RedPoints.end()) return false;
    SetFlags();
    found->second->RemoveRelation(_uid);
    AddBelow(found->second->Share(), -1);
    _ref_RedPoints.erase(found);
    return true;
}

void RedPointBase::RemoveRefRedPoints() {
    while (!_ref_RedPoints.empty())
        RemoveRefRedPoint(_ref_RedPoints.begin()->first);
}

RedPoint RedPointBase::GetRefRedPoint(std::int32_t id) const {
    const auto found = _ref_RedPoints.find(id);
    return found == _ref_RedPoints.end() ? nullptr : found->second;
}

void RedPointBase::RemoveRelation(std::uint32_t parent) {
    // Removes one entry only: a parent linked twice stays listed for its other link.
    const auto found = std::find(_rel_RedPoints.begin(), _rel_RedPoints.end(), parent);
    if (found != _rel_RedPoints.end()) _rel_RedPoints.erase(found);
}
