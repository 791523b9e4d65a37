#pragma once

#include <vector>

#include "engine/core/Binder.h"

struct DomainBlockList;
class Animator;
class Text;
class VideoController;

/// Part of the editor of the land: celebrates land that the player has got or improved, with a short film.
class UIDBSetVideo : public Component {
public:
    enum class TYPE { NEW, LEVEL_UP };

    /// Shows it for a land block, by its full key.
    void Setup(TYPE type, std::int32_t pkey);
    void ShowNewItemBG(bool show);
    void Bind(Binder& bind) override;

private:
    void ShowNewItems(const DomainBlockList& row);
    void ShowFilm();
    void Hide() { object->SetActive(false); }

    Ref<VideoController> _video;
    Ref<Text> _title, _name, _level1, _level2, _info1, _infoAdd1, _info2, _infoAdd2;
    Ref<Object> _list, _item, _tip1, _tip2;
    std::vector<Ref<Object>> _newItemsBG;
    Ref<Animator> _animator;
};
