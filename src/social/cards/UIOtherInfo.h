/*
 * Declares a profile window that is filled from a card first and gets its totals later, and whose
 * Show depends on an opening being passed.
 */
#pragma once

#include <cstdint>

#include "protocol/records/social/MeishiRecords.h"
#include "ui/UIBase.h"

class Picture;
class Text;
struct OnGetTargetRankInfo;

/// Another player's profile: the card, and what they have collected. `RequestOtherInfo` opens it.
class UIOtherInfo : public UIBase {
public:
    void Open(const Protocol::Outer::Meishi::MeishiGeneric& card);
    /// Not without a card.
    bool Show(bool show, const Opening& open = nullptr) override {
        // Show(true) without an opening is passed on as Show(false).
        return UIBase::Show(show && open != nullptr, open);
    }

    void Bind(Binder& bind) override;

protected:
    void RegisterEvent() override;

private:
    void updateOtherInfo(const Protocol::Outer::Meishi::MeishiGeneric& card);
    void AskForTotals();
    void HandleGetRankInfo(const OnGetTargetRankInfo& info);
    void BtnClick_Close() { Close(); }
    void BtnClick_CopyGuildName();

    Ref<Text> PlayerName, PlayerLevel, GuildName, LikePushTotal, DecorativeTotal, ManageTotal;
    Ref<Picture> PlayerProfile;
    Ref<Object> GuildCopyBtnObj;
    // Set by Open; totals for another id are dropped.
    std::uint32_t _playerId = 0;
};
