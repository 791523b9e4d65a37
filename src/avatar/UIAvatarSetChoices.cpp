// What the player may choose from, and what their choices do to the character.

#include <algorithm>

#include "avatar/UIAvatarSet.h"
#include "avatar/UIAvatarSetItems.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "render/shape/ShapeSystem.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

/// Of several toggles the one that is on and shown; 0 for none.
std::size_t PageOf(const std::vector<Ref<Toggle>>& toggles) {
    const auto isOn = [](const Ref<Toggle>& toggle) { return toggle->Value(); };
    // The first one that is on wins. Its index also picks from the lists of titles and types, so
    // those need an entry for each toggle.
    const auto found = std::ranges::find_if(toggles, isOn);
    return found == toggles.end() ? 0 : static_cast<std::size_t>(found - toggles.begin());
}

/// The rows that pass, in the order of their table.
template <class Row, class Test>
std::vector<Row> RowsWhere(Test&& passes) {
    std::vector<Row> rows;
    GameDataManager::LoopTable<Row>([&](const Row& row) {
        if (passes(row)) rows.push_back(row);
    });
    return rows;
}

/// Null, and a line in the log, for a row that names a place which looks don't have.
template <class Array>
auto* PlaceOf(Array& values, std::int32_t index, const char* table, std::int32_t row) {
    // With four places, 0 to 3 are accepted, while -1 and 4 give null. The pointer leads into the
    // looks themselves, so writing through it changes the character's data.
    const bool isThere = index >= 0 && index < std::ssize(values);
    if (!isThere) Log::Error("{} {}: there is no place {}", table, row, index);
    return isThere ? &values[index] : nullptr;
}

}  // namespace

// Lists

void UIAvatarSet::Refresh() {
    if (!player) return;
    // Loads only when the sex differs, so an ordinary refresh keeps what the player has chosen.
    if (static_cast<std::int32_t>(player->looks.Gender) != filterSex)
        player->LoadFromGender(static_cast<std::uint32_t>(filterSex));
    for (std::size_t i = 0; i < sexButton.size(); ++i)
        sexButton[i]->SetActive(static_cast<std::int32_t>(i) == filterSex - 1);
    // Only the area that is shown sets its filters. On the face pages fileterStyle therefore keeps
    // its last value.
    if (area[Style]->IsShownItself()) {
        const std::size_t page = PageOf(styleToggle);
        styleText->SetText(StringReader::GetString(styleTextID[page]));
        fileterStyle = styleModify[page];
        fileterColor = styleColorType[page];
    }
    if (area[Face]->IsShownItself()) {
        const std::size_t page = PageOf(faceToggle);
        faceText->SetText(StringReader::GetString(faceTextID[page]));
        // Types of face parts count from 1: the first toggle, page 0, gives filterFace 1.
        filterFace = static_cast<std::int32_t>(page) + 1;
        fileterColor = faceColorType[page];
    }
    styleShow[0]->SetActive(fileterStyle != characterPage);
    styleShow[1]->SetActive(fileterStyle == characterPage);
    // A page with colour type 0 has no colours to choose, so the area is hidden.
    area[Color]->SetActive(fileterColor != 0);
    // Comes last, as the lists are picked by the filters set above.
    RefreshLists();
}

void UIAvatarSet::RefreshLists() {
    // Filtered as a copy; styleArray has to stay whole for the other pages and the other sex.
    std::vector<Cloth> clothes = styleArray;
    std::erase_if(clothes, [this](const Cloth& cloth) {
        // The sexes are bits: a row with SexType 3 passes for filterSex 1 and for 2, a row with 1
        // only for 1.
        return (cloth.avatarList.SexType & filterSex) == 0 || cloth.avatarList.AvatarType != fileterStyle;
    });
    // Empty on every other page, so the first character is marked only once the page of characters
    // is open. That sets the mark alone and loads nothing into the character.
    auto characters = RowsWhere<AvatarPresetCharacter>([this](const AvatarPresetCharacter& row) {
        return fileterStyle == characterPage && (row.SexType & filterSex) != 0;
    });
    // A new player begins as the first of them.
    if (IsCreating() && avatarCharacterSelect == 0 && !characters.empty())
        avatarCharacterSelect = characters.front().Pkey;

    itemStyleScroll.Show(std::move(clothes));
    itemCharacterScroll.Show(std::move(characters));
    itemFaceScroll.Show(RowsWhere<AvatarFace>([this](const AvatarFace& row) {
        return (row.FaceSex & filterSex) != 0 && row.FaceType == filterFace;
    }));
    itemPresetScroll.Show(RowsWhere<AvatarPreset>([this](const AvatarPreset& row) {
        return (row.PresetFaceSex & filterSex) != 0 && row.PreseFaceType == filterFace;
    }));
    itemColorScroll.Show(
        RowsWhere<AvatarColor>([this](const AvatarColor& row) { return row.ColorType == fileterColor; }));
}

void UIAvatarSet::OnItemStyleScrollChanged(UIAvatarSetItemStyle& cell, const Cloth& cloth) {
    if (!player) return;
    const AvatarList& row = cloth.avatarList;
    // A row with an impossible place gives null and is then shown as not worn.
    const auto* worn = PlaceOf(player->looks.Avatar.StyleData, row.AvatarType, "AvatarList", row.Pkey);
    cell.Fill(cloth, !IsCreating(), worn && *worn == row.Pkey);
}

void UIAvatarSet::OnItemCharacterScrollChanged(UIAvatarSetItemCharacter& cell,
                                               const AvatarPresetCharacter& character) {
    cell.Fill(character, character.Pkey == avatarCharacterSelect);
}

void UIAvatarSet::OnItemFaceScrollChanged(UIAvatarSetItemFace& cell, const AvatarFace& face) {
    cell.Fill(face, player ? player->shapeSystem() : nullptr);
}

void UIAvatarSet::OnItemPresetScrollChanged(UIAvatarSetItemPreset& cell, const AvatarPreset& preset) {
    // Looked up with find, because operator[] would add an entry for a page where no preset was
    // chosen.
    const auto chosen = avatarPresetSelect.find(preset.PreseFaceType);
    cell.Fill(preset, chosen != avatarPresetSelect.end() && chosen->second == preset.Pkey);
}

void UIAvatarSet::OnItemColorScrollChanged(UIAvatarSetItemColor& cell, const AvatarColor& color) {
    if (!player) return;
    const auto* worn = PlaceOf(player->looks.Avatar.ColorData, color.ColorType, "AvatarColor", color.Pkey);
    cell.Fill(color, worn && *worn == color.Pkey);
}

// Choices

void UIAvatarSet::CharacterChange(const AvatarPresetCharacter& character, bool on) {
    // Nothing to do when the toggle already agrees with the choice, be it the chosen one switched
    // on or another one switched off.
    if (!player || on == (character.Pkey == avatarCharacterSelect)) return;
    // The chosen character was switched off. Filling the cells again puts its mark back.
    if (!on) return itemCharacterScroll.Refresh();
    avatarCharacterSelect = character.Pkey;
    player->LoadFromTable(character.Pkey);
    if (IsCreating()) playerNameText->SetValue(StringReader::GetString(character.PresetName));
    // The presets belonged to the face that has just been replaced.
    avatarPresetSelect.clear();
    Refresh();
    CheckItem();
}

void UIAvatarSet::FaceChange(const AvatarFace& face, std::int32_t value) {
    if (!player) return;
    // Once a slider has moved, the face no longer matches a preset, so the marks of all face pages
    // go.
    avatarPresetSelect.clear();
    // Only the presets are filled again. A full Refresh would also refill the list of sliders, one
    // of which the player is moving.
    itemPresetScroll.Refresh();
    player->PresetChange(face.Index, value);
    CheckItem();
}

void UIAvatarSet::PresetChange(const AvatarPreset& preset, bool on) {
    const auto chosen = avatarPresetSelect.find(preset.PreseFaceType);
    const bool isChosen = chosen != avatarPresetSelect.end() && chosen->second == preset.Pkey;
    // Switching off the chosen preset ends here too, and the refill marks it again.
    if (!player || !on || isChosen) return itemPresetScroll.Refresh();
    // Kept for each face page separately, so a preset for one leaves the marks of the others.
    avatarPresetSelect[preset.PreseFaceType] = preset.Pkey;
    player->PresetChange(preset);
    player->LoadFaceLooks();
    // After the shape has changed, so that the slider cells are filled from the new face.
    Refresh();
    CheckItem();
}

void UIAvatarSet::ColorChange(const AvatarColor& color, bool on) {
    // Points into the looks, so the assignment below is the change itself; resetting the materials
    // then brings it to the character.
    auto* worn = player ? PlaceOf(player->looks.Avatar.ColorData, color.ColorType, "AvatarColor", color.Pkey)
                        : nullptr;
    if (worn && on && *worn != color.Pkey) {
        *worn = color.Pkey;
        player->ResetAllAvatarMaterial();
        CheckItem();
    }
    // Runs in every case: it moves the mark to a new colour, or gives it back to the worn one that
    // was switched off.
    itemColorScroll.Refresh();
}

void UIAvatarSet::StyleChange(const AvatarList& part, bool on) {
    const auto* worn =
        player ? PlaceOf(player->looks.Avatar.StyleData, part.AvatarType, "AvatarList", part.Pkey) : nullptr;
    if (!worn) return;
    const auto type = static_cast<eAvatarType>(part.AvatarType);
    // Switching on a piece that isn't worn puts it on. Switching off a worn one takes it off, by
    // loading 0, only for types above Hair; Hair and the types below it can only be replaced.
    const bool isWorn = *worn == part.Pkey;
    if (on && !isWorn)
        player->LoadStyle(type, part.Pkey);
    else if (!on && isWorn && type > eAvatarType::Hair)
        player->LoadStyle(type, 0);
    // Also needed when nothing was loaded: worn hair that was switched off gets its mark back. The
    // price isn't worked out again, as it doesn't depend on clothes.
    itemStyleScroll.Refresh();
}
