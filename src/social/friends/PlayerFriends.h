#pragma once

#include <array>
#include <cstdint>
#include <set>
#include <span>
#include <vector>

#include "player/PlayerData.h"
#include "player/cards/MeishiData.h"
#include "protocol/enums/SocialEnums.h"
#include "protocol/records/VillageRecords.h"

/// Other players and how they stand to the player: friends, invitations sent and received, blocked players,
/// guests of the village: `Friends()`. The lists are the server's. They come as numbers; whoever shows one
/// asks for the name cards, and `OnUpdateUIFriend` tells when they are there.
class PlayerFriends {
public:
    using Card = Protocol::Outer::Meishi::MeishiGeneric;
    using Cards = std::span<const Card>;
    using Ids = std::vector<std::uint32_t>;

    // What the server says. A list goes by its page or, for one more player, by what the card is asked for.

    /// These from now on. The friends get the one who isn't a player, at their end until they are sorted.
    void SetSocialUIDs(eFriendPageType page, const Ids& uidList);
    void SetFriendUIDs(const Ids& uidList) { SetSocialUIDs(eFriendPageType::Friend, uidList); }
    void SetInviteSendUIDs(const Ids& uidList) { SetSocialUIDs(eFriendPageType::InviteSend, uidList); }
    void SetInviteRecvUIDs(const Ids& uidList) { SetSocialUIDs(eFriendPageType::InviteRecv, uidList); }
    void SetBlackUIDs(const Ids& uidList) { SetSocialUIDs(eFriendPageType::Black, uidList); }
    void AddNpcDataInFriend(bool needSort);
    void SetVisitorUIDs(std::span<const Protocol::Outer::Village::sVisitorData> visitorList);
    /// Their cards, which the page is sorted by then.
    void SetSocialDetailData(eFriendPageType page, Cards detailDatas);
    void SetFriendDetailData(Cards cards) { SetSocialDetailData(eFriendPageType::Friend, cards); }
    void SetSendDetailData(Cards cards) { SetSocialDetailData(eFriendPageType::InviteSend, cards); }
    void SetRecvDetailData(Cards cards) { SetSocialDetailData(eFriendPageType::InviteRecv, cards); }
    void SetBlackDetailData(Cards cards) { SetSocialDetailData(eFriendPageType::Black, cards); }
    void SetVisitorDetailData(Cards cards) { SetSocialDetailData(eFriendPageType::Visitor, cards); }
    void AddSocialOnlyUID(eMeishiGenericType genericType, std::uint32_t addPlayerID);
    void UpdateSocialDetailData(eMeishiGenericType genericType, const Card& generic);
    /// Raises no event.
    void DelSocialData(eFriendPageType page, std::uint32_t delPlayerID);

    // The window

    /// Before the lists are asked for anew; the guests stay.
    void OpenUIFriendClearLists();
    /// Whether all cards of a list are there.
    bool CheckFriendReadyGet(eFriendPageType page) const;
    /// Asks for those that aren't.
    void GetScoialDetailByUIDs(eFriendPageType page) const;
    int GetSocialCountByType(eFriendPageType page) const;
    /// Without the one who isn't a player.
    int CountFriends() const;
    /// Null behind the end. Any change may move the entries.
    const MeishiData* GetSocialData(eFriendPageType page, int index) const;
    /// First Greta, who isn't a player, then those whose gift waits, then those online, then the others, by
    /// level.
    void SortFriend();
    /// The badge of the friends' or the received invitations' tab.
    void UpdateSocialPageRedPoint(eFriendPageType page) const;
    /// Until then the list of guests is new enough: server time in milliseconds.
    std::uint64_t ResetVisitorTime = 0;

    // Questions

    bool CheckTargetInFriend(std::uint32_t playerID) const { return Find(eFriendPageType::Friend, playerID); }
    bool CheckTargetInBlack(std::uint32_t playerID) const { return Find(eFriendPageType::Black, playerID); }
    bool CheckTargetInSend(std::uint32_t playerID) const {
        return Find(eFriendPageType::InviteSend, playerID);
    }
    bool CheckTargetInRecv(std::uint32_t playerID) const {
        return Find(eFriendPageType::InviteRecv, playerID);
    }
    /// Whoever has invited the player may be invited, too.
    bool CheckCanAddFriend(std::uint32_t targetID) const;
    /// 0 for a player whose card isn't there, and for blocked ones.
    std::uint32_t GetSocialVillageIdByPlayerID(eFriendPageType page, std::uint32_t targetID) const;
    /// Any of those who are known to have a village; 0 when there is none.
    std::uint32_t GetRandomFriendPlayerID() const;

    /// The client asks for the lists by itself, as the player enters the game, to light the badges, or later
    /// to see who is blocked. It holds until the next answer.
    bool LoginGetSocialFlag = true;
    void CloseSocialLoginFlag() { LoginGetSocialFlag = false; }
    /// Whom the player has asked to block since the lists came, as far as there is no answer yet.
    std::set<std::uint32_t> BlocksNow;

private:
    static constexpr std::uint64_t VISITOR_TIME_SPACE = 180'000;  // milliseconds
    using List = std::vector<MeishiData>;

    /// Empty for a page without a list.
    const List& On(eFriendPageType page) const;
    List& On(eFriendPageType page) { return const_cast<List&>(std::as_const(*this).On(page)); }
    const MeishiData* Find(eFriendPageType page, std::uint32_t playerID) const;
    /// Cards have come.
    void Sort(eFriendPageType page);

    std::array<List, 6> _lists;  // by page
};

inline PlayerFriends& Friends() {
    return PlayerData::Of<PlayerFriends>();
}
