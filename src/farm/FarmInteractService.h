#pragma once

#include "engine/core/Component.h"
#include "protocol/records/social/FriendshipRecords.h"
#include "protocol/records/social/MeishiRecords.h"

/// The player's help in others' villages. It comes and goes with the village.
class FarmInteractService : public Component {
public:
    static inline Ref<FarmInteractService> instance;

    /// How often the player may still help in this way where they are. 0 until the server has told.
    static std::uint8_t HelpNumber(Protocol::eHelpActionType kind);
    /// Whether the player may do such a thing now, at home or as a guest: 0, or the text that says why not;
    /// -1 for a refusal without one.
    static std::int32_t CheckCost(Protocol::eHelpActionType kind, std::int32_t apCost);
    /// The server has taken the help, which earns friendship points. `pkey` is the row of what was worked on;
    /// what that takes rises from the player's head.
    static void DoCost(Protocol::eHelpActionType kind, std::int32_t pkey);

    // The visit

    /// Who lives there is known, at home the player's likes.
    bool isReady = false;
    /// The card of the village's owner.
    Protocol::Outer::Meishi::MeishiGeneric meishi;
    /// From this level on players like each other.
    std::uint32_t unlockLevel = 0;
    int dailyLikePushNum() const;

protected:
    void Created() override;
    void Update() override;
    void Destroyed() override;

private:
    void AskForStanding();
    void A_QueryHelpActionNum(const Protocol::Outer::Friendship::A_QueryHelpActionNum& answer);
    void EventGetHelpActionNum(const Protocol::Outer::Friendship::A_QueryHelpActionNum& all);
    void EventGetHelpActionNumInfo(const Protocol::Data::sHelpActionNumInfo& news);
    void EventGetLikePush();
    void EventGetMeishi(const Protocol::Outer::Meishi::MeishiGeneric& card);
    void N_HelpActionNum(const Protocol::Outer::Friendship::N_HelpActionNum& news);

    Protocol::Outer::Friendship::A_QueryHelpActionNum helpActionNum;
};
