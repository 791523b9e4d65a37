#pragma once

#include <optional>

#include "engine/core/Binder.h"
#include "protocol/records/social/MeishiRecords.h"

class AutoRawImage;
class Graphic;
class Text;

/// Who has fulfilled an order for which help was asked.
class UIOrderHelpSuccessInfo : public Component {
public:
    /// Nobody is known yet.
    void ShowEmpty();
    void Display(const Protocol::Outer::Meishi::MeishiSocial& data);
    /// None until the player's card has come.
    const std::optional<Protocol::Outer::Meishi::MeishiSocial>& MeishiSocialData() const { return _card; }

    void Bind(Binder& bind) override;

private:
    bool m_openSelfOrder = false;  // the player's own order, by its file
    Ref<Text> m_titleText;
    Ref<AutoRawImage> m_iconRawImage;
    Ref<Graphic> m_addFriendBtn;  // may be missing
    std::optional<Protocol::Outer::Meishi::MeishiSocial> _card;
};
