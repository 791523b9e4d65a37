/*
 * Fills the box that names the player who helped with an order. ShowEmpty clears it while the card
 * is awaited, and Display fills it and keeps the card for the owner of the box to read.
 */
#include "quests/orders/window/UIOrderHelpSuccessInfo.h"

#include "data/StringReader.h"
#include "engine/ui/graphics/RichText.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerProfile.h"
#include "player/cards/ProfilePicture.h"
#include "ui/look/AutoRawImage.h"
#include "ui/widgets/UIGray.h"

COMPONENT(UIOrderHelpSuccessInfo);

void UIOrderHelpSuccessInfo::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_openSelfOrder, m_titleText, m_iconRawImage, m_addFriendBtn);
}

void UIOrderHelpSuccessInfo::ShowEmpty() {
    _card.reset();
    m_iconRawImage->Hide();
    m_titleText->object->SetActive(false);
    // In the box for the player's own order the button stays away until Display has a card to act
    // on.
    if (m_openSelfOrder && m_addFriendBtn) m_addFriendBtn->object->SetActive(false);
}

void UIOrderHelpSuccessInfo::Display(const Protocol::Outer::Meishi::MeishiSocial& data) {
    constexpr std::int32_t hasHelpedYou = 1810290, hasHelped = 1810348;
    _card = data;
    const std::string name = RichText::Quote(data.MeishiBase.RoleName);
    m_titleText->object->SetActive(true);
    m_titleText->SetText(StringReader::GetString(m_openSelfOrder ? hasHelpedYou : hasHelped, name));
    m_iconRawImage->Reload(ProfileIconOf(data.MeishiBase.PKeyProfile));

    if (!m_addFriendBtn) return;
    if (m_openSelfOrder) m_addFriendBtn->object->SetActive(true);
    // Nobody can befriend themselves, so the player's own card counts here just like IsFriend and
    // IsBlack.
    const bool isSelf = data.MeishiBase.PlayerId == OwnId();
    UIGray::SetUIGray(m_addFriendBtn, true, isSelf || data.IsFriend || data.IsBlack);
}
