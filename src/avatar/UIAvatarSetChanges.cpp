// What has changed, what it costs, and the buttons that keep it or give it up.

#include <algorithm>

#include "avatar/PlayerClothes.h"
#include "avatar/UIAvatarSet.h"
#include "data/GameDataManager.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/controls/Toggle.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/RoleName.h"
#include "ui/confirm/CheckItemCostUtility.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/confirm/UIConfirmBoxPage.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/widgets/UIConsumeItem.h"
#include "world/entities/players/AvatarMessages.h"
#include "world/entities/players/PlayerEntity.h"

// Compares the character shown in the window with the looks stored in the profile, and from that
// works out the price, the requests to the server and the prompts before leaving. Play leads
// either to the creation of a character or to a change of looks, which may pass through a payment
// box first. The character's face has to be saved into its looks before they are compared or sent.
// Nothing here writes to the stored looks; they are only read, as the basis of comparison and to
// restore the character.
static const Protocol::Data::PlayerLooks& StoredLooks() {
    return PlayerData::Of<PlayerProfile>().looks;
}

// What has changed. Without a character all counts as changed.

bool UIAvatarSet::IsFaceChanged() const {
    // While a character is being made, its sex is not compared, only its face data. For an
    // existing one another sex settles the matter, and the face data is not looked at.
    const bool isSameSex = IsCreating() || (player && player->looks.Gender == StoredLooks().Gender);
    return !isSameSex || player->looks.Avatar.FaceData != StoredLooks().Avatar.FaceData;
}
bool UIAvatarSet::IsColorChanged() const {
    return !player || player->looks.Avatar.ColorData != StoredLooks().Avatar.ColorData;
}
bool UIAvatarSet::IsStyleChanged() const {
    return !player || player->looks.Avatar.StyleData != StoredLooks().Avatar.StyleData;
}
bool UIAvatarSet::IsAnythingChanged() const {
    return IsFaceChanged() || IsColorChanged() || IsStyleChanged();
}

/// Something is only being tried on.
bool UIAvatarSet::CheckStyleLock() const {
    if (!player || IsCreating()) return false;
    const auto& clothes = PlayerData::Of<PlayerClothes>();
    // A 0 is an empty place and needs no permission. One piece that may not be worn is enough.
    return std::ranges::any_of(player->looks.Avatar.StyleData,
                               [&](std::int32_t part) { return part != 0 && !clothes.MayWear(part); });
}

/// Beginners change their looks for nothing.
bool UIAvatarSet::CheckLevel() const {
    // The limit itself still counts as a beginner's level.
    return OwnLevel() <= GameDataManager::GetVariableInteger(28, 0);
}

bool UIAvatarSet::CheckName() const {
    return RoleName::IsAllowed(playerNameText->Value());
}

void UIAvatarSet::CheckItem() {
    // Clothes don't enter into it: a change of clothes alone shows no price.
    const bool costs = !IsCreating() && !CheckLevel() && (IsFaceChanged() || IsColorChanged());
    itemIcon->object->SetActive(costs);
    if (costs && costItem.pkey != 0) itemIcon->DisplayItem(costItem);
}

// Keeping it

void UIAvatarSet::BtnClick_Play() {
    if (!player) return;
    if (IsCreating())
        CreateRole();
    else
        ChangeLooks();
}

void UIAvatarSet::CreateRole() {
    const std::string& name = playerNameText->Value();
    if (!CheckName()) return UIPromptMessage::CenterMsg(1810196);
    if (name.empty()) return UIPromptMessage::CenterMsg(1810089);
    // Puts the face as it is now into the looks, which are sent whole below.
    player->SaveFaceLooks();
    player->looks.RoleName = name;
    // Stops a second request, and BtnClick_Back too, which does nothing while this button is
    // unusable.
    playButton->SetUsable(false);
    initialCreate = true;
    ZORProtocol::Q_CreateRole(player->looks);
}

void UIAvatarSet::ChangeLooks() {
    // Has to come before IsFaceChanged below, which compares the saved face data and not the shape
    // on screen.
    player->SaveFaceLooks();
    player->looks.RoleName = StoredLooks().RoleName;  // a ready-made character has brought its own
    // A piece that is only tried on holds up everything, even a change of face that could be paid
    // for.
    if (CheckStyleLock()) return UIHint::ShowHint(HintType::Yes, 1811355);
    // Only clothes can differ here, so they go piece by piece and nothing is paid.
    if (!IsFaceChanged() && !IsColorChanged()) {
        SendClothes();
        Close();
    } else if (CheckLevel()) {
        // The whole avatar is sent, so changed clothes go along with the face and colours.
        SendAvatar();
    } else if (costItem.pkey == 0) {
        UIPromptMessage::CenterMsg(1800331);
    } else {
        PayForChange();
    }
}

void UIAvatarSet::PayForChange() {
    const auto pay = [this](UIConfirmBoxPage& opened) {
        // The answer to the cost check may come after the box has gone, so close() tests the page
        // again before it closes it.
        const Ref<UIConfirmBoxPage> page = &opened;
        const auto close = [page] {
            if (page && page->isShowing()) page->closePage();
        };
        // When the check succeeds, the box closes and the looks are sent; otherwise only the box
        // closes, and this window stays with the player's changes.
        CheckItemCostUtility::Check(costItem.pkey, costItem.count, true, false,
                                    {this,
                                     [this, close] {
                                         close();
                                         SendAvatar();
                                     }},
                                    {this, [close](CheckItemCostUtility::CheckCostItemResult) { close(); }});
    };
    UIConfirmBox::Show_CostItems({ConfirmBoxUI::IconItemData::Create_CostItem(costItem.pkey, costItem.count)},
                                 1810199, {}, {this, pay});
}

void UIAvatarSet::SendAvatar() {
    // Tested again because this also runs from the payment's callback, some time after
    // BtnClick_Play made its own test.
    if (!player) return;
    ZORProtocol::Q_AlterAvatar(player->looks.Avatar);
    Close();
}

/// Each piece by itself.
void UIAvatarSet::SendClothes() {
    // A copy, so every place is compared with the same looks even if the profile changes during
    // the loop.
    const auto stored = StoredLooks().Avatar.StyleData;
    const auto& now = player->looks.Avatar.StyleData;
    for (std::size_t i = 0; i < now.size(); ++i) {
        // With {5, 0, 7} stored and {5, 3, 0} now, the 5 is skipped, 3 is put on and 7 is taken
        // off. A replaced piece needs only the request for the new one.
        if (now[i] == stored[i]) continue;
        if (now[i] != 0)
            ZORProtocol::Q_EquipClothes(now[i]);
        else
            ZORProtocol::Q_UnEquipClothes(stored[i]);
    }
}

void UIAvatarSet::FollowLooks(const Protocol::Data::PlayerLooks& before) {
    if (!player) return;
    player->SaveFaceLooks();
    // Starts from the new stored looks; the player's own changes are then laid over this copy.
    Protocol::Data::PlayerLooks shown = StoredLooks();
    if (player->looks.Gender != before.Gender) return;  // all of it is being changed
    // Compares with the looks from before, since the stored ones are already the new ones. If a
    // place was 4, the player made it 9 and the server now says 6, then 9 stays; had the player
    // left it at 4, it becomes 6.
    const auto keepChanges = [&](auto part) {
        const auto &old = before.Avatar.*part, &changed = player->looks.Avatar.*part;
        for (std::size_t i = 0; i < old.size(); ++i)
            if (changed[i] != old[i]) (shown.Avatar.*part)[i] = changed[i];
    };
    keepChanges(&Protocol::Data::Avatar::FaceData);
    keepChanges(&Protocol::Data::Avatar::StyleData);
    keepChanges(&Protocol::Data::Avatar::ColorData);
    player->LoadFromLooks(shown);
    Refresh();
    CheckItem();
}

// Giving it up

void UIAvatarSet::AskUnlessSame(Callback<void()> next) {
    // With nothing to lose, the step is taken at once, without a question.
    if (!IsAnythingChanged()) return next();
    UIHint::ShowHint(HintType::YesNo, IsCreating() ? 1810195 : 1810194, std::move(next));
}

void UIAvatarSet::BtnClick_Back() {
    if (!playButton->IsUsable()) return;  // the new character is on its way to the server
    AskUnlessSame({this, [this] {
                       // The characters of new players look as before by themselves.
                       if (player && !IsCreating()) player->LoadFromLooks(StoredLooks());
                       Close();
                   }});
}

/// Ready-made characters bring their names, and one that the player has typed stays.
void UIAvatarSet::BtnClick_Sex() {
    AskUnlessSame({this, [this] {
                       const std::string& name = playerNameText->Value();
                       // Has to be found out before Refresh, which loads the other sex and may
                       // bring another name into the looks.
                       const bool isTyped = player && !name.empty() && name != player->looks.RoleName;
                       filterSex = filterSex == 1 ? 2 : 1;
                       avatarCharacterSelect = 0;
                       avatarPresetSelect.clear();
                       // The looks still have the old sex here. Refresh notices that they differ
                       // from filterSex and loads the new one.
                       Refresh();
                       if (player && IsCreating() && !isTyped)
                           playerNameText->SetValue(player->looks.RoleName);
                       CheckItem();
                   }});
}

void UIAvatarSet::BtnClick_Reset() {
    if (!player) return;
    player->LoadFromLooks(StoredLooks());
    // Must follow the restored looks. Otherwise Refresh would find another sex than filterSex and
    // load that over what was just restored.
    filterSex = static_cast<std::int32_t>(player->looks.Gender);
    avatarCharacterSelect = 0;
    avatarPresetSelect.clear();
    Refresh();
    CheckItem();
}

// Pages and the name

void UIAvatarSet::BtnClick_ToFace(bool toFace) {
    // Both areas are switched before Refresh, because it reads the page and its filters from the
    // area that is shown.
    area[Style]->SetActive(!toFace);
    area[Face]->SetActive(toFace);
    Refresh();
    cameraToggle->SetValue(toFace);
}

void UIAvatarSet::ShowFacePanel(bool sliders) {
    faceShow[0]->SetActive(sliders);
    faceShow[1]->SetActive(!sliders);
}

void UIAvatarSet::OnNameChanged(std::string text) {
    // The cleaned text replaces the typed one at each change, so CheckName and CreateRole read the
    // cleaned form.
    playerNameText->SetValueQuietly(RoleName::Clean(text));
}

void UIAvatarSet::BtnClick_NameConfirm() {
    // Only ends the typing. The name is checked and sent in CreateRole.
    if (playerNameText->IsTyping()) Typing::End();
}
