/*
 * Builds looks out of table rows: the row of a character names its styles, colors and face
 * presets, and each preset sets some sliders of the face. Of makes another person that way and
 * then draws different hair and eye colors. PortraitOf goes in the other direction and compares
 * given looks with each character to find the nearest picture. GiveShape has to come before the
 * presets, as it fills only a face that is still all 0.
 */
#include "ivra/player/people/Looks.h"

#include <algorithm>
#include <cstdlib>
#include <vector>

#include "data/rows/CreaturesRows.h"
#include "ivra/player/people/People.h"
#include "ivra/tables/Tables.h"

using Protocol::Data::Avatar;
using Protocol::Data::PlayerLooks;

namespace {

void Shape(Avatar& avatar, std::int32_t preset) {
    const auto* row = tables::Find<AvatarPreset>(preset);
    if (!row) return;
    const std::pair<std::int32_t, std::int32_t> values[] = {
        {row->PrestFaceId01, row->PrestFaceValue01}, {row->PrestFaceId02, row->PrestFaceValue02},
        {row->PrestFaceId03, row->PrestFaceValue03}, {row->PrestFaceId04, row->PrestFaceValue04},
        {row->PrestFaceId05, row->PrestFaceValue05}, {row->PrestFaceId06, row->PrestFaceValue06},
        {row->PrestFaceId07, row->PrestFaceValue07}, {row->PrestFaceId08, row->PrestFaceValue08},
        {row->PrestFaceId09, row->PrestFaceValue09}, {row->PrestFaceId10, row->PrestFaceValue10}};
    for (const auto& [slider, value] : values) {
        // The preset names the slider by its key, and the slider's row says which place in the
        // face it has. A pair without such a row, or with a place beyond the face, is passed over.
        const auto* face = tables::Find<AvatarFace>(slider);
        if (face && static_cast<std::size_t>(face->Index) < avatar.FaceData.size())
            avatar.FaceData[static_cast<std::size_t>(face->Index)] = static_cast<std::uint8_t>(value);
    }
}

/// Another one of the same kind: of hair, eyes.
void DrawColor(PlayerLooks& made, std::size_t type, std::uint32_t player, const char* what) {
    std::vector<std::int32_t> others;
    for (const AvatarColor& color : tables::Rows<AvatarColor>())
        if (static_cast<std::size_t>(color.ColorType) == type && color.Pkey != made.Avatar.ColorData[type])
            others.push_back(color.Pkey);
    // The color that the looks already have was left out above, so a draw always changes it. When
    // there is no other of that type, the old one stays.
    if (others.empty()) return;
    made.Avatar.ColorData[type] =
        others[people::Draw(player, what, static_cast<std::uint32_t>(others.size()))];
}

}  // namespace

void looks::GiveShape(Avatar& avatar) {
    constexpr std::uint8_t middle = 128;
    const auto isNone = [](std::uint8_t value) { return value == 0; };
    // A single value other than 0 counts as a shape, and then nothing is touched, so a second call
    // changes nothing. The first value stays 0 even when the rest is filled.
    if (std::ranges::all_of(avatar.FaceData, isNone))
        std::fill(avatar.FaceData.begin() + 1, avatar.FaceData.end(), middle);
}

PlayerLooks looks::OfPreset(std::int32_t character) {
    PlayerLooks made;
    GiveShape(made.Avatar);
    const auto* row = tables::Find<AvatarPresetCharacter>(character);
    // Without a row the looks are empty except for the middle face they have just been given.
    if (!row) return made;
    made.Gender = static_cast<std::uint32_t>(row->SexType);
    made.Avatar.StyleData = {row->AvatarBody,    row->AvatarFace,    row->AvatarHair,    row->AvatarHead,
                             row->AvatarFaceDec, row->AvatarBackDec, row->AvatarWaistDec};
    // The place in this list is the color type that DrawColor and PortraitOf go by: 1 for hair, 2
    // for eyes, 5 for skin.
    made.Avatar.ColorData = {
        0, row->HairColor, row->EyeColor, row->EyebrowColor, row->LipColor, row->SkinColor};
    // Where two presets set the same slider, the later one wins.
    for (const std::int32_t preset : {row->PresetHead, row->PresetEye, row->PresetEyebrow, row->PresetFace,
                                      row->PresetNose, row->PresetMouth, row->PresetEar})
        Shape(made.Avatar, preset);
    return made;
}

std::int32_t looks::PortraitOf(const PlayerLooks& looks) {
    constexpr std::size_t hairStyle = 2, hairColor = 1, skinColor = 5;
    const auto likeness = [&](const AvatarPresetCharacter& row) {
        const Avatar one = OfPreset(row.Pkey).Avatar, &other = looks.Avatar;
        const int shades =
            std::abs(one.ColorData[skinColor] - other.ColorData[skinColor]);  // the palest first
        // The same gender with skin 2 steps away and the same hair color scores 20 - 6 + 3 = 17,
        // while the other gender with all else alike scores 5. Skin is measured by the distance
        // between the color numbers.
        return 20 * (static_cast<std::uint32_t>(row.SexType) == looks.Gender) - 3 * shades +
               3 * (one.ColorData[hairColor] == other.ColorData[hairColor]) +
               2 * (one.StyleData[hairStyle] == other.StyleData[hairStyle]);
    };
    const auto characters = tables::Rows<AvatarPresetCharacter>();
    const auto nearest = std::ranges::max_element(characters, {}, likeness);
    // Counted by the place in the table, not by key: the third row is character 3 and gives
    // portrait 11 + 3 - 1 = 13. The rows must stand in the order of the portraits. Among equals
    // the first row wins.
    return PortraitOfPreset(1 + static_cast<std::int32_t>(nearest - characters.begin()));
}

PlayerLooks looks::Of(std::uint32_t player) {
    const people::Person person = people::Of(player);
    // Nobody lives under this number, so the looks are wholly empty, without even the middle face.
    if (person.id == 0) return {};
    PlayerLooks made = OfPreset(person.look);
    made.RoleName = people::NameOf(player);
    constexpr std::size_t hair = 1, eyes = 2;
    DrawColor(made, hair, player, "hair");
    DrawColor(made, eyes, player, "eyes");
    return made;
}
