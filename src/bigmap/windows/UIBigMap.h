#pragma once

#include <string>

#include "engine/math/Vector.h"
#include "ui/UIBase.h"

class Animator;
class BigMapRegion;
class Picture;
class Text;
struct OnGetMeishi;

/// What floats over the big map: the way home, the search, where the player's village is, the server's clock,
/// and the name of the region or land that the camera has come to. It opens the panels around it.
class UIBigMap : public UIBase {
public:
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void Update() override;

private:
    void ShowProfilePicture();
    void EventGetMeishi(const OnGetMeishi& card);

    /// Over the village while that is to be seen, else at its own place, with the way there.
    void ShowSelf(Vector3 camera);

    void ShowNames(const BigMapRegion& region, Vector3 camera);
    void PlayerRegionName(const BigMapRegion& region);
    void PlayAreaName(float x, float z);
    static void Announce(Animator& banner, std::string name, Animator& other);

    void BtnClick_Self();
    void BtnClick_Home();
    void BtnClick_Search();

    Ref<Object> SafeArea, FullArea;
    Ref<UIRect> selfRect, selfDirection;
    Ref<Picture> selfIcon;
    Ref<Text> selfDistance;
    Ref<Animator> regionNameObj, areaNameObj;  // each with its text

    // What was last announced, or seen
    std::uint32_t regionID = 0;
    std::int32_t areaID = -1, scale = -1;
    /// The marker's place in the file.
    Vector2 selfRectMin{0}, selfRectMax{0}, selfRectPos{0};
};
