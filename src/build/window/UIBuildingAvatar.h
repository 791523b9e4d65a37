#pragma once

#include "engine/core/Binder.h"

class AutoRawImage;
class ScrollView;
class Text;
struct OnBuildingLevelUp;

/// One look that a building may have.
class UIBuildingAvatarCard : public Component {
public:
    void Setup(std::uint64_t buildingID, std::int32_t defaultLook, std::int32_t look, bool isSelected);
    void Bind(Binder& bind) override;

private:
    void Submit();

    Ref<Text> _style;
    Ref<Object> _selectedMark;
    Ref<AutoRawImage> _icon;
    std::uint64_t _id = 0;
    std::int32_t _pkeyBuildingAvatar = 0, _pkeyAvatar = 0;  // the building's own look, this one
};

/// The looks of the building that is being edited, its own first.
class UIBuildingAvatar : public Component {
public:
    void Setup(std::uint64_t buildingID, std::int32_t pkey);
    void Bind(Binder& bind) override;

protected:
    void Created() override;

private:
    void HandleChange(const OnBuildingLevelUp& event);
    void Hide() { object->SetActive(false); }

    Ref<ScrollView> _scrollRect;
    Ref<UIBuildingAvatarCard> _item, _itemLock;  // samples: what the player has, and hasn't
    std::vector<Ref<Object>> _cards;
    std::uint64_t _id = 0;
    std::int32_t _pkey = 0;
};
