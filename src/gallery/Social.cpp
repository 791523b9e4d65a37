/*
 * Puts two entries for the mailbox into the gallery: one with four sample letters, one empty. Both
 * write straight into the player's mail data and then open the normal window, so nothing is asked
 * of a server here.
 */
#include "gallery/Gallery.h"
#include "session/TimeComponent.h"
#include "social/mail/PlayerMail.h"
#include "social/mail/UIMail.h"
#include "ui/UIManager.h"

namespace {

constexpr const char* group = "Social";

/// One of each kind, with words and presents.
void ShowMail() {
    using namespace Protocol::Outer::Mail;
    using enum Protocol::eMailAttachType;
    // Times are in milliseconds. The 64 bits matter, as 700 hours are 2,520,000,000 and would not
    // fit into a signed 32-bit number.
    const std::uint64_t hour = 3'600'000, now = TimeComponent::GetServerTime();
    const sMailHead heads[] = {
        {1756101, Protocol::eMailType::System, now + 700 * hour, true, true, true},
        {1756102, Protocol::eMailType::System, now + 700 * hour, false, false, false},
        {1756103, Protocol::eMailType::Announcement, now + 48 * hour, true, true, false},
        {1756104, Protocol::eMailType::GameEvent, now + hour, false, true, false},
    };
    PlayerMail& letters = Letters();
    // Empties the box first, so that a second tap does not add to the letters of the first.
    letters.SettingMultMailHead({});
    for (std::uint64_t id = 1; const sMailHead& head : heads) {
        letters.AddNewMailHeadData({0, id, head});
        // Head and body belong together by id, so the id goes up only after both have used it. The
        // text key is the title key plus 100: title 1756101 has text 1756201. Each letter brings
        // one item and 40 of a currency.
        letters.UpdateMailBodyDatas(
            {0, id++, {0, head.PKeyMailTitle + 100, {{{Item, 15005003, 1}, {Currency, 0, 40}}}}});
    }
    UIManager::OpenUI<UIMail>();
}

[[maybe_unused]] const bool added = [] {
    Gallery::Add(group, "Mail", &ShowMail);
    Gallery::Add(group, "No mail", [] {
        Letters().SettingMultMailHead({});
        UIManager::OpenUI<UIMail>();
    });
    return true;
}();

}  // namespace
