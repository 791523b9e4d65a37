#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/core/Binder.h"

class Animator;
class AutoRawImage;
class PlayerGalleonOrderRequestItemData;
class Text;
class UIGalleonOrder;

/// A cell of the galleon's order: the thing and how many of it, or that it is on board.
class UIGalleonOrder_RequestItem : public Component {
public:
    using Cell = std::shared_ptr<PlayerGalleonOrderRequestItemData>;

    void deploy(UIGalleonOrder* galleonUi, const Cell& cell, bool withAnim);
    void updateDeploy(bool withAnim) { deploy(_galleonUi.Get(), _requestItemData, withAnim); }
    /// Red while the player hasn't so many.
    void updateDeployCount();

    /// None for a cell that there isn't.
    const Cell& requestItemData() const { return _requestItemData; }
    /// It is just being loaded.
    bool playingAnim() const { return _playingAnim; }

    void Bind(Binder& bind) override;

private:
    void onClick();

    Ref<Animator> _anim;
    Ref<AutoRawImage> _mainIcon;
    std::vector<Ref<AutoRawImage>> _animIcons;  // fall into the hold
    Ref<Text> _numText;
    Ref<UIGalleonOrder> _galleonUi;
    Cell _requestItemData;
    bool _playingAnim = false;
};

/// A row of them, and how many are done.
class UIGalleonOrder_RequestItemGroup : public Component {
public:
    using Cells = std::vector<UIGalleonOrder_RequestItem::Cell>;

    void deploy(UIGalleonOrder* galleonUi, Cells cells);
    /// Counts them if no count is given. True when the row is full.
    bool deployCompleteCount(bool withAnim, std::optional<int> completeCount = {});
    void deploySingleItem(UIGalleonOrder* galleonUi, int index, bool withAnim);

    const std::vector<Ref<UIGalleonOrder_RequestItem>>& requestItems() const { return _requestItems; }

    void Bind(Binder& bind) override;

private:
    Ref<Animator> _titleAnim;
    Ref<Text> _numberText;
    std::vector<Ref<UIGalleonOrder_RequestItem>> _requestItems;
    Cells _requestItemDatas;
};
