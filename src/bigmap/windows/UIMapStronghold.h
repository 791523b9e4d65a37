#pragma once

#include "engine/math/Vector.h"
#include "ui/UIBase.h"

class BigMapEntity;
class Button;
class Picture;
class Text;
class TipOperate;
struct OnEnterVilliageOtherProcess;
struct OnGetHintDataSucceed;

/// A village on the big map, beside it: who lives there and what the land is like. From here one goes in.
class UIMapStronghold : public UIBase {
public:
    void Open(Ref<BigMapEntity> village);
    void Bind(Binder& bind) override;

    /// Puts a panel beside a place of the map, on the side towards the middle of the screen, and all of it
    /// onto the screen. Its anchors lie in the lower left corner.
    static void UpdateRect(UIRect& rect, Vector3 position);

protected:
    void RegisterEvent() override;

private:
    void ShowLand();
    void ShowOwner();
    bool IsOurs() const;

    void AskForHelpOrders();
    void HandleGetHintDataSucceed();
    void HandleCheckEnterAfterProcess();

    void BtnClick_Enter();
    void BtnClick_Skin();
    void BtnClick_Bookmark();

    Ref<UIRect> rootRect;
    Ref<Picture> iconRawImage, sexImage, weatherImage, terrainImage, guildFgIcon, guildBgIcon;
    Ref<TipOperate> weatherTip, terrainTip;
    Ref<Text> nameText, lvText, guildText, coordText;
    Ref<Button> enterButton;
    Ref<Object> skinButton, bookmarkButton, helpOrderObj;

    Ref<BigMapEntity> entity;
    std::int64_t _villageID = 0;
};
