// The mailbox: letters wait in it until they are deleted, or make room for new ones.

#include "ivra/player/Mail.h"

#include <algorithm>
#include <vector>

#include "ivra/core/HandOver.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Profile.h"
#include "ivra/player/things/Money.h"
#include "ivra/player/things/Rewards.h"
#include "ivra/tables/Tables.h"

namespace {

using Protocol::eErrorId;
using Protocol::eMailAttachType;
using namespace Protocol::Outer;
using namespace Protocol::Outer::Mail;

struct MailNativeManager : Twin {};
TWIN(MailNativeManager) {}

struct Box {
    std::uint64_t last = 0;            // the newest letter's number
    std::vector<sPublicMail> letters;  // the oldest first, as the next
    std::vector<sPublicMail> waiting;  // there was no room for them
};
Box box;
bool isOpen = false;  // the client has the letters: it is told of changes

// Clearing isOpen keeps Put and MakeRoom from sending notices until the client has asked for the
// heads again. The waiting letters need their times moved too, because PutWaiting reckons with
// both of them later.
const state::Kept keptMail("mail", box, [] {
    isOpen = false;
    for (auto* letters : {&box.letters, &box.waiting})
        for (sPublicMail& letter : *letters)
            servertime::MoveAlong(letter.MailHead.ExpiredTime, letter.MailBody.SentTime);
});

// Coming and going

bool IsExpired(const sPublicMail& letter) {
    // The bound counts as expired: a letter whose ExpiredTime equals the present moment is already
    // gone.
    return servertime::Now() >= letter.MailHead.ExpiredTime;
}
bool HasPresents(const sPublicMail& letter) {
    return letter.MailHead.HasAttach && !letter.MailHead.IsReceived;
}

sPlayerMailHead HeadOf(const sPublicMail& letter) {
    return {TheProfile().data.PlayerId, letter.Serial, letter.MailHead};
}

/// The oldest goes that nobody misses.
bool MakeRoom() {
    // This isn't the limit itself: it is handed to tables::Variable, and the result is what the
    // number of letters is compared with.
    constexpr std::int32_t mostLetters = 70;
    auto& letters = box.letters;
    if (std::ssize(letters) < tables::Variable(mostLetters, 50)) return true;
    // The letters stand oldest first, so the first hit is the oldest one. Expired letters go
    // before read ones; an unexpired letter that is unread or still holds presents is never
    // removed, and without any other the answer is false.
    auto old = std::ranges::find_if(letters, &IsExpired);
    if (old == letters.end())
        old = std::ranges::find_if(letters, [](const sPublicMail& letter) {
            return letter.MailHead.IsRead && !HasPresents(letter);
        });
    if (old == letters.end()) return false;
    A_MultiMail_Result gone;
    gone.MailIDs[0] = old->Serial;
    // No state::Changed here: both callers follow a true result with Put, which reports the
    // change.
    letters.erase(old);
    if (isOpen) network::Send(Mail::ePacketId::A_DeleteMail, gone);
    return true;
}

// A letter gets its number only on entering the box, not while it waits. So the numbers in
// box.letters rise from front to back.
void Put(sPublicMail letter) {
    letter.Serial = ++box.last;
    box.letters.push_back(letter);
    state::Changed();
    if (isOpen) network::Send(Mail::ePacketId::N_NewMailHead, HeadOf(letter));
}

/// Their time begins now.
void PutWaiting() {
    // The test for emptiness must come first: MakeRoom may delete a letter, which would be for
    // nothing if none were waiting.
    while (!box.waiting.empty() && MakeRoom()) {
        sPublicMail letter = box.waiting.front();
        box.waiting.erase(box.waiting.begin());
        const std::uint64_t now = servertime::Now();
        // The exchange sets SentTime to now and yields the old one, so the letter keeps its full
        // span. Sent at 100, expiring at 400 and put in at 250, it gains 150 and expires at 550,
        // again 300 after being sent.
        letter.MailHead.ExpiredTime += now - std::exchange(letter.MailBody.SentTime, now);
        Put(letter);
    }
}

const network::On heads(6035, "Q_MailHead", {PackedSize<eErrorId>, 6037}, [](auto&) {
    // Expired letters go first, so that their places are free for the waiting ones.
    std::erase_if(box.letters, &IsExpired);
    PutWaiting();
    std::vector<sPlayerMailHead> all;
    std::ranges::transform(box.letters, std::back_inserter(all), &HeadOf);
    // Set only after PutWaiting: on the first request the letters that just came in are part of
    // the list and aren't announced singly as well.
    isOpen = true;
    HandOver("MailNativeManager", "AddMailHeadList", all);
    network::Send(Information::ePacketId::A_MailHead, eErrorId::Success);
});

// Reading

sPublicMail* Find(std::uint64_t id) {
    // The pointer leads into the vector, so it holds only until a letter is added or erased.
    const auto found = std::ranges::find(box.letters, id, &sPublicMail::Serial);
    return found == box.letters.end() ? nullptr : &*found;
}

std::vector<std::uint64_t> AskedFor(network::Request& request) {
    std::vector<std::uint64_t> ids;
    // Unused places of the array hold 0, which is no letter's number, as Put begins with 1.
    for (const std::uint64_t id : request.Read<MailUIDArray>().MailUIDs)
        if (id != 0) ids.push_back(id);
    return ids;
}

void TellBodies(eErrorId result, const std::vector<sPlayerMailBody>& bodies = {}) {
    HandOver("MailNativeManager", "AddMailBodyList", bodies, result);
}

const network::On bodies(
    13402, "Q_GetMailBody", [](network::Request&, eErrorId why) { TellBodies(why); },
    [](network::Request& request) {
        // Unknown numbers are left out without a word; the error is sent only if not one letter
        // was found.
        std::vector<sPlayerMailBody> found;
        for (const std::uint64_t id : AskedFor(request))
            if (const sPublicMail* letter = Find(id))
                found.push_back({TheProfile().data.PlayerId, id, letter->MailBody});
        TellBodies(found.empty() ? eErrorId::Mail_ErrMailId : eErrorId::Success, found);
    });

// Unknown numbers are skipped, and no answer is sent.
const network::On read(13406, "Q_ReadMail", 0, [](network::Request& request) {
    for (const std::uint64_t id : AskedFor(request))
        if (sPublicMail* letter = Find(id)) letter->MailHead.IsRead = true;
    state::Changed();
});

// Taking and deleting

std::vector<rewards::Entry> EntriesOf(const sPublicMail& letter) {
    // Attachments of any other type yield no entry. Both the giving and the HasAttach flag rest on
    // this list, so such a letter counts as having no presents.
    std::vector<rewards::Entry> entries;
    for (const auto& [type, key, value] : letter.MailBody.Attach) {
        const auto add = [&, key = key, value = value](eRewardType reward) {
            constexpr std::uint32_t most = 0x7fffffff;  // more would be less than nothing
            // A value of 3,000,000,000 becomes 2,147,483,647 here; the bare cast would make it
            // -1,294,967,296.
            entries.push_back(
                {reward, static_cast<std::int32_t>(key), static_cast<std::int32_t>(std::min(value, most))});
        };
        if (type == eMailAttachType::Item) add(eRewardType::Item);
        if (type == eMailAttachType::Exp) add(eRewardType::PlayerExp);
        if (type == eMailAttachType::Currency) add(eRewardType::Currency);
    }
    return entries;
}

// All or nothing: every check comes before the first change, so a refused letter stays as it was
// and can be taken later.
eErrorId Take(std::uint64_t id) {
    sPublicMail* letter = Find(id);
    if (!letter) return eErrorId::Mail_ErrMailId;
    if (IsExpired(*letter)) return eErrorId::Mail_MailExpired;
    if (!letter->MailHead.HasAttach) return eErrorId::Mail_NoAttach;
    if (letter->MailHead.IsReceived) return eErrorId::Mail_AttachReceived;
    const auto presents = EntriesOf(*letter);
    if (!rewards::HaveRoom(presents)) return eErrorId::PlayerItem_Full;
    for (const rewards::Entry& present : presents)
        if (present.type == eRewardType::Currency &&
            !money::HaveRoom(Protocol::eCurrencyType{static_cast<std::uint32_t>(present.id)}, present.count))
            return eErrorId::PlayerCurrency_OutOfRange;
    // The presents were copied out before, and the letter isn't touched after Give. Keep it so:
    // should giving ever put a letter into the box, this pointer could be stale.
    letter->MailHead.IsRead = letter->MailHead.IsReceived = true;
    state::Changed();
    rewards::Give(presents);
    return eErrorId::Success;
}

eErrorId Delete(std::uint64_t id) {
    const sPublicMail* letter = Find(id);
    if (!letter) return eErrorId::Mail_ErrMailId;
    // Presents protect a letter only until it expires; after that it may be deleted with them.
    if (HasPresents(*letter) && !IsExpired(*letter)) return eErrorId::Mail_AttachNotReceive;
    std::erase_if(box.letters, [=](const sPublicMail& other) { return other.Serial == id; });
    state::Changed();
    return eErrorId::Success;
}

/// Each letter has a result of its own.
template <class Do>
void DoEach(network::Request& request, Do what) {
    A_MultiMail_Result answer;
    // The answers are packed from the front, since AskedFor drops zeros: a request for 5, 0, 9 is
    // answered in places 0 and 1. A number that is asked for twice is handled twice, so a second
    // Delete of it reports Mail_ErrMailId.
    for (std::size_t place = 0; const std::uint64_t id : AskedFor(request)) {
        answer.MailIDs[place] = id;
        answer.ErrorIds[place++] = what(id);
    }
    network::Send(request.number + 1, answer);
}
// Goes through DoEach so that a refusal has the same shape as an answer, with the one reason
// beside each number.
void RefuseAll(network::Request& request, eErrorId why) {
    DoEach(request, [=](std::uint64_t) { return why; });
}

const network::On take(13407, "Q_ReceiveMailAttach", &RefuseAll,
                       [](network::Request& request) { DoEach(request, &Take); });
const network::On remove(13404, "Q_DeleteMail", &RefuseAll, [](network::Request& request) {
    DoEach(request, &Delete);
    // Deleting may have made room. The answer is already sent, so the client hears of the deletion
    // before the new letters.
    PutWaiting();
});

}  // namespace

void mail::Send(const Letter& letter, std::uint64_t when) {
    const auto days = static_cast<std::uint64_t>(letter.days);
    sPublicMail made{.MailHead = {.PKeyMailTitle = letter.title,
                                  .MailType = letter.type,
                                  .ExpiredTime = when + days * servertime::day,
                                  .IsRead = letter.isDone,
                                  .IsReceived = letter.isDone},
                     .MailBody = {when, letter.words, letter.presents}};
    // Can be set only now, because EntriesOf reads the finished letter.
    made.MailHead.HasAttach = !EntriesOf(made).empty();
    if (IsExpired(made)) return;
    // Those who wait come first. If they don't all fit, MakeRoom has just found nothing to remove,
    // and the new letter lines up behind them.
    PutWaiting();
    if (MakeRoom()) return Put(made);
    box.waiting.push_back(made);
    state::Changed();
}

mail::Presents mail::PresentsOf(std::int32_t rewards) {
    Presents presents;
    for (auto next = presents.begin(); const auto& [type, id, count] : rewards::Of(rewards)) {
        const auto kind = type == eRewardType::Item        ? eMailAttachType::Item
                          : type == eRewardType::Currency  ? eMailAttachType::Currency
                          : type == eRewardType::PlayerExp ? eMailAttachType::Exp
                                                           : eMailAttachType::None;
        // Rewards of other types take up no place, and those beyond the last place of Presents are
        // dropped.
        if (kind == eMailAttachType::None || next == presents.end()) continue;
        *next++ = {kind, static_cast<std::uint32_t>(id), static_cast<std::uint32_t>(count)};
    }
    return presents;
}
