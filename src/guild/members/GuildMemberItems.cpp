/*
 * Fills the rows for guild members and for applicants or invited players, and sends what is chosen
 * on them. Both kinds hand their data to ShowPerson, which stores _playerId; later taps and
 * choices act on that id, so a row serves whomever it was last updated with. Member rows add
 * contribution and rank, the latter as plain text or as a dropdown. Applicant rows show the
 * buttons that fit the page and the player's right to review.
 */
#include "guild/members/GuildMemberItems.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/MapRows.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/cards/MeishiData.h"
#include "player/guild/GuildData.h"
#include "player/guild/GuildRequests.h"
#include "protocol/Constant.h"
#include "ui/look/IconManager.h"
#include "ui/widgets/DropDownItem.h"
#include "ui/widgets/UIGray.h"

COMPONENT(GuildMemberScrollItem);
COMPONENT(GuildApplyScrollItem);

using enum eGuildRank;

/// Those that can be given.
static constexpr eGuildRank ranks[] = {VicePresident, Minister, Cadre, Member};
// Holds only while the ranks in the array have consecutive values in the same order: VicePresident
// gives 0 and Cadre gives 2. A rank with a value below VicePresident gives a negative place.
static constexpr int PlaceOf(eGuildRank rank) {
    return static_cast<int>(rank) - static_cast<int>(ranks[0]);
}

static bool MayReview() {
    return PlayerData::Of<GuildData>().GetAuthorityFlagByPID(AuthorityType::JoinMember, OwnId());
}

// A person

void GuildPersonItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, PlayerIcon, LastOnline, VipObj, VipLevelText);
    bind.AddField("Level", PlayerLevel);  // as the card in the friends' rows calls them
    bind.AddField("Name", PlayerName);
}

// The body is in this file, so only the row classes here can use it. The picture is passed on its
// own because the two kinds of person keep it under different names, PKeyProfile and ProfileIcon.
template <class Person>
void GuildPersonItem::ShowPerson(const Person& person, const std::string& picture) {
    constexpr Color here{113 / 255.f, 190 / 255.f, 24 / 255.f, 1},
        away{163 / 255.f, 130 / 255.f, 95 / 255.f, 1};
    constexpr std::int32_t online = 1810800;
    _playerId = person.PlayerId;
    IconManager::GetRawImageIcon(PlayerIcon, picture);
    PlayerLevel->SetText(std::to_string(person.PlayerLevel));
    PlayerName->SetText(person.RoleName);
    // Zero elapsed time stands for online in the text, the colour and the greying below. The
    // player's own row is forced to zero, whatever time is stored for it.
    const std::uint64_t elapsed = _playerId == OwnId() ? 0 : TimeSinceOnline(person.LastOnline);
    LastOnline->SetText(StringReader::GetElapsedTimeMilliseconds(elapsed, online));
    LastOnline->SetColor(elapsed == 0 ? here : away);
    UIGray::SetUIGray(PlayerIcon, false, elapsed != 0);
    VipObj->SetActive(person.VipLevel >= Protocol::Constant::ShowVipLeastLevel);
    VipLevelText->SetText(StringReader::GetVipLevel(person.VipLevel));
}

// A member

void GuildMemberScrollItem::Bind(Binder& bind) {
    GuildPersonItem::Bind(bind);
    BIND_FIELDS(bind, RankImg, RankName, TotalContribtionText, WeekContribtionText, SelfBackImg,
                RankDropDown);
    BIND_HANDLERS(bind, changeNewRank);
}

void GuildMemberScrollItem::UpdateItem(const GuildMember& member) {
    constexpr std::int32_t inAll = 1811290, thisWeek = 1811162;
    // The rows are shown anew when the cards come, and a rank may be being chosen by then.
    const bool isBeingChosen = _playerId == member.PlayerId && RankDropDown->IsOpen();
    // isBeingChosen has to be settled before this call, which overwrites _playerId. Afterwards the
    // ids would match for anybody, and a row reused for another member could keep the dropdown
    // opened for the last one.
    ShowPerson(member, member.PKeyProfile);
    if (!isBeingChosen) ShowRank(member);
    TotalContribtionText->SetText(StringReader::GetString(inAll, member.TotalContribtion));
    WeekContribtionText->SetText(StringReader::GetString(thisWeek, member.Contribtion));
    SelfBackImg->SetActive(member.PlayerId == OwnId());
}

/// One can give ranks to those below oneself, from the third on.
void GuildMemberScrollItem::ShowRank(const GuildMember& member) {
    const eGuildRank own = PlayerData::Of<GuildData>().GetGuildRank(OwnId());
    // A smaller value is a higher rank. With the RankSetting right, a Minister gets the dropdown
    // for a Cadre or a Member, but not for a fellow Minister or a VicePresident. The player's own
    // row never gets it, as own < own is false.
    const bool isChoice =
        GuildData::GetAuthority(AuthorityType::RankSetting, own) == AuthorityStatus::CanUse && own < Cadre &&
        own < member.Rank;
    RankName->object->SetActive(!isChoice);
    RankDropDown->object->SetActive(isChoice);
    if (isChoice) {
        RankDropDown->InitSetting();
        // Entries go in by the order of the array, so that an entry's index equals PlaceOf its
        // rank and changeNewRank can use it as an index into ranks.
        for (const eGuildRank rank : ranks)
            RankDropDown->AddEntry(GuildData::GetRankName(rank));
        RankDropDown->SetValueQuietly(PlaceOf(member.Rank));
    } else {
        RankName->SetText(GuildData::GetRankName(member.Rank));
    }
    if (const auto row = GameDataManager::GetData<GuildRank>(static_cast<int>(member.Rank), Key::Full))
        IconManager::GetRawImageIcon(RankImg, row->RankIcon._String());
}

/// It is shown once the server has given it.
void GuildMemberScrollItem::changeNewRank(int newValue) {
    // The current rank comes from GuildData, not from the row, so a change that arrived while the
    // dropdown was open counts. If entry 2 is picked for a Minister, the dropdown goes back to 1
    // and a request for Cadre is sent; picking entry 1 sends nothing.
    const int now = PlaceOf(PlayerData::Of<GuildData>().GetGuildRank(_playerId));
    RankDropDown->SetValueQuietly(now);
    if (newValue < 0 || newValue >= std::ssize(ranks) || newValue == now) return;
    ZORProtocol::Request_Q_SetRank(_playerId, static_cast<std::int32_t>(ranks[newValue]));
}

// Who wants to be one

void GuildApplyScrollItem::Bind(Binder& bind) {
    GuildPersonItem::Bind(bind);
    BIND_FIELDS(bind, ReviewYesObj, ReviewNoObj, InviteCancelObj);
    BIND_HANDLERS(bind, BtnClick_ReviewYes, BtnClick_ReviewNo, BtnClick_InviteCancel);
}

void GuildApplyScrollItem::UpdateItem(MemberPageType page, const MeishiData& player) {
    ShowPerson(player, player.ProfileIcon);
    // Without the right no button is shown. With it, the Join page offers yes and no, and the
    // Invite page only the withdrawal.
    const bool mayReview = MayReview();
    ReviewYesObj->SetActive(mayReview && page == MemberPageType::Join);
    ReviewNoObj->SetActive(mayReview && page == MemberPageType::Join);
    InviteCancelObj->SetActive(mayReview && page == MemberPageType::Invite);
}

void GuildApplyScrollItem::Answer(bool isAccepted) {
    // The right is asked for again at the tap, because it may have been lost since the row was
    // drawn; then nothing is sent.
    if (MayReview()) ZORProtocol::Request_Q_GuildAnswerJoin(_playerId, isAccepted);
}
void GuildApplyScrollItem::BtnClick_InviteCancel() {
    if (MayReview()) ZORProtocol::Request_Q_CancelInvitePlayer(_playerId);
}
