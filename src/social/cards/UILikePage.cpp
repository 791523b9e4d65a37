/*
 * Lists the players whom the player gave likes and those who gave some, on two pages that share
 * one set of rows. PlayerLikes holds the record; AskForCards walks through its ids, and each card
 * becomes a row in EventGetMeishi, at once or when the event comes. Refresh then shows or hides
 * the rows by page. A changed record runs through counts, cards and page again.
 */
#include "social/cards/UILikePage.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "events/SocialEvents.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/cards/FriendshipRequests.h"
#include "player/cards/MeishiRequests.h"
#include "player/cards/PlayerLikes.h"
#include "player/cards/ProfilePicture.h"
#include "ui/look/AutoRawImage.h"
#include "ui/widgets/UIGray.h"

COMPONENT(UILikePage);
COMPONENT(UILikePageItem);

static const PlayerLikes& Likes() {
    return PlayerData::Of<PlayerLikes>();
}

// A row

void UILikePageItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, playerIcon, nameText, levelText, likeBtn, likeObj);
    BIND_HANDLERS(bind, ClickLike);
}

void UILikePageItem::UpdateMeishi(const Protocol::Outer::Meishi::MeishiGeneric& meishi) {
    playerID = meishi.PlayerId;
    _level = meishi.PlayerLevel;
    playerIcon->Reload(ProfileIconOf(meishi.PKeyProfile));
    nameText->SetText(meishi.RoleName);
    levelText->SetText(std::to_string(meishi.PlayerLevel));
    ShowLike();
}

void UILikePageItem::ShowLike() {
    constexpr std::int32_t levelForLikes = 2000048;
    const auto needed = static_cast<std::uint32_t>(GameDataManager::GetVariableInteger(levelForLikes, 0));
    // Both players need the level, and a like has to be left for today: with 10 needed, levels 12
    // and 9 leave the button grey.
    const bool isUsable = PlayerData::Of<PlayerProfile>().data.Level >= needed && _level >= needed &&
                          Likes().GivenToday() < PlayerLikes::aDay;
    auto* image = likeBtn->object->Get<Graphic>();
    UIGray::SetUIGray(image, false, !isUsable);
    likeBtn->SetUsable(isUsable);
    likeBtn->object->SetActive(!Likes().IsLiked(playerID));
    likeObj->SetActive(Likes().IsLiked(playerID));
}

void UILikePageItem::ClickLike() {
    ZORProtocol::Q_LikePushPlayer(playerID);
    // Reads the record again; what changes in it later comes through OnLikePushChanged and
    // Refresh.
    ShowLike();
}

// The window

void UILikePage::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, tittleText, likeCount, likeToday, likeTotal, tabToggle, itemTemplate, noLikes);
    BIND_HANDLERS(bind, Refresh);
}

void UILikePage::RegisterEvent() {
    // Listening starts before AskForCards, so that no card's event is missed.
    Listen(&UILikePage::EventGetMeishi);
    Listen<OnLikePushChanged>(&UILikePage::EventGetLikePush);
    ShowCounts();
    // Cards are asked for anew at each opening, while the rows stay and are filled again.
    _asked.clear();
    AskForCards();

    // The window opens on Given, whatever page was shown last.
    for (std::size_t i = 0; i < tabToggle.size(); ++i)
        tabToggle[i]->SetValueQuietly(i == Given);
    Refresh(Given);
}

void UILikePage::ShowCounts() {
    constexpr std::int32_t givenToday = 1810241;
    const auto& record = Likes().likePush;
    likeCount->SetText(StringReader::GetString(givenToday, Likes().GivenToday(), PlayerLikes::aDay));
    likeToday->SetText(std::to_string(record.Today));
    likeTotal->SetText(std::to_string(record.Total));
}

/// Each player of the record gets a row as soon as the card is there.
void UILikePage::AskForCards() {
    for (const auto& list : {Likes().likePush.Atk, Likes().likePush.Def})
        for (const std::uint32_t player : list) {
            // Empty places hold 0. The insert tells whether the id is new, so a player on both
            // lists is asked for once.
            if (player == 0 || !_asked.insert(player).second) continue;
            if (const auto card = CardOf(player)) EventGetMeishi({*card});
        }
}

/// The player has liked somebody, or somebody has come to like the player.
void UILikePage::EventGetLikePush() {
    ShowCounts();
    AskForCards();
    Refresh(page);
}

void UILikePage::EventGetMeishi(const OnGetMeishi& data) {
    const std::uint32_t player = data.Meishi.PlayerId;
    const auto row = std::ranges::find(items, player, [](const auto& item) { return item->PlayerID(); });
    // A player who has a row already, such as from an earlier opening, gets it updated instead of
    // a second one.
    if (row != items.end()) return (*row)->UpdateMeishi(data.Meishi);
    Object* made = itemTemplate->object->Clone(itemTemplate->object->Parent());
    items.emplace_back(made->Get<UILikePageItem>())->UpdateMeishi(data.Meishi);
    // A card may arrive while the other page is open.
    made->SetActive(IsOnPage(player));
}

const std::array<std::uint32_t, 10>& UILikePage::PlayersOnPage() const {
    return page == Given ? Likes().likePush.Atk : Likes().likePush.Def;
}

bool UILikePage::IsOnPage(std::uint32_t player) const {
    return std::ranges::find(PlayersOnPage(), player) != PlayersOnPage().end();
}

void UILikePage::Refresh(int p) {
    constexpr std::int32_t likedByPlayer = 1810248, likePlayer = 1810247;
    page = p;
    tittleText->SetText(StringReader::GetString(page == Given ? likedByPlayer : likePlayer));
    // An empty page has 0 in all ten places; a single like leaves 9 zeros, and noLikes is hidden.
    noLikes->SetActive(std::ranges::count(PlayersOnPage(), 0u) == std::ssize(PlayersOnPage()));
    for (const auto& item : items) {
        item->object->SetActive(IsOnPage(item->PlayerID()));
        // A given like can use up the day's number, which changes the buttons of the other rows
        // too.
        item->ShowLike();
    }
}
