// The player's card: the choice of a picture.

#include <algorithm>
#include <iterator>

#include "avatar/RoleMessages.h"
#include "avatar/card/InfoAnimControl.h"
#include "avatar/card/UIPlayerInfo.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/cards/ProfilePicture.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/lists/InfiniteScrollBase.h"
#include "ui/look/AutoRawImage.h"

namespace {

PlayerProfile& OwnProfile() {
    return PlayerData::Of<PlayerProfile>();
}
bool IsLocked(const ProfileList& row) {
    // The level itself is enough: at level 10 a picture for level 10 is open and one for 11 is
    // locked.
    return OwnLevel() < row.ProfileUnlockLv;
}

}  // namespace

/// Once, when the window is loaded.
void UIPlayerInfo::SetProfileData() {
    std::vector<ProfileList> locked;
    // Open pictures go straight into the list and locked ones wait to be put behind them, both in
    // table order. At level 10, unlock levels 1, 20, 5 come out as 1, 5, 20. A second call would
    // append everything again.
    GameDataManager::LoopTable<ProfileList>(
        [&](const ProfileList& row) { (IsLocked(row) ? locked : _showProfileList).push_back(row); });
    std::ranges::move(locked, std::back_inserter(_showProfileList));
    ProfileScroll->Initial({this, &UIPlayerInfo::OnProfileUpdated}, static_cast<int>(_showProfileList.size()),
                           ScrollItemObj);
    UpdateDescription();
}

void UIPlayerInfo::OnProfileUpdated(int index, Object& cell) {
    const bool isThere = index >= 0 && index < static_cast<int>(_showProfileList.size());
    cell.SetActive(isThere);
    if (!isThere) return;
    const ProfileList& row = _showProfileList[static_cast<std::size_t>(index)];
    auto& item = *cell.Get<UIProfileItem>();
    item.SetClickEvent({this, &UIPlayerInfo::OnProfileClicked});
    // The lock is worked out at each update, so after a new level a Refresh is enough to open a
    // cell. Its place in the list stays as SetProfileData left it.
    item.UpdateProfileIcon(index, row, row.Pkey == OwnProfile().resume.PKeyProfile, IsLocked(row),
                           index == _nowSelectProfile.ScrollIndex);
}

void UIPlayerInfo::OnProfileClicked(UIProfileItem& cell) {
    if (cell.profileInfoData().ProfilePKey <= 0) return;
    // Set before Refresh, which marks the chosen cell by comparing its index with this one.
    _nowSelectProfile = cell.profileInfoData();
    ProfileScroll->Refresh();
    UpdateDescription();
}

/// Those that are still locked can be looked at, but not taken.
void UIPlayerInfo::UpdateDescription() {
    const std::int32_t key = _nowSelectProfile.ProfilePKey;
    if (key < 1) {
        Description->SetText("");
        SelectedProfile->Hide();
        ChangeBtn->SetActive(false);
        return;
    }
    ShowDescription(key);
    // Key and index were taken together from one cell, and the list doesn't change after
    // SetProfileData, so a key from 1 up comes with an index that fits.
    const ProfileList& row = _showProfileList[static_cast<std::size_t>(_nowSelectProfile.ScrollIndex)];
    ChangeBtn->SetActive(key != OwnProfile().resume.PKeyProfile && !IsLocked(row));
}

void UIPlayerInfo::ShowDescription(std::int32_t profileKey) {
    constexpr std::int32_t usualDescription = 1030125;
    const auto row = GameDataManager::GetData<ProfileList>(profileKey, Key::Any, false);
    Description->SetText(StringReader::GetString(row ? row->ProfileDescId : usualDescription));
    SelectedProfile->Reload(AddressOfProfile(profileKey));
}

void UIPlayerInfo::BtnClick_OpenPorfile() {
    ProfileAnim->PlayCutIn();
    _nowSelectProfile = {};  // what was only looked at the last time
    UpdateDescription();
    ProfileScroll->ResetToBegining();
    ProfileScroll->Refresh();
    // Has to come after UpdateDescription, which with nothing chosen empties the text and hides
    // the picture. The current picture is shown this way without being chosen, so the button for
    // changing stays hidden.
    ShowDescription(OwnProfile().resume.PKeyProfile);
}

void UIPlayerInfo::BtnClick_ClosePorfile() {
    ProfileAnim->PlayCutOut();
}

void UIPlayerInfo::CloseProfileUI() {
    ProfileAnim->object->SetActive(false);
}

void UIPlayerInfo::BtnClick_ChangePorfile() {
    if (_nowSelectProfile.ProfilePKey == OwnProfile().resume.PKeyProfile) return;
    ProfileAnim->PlayCutOut();
    ZORProtocol::Response_Q_AlterProfile(_nowSelectProfile.ProfilePKey);
    // From here the card can't be closed until OnUpdateProfile or OnUpdateHasError ends the wait.
    _change.Begin();
}

void UIPlayerInfo::OnUpdateProfile() {
    constexpr std::int32_t pictureChanged = 1810085;
    // Cleared first, because UpdateDescription and the cells both read it: the picture just taken
    // is then marked as the current one and no longer as a choice.
    _nowSelectProfile = {};
    _change.End();
    UpdateDescription();
    ProfileScroll->Refresh();
    ShowPicture();
    UIPromptMessage::CenterMsg(pictureChanged);
}
