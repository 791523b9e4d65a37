/*
 * Fills one item of a picture list from its row and passes a click on to the action that was set.
 * The refresh stores index and key, so whoever handles the click can read from the item which
 * picture it was.
 */
#include "avatar/card/UIProfileItem.h"

#include "data/StringReader.h"
#include "data/rows/SystemRows.h"
#include "engine/ui/graphics/Text.h"
#include "ui/look/AutoRawImage.h"
#include "ui/sound/UISoundEffectPlayer.h"

COMPONENT(UIProfileItem);

void UIProfileItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, ProfileIcon, UsedObj, LockedObj, SelectedObj, LockedLevelText, sound);
    BIND_HANDLERS(bind, BtnClick);
}

void UIProfileItem::UpdateProfileIcon(int index, const ProfileList& row, bool isUsed, bool isLock,
                                      bool isSelected) {
    _data = {index, row.Pkey};
    ProfileIcon->Reload(row.ProfileIcon._String());
    UsedObj->SetActive(isUsed);
    LockedObj->SetActive(isLock);
    SelectedObj->SetActive(isSelected);
    // An open picture gets an empty text; otherwise the level of a locked row shown here before
    // would stay.
    LockedLevelText->SetText(isLock ? StringReader::GetLevel(row.ProfileUnlockLv) : "");
}

void UIProfileItem::BtnClick() {
    if (sound) sound->PlaySE();
    clickAction(*this);
}
