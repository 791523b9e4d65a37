// The window of looks, against the offline game's own rules.

#include "avatar/OwnLooks.h"
#include "avatar/PlayerClothes.h"
#include "avatar/UIAvatarSet.h"
#include "avatar/UIAvatarSetItems.h"
#include "avatar/UIAvatarSetTouch.h"
#include "data/LoadFileManager.h"
#include "data/rows/CreaturesRows.h"
#include "engine/Frame.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "player/OfflinePlayer.h"
#include "player/RoleName.h"
#include "player/partners/PlayerPartners.h"
#include "render/shape/ShapeSystem.h"
#include "session/ServerTime.h"
#include "session/ZORProtocol.h"
#include "ui/Shown.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/dialog/UIHint.h"
#include "world/entities/players/AvatarMessages.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

// Places in StyleData.
constexpr std::size_t hair = 2, hat = 3;

// Makes Press public, so that the fixture can press a button in a window by its caption.
struct Seen : ShownWindows {
    using ShownWindows::Press;
};

/// The player's character stands somewhere, with the window open on it.
class Looks : public OfflinePlayer {
protected:
    // The first three are pieces to wear: the player has the curls, must get the straw hat first
    // and can rent the party hat. The other two are things in the bag.
    static constexpr std::int32_t curls = 76000021, strawHat = 76000201, partyHat = 76000208,
                                  mirror = 15007001, hatForADay = 15007901;

    Looks() {
        LoadFileManager::set_IsDownloadFinish(true);
        UIManager::Create().LoadBaseUI();
        stage = Object::Create("stage");
        camera = Assets::LoadNow<Template>("scenes/PlayCamera")->Make();
        // The window works on the main player, so the character has to stand there before Open().
        auto* player = Object::Create("player", stage)->Add<PlayerEntity>();
        player->entityID = profile.PlayerId();
        PlayerEntity::SetMainPlayer(player);
        player->LoadFromLooks(profile.looks);
        // As the village's state does.
        ZOREvent::Register<OnAvatarChanged>(
            this, [player](const OnAvatarChanged& change) { player->LoadFromLooks(change.looks); });
        ZORProtocol::Q_Wardrobe();
        Open();
    }
    // The windows go first and the main player is unset before the stage is destroyed, so that
    // nothing still reaches for a character that is gone.
    ~Looks() override {
        UIConfirmBox::CloseAllPage();
        UIManager::instance()->LoadBaseUI();
        UIManager::instance()->UnloadOther();
        PlayerEntity::SetMainPlayer(nullptr);
        stage->Destroy();
        camera->Destroy();  // it stays over scenes
        Wait();
    }

    // A frame lasts a tenth of a second here, so the usual 12 frames are 1.2 seconds of the game.
    static void Wait(int frames = 12) {
        for (int frame = 0; frame < frames; ++frame) {
            Ivra::Call.Ivra_Update(0.1f);
            Frame::Run(0.1, false);
        }
    }
    // Waits until the window is shown and loaded and the character has its shape system. After 50
    // rounds, about a minute of game time, it goes on regardless, and the test fails at its next
    // step.
    static void Open() {
        UIManager::OpenUI<UIAvatarSet>();
        for (int i = 0; i < 50 && !(IsOpen() && Self().isLoaded() && Self().shapeSystem()); ++i)
            Wait();
        Wait();
    }
    static bool IsOpen() { return UIManager::IsShow<UIAvatarSet>(); }
    static UIAvatarSet& Window() { return *UIManager::GetUI<UIAvatarSet>(); }
    static PlayerEntity& Self() { return *PlayerEntity::mainPlayer(); }
    // What the character shows, which includes pieces that are being tried on. Stored() is what
    // the profile holds, and many tests turn on the difference.
    static std::int32_t Worn(std::size_t part) { return Self().looks.Avatar.StyleData[part]; }
    std::int32_t Stored(std::size_t part) const { return profile.looks.Avatar.StyleData[part]; }

    // A failed ASSERT leaves this function but not the test that called it.
    static void Press(const char* button) {
        const Object* node = Window().object->FindDeep(button);
        ASSERT_TRUE(node && node->IsShown()) << button;
        node->Get<Button>()->click();
        Wait();
    }
    // Goes straight to the window's handler and past the rows of the list, so a piece needn't be
    // on the open page. The key has to exist in the table.
    static void Wear(std::int32_t key, bool on = true) {
        Window().StyleChange(*GameDataManager::GetData<AvatarList>(key, Key::Full), on);
        Wait();
    }
    static void Color(std::int32_t key) {
        Window().ColorChange(*GameDataManager::GetData<AvatarColor>(key, Key::Full), true);
    }
    static void Answer(const char* caption) {
        Seen::Press(*UIManager::GetUI<UIConfirmBox>()->object, caption);
        Wait();
    }

    Ref<Object> stage, camera;
};

TEST_F(Looks, ChangePieceByPieceForWhatThePlayerHas) {
    const std::int32_t before = Worn(hair);
    Wear(before, false);
    EXPECT_EQ(Worn(hair), before) << "nobody goes without hair";
    Wear(curls);
    EXPECT_EQ(Stored(hair), before) << "only tried on";
    // Applies what is tried on and, if that works, closes the window.
    Press("playButton");
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(Stored(hair), curls);
    EXPECT_EQ(Self().shapeSystem(), nullptr) << "nobody changes the face any more";

    // What isn't the player's is only tried on.
    Open();
    Wear(strawHat);
    // With a piece that the player doesn't have, the window stays open and a hint appears instead.
    Press("playButton");
    EXPECT_TRUE(IsOpen());
    EXPECT_TRUE(UIManager::IsShow<UIHint>());
    UIManager::CloseUI<UIHint>();
    const std::uint32_t coins = Coins();
    Do("additem 15007201");  // as bought: it is used by itself
    Wait();
    EXPECT_TRUE(PlayerData::Of<PlayerClothes>().HaveCloth(strawHat));
    EXPECT_EQ(Coins(), coins);
    // The window is still open with the hat on, so the same button now succeeds without choosing
    // again.
    Press("playButton");
    EXPECT_EQ(Stored(hat), strawHat);
    Open();
    Wear(strawHat, false);
    Press("playButton");
    EXPECT_EQ(Stored(hat), 0);
}

TEST_F(Looks, ComeBackWhenTheChangeIsGivenUpOrRefused) {
    // Bytes compare the looks as a whole, so a change in any field would be noticed.
    const auto before = ZORProtocol::Bytes(profile.looks);
    Color(73000015);
    Wear(curls);
    Press("backButton");
    ASSERT_TRUE(UIManager::IsShow<UIHint>()) << "it asks first";
    // Closed directly instead of by answering the hint; the character is then put back by hand.
    Window().Close();
    UIManager::CloseUI<UIHint>();
    Self().LoadFromLooks(profile.looks);
    EXPECT_EQ(ZORProtocol::Bytes(profile.looks), before);

    Open();
    Press("backButton");
    EXPECT_FALSE(IsOpen()) << "nothing to ask";

    Open();
    Wear(curls);
    // Clothes travel with Q_EquipClothes and colours with Q_AlterAvatar, so the two refusals in
    // this test cover both ways.
    Do("refuse Q_EquipClothes 209002");
    Press("playButton");
    Wait(60);
    EXPECT_EQ(ZORProtocol::Bytes(profile.looks), before);
    // After a refusal the character must show the stored hair again, not the curls that were tried
    // on.
    EXPECT_EQ(Worn(hair), Stored(hair));

    Open();
    Color(73000015);
    Do("refuse Q_AlterAvatar 208005");
    Press("playButton");
    EXPECT_EQ(Self().looks.Avatar.ColorData[1], profile.looks.Avatar.ColorData[1]);
    EXPECT_EQ(ZORProtocol::Bytes(profile.looks), before);
}

TEST_F(Looks, AreThoseThatTheServerKnows) {
    const auto before = ZORProtocol::Bytes(profile.looks);
    const std::int32_t ownHair = Stored(hair);
    Color(73000015);
    // The request gets no answer. The character keeps the new colour on trust until looks from the
    // server replace it.
    Do("silent Q_AlterAvatar");
    Press("playButton");
    EXPECT_NE(ZORProtocol::Bytes(Self().looks), before);
    TakeOwnLooks(profile.looks);  // after a lost connection
    EXPECT_EQ(ZORProtocol::Bytes(Self().looks), before);

    // What is being changed stays, and the rest follows.
    Open();
    Wear(curls);
    auto looks = profile.looks;
    looks.Avatar.StyleData[hat] = partyHat;
    // The hair is being changed and stays curly on the character, while the profile takes
    // everything. The hat isn't being changed, so it follows at once.
    TakeOwnLooks(looks);
    EXPECT_EQ(Worn(hair), curls);
    EXPECT_EQ(Worn(hat), partyHat);
    EXPECT_EQ(Stored(hat), partyHat);
    EXPECT_NE(Stored(hair), curls);

    // So it is with the answer to an earlier change.
    Wear(strawHat);
    // The answer carries the server's own looks, which know nothing of the party hat set above. So
    // the stored hat becomes 0, while the straw hat that is being tried on stays on the character.
    ZORProtocol::Q_EquipClothes(curls);
    Wait();
    EXPECT_EQ(Stored(hair), curls);
    EXPECT_EQ(Stored(hat), 0) << "only tried on";
    EXPECT_EQ(Worn(hat), strawHat);

    // Also when the player has left without changes before it comes.
    UIManager::CloseUI<UIAvatarSet>();
    Self().LoadFromLooks(profile.looks);
    // The window is closed, so nothing is being changed and the late answer must show on the
    // character as well as in the profile.
    ZORProtocol::Q_EquipClothes(ownHair);
    Wait();
    EXPECT_EQ(Stored(hair), ownHair);
    EXPECT_EQ(Worn(hair), ownHair);
}

TEST_F(Looks, MayBeThoseOfAnotherSex) {
    constexpr std::int32_t woman = 76000011;
    ASSERT_EQ(profile.looks.Gender, 1u);
    Press("sexButton");
    Press("playButton");
    EXPECT_EQ(profile.looks.Gender, 2u);
    // The first place in StyleData changes along with the gender.
    EXPECT_EQ(Stored(0), woman);
    EXPECT_EQ(profile.looks.RoleName, "Kim") << "and not that of the ready-made character";
    // Asked for anew, so that the result can't be just what the window has set on this side.
    ZORProtocol::Q_Avatar(profile.PlayerId());  // as the server has it
    Wait();
    EXPECT_EQ(profile.looks.Gender, 2u);
    EXPECT_EQ(Worn(0), woman);
}

TEST_F(Looks, TurnWithAFingerAndComeBackWithIt) {
    auto& touch = *Window().object->GetBelow<UIAvatarSetTouch>();
    const float before = Self().direction();
    PointerEvent finger;
    touch.BeginDrag(finger);
    // The turn depends on how far the finger is from where it began: at 200 the character has
    // turned, and back at 0 it stands as before. Turns added up per event would also have to
    // cancel out exactly.
    for (const auto& [x, turns] : {std::pair(200.0f, true), std::pair(0.0f, false)}) {
        finger.position.x = x;
        touch.Drag(finger);
        Wait(1);
        EXPECT_EQ(std::abs(Self().direction() - before) > 1, turns) << x;
    }
}

TEST_F(Looks, OfAnotherFaceCostAMirrorAboveALevel) {
    // Looked up once and used after the window has been closed and opened again, which relies on
    // the window being hidden and not destroyed.
    const Object* price = Window().object->FindDeep("itemIcon");
    // The slider of the face and the looks are two places; FaceChange is given the value that the
    // shape already has.
    Self().shapeSystem()->allItems()[5]->SetValue(250);
    Window().FaceChange(*GameDataManager::GetData<AvatarFace>(5, Key::Row), 250);
    EXPECT_FALSE(price->IsShown()) << "free for beginners";
    Press("playButton");
    EXPECT_EQ(profile.looks.Avatar.FaceData[5], 250);

    Do("addexp 1000000");
    ASSERT_GT(profile.data.Level, 10u);
    Do("additem 15007001 2");
    Open();
    // Above the level the price still stays hidden until something has been changed.
    EXPECT_FALSE(price->IsShown());
    Color(73000015);
    EXPECT_TRUE(price->IsShown());
    Press("playButton");
    ASSERT_TRUE(UIManager::IsShow<UIConfirmBox>());
    // The box by itself takes nothing. After OK the two mirrors become one.
    EXPECT_EQ(Count(mirror), 2);
    Answer("OK");
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(Count(mirror), 1);
    EXPECT_EQ(profile.looks.Avatar.ColorData[1], 73000015);

    // On a slow line the last mirror still seems to be there.
    Do("slow 15");
    // Both changes are sent while the bag still shows one mirror, so this side stops neither. The
    // server takes the mirror for the first, 73000014, and refuses the second, whose colour must
    // leave the character again.
    for (const std::int32_t color : {73000014, 73000016}) {
        Open();
        Color(color);
        Press("playButton");
        Answer("OK");
    }
    EXPECT_EQ(Count(mirror), 1);
    // 400 frames are 40 seconds of the game, enough for both slow answers to come.
    Wait(400);
    Do("slow 0");
    EXPECT_EQ(Count(mirror), 0);
    EXPECT_EQ(profile.looks.Avatar.ColorData[1], 73000014);
    EXPECT_EQ(Self().looks.Avatar.ColorData[1], 73000014) << "the other change was refused";
}

TEST_F(Looks, LoseARentedHatWhenItsTimeIsOver) {
    Window().Close();
    Do("additem 15007901");
    // Using the thing starts the rent of the party hat; merely having it in the bag doesn't count
    // as having the hat.
    ZORProtocol::Request_Q_Item_Use(hatForADay);
    Wait();
    const auto& rents = PlayerData::Of<PlayerPartners>();
    ASSERT_GT(rents.HaveRentData(Protocol::eRentType::Wardrobe, partyHat), 0u);
    Open();
    Wear(partyHat);
    Press("playButton");
    EXPECT_EQ(Stored(hat), partyHat);
    // 25 hours, one more than the day of the rent. The hat must then leave the profile, the
    // character and the list of rents with no request from the player.
    PassServerTime(25 * 60 * 60 * 1000);
    Wait();
    EXPECT_EQ(Stored(hat), 0);
    EXPECT_EQ(Worn(hat), 0);
    EXPECT_TRUE(rents.rents.empty());

    // One that was only tried on by then can be taken off.
    Open();
    Wear(partyHat);
    auto* row = Window().object->GetBelow<UIAvatarSetItemStyle>();
    row->Fill({*GameDataManager::GetData<AvatarList>(partyHat, Key::Full), 1}, true, true);
    // Goes through the row's toggle and not through Wear(), so that the row itself has to pass on
    // the taking off.
    row->object->FindDeep("selectToggle")->Get<Toggle>()->SetValue(false);
    EXPECT_EQ(Worn(hat), 0);
}

/// Ten sliders of a page and its ready-made parts, and rows that name places that there aren't.
TEST_F(Looks, FollowSlidersAndWhatIsReadyMade) {
    Press("styleToFace");
    auto* row = Window().object->GetBelow<UIAvatarSetItemFace>();
    ASSERT_TRUE(row);
    Slider& slider = *row->object->GetBelow<Slider>();
    slider.SetValue(200);
    // The slider moves both the looks and the shape. The ready-made face below works the other way
    // round: it sets 70, and the slider has to follow.
    EXPECT_EQ(Self().looks.Avatar.FaceData[1], 200);
    EXPECT_EQ(Self().shapeSystem()->GetShapeProperties()[1], 200);
    Window().PresetChange(*GameDataManager::GetData<AvatarPreset>(12, Key::Row), true);
    EXPECT_EQ(Self().looks.Avatar.FaceData[1], 70);
    EXPECT_EQ(slider.Value(), 70);

    // Emptied so that the count below covers just the two bad rows, one message for each, instead
    // of a write outside the arrays.
    log.clear();
    AvatarColor color;
    color.Pkey = 73000001;
    color.ColorType = 8;
    AvatarList part;
    part.Pkey = 76000001;
    part.AvatarType = -1;
    Window().ColorChange(color, true);
    Window().StyleChange(part, true);
    EXPECT_EQ(log.size(), 2u);
}

// Clean() tidies spaces, drops signs and cuts at 32 bytes without splitting a character. The
// Chinese signs take three bytes each: ten make 30, an eleventh would make 33, so ten of twelve
// remain.
TEST(RoleName, KeepsWhatMayBeANameAndFits) {
    const std::pair<const char*, const char*> typed[] = {
        {"  Ella ", "Ella"},
        {"Old   Tom", "Old Tom"},
        {"Fox\U0001F98A", "Fox"},
        {"十二個字十二個字十二個字", "十二個字十二個字十二"}};
    for (const auto& [given, kept] : typed)
        EXPECT_EQ(RoleName::Clean(given), kept);
    EXPECT_EQ(RoleName::Clean(std::string(40, 'a')).size(), 32u);
    // An empty name passes here, so whoever needs one has to check for that separately.
    for (const char* name : {"", "Ella", "Jean-Luc", "小雨"})
        EXPECT_TRUE(RoleName::IsAllowed(name)) << name;
    // A space is refused here although Clean() keeps single ones inside a name: the two functions
    // follow different rules.
    for (const char* name : {"Old Tom", "a+b", "5€", "x^2", "☃"})
        EXPECT_FALSE(RoleName::IsAllowed(name)) << name;
}

}  // namespace
