// What a character is put together from.

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/CreaturesRows.h"
#include "data/rows/ProductionRows.h"
#include "engine/core/Log.h"
#include "engine/motion/Animator.h"
#include "engine/physics/Colliders.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "native/Read.h"
#include "protocol/enums/SexType.h"
#include "render/shape/ShapeSystem.h"
#include "world/control/taps/PointClick_Creatures.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/labels/ShowInfoKinds.h"

// Keys of variables, not of presets: LoadFromGender hands them to GetVariableInteger, and what
// comes back is the key for AvatarPresetCharacter.
static constexpr std::int32_t manPreset = 2000078, womanPreset = 2000079;

// Writes only inside the array. With the 48 face values, index 47 is set, while 48 or -1 changes
// nothing and is logged with the table and row that named it.
template <class Array>
static void SetAt(Array& values, std::int32_t index, typename Array::value_type value, const char* row,
                  std::int32_t pkey) {
    if (index >= 0 && index < static_cast<std::int32_t>(values.size()))
        values[index] = value;
    else
        Log::Error("{} {}: there is no place {}", row, pkey, index);
}

// Whole looks

void PlayerEntity::LoadFromLooks(const PlayerLooks& given) {
    using enum eSexType;
    const auto sex = eSexType{given.Gender};
    const auto& avatar = given.Avatar;
    LoadRideStyle(avatar.RidePartnerId, avatar.RideAvatar, avatar.RideState);
    LoadFishingRodStyle(avatar.FishingRodPKey);
    // Body, face and hair (slots 0 to 2) must all be there for the looks to be taken over as they
    // are. If one is 0, the sex alone decides through LoadFromGender, and the given styles and
    // colours aren't used.
    if (avatar.StyleData[0] != 0 && avatar.StyleData[1] != 0 && avatar.StyleData[2] != 0) {
        // Must run before `looks = given` below: the comparison needs the old styles, so that only
        // slots that differ are loaded again.
        for (std::size_t i = 0; i < avatar.StyleData.size(); ++i)
            if (looks.Avatar.StyleData[i] != avatar.StyleData[i])
                LoadStyle(static_cast<eAvatarType>(i), avatar.StyleData[i]);
        looks = given;
        saveFaceLooks = false;
        // A face that isn't loaded yet takes its new shape in OnLoadPart. One that is loaded runs
        // its load step again on the same model or, when its sliders have been melted in, has to
        // be loaded anew.
        if (PlayerPartEntity* face = Part(eAvatarType::Face); face->isLoaded() && face->entityObj) {
            if (_shapeSystem)
                face->actionLoad(*face);
            else
                RestoreFace();
        }
        if (sex == Man || sex == Woman) ResetComponent();
        ResetAllAvatarMaterial();
    } else if (sex <= Woman) {
        LoadFromGender(given.Gender);
        if (!given.RoleName.Text().empty()) looks.RoleName = given.RoleName;  // and not the preset's
    }
    CalculateAttribute();
    PlayAnimation(aniIdleName(), 0, 0);
}

void PlayerEntity::LoadFromGender(std::uint32_t genderType) {
    std::int32_t preset = static_cast<std::int32_t>(genderType);
    const auto sex = eSexType{genderType};
    if (sex == eSexType::Man) preset = GameDataManager::GetVariableInteger(manPreset, preset);
    if (sex == eSexType::Woman) preset = GameDataManager::GetVariableInteger(womanPreset, preset);
    LoadFromTable(preset);
}

void PlayerEntity::LoadFromTable(std::int32_t key) {
    auto& avatar = looks.Avatar;
    // Emptied first because TakeFirstParts fills only places that are 0; old parts and colours
    // would otherwise stay.
    avatar.StyleData = {};
    avatar.ColorData = {};
    if (const auto preset = GameDataManager::GetData<AvatarPresetCharacter>(key, Key::Any, false)) {
        looks.Gender = static_cast<std::uint32_t>(preset->SexType);
        avatar.StyleData = {preset->AvatarBody,    preset->AvatarFace,    preset->AvatarHair,
                            preset->AvatarHead,    preset->AvatarFaceDec, preset->AvatarBackDec,
                            preset->AvatarWaistDec};
        // Each preset writes into the looks only, and where two name the same place the later one
        // wins. The model gets the values from LoadFaceLooks at the end, or from OnLoadPart if the
        // face is still loading.
        for (const std::int32_t face :
             {preset->PresetHead, preset->PresetEye, preset->PresetEyebrow, preset->PresetFace,
              preset->PresetNose, preset->PresetMouth, preset->PresetEar})
            if (const auto row = GameDataManager::GetData<AvatarPreset>(face, Key::Any)) PresetChange(*row);
        avatar.ColorData = {0,
                            preset->HairColor,
                            preset->EyeColor,
                            preset->EyebrowColor,
                            preset->LipColor,
                            preset->SkinColor};
        looks.RoleName = StringReader::GetString(preset->PresetName);
    } else {
        // Without a row the key's parity stands for the sex: key 1 or 3 gives 1, key 2 or 4 gives
        // 2.
        TakeFirstParts(key % 2 != 0 ? 1 : 2);
    }
    for (std::size_t i = 0; i < avatar.StyleData.size(); ++i) {
        LoadStyle(static_cast<eAvatarType>(i), avatar.StyleData[i]);
        if (_partLooks[i]->isLoaded()) ResetAvatarMaterial(*_partLooks[i]);
    }
    LoadRideStyle(avatar.RidePartnerId, avatar.RideAvatar, avatar.RideState);
    LoadFishingRodStyle(avatar.FishingRodPKey);
    LoadFaceLooks();
}

// sexType works as a bit mask: a row with SexType 3 fits both 1 and 2. The first fitting row that
// the loop meets wins, because a place is filled only while it is 0, so the caller must have
// emptied styles and colours.
void PlayerEntity::TakeFirstParts(std::int32_t sexType) {
    looks.Gender = static_cast<std::uint32_t>(sexType);
    auto& styles = looks.Avatar.StyleData;
    auto& colors = looks.Avatar.ColorData;
    constexpr std::uint8_t middle = 128;
    std::fill(looks.Avatar.FaceData.begin() + 1, looks.Avatar.FaceData.end(), middle);
    GameDataManager::LoopTable<AvatarList>([&](const AvatarList& row) {
        if ((row.SexType & sexType) == 0 || row.AvatarType < 0 || row.AvatarType > 2) return;
        if (styles[row.AvatarType] == 0) styles[row.AvatarType] = row.Pkey;
    });
    GameDataManager::LoopTable<AvatarColor>([&](const AvatarColor& row) {
        const auto type = static_cast<std::size_t>(row.ColorType);
        // A type outside the array goes on to SetAt so that it is logged; a negative one becomes a
        // huge number in the cast and takes the same way.
        if (type >= colors.size() || colors[type] == 0)
            SetAt(colors, row.ColorType, row.Pkey, "AvatarColor", row.Pkey);
    });
}

// Runs again with each full set of looks, hence GetOrAdd instead of adding. The own character gets
// the label for numbers, others what a click on them needs.
void PlayerEntity::ResetComponent() {
    if (IsMainPlayer()) return void(object->GetOrAdd<ShowInfo_Damage>());
    object->GetOrAdd<PointClick_Players>();
    object->GetOrAdd<BoxCollider>()->SetBox({0, 0.7f, 0}, {0.5f, 1.5f, 0.5f});
}

// Its parts

void PlayerEntity::LoadStyle(eAvatarType type, std::int32_t pkey) {
    const auto slot = static_cast<std::size_t>(type);
    if (slot >= _partLooks.size()) return Log::Error("AvatarList {}: there is no place {}", pkey, slot);
    looks.Avatar.StyleData[slot] = pkey;
    const auto row = GameDataManager::GetData<AvatarList>(pkey, Key::Full);
    // Set before Load, because linking reads it once the model is there: with a name the part
    // hangs on that bone, when empty it bends with the face's bones.
    _partLooks[slot]->parentName = row ? row->AvatarDummy._String() : "";
    _partLooks[slot]->Load(row ? row->AvatarModel._String() : "");
}

void PlayerEntity::LoadRideStyle(std::int32_t rideGroup, std::int32_t biologyListPkey, bool rideState) {
    looks.Avatar.setRideData(rideGroup, biologyListPkey, rideState);
    const auto row =
        rideState ? GameDataManager::GetData<BiologyList>(biologyListPkey, Key::Full) : std::nullopt;
    _rideLook->Load(row ? row->BiologyModel._String() : "");
}

void PlayerEntity::LoadFishingRodStyle(std::int32_t fishingRodPKey) {
    looks.Avatar.FishingRodPKey = fishingRodPKey;
    const auto row = GameDataManager::GetData<FishingRod>(fishingRodPKey, Key::Full);
    if (row) _fishingRodLook->parentName = row->RodIDummy._String();
    _fishingRodLook->Load(row ? row->RodAvatar._String() : "");
}

// The face is the part that counts: its model brings the animator, the sliders and the bones for
// the others. Linking waits until isLoaded() holds and there is a face model, so whichever part
// comes last does it for all.
void PlayerEntity::OnLoadPart(ObjectEntity& loaded) {
    const PlayerPartEntity* face = Part(eAvatarType::Face);
    ResetAvatarMaterial(loaded);
    if (&loaded == face && loaded.entityObj) {
        animator = loaded.animator;
        _shapeSystem = loaded.entityObj->GetBelow<ShapeSystem>(true);
        if (_shapeSystem) {
            if (saveFaceLooks)
                SaveFaceLooks();
            else
                LoadFaceLooks();
            _shapeSystem->ForceUpdate();
            // Leaves before linking, since baking may replace the model. BakeFace destroys the
            // sliders, so the second pass has to find no ShapeSystem and goes on to link.
            if (bakeFaceLooks) return BakeFace();  // which comes back here
        }
    }
    // Also after a part that couldn't be loaded: it may be the last that the others waited for.
    if (isLoaded() && face->entityObj) LinkAllPart();
}

void PlayerEntity::LinkAllPart() {
    PlayerPartEntity* face = Part(eAvatarType::Face);
    for (const auto& part : _partLooks)
        if (part != face) part->ResetLink(face->entityObj, true, true, true);
    _fishingRodLook->ResetLink(face->entityObj, true, true, true);
    // The face itself never follows other bones: it has those of all others.
    if (_rideLook->entityObj) {
        // On the mount the face takes the bone's place but keeps its own turn and scale;
        // LinkParent resets those too when it finds no bone.
        face->LinkParent(_rideLook->entityObj, true, false, false);
        AddAnimation(currentAniName(), false, false, false);
        ClearAnimation(true, false);
    } else {
        face->LinkParent(nullptr, true, true, true);
        PlayAnimation(currentAniName(), 0.1f, currentAniTime);
    }
}

void PlayerEntity::UnlinkAllPart() {
    for (const auto& part : _partLooks)
        if (part != Part(eAvatarType::Face)) part->ResetLink(nullptr, true, true, true);
    _fishingRodLook->ResetLink(nullptr, true, true, true);
}

// A lost face takes animator, sliders and the others' bones with it, so all of them are let go. A
// lost mount puts the face back under its own object, and another part only unlinks itself.
void PlayerEntity::OnUnloadPart(ObjectEntity& unloaded) {
    PlayerPartEntity* face = Part(eAvatarType::Face);
    auto& part = static_cast<PlayerPartEntity&>(unloaded);
    if (&part == face) {
        animator = nullptr;
        _shapeSystem = nullptr;
        UnlinkAllPart();
    } else if (&part == _rideLook) {
        face->LinkParent(nullptr, true, true, true);
        PlayAnimation(currentAniName(), 0, currentAniTime);
    } else {
        part.ResetLink(nullptr, true, true, true);
    }
    // The next model has meshes of its own. With the flag still set, LinkBones would skip
    // collecting them and keep to the old list.
    part.isLinkBones = false;
}

// Colours

void PlayerEntity::ResetAllAvatarMaterial() {
    for (const auto& part : _partLooks)
        ResetAvatarMaterial(*part);
    ResetAvatarMaterial(*_rideLook);
    ResetAvatarMaterial(*_fishingRodLook);
}

// Four numbers make a vector and one a plain number; a list of another length changes nothing.
// Materials without the variable are left alone.
static void SetColor(const std::vector<ModelRenderer*>& renderers, std::string_view name,
                     const NArray& values) {
    const auto numbers = ListOf<float>(values);
    ShaderValues::Value value;
    if (numbers.size() == 4)
        value = Vector4(numbers[0], numbers[1], numbers[2], numbers[3]);
    else if (numbers.size() == 1)
        value = numbers[0];
    else
        return;
    for (ModelRenderer* renderer : renderers)
        for (std::size_t i = 0; i < renderer->Materials().size(); ++i)
            if (const auto& material = renderer->Materials()[i]; material && material->Has(name))
                renderer->OwnMaterial(i).Set(name, value);
}

void PlayerEntity::ResetAvatarMaterial(const ObjectEntity& part) const {
    if (!part.entityObj) return;
    const auto renderers = part.entityObj->GetAllBelow<ModelRenderer>(true);
    if (renderers.empty()) return;
    for (const std::int32_t key : looks.Avatar.ColorData) {
        const auto row = GameDataManager::GetData<AvatarColor>(key, Key::Full);
        if (!row) continue;
        for (const auto& [name, values] : {std::pair(row->ColorVariableName01, row->ColorVariableValue01),
                                           std::pair(row->ColorVariableName02, row->ColorVariableValue02),
                                           std::pair(row->ColorVariableName03, row->ColorVariableValue03),
                                           std::pair(row->ColorVariableName04, row->ColorVariableValue04)}) {
            const std::string text = name._String();
            // The first empty name ends the row: with names 1 and 3 filled and 2 empty, only the
            // first is set.
            if (text.empty()) break;
            SetColor(renderers, text, values);
        }
    }
}

// The shape of the face

void PlayerEntity::SaveFaceLooks() {
    if (!_shapeSystem) return;
    const auto values = _shapeSystem->GetShapeProperties();
    auto& face = looks.Avatar.FaceData;
    // Copies the shorter length: a model with 40 sliders would change the first 40 of the 48
    // values and leave 8 as they were.
    std::copy_n(values.begin(), std::min(values.size(), face.size()), face.begin());
}

void PlayerEntity::LoadFaceLooks() {
    const auto& face = looks.Avatar.FaceData;
    if (_shapeSystem) _shapeSystem->LoadShapeProperties(face);
}

void PlayerEntity::BakeFace() {
    if (!_shapeSystem) return;
    PlayerPartEntity* face = Part(eAvatarType::Face);
    _shapeSystem->ForceUpdate();
    Object* baked = _shapeSystem->CollapseSkinnedBones();
    _shapeSystem->Destroy();
    // Either way the load step must run again to link the parts: for the same model it is called
    // by hand, while another model goes in through Load under the unchanged name.
    if (baked == face->entityObj)
        face->actionLoad(*face);  // the same model, but it can't be changed any more
    else
        face->Load(face->modelName, baked);
}

void PlayerEntity::RestoreFace() {
    // Cleared first, or OnLoadPart would melt the reloaded face again. It stays off until somebody
    // sets it.
    bakeFaceLooks = false;
    if (!_shapeSystem) Part(eAvatarType::Face)->Load(std::nullopt);
}

// Changes the looks only; LoadFaceLooks brings them to the model. A value is stored as one byte,
// so the range is 0 to 255.
void PlayerEntity::PresetChange(std::int32_t index, std::int32_t value) {
    SetAt(looks.Avatar.FaceData, index, static_cast<std::uint8_t>(value), "face value", value);
}

// An id is a key of AvatarFace, not a place: the row's Index says which value to write. Pairs
// whose id has no row are skipped, so a preset may fill fewer than ten.
void PlayerEntity::PresetChange(const AvatarPreset& preset) {
    const std::pair<std::int32_t, std::int32_t> values[] = {
        {preset.PrestFaceId01, preset.PrestFaceValue01}, {preset.PrestFaceId02, preset.PrestFaceValue02},
        {preset.PrestFaceId03, preset.PrestFaceValue03}, {preset.PrestFaceId04, preset.PrestFaceValue04},
        {preset.PrestFaceId05, preset.PrestFaceValue05}, {preset.PrestFaceId06, preset.PrestFaceValue06},
        {preset.PrestFaceId07, preset.PrestFaceValue07}, {preset.PrestFaceId08, preset.PrestFaceValue08},
        {preset.PrestFaceId09, preset.PrestFaceValue09}, {preset.PrestFaceId10, preset.PrestFaceValue10}};
    for (const auto& [id, value] : values)
        if (const auto row = GameDataManager::GetData<AvatarFace>(id, Key::Full))
            SetAt(looks.Avatar.FaceData, row->Index, static_cast<std::uint8_t>(value), "AvatarFace",
                  row->Pkey);
}
