// The player's card: another name, which costs a thing.

#include "avatar/RoleMessages.h"
#include "avatar/card/UIPlayerInfo.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/RoleName.h"
#include "player/items/PlayerStorage.h"
#include "ui/confirm/CheckItemCostUtility.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/AutoRawImage.h"

static constexpr std::int32_t whatItCosts = 37;  // a variable

void UIPlayerInfo::CleanTyped(std::string text) {
    // Put back quietly, so that the cleaned text doesn't count as typing and start the cleaning
    // again.
    NameInput->SetValueQuietly(RoleName::CleanTyped(text));
}

void UIPlayerInfo::CleanName(std::string text) {
    NameInput->SetValueQuietly(RoleName::Clean(text));
}

void UIPlayerInfo::BtnClick_OpenChangeName() {
    ChangeNameObj->SetActive(true);
    NameInput->SetValueQuietly("");
    EndInputObj->SetActive(false);
    const auto cost = GameDataManager::GetData<VariableIntegerint>(whatItCosts, Key::Row);
    if (!cost) return;
    // The variable holds the key of the item, not an amount; the amount is the 1 here and in
    // BtnClick_SendChangeName.
    const std::int32_t owned = PlayerData::Of<PlayerItems>().GetSingleStorageItem(cost->Value).Num;
    CostItemText->SetText(StringReader::GetOwnedOfNeeded(owned, 1));
    const auto item = GameDataManager::GetData<Itemlist>(cost->Value, Key::Full);
    if (item) CostItemImg->Reload(item->ItemIcon._String());
}

void UIPlayerInfo::BtnClick_CloseChangeName() {
    ChangeNameObj->SetActive(false);
}

void UIPlayerInfo::BtnClick_EndInputName() {
    NameInput->endEdit(NameInput->Value());
}

void UIPlayerInfo::BtnClick_SendChangeName() {
    constexpr std::int32_t typeOne = 1810089;
    // Cleaned before it is read, as the button may be pressed with text that CleanName hasn't
    // seen. A name of which cleaning leaves nothing ends at the message, before the cost is
    // checked.
    CleanName(NameInput->Value());
    const std::string name = NameInput->Value();
    if (name.empty()) return UIPromptMessage::CenterMsg(typeOne);
    CheckItemCostUtility::Check(GameDataManager::GetVariableInteger(whatItCosts, 0), 1, true, true,
                                {WhileShown(), [this, name] {
                                     // Runs only once the cost check lets it, so the name is
                                     // captured by value. Begin then keeps BtnClick_Close from
                                     // closing the card until the answer.
                                     ZORProtocol::Response_Q_AlterRoleName(name);
                                     ChangeNameObj->SetActive(false);
                                     _change.Begin();
                                 }});
}

void UIPlayerInfo::HandleRoleNameChanged() {
    constexpr std::int32_t nameChanged = 1810088;
    _change.End();
    // Shows the name that the profile now holds, not the one typed. The leading colons are needed
    // because inside this class PlayerProfile is the picture on the card, which hides the type.
    PlayerName->SetText(PlayerData::Of<::PlayerProfile>().looks.RoleName);
    UIPromptMessage::CenterMsg(nameChanged);
}
