#pragma once

#include <array>
#include <map>
#include <vector>

#include "data/resources/RowGroups.h"
#include "data/rows/CreaturesRows.h"
#include "protocol/enums/AvatarType.h"
#include "protocol/records/PlayerRecords.h"
#include "ui/UIBase.h"
#include "ui/lists/LongList.h"

class Button;
class PlayerEntity;
class Text;
class TextField;
class Toggle;
class UIAvatarSetItemCharacter;
class UIAvatarSetItemColor;
class UIAvatarSetItemFace;
class UIAvatarSetItemPreset;
class UIAvatarSetItemStyle;
class UIAvatarSetTouch;
class UIConsumeItem;
struct OnStorageItemModified;
struct OnWardrobeChanged;

/// Shapes, colours and dresses a character. A new player makes one here (`states/StateAvatar.cpp`); later it
/// changes the player's own:
///
///     UIManager::OpenUI<UIAvatarSet>(Ref(PlayerEntity::mainPlayer()), UIAvatarSet::Wardrobe());
///
/// The character shows each choice at once. The stored looks are another matter: they follow when the server
/// has agreed.
class UIAvatarSet : public UIBase {
public:
    enum EArea { Style, Face, Color, Total };
    /// Something to wear that the player is offered.
    struct Cloth {
        AvatarList avatarList;
        std::int64_t timestamp = 0;  // when its rent ends, in seconds of the server's clock; 0: not rented
    };
    /// All that the player has, rents or may buy, for both sexes. What may be bought comes first.
    static std::vector<Cloth> Wardrobe();

    /// `action` is a row of `MotionList` that the character plays first.
    void Open(Ref<PlayerEntity> character, std::vector<Cloth> clothes, std::int32_t action = 0);
    /// The player's own character, with their wardrobe.
    void Open();

    /// The player looked like that before, and otherwise now (`OwnLooks.h`). Their changes here stay.
    void FollowLooks(const Protocol::Data::PlayerLooks& before);

    // What the rows tell. Their choice can't be switched off, only replaced.

    void CharacterChange(const AvatarPresetCharacter& character, bool on);
    void FaceChange(const AvatarFace& face, std::int32_t value);
    void PresetChange(const AvatarPreset& preset, bool on);
    void ColorChange(const AvatarColor& color, bool on);
    void StyleChange(const AvatarList& part, bool on);

    /// From 0, close to the face, to 1, where all of the character is seen.
    void CameraZoom(float z, float time);
    float cameraZoom() const { return _cameraZoom; }
    void Refresh();

    /// Usable again when the server has refused.
    Ref<Button> playButton;

    bool Show(bool show, const Opening& open = nullptr) override;
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void Update() override;

private:
    static constexpr std::int32_t characterPage = 7;  // among the types of parts

    // Beginning and end
    void SetPlayer(PlayerEntity* character);
    void ShowPages();
    void ChoosePage(std::int32_t type);
    void FindCameraPlaces();
    void OnLoadFace();
    void ListenToBadges();
    void Leave();
    bool IsCreating() const;

    // Lists
    void RefreshLists();
    void OnItemStyleScrollChanged(UIAvatarSetItemStyle& cell, const Cloth& cloth);
    void OnItemCharacterScrollChanged(UIAvatarSetItemCharacter& cell, const AvatarPresetCharacter& character);
    void OnItemFaceScrollChanged(UIAvatarSetItemFace& cell, const AvatarFace& face);
    void OnItemPresetScrollChanged(UIAvatarSetItemPreset& cell, const AvatarPreset& preset);
    void OnItemColorScrollChanged(UIAvatarSetItemColor& cell, const AvatarColor& color);

    // What has changed, and what it costs
    bool IsFaceChanged() const;  // so it is with another sex
    bool IsColorChanged() const;
    bool IsStyleChanged() const;
    bool IsAnythingChanged() const;
    bool CheckStyleLock() const;
    bool CheckLevel() const;
    bool CheckName() const;
    void CheckItem();

    // Buttons
    void BtnClick_Play();
    void CreateRole();
    void ChangeLooks();
    void PayForChange();
    void SendAvatar();
    void SendClothes();
    void BtnClick_Reset();
    void BtnClick_Back();
    void BtnClick_Sex();
    void BtnClick_ToFace(bool toFace);
    void BtnClick_NameConfirm();
    void ShowPage(int) { Refresh(); }
    void ShowFacePanel(bool sliders);
    void ToggleCamera(bool close);
    void OnNameChanged(std::string text);
    void AskUnlessSame(Callback<void()> next);

    void HandleWardrobeChanged(const OnWardrobeChanged&) { Refresh(); }
    void HandleStorageItemModified(const OnStorageItemModified&) { CheckItem(); }

    // The window's nodes

    Ref<UIAvatarSetTouch> touch;
    std::vector<Ref<Object>> area;  // by EArea
    Ref<Object> playerNameObj, playerNameConfirm, resetButton;
    Ref<TextField> playerNameText;
    Ref<Text> playText, textHint;
    std::vector<Ref<Object>> sexButton;  // by sex - 1; each switches to the other one

    Ref<Text> styleText;
    std::vector<Ref<Toggle>> styleToggle;
    std::vector<int> styleModify, styleColorType,
        styleTextID;                     // of each page: type of parts, of colours, title
    std::vector<Ref<Object>> styleShow;  // clothes, whole characters

    Ref<Text> faceText;
    std::vector<Ref<Toggle>> faceToggle;
    std::vector<int> faceColorType, faceTextID;
    Ref<Toggle> faceShowToggle;
    std::vector<Ref<Object>> faceShow;  // sliders, presets

    Ref<UIConsumeItem> itemIcon;
    Ref<Toggle> cameraToggle;
    Ref<Object> BodyRedPoint, HairRedPoint, HatRedPoint, MaskRedPoint, BackRedPoint, WaistRedPoint;

    LongList<UIAvatarSetItemStyle, Cloth> itemStyleScroll;
    LongList<UIAvatarSetItemCharacter, AvatarPresetCharacter> itemCharacterScroll;
    LongList<UIAvatarSetItemFace, AvatarFace> itemFaceScroll;
    LongList<UIAvatarSetItemPreset, AvatarPreset> itemPresetScroll;
    LongList<UIAvatarSetItemColor, AvatarColor> itemColorScroll;
    Ref<Object> itemStyleRect, itemCharacterRect, itemFaceRect, itemPresetRect, itemColorRect;

    // What is being done

    Ref<PlayerEntity> player;
    bool _isDressing = false;       // and not making a character
    std::vector<Cloth> styleArray;  // all that is offered
    std::int32_t avatarCharacterSelect = 0;
    std::map<std::int32_t, std::int32_t> avatarPresetSelect;  // the preset of each page of the face
    std::int32_t filterSex = 2, filterFace = 1, fileterStyle = 0, fileterColor = 0;

    struct Pose {
        Vector3 position{0, 0, 0};
        Quaternion rotation{1, 0, 0, 0};
    };
    std::array<Pose, 2> cameraPlaces;  // close, far
    float _cameraZoom = 0;

    ItemCount costItem;           // what a change of face or colours costs; none when the tables are wrong
    std::int32_t playAction = 0;  // until the face is there
    bool initialCreate = false;   // the new character was sent
};
