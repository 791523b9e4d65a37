#pragma once

#include "engine/core/Binder.h"

class Button;
class Picture;
class Text;
class UIMapTouch;
class UIRect;
struct SimpleDomainBlockData;

/// A slot of the village's land on the local map: the picture of the land block that lies there, its name,
/// and a lock while it can't be used.
class UIMapItemDomain : public Component {
public:
    /// An empty slot that a wide land block covers takes no room.
    void UpdateItemData(const SimpleDomainBlockData& block, bool isCovered);

    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void LateUpdate() override;
    void Destroyed() override;

private:
    static constexpr float MAP_SHOW_NAME_SCALE = 0.8f;
    static constexpr float BASE_SIZE = 160;

    void setBlockSizeAndRotation(std::int32_t dataSizeX, std::int32_t dataSizeY, std::int32_t rotation);

    Ref<UIRect> RootRect;
    Ref<UIRect> DomainRect;  // the picture, turned as the block is
    Ref<Picture> DomainImg;
    Ref<Button> DomainLockBtn;
    Ref<UIRect> DomainName;  // lies with the others' above all slots
    Ref<Text> DomainNameText;
    Ref<UIRect> DomainNameGroup;
    Ref<UIMapTouch> MapTouch;
    bool showName = false;
};
